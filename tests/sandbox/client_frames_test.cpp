/*
 * Feeds raw bytes to ClientFrames and checks which payloads come out and what is refused. The
 * fixture sends the seed as the first frame, so the tests start with a receiver that already has
 * its key. The two sample frames belong in their order: a frame that is repeated, or one whose
 * predecessor is left out, must fail.
 */
#include "sandbox/client_frames.h"

#include "stage/world.h"
#include "tests/support/bytes.h"

namespace sandbox {
namespace {

using tests::bytes;

// Each byte of the key is one more than that of the seed.
struct ClientFramesTest : testing::Test {
    stage::World world;
    talvek::LinkSettings settings;
    // Declared after settings, since it is built from them.
    ClientFrames frames{settings};

    ClientFramesTest() {
        // The cast wraps, so a seed byte of 255 stands for a key byte of 0.
        for (int byte = 0; byte < 256; ++byte) settings.keyOfSeed[byte] = static_cast<std::uint8_t>(byte + 1);
        frames.add(
            bytes("00000010"
                  "000102030405060708090a0b0c0d0e0f"));
    }
    std::string next() {
        const auto payload = frames.next();
        return payload ? std::string(payload->begin(), payload->end()) : "nothing";
    }
};

// The length 0x15 is 21: five bytes of payload and the 16 that follow it.
const auto hello = bytes(
    "00000015"
    "68656c6c6f"
    "2763f4650f9708c775fcab79813081f5");
const auto again = bytes(
    "00000015"
    "616761696e"
    "5d0de0ecac26d210c4e770c69e02e93b");

TEST_F(ClientFramesTest, TakesEachPayloadWhenItsLastByteIsThere) {
    for (const auto& frame : {hello, again}) {
        frames.add(std::span(frame).first(frame.size() - 1));
        EXPECT_EQ(next(), "nothing");
        frames.add(std::span(frame).last(1));
        EXPECT_NE(next(), "nothing");
    }
    EXPECT_EQ(next(), "nothing");
}

TEST_F(ClientFramesTest, RefusesWhatNoClientWouldSend) {
    auto forged = hello;
    // Index 4 is the first byte after the length.
    forged[4] ^= 1;
    const std::map<std::string, std::vector<stage::Bytes>> cases{
        {"a forged payload", {forged}},
        {"a repeated one", {hello, hello}},
        {"one that was left out", {again}},
        {"no payload", {bytes("0000000f")}},
        {"a length of 0", {bytes("00000000")}},
        {"a length below 0", {bytes("ffffffff")}},
        {"a length that would fill the memory", {bytes("7fffffff")}},
    };
    for (const auto& [name, sent] : cases) {
        // A copy for each case, taken after the seed, so that no case sees another's frames.
        ClientFrames frames = this->frames;
        for (const auto& frame : sent) frames.add(frame);
        // The loop matters where a good frame comes first: a repeated one fails only at the second
        // call.
        EXPECT_THROW(while (frames.next()), BadFrame) << name;
    }
}

}  // namespace
}  // namespace sandbox

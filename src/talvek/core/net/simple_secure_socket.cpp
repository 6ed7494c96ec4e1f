/*
 * Opens connections with a seed and sends signed frames over them. open() derives the key and
 * resets the counter, and sendFrame() uses both, so frames may be sent from onConnected on.
 */
#include "talvek/core/net/simple_secure_socket.h"

#include <algorithm>

#include "stage/digest.h"
#include "stage/random.h"
#include "stage/world.h"
#include "talvek/core/net/big_endian.h"

namespace talvek {

SimpleSecureSocket::SimpleSecureSocket() {
    socket_.setConnectTimeout(6000);
    socket_.onConnected = {this, &SimpleSecureSocket::open};
}

void SimpleSecureSocket::open() {
    LinkSettings::Key seed;
    std::ranges::copy(stage::Random::secureBytes(seed.size()), seed.begin());
    key_ = stage::World::current().get<LinkSettings>().keyOf(seed);
    counter_ = 0;

    stage::Bytes opening;
    appendBigEndian(opening, static_cast<std::int32_t>(seed.size()));
    opening.insert(opening.end(), seed.begin(), seed.end());
    // The seed goes out unsigned and ahead of onConnected(), whose receiver may send frames at
    // once.
    socket_.write(opening);
    onConnected();
}

void SimpleSecureSocket::sendFrame(std::span<const std::uint8_t> payload) {
    stage::Bytes signedPart(payload.begin(), payload.end());
    // The counter is signed but not sent, so the other end has to count along.
    appendBigEndian(signedPart, counter_);
    const auto trailer = stage::hmacMd5(key_, signedPart);
    // Counted unsigned, so that it wraps round instead of overflowing.
    counter_ = static_cast<std::int32_t>(static_cast<std::uint32_t>(counter_) + 1);

    stage::Bytes frame;
    frame.reserve(4 + payload.size() + trailer.size());
    // The length covers payload and trailer, not itself: 100 bytes and the 16 of the MD5 trailer
    // give 116.
    appendBigEndian(frame, static_cast<std::int32_t>(payload.size() + trailer.size()));
    frame.insert(frame.end(), payload.begin(), payload.end());
    frame.insert(frame.end(), trailer.begin(), trailer.end());
    socket_.write(frame);
}

}  // namespace talvek

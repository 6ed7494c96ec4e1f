/*
 * Compares MD5 and HMAC-MD5 with published results. The plain digest comes as lowercase
 * hexadecimal text, the keyed one as 16 raw bytes.
 */
#include "stage/digest.h"

namespace stage {
namespace {

// The examples of RFC 1321 and RFC 2202.
TEST(Digest, GivesTheKnownValues) {
    EXPECT_EQ(md5Text(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(md5Text("message digest"), "f96b697d7cb7938d525a2f31aaf161d0");
    const std::vector<std::uint8_t> key(16, 0x0b);
    const std::string text = "Hi There";
    const auto digest = hmacMd5(key, {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()});
    EXPECT_THAT(digest, testing::ElementsAre(0x92, 0x94, 0x72, 0x7a, 0x36, 0x38, 0xbb, 0x1c, 0x13, 0xf4, 0x8e,
                                             0xf8, 0x15, 0x8b, 0xfc, 0x9d));
}

}  // namespace
}  // namespace stage

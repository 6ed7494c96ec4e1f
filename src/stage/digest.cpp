/*
 * Computes MD5 digests and keyed HMAC-MD5 with OpenSSL, the plain one as lowercase hexadecimal
 * text, the keyed one as 16 raw bytes. Both pass OpenSSL's result to require(), which throws
 * before an unfilled digest can be returned.
 */
#include "stage/digest.h"

#include <stdexcept>

#include <openssl/evp.h>
#include <openssl/hmac.h>

namespace stage {

namespace {

// A system may forbid MD5 altogether; an empty digest would then pass for a password.
void require(bool worked) {
    if (!worked) throw std::runtime_error("This system's OpenSSL refuses MD5, which the game server needs");
}

}  // namespace

std::string hexadecimal(std::span<const std::uint8_t> bytes) {
    std::string text;
    for (const auto byte : bytes) {
        // The upper four bits come first: 175 gives 10 and 15, so "af".
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

std::string md5Text(std::string_view data) {
    std::array<std::uint8_t, 16> digest;
    require(EVP_Digest(data.data(), data.size(), digest.data(), nullptr, EVP_md5(), nullptr) != 0);
    return hexadecimal(digest);
}

std::array<std::uint8_t, 16> hmacMd5(std::span<const std::uint8_t> key, std::span<const std::uint8_t> data) {
    std::array<std::uint8_t, 16> digest;
    require(HMAC(EVP_md5(), key.data(), static_cast<int>(key.size()), data.data(), data.size(), digest.data(),
                 nullptr) != nullptr);
    return digest;
}

}  // namespace stage

/*
 * Turns received bytes into checked payloads. add collects them in a buffer; next takes the seed
 * off its front once, derives the key, and then returns one payload per call, or nothing while a
 * frame is incomplete.
 */
#include "sandbox/client_frames.h"

#include <openssl/crypto.h>

#include "stage/digest.h"
#include "talvek/core/net/big_endian.h"

namespace sandbox {

namespace {

constexpr size_t signatureLength = 16;
constexpr size_t mostBytes = 1 << 20;  // a client has little to say

}  // namespace

void ClientFrames::add(std::span<const std::uint8_t> bytes) {
    buffer_.insert(buffer_.end(), bytes.begin(), bytes.end());
}

std::optional<stage::Bytes> ClientFrames::next() {
    if (!key_) {
        const auto seed = frame(16, 16);
        if (!seed) return {};
        talvek::LinkSettings::Key bytes;
        std::ranges::copy(*seed, bytes.begin());
        key_ = settings_.keyOf(bytes);
        buffer_.erase(buffer_.begin(), buffer_.begin() + 4 + 16);
    }

    const auto signedPayload = frame(signatureLength, mostBytes);
    if (!signedPayload) return {};
    const auto payload = signedPayload->first(signedPayload->size() - signatureLength);
    const auto signature = signedPayload->last(signatureLength);

    stage::Bytes counted(payload.begin(), payload.end());
    // The counter isn't part of the frame, so the signature only matches a payload at its own
    // place in the order.
    talvek::appendBigEndian(counted, counter_++);
    const auto expected = stage::hmacMd5(*key_, counted);
    if (CRYPTO_memcmp(expected.data(), signature.data(), signatureLength) != 0) {
        throw BadFrame("a wrong signature");
    }
    // Copied before the erase, since payload is a view into buffer_.
    stage::Bytes result(payload.begin(), payload.end());
    buffer_.erase(buffer_.begin(), buffer_.begin() + 4 + static_cast<std::ptrdiff_t>(signedPayload->size()));
    return result;
}

std::optional<std::span<const std::uint8_t>> ClientFrames::frame(size_t least, size_t most) {
    if (buffer_.size() < 4) return {};
    const std::int32_t length = talvek::readBigEndian(buffer_.data());
    // Checked before the body has arrived, so a bad length fails at once rather than waiting for
    // its bytes; the signed comparison also catches negative ones.
    if (length < static_cast<std::int32_t>(least) || length > static_cast<std::int32_t>(most)) {
        throw BadFrame("a length of " + std::to_string(length));
    }
    if (buffer_.size() - 4 < static_cast<size_t>(length)) return {};
    return std::span<const std::uint8_t>(buffer_).subspan(4, static_cast<size_t>(length));
}

}  // namespace sandbox

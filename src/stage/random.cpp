#include "stage/random.h"

#include <stdexcept>

#include <openssl/rand.h>

namespace stage {

Random::Random() : engine_(std::random_device()()) {}

void Random::seed(std::uint64_t seed) {
    engine_.seed(seed);
}

double Random::real() {
    // As many bits as a real can hold: rounding could otherwise reach 1.
    return static_cast<double>(engine_() >> 11) * 0x1p-53;
}

std::int64_t Random::integer(std::int64_t least, std::int64_t most) {
    return std::uniform_int_distribution(least, most)(engine_);
}

Bytes Random::secureBytes(size_t count) {
    Bytes bytes(count);
    if (RAND_bytes(bytes.data(), static_cast<int>(count)) != 1) {
        throw std::runtime_error("The system has no secure random bytes to give");
    }
    return bytes;
}

}  // namespace stage

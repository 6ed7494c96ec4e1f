#pragma once

#include <cstdint>
#include <random>

#include "stage/bytes.h"

namespace stage {

// Every chance in the game: dice, shuffles, ids. A seed makes it repeat itself, so a test can rely on what
// comes. What must not be guessed asks `secureBytes` instead, which no seed can steer.
class Random {
  public:
    Random();
    void seed(std::uint64_t seed);

    double real();                                                // from 0 up to, never reaching, 1
    std::int64_t integer(std::int64_t least, std::int64_t most);  // both included

    static Bytes secureBytes(size_t count);

  private:
    std::mt19937_64 engine_;
};

}  // namespace stage

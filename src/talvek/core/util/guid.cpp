/*
 * Joins the wall time, a secure random number and a running count, each in base 62, into one id.
 * The count lives in the current world and tells apart ids made in the same millisecond, while the
 * random part keeps them from being guessed.
 */
#include "talvek/core/util/guid.h"

#include "stage/clock.h"
#include "stage/random.h"
#include "stage/world.h"

namespace talvek {
namespace {

struct GuidCounter {
    std::int32_t next = 0;
};

std::string inBase62(std::uint32_t number) {
    constexpr char digits[] = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";
    std::string text;
    // The loop runs at least once, so 0 gives "0" and not an empty text.
    do text.insert(text.begin(), digits[number % 62]);
    while ((number /= 62) > 0);
    return text;
}

std::uint32_t secureNumber() {
    constexpr std::uint32_t count = GUID::RANDOM_SECOND_MAX + 1;
    // Here `count` is 62^5 = 916132832, which fits four times into 32 bits, so draws from
    // 3664531328 on are thrown away and drawn again.
    constexpr std::uint32_t end = UINT32_MAX / count * count;  // beyond it some numbers would come more often
    while (true) {
        std::uint32_t number = 0;
        for (const std::uint8_t byte : stage::Random::secureBytes(4)) number = number << 8 | byte;
        if (number < end) return number % count;
    }
}

}  // namespace

std::string GUID::createGUID() {
    auto& world = stage::World::current();
    const auto time = static_cast<std::int64_t>(world.get<stage::Clock>().wallTime());
    std::int32_t& next = world.get<GuidCounter>().next;
    const std::int32_t count = next;
    next = (next + 1) % MAX_COUNT;
    // 28 bits of milliseconds take at most five digits and start over after about three days; a
    // count up to 3833 takes at most two.
    return inBase62(time & 0xFFFFFFF) + inBase62(secureNumber()) +
           inBase62(static_cast<std::uint32_t>(count));
}

}  // namespace talvek

#pragma once

#include <utility>
#include <vector>

#include "stage/random.h"
#include "talvek/core/random_box.h"

namespace sandbox {

// All that the server leaves to chance. It is apart from the client's random source, so the same seed and the
// same requests give the same answers. Use it instead of `RandomBox::random`, which reorders the box.
class Dice : public stage::Random {
  public:
    explicit Dice(std::uint64_t first) { seed(first); }

    bool chance(double probability) { return real() < probability; }
    std::int32_t between(std::int32_t least, std::int32_t most);  // both included

    // An index, the heavier ones more often; -1 when nothing has weight.
    std::int32_t weighted(const std::vector<double>& weights);

    // What up to that many different entries hold, in the order drawn.
    std::vector<talvek::Value> draw(const talvek::RandomBox& box, std::int32_t count);
    // Null from a box that is missing or empty.
    template <class Content>
    std::shared_ptr<Content> draw(const std::shared_ptr<talvek::RandomBox>& box) {
        const auto drawn = box ? draw(*box, 1) : std::vector<talvek::Value>();
        return drawn.empty() ? nullptr : drawn.front().record<Content>();
    }

    // An entry made by default, such as null, from an empty list.
    template <class Entry>
    Entry pick(const std::vector<Entry>& list) {
        return list.empty() ? Entry() : list[static_cast<size_t>(integer(0, std::ssize(list) - 1))];
    }

    template <class Entry>
    std::vector<Entry> shuffled(std::vector<Entry> list) {
        for (auto last = std::ssize(list) - 1; last > 0; --last) {
            std::swap(list[static_cast<size_t>(last)], list[static_cast<size_t>(integer(0, last))]);
        }
        return list;
    }
};

}  // namespace sandbox

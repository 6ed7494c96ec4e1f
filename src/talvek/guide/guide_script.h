#pragma once

#include <cstdint>
#include <functional>
#include <variant>
#include <vector>

#include "talvek/ui/guide/guide_spot_data.h"

// What the tutorial is written in. A script runs until it comes to a line or a pointer, and goes on when the
// player has tapped that. GuideModule plays it.
namespace talvek::guide {

// The counsellor says what the design data has for this step. Without such a line, the script ends here.
struct Line {
    const char* guideId;
    std::int32_t step;
};

struct Circle {
    GuideSpot spot;
};
struct Rectangle {
    GuideSpot spot;
};
// A ring that goes by itself. The script then ends.
struct Suggestion {
    GuideSpot spot;
};

// The player has come so far, here and on the server.
struct Save {
    const char* guideId;
    std::int32_t step;
};

// What is done on the player's behalf. A screen that it opens may call a hook, and so begin another script.
using Action = std::function<void()>;

using Step = std::variant<Line, Circle, Rectangle, Suggestion, Save, Action>;
using Script = std::vector<Step>;

inline Script operator+(Script first, const Script& second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

// A question to the saved steps of one guide.
struct Progress {
    enum Relation { absentOrBelow, exactly };

    const char* guideId;
    Relation relation;
    std::int32_t step;

    bool holds() const;
};
constexpr Progress before(const char* guideId, std::int32_t step) {
    return {guideId, Progress::absentOrBelow, step};
}
constexpr Progress at(const char* guideId, std::int32_t step) {
    return {guideId, Progress::exactly, step};
}
constexpr Progress unbegun(const char* guideId) {
    return before(guideId, INT32_MIN);
}

}  // namespace talvek::guide

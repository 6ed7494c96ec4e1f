#pragma once

#include <array>
#include <string_view>

namespace talvek {

// The styles of drawn numbers, and how a number lies around its position.
struct ShareNumberConst {
    static constexpr const char* NUMBER_PIXELS_18 = "Number_Pixels_18";
    static constexpr const char* NUMBER_PIXELS_20 = "Number_Pixels_20";
    static constexpr const char* NUMBER_PIXELS_24 = "Number_Pixels_24";
    static constexpr const char* NUMBER_PIXELS_28 = "Number_Pixels_28";
    static constexpr const char* NUMBER_PIXELS_30 = "Number_Pixels_30";
    static constexpr const char* NUMBER_PIXELS_36 = "Number_Pixels_36";
    static constexpr const char* NUMBER_FIGHT_GREEN = "Number_Fight_Green";
    static constexpr const char* NUMBER_FIGHT_RED = "Number_Fight_Red";

    enum Align { ALIGN_CENTER = 0, ALIGN_LEFT = 1, ALIGN_RIGHT = 2 };
};

// Where the characters lie in a style's picture: side by side, in one order for all styles.
struct ShareNumberData {
    static constexpr std::string_view NUMBER_BITMAP = "0123456789.+-%/:";

    std::string_view style;  // also the name of its picture
    int height;
    int spacing;  // by which neighbours overlap
    std::array<int, NUMBER_BITMAP.size()> widths;

    static const ShareNumberData* find(std::string_view style);
};

}  // namespace talvek

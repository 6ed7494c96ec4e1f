/*
 * Looks up the measures of a number style by its name: height, overlap and the widths of its
 * characters. The table is static, so the pointer that find() returns stays valid; it is null for
 * a name that the table doesn't hold.
 */
#include "talvek/core/display/util/share_number_const.h"

#include <algorithm>

namespace talvek {

const ShareNumberData* ShareNumberData::find(std::string_view style) {
    using Const = ShareNumberConst;
    // Widths follow the order of NUMBER_BITMAP: here '1' is 32 wide and '2' is 47, so with the
    // overlap of 7 the number 12 takes 72.
    static constexpr std::array fight{48, 32, 47, 47, 49, 46, 48, 45, 48, 48, 27, 48, 34, 67, 42, 24};
    static constexpr ShareNumberData styles[] = {
        {Const::NUMBER_PIXELS_18, 21, 1, {14, 11, 14, 13, 14, 12, 14, 14, 13, 13, 9, 12, 11, 16, 12, 9}},
        {Const::NUMBER_PIXELS_20, 22, 1, {15, 12, 14, 13, 15, 13, 13, 14, 14, 14, 10, 13, 12, 17, 14, 10}},
        {Const::NUMBER_PIXELS_24, 25, 1, {17, 14, 16, 15, 17, 15, 16, 16, 15, 15, 11, 15, 13, 20, 14, 11}},
        {Const::NUMBER_PIXELS_28, 27, 1, {19, 15, 17, 16, 19, 17, 18, 19, 18, 18, 11, 17, 14, 23, 17, 11}},
        {Const::NUMBER_PIXELS_30, 28, 1, {20, 18, 19, 19, 21, 18, 20, 21, 20, 20, 14, 19, 17, 24, 18, 22}},
        {Const::NUMBER_PIXELS_36, 33, 1, {23, 17, 22, 21, 23, 20, 22, 23, 21, 21, 13, 21, 17, 28, 20, 13}},
        {Const::NUMBER_FIGHT_GREEN, 58, 7, fight},
        {Const::NUMBER_FIGHT_RED, 58, 7, fight},
    };
    const auto found = std::ranges::find(styles, style, &ShareNumberData::style);
    return found == std::end(styles) ? nullptr : found;
}

}  // namespace talvek

/*
 * Draws a text of digits and signs by cutting pieces out of one picture that holds the characters
 * of a style side by side. setStyle() has to come first, since it creates the node that holds the
 * pieces and picks the table of widths. Colour and alignment are just noted down; setNumber()
 * brings them in when it calls redraw(). The pictures are shared by the numbers of one world.
 */
#include "talvek/core/display/util/share_number.h"

#include <map>
#include <numeric>
#include <vector>

#include "stage/image.h"
#include "stage/palette.h"
#include "stage/world.h"
#include "talvek/core/util/utility.h"

namespace talvek {
namespace {

// The digits of a style are needed again and again, so they stay once they have been drawn.
struct ShareNumberRes {
    // The keys are views, so the style names must outlive the map.
    std::map<std::string_view, stage::PicturePointer> pictures;

    const stage::PicturePointer& picture(const ShareNumberData& data) {
        auto& picture = pictures[data.style];
        if (!picture) picture = stage::World::current().get<stage::Pictures>().named(data.style);
        return picture;
    }
};

}  // namespace

ShareNumber::ShareNumber() {
    ignoreTaps();
}

void ShareNumber::setStyle(std::string_view bmpDataName) {
    const auto* data = ShareNumberData::find(bmpDataName);
    if (!data) {
        Utility::warn(*this, "There is no style " + std::string(bmpDataName));
        // An unknown name leaves the earlier style in place.
        return;
    }
    if (!bitmap_) {
        bitmap_ = stage::make<stage::PicturePieces>();
        addChild(bitmap_);
        // The first style resets the colour, so a colour has to be given after it.
        color_ = {};
    }
    data_ = data;
    bitmap_->setPicture(stage::World::current().get<ShareNumberRes>().picture(*data));
}

void ShareNumber::setColor(stage::Colour color) {
    colorChanged_ = color != color_;  // given twice in a row, it isn't new any more, even if it never showed
    color_ = color;
}

void ShareNumber::setNumber(std::string number) {
    // Setting the same number again, as a count-down may do each frame, costs nothing unless the
    // colour is new.
    if (number == number_ && !colorChanged_) return;
    number_ = std::move(number);
    if (!data_) {
        Utility::debug(*this, "A number needs a style before it can show " + number_);
        return;
    }
    redraw();
    if (!number_.empty()) colorChanged_ = false;
}

void ShareNumber::redraw() {
    shown_.clear();
    std::vector<stage::PicturePieces::Piece> pieces;
    double pen = 0, width = 0;
    const double height = data_->height;
    for (const char character : number_) {
        const auto index = ShareNumberData::NUMBER_BITMAP.find(character);
        if (index == std::string_view::npos) continue;
        // A character begins where the widths of those before it end: with widths 10, 8 and 10,
        // the third starts at 18.
        const double start =
            std::accumulate(data_->widths.begin(), data_->widths.begin() + std::ptrdiff_t(index), 0);
        const double wide = data_->widths[index];
        pieces.push_back({{start, 0, wide, height}, {pen, 0}});
        // Neighbours overlap by the spacing: with characters 20 wide and a spacing of 4, the
        // second one stands at 16.
        pen += wide - data_->spacing;
        width += wide;
        shown_ += character;
    }
    // With nothing to draw the height is 0 too, so the number takes up no room.
    bitmap_->setPieces(std::move(pieces), width, width > 0 ? height : 0);
    bitmap_->setTint(stage::World::current().get<stage::Palette>().shown(color_));
    bitmap_->setX(start(width));
}

// The width counts the overlaps too, as empty space at the end.
double ShareNumber::start(double width) const {
    switch (align_) {
        case ShareNumberConst::ALIGN_CENTER:
            // Cut to a whole number, so the pieces don't start between two units: a width of 25
            // gives -12.
            return -int(width / 2);
        case ShareNumberConst::ALIGN_RIGHT:
            // Takes the overlaps out again, so the last character ends at the origin. "12" with
            // characters 20 wide and a spacing of 4 has a width of 40 and starts at -(40 - 4) =
            // -36.
            return number_.empty() ? 0 : -(width - (double(number_.size()) - 1) * data_->spacing);
        default:
            return 0;
    }
}

}  // namespace talvek

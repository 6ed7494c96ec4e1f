#pragma once

#include <concepts>
#include <memory>
#include <string>

#include "stage/node.h"
#include "talvek/core/display/util/share_number_const.h"

namespace stage {
class PicturePieces;
}

namespace talvek {

// A number on a screen, drawn from pictures of its characters: a level, a price, a count-down. Layouts hold
// them by name; a panel gives each its style once, then colour and alignment, then numbers as often as it
// likes.
//
//     auto& price = child<ShareNumber>("price");
//     price.setStyle(ShareNumberConst::NUMBER_PIXELS_24);
//     price.setColor(0xDDC943);
//     price.setAlign(ShareNumberConst::ALIGN_RIGHT);
//     price.setNumber(1200);
class ShareNumber : public stage::Node {
  public:
    ShareNumber();

    void setStyle(std::string_view bmpDataName);

    // Digits and .+-%/: are drawn, all else is left out.
    const std::string& number() const { return number_; }
    void setNumber(std::string number);
    void setNumber(std::integral auto number) { setNumber(std::to_string(number)); }

    // Both show with the next number that is set, also when that is the same one and the colour is new.
    void setColor(stage::Colour color);
    void setAlign(ShareNumberConst::Align align) { align_ = align; }

    std::string shownText() const override { return shown_; }

  private:
    void redraw();
    double start(double width) const;

    const ShareNumberData* data_ = nullptr;
    std::shared_ptr<stage::PicturePieces> bitmap_;
    std::string number_, shown_;
    stage::Colour color_;
    bool colorChanged_ = false;
    ShareNumberConst::Align align_ = ShareNumberConst::ALIGN_LEFT;
};

}  // namespace talvek

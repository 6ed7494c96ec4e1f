#include "talvek/ui/common_bg.h"

#include <algorithm>

namespace talvek {

CommonBg::CommonBg() : Clip("CommonBg") {
    showAtOnce();
}

void CommonBg::setSize(double width, double height) {
    auto& parts = child("parts");
    auto& bottom = parts.child("bottom");
    for (const char* name : {"colorBg", "top", "topLine", "bottom", "bottomLine"}) {
        parts.child(name).setWidth(width);
    }
    parts.child("colorBg").setHeight(height - parts.child("top").height() - bottom.height());
    bottom.setY(height - bottom.height());
    parts.child("bottomLine").setY(bottom.y() - 8);

    auto& picture = parts.child("bg");
    picture.setScale(std::max(width / picture.localBounds().width, height / picture.localBounds().height));
    picture.setPosition((width - picture.width()) / 2, (height - picture.height()) / 2);
}

void CommonBg::fadeIn() {
    play(1, shownFrame);
}

void CommonBg::fadeOut() {
    play(shownFrame, frames());
}

void CommonBg::showAtOnce() {
    stop();
    showFrame(shownFrame);
}

}  // namespace talvek

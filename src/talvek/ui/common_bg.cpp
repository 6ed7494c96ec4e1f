/*
 * Plays one clip in two parts: frames 1 to shownFrame bring the shade in, and those from
 * shownFrame to the last take it away.
 */
#include "talvek/ui/common_bg.h"

namespace talvek {

CommonBg::CommonBg() : Clip("CommonBg") {
    showAtOnce();
}

void CommonBg::setSize(double width, double height) {
    auto& shade = child("parts.shade");
    shade.setWidth(width);
    shade.setHeight(height);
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

/*
 * Small helpers that swap, mask, centre and scale nodes, and keep no state of their own.
 */
#include "talvek/core/display/util/display_util.h"

#include <algorithm>

#include "stage/image.h"

namespace talvek {

void DisplayUtil::replaceContent(stage::Node& holder, stage::NodePointer content) {
    holder.removeChildren();
    if (content) holder.addChild(std::move(content));
}

// Unused in this edition.
void DisplayUtil::setSpriteMask(stage::Node& sprite) {
    const auto mask = stage::make<stage::Box>(640, 960, stage::Colour(), 0);
    sprite.addChild(mask);
    sprite.setMask(mask);
}

void DisplayUtil::setDisplayObjectCentre(stage::Node& object) {
    // Counts on the content starting at the object's own origin.
    object.setPosition(-object.width() / 2, -object.height() / 2);
}

void DisplayUtil::coverArea(stage::Node& picture, double width, double height) {
    const auto& own = picture.localBounds();
    if (own.width <= 0 || own.height <= 0) return;
    // The 1.0 keeps a picture from shrinking. One of 640 by 960 in an area of 640 by 1136 grows by
    // 1136 / 960, about 1.18, and loses some 59 at either side.
    const double scale = std::max({1.0, width / own.width, height / own.height});
    picture.setScale(scale);
    picture.setPosition(width / 2 - (own.x + own.width / 2) * scale,
                        height / 2 - (own.y + own.height / 2) * scale);
}

void DisplayUtil::coverWithHall(stage::Node& hall, double width, double height) {
    coverArea(hall, width, height);
    constexpr double windows = 220;  // so far up, the title bar hides them
    const double above = -hall.y(), below = hall.height() + hall.y() - height;
    // Moves the hall up by what is missing, but no further than its overhang below, so the bottom
    // stays covered. At scale 1, a hall 1400 high in an area of 1000 goes from y = -200 to -220.
    hall.setY(hall.y() - std::clamp(windows * hall.scaleY() - above, 0.0, std::max(below, 0.0)));
}

}  // namespace talvek

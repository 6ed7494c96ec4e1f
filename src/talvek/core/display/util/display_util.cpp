#include "talvek/core/display/util/display_util.h"

#include "stage/image.h"

namespace talvek {

void DisplayUtil::removeAllChildren(stage::Node& sprite) {
    sprite.removeChildren();
}

void DisplayUtil::setSpriteMask(stage::Node& sprite) {
    const auto mask = stage::make<stage::Box>(640, 960, stage::Colour(), 0);
    sprite.addChild(mask);
    sprite.setMask(mask);
}

void DisplayUtil::setDisplayObjectCentre(stage::Node& object) {
    object.setPosition(-object.width() / 2, -object.height() / 2);
}

}  // namespace talvek

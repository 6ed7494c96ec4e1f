/*
 * Builds a bare small card from its symbol and hands both of its pictures to CardFace, which
 * replaces what their holders had.
 */
#include "talvek/ui/card/share_simple_card_small.h"

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/ui/card/card_face.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(ShareSimpleCardSmall)

ShareSimpleCardSmall::ShareSimpleCardSmall() : Node("ShareSimpleCardSmall") {
    // The symbol's parts must be in place before a picture is set, for they include the holders.
    stage::World::current().get<stage::Symbols>().fill(*this, "ShareSimpleCardSmall");
}

void ShareSimpleCardSmall::setPic(stage::NodePointer picture) {
    CardFace(*this, CardUtil::Size::small).fill("icon", std::move(picture));
}

void ShareSimpleCardSmall::setAutoMcPic(stage::NodePointer picture) {
    CardFace(*this, CardUtil::Size::small).fill("auto_mc", std::move(picture));
}

}  // namespace talvek

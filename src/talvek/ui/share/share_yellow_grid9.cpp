/*
 * Fills a frame from the named layout and swaps what stands in its holders: the ground, an icon or
 * card, and a plus sign. Three of the layouts get their ground in the constructor; for another
 * symbol it comes with setType. setType and setAutoBg clear their holder first, so a repeated call
 * replaces the content.
 */
#include "talvek/ui/share/share_yellow_grid9.h"

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PlusIcon)
TALVEK_SYMBOLS(ShareYellowGrid9, "ShareYellowSmallGrid9", "ShareYellowCommonGrid9", "ShareYellowCommon2Grid9",
               "ShareYellowLargeGrid9")

PlusIcon::PlusIcon(std::string_view symbol) : Clip(symbol) {
    ignoreTaps();
}

ShareYellowGrid9::ShareYellowGrid9(std::string_view symbol) {
    stage::World::current().get<stage::Symbols>().fill(*this, symbol);
    setPlusIconIsShow(false);
    if (symbol == "ShareYellowCommonGrid9") setType(HERO_COMMON_SLOT);
    if (symbol == "ShareYellowCommon2Grid9") setType(HERO_COMMON2_SLOT);
    if (symbol == "ShareYellowLargeGrid9") setType(HERO_LARGE_SLOT);
}

void ShareYellowGrid9::setType(std::string_view type) {
    const bool isLarge = type == HERO_LARGE_SLOT, isCommon2 = type == HERO_COMMON2_SLOT;
    // Large and Common2 both take "hero_common_slot_bg" and set its size below; any other type
    // names its own, as "weapon_slot" gives "weapon_slot_bg".
    const auto ground = ResManager::instance().getDispResByClassName(
        std::string(isLarge || isCommon2 ? HERO_COMMON_SLOT : type) + "_bg");
    auto& holder = child("slot_bg");
    holder.removeChildren();
    // The old ground is gone by now, so a type without a picture leaves the slot bare.
    if (!ground) return;
    if (isLarge) ground->setSize(233, 310);
    if (isCommon2) ground->setSize(147, 196);
    holder.addChild(ground);
}

void ShareYellowGrid9::setPlusIconIsShow(bool shown) {
    auto& plus = child<stage::Clip>("plus_icon");
    plus.setVisible(shown);
    shown ? plus.loop() : plus.stop();
}

void ShareYellowGrid9::setAutoBg(stage::NodePointer icon) {
    const auto holder = find("icon_mc");
    // A layout without this holder is left as it is.
    if (!holder) return;
    holder->removeChildren();
    if (icon) holder->addChild(std::move(icon));
}

void ShareYellowGrid9::setCard(const stage::NodePointer& card) {
    setAutoBg(card);
    // Takes back the offset of the holder: one at (12, 8) puts the card at (-12, -8). The parent
    // is known only after setAutoBg, and is missing if the layout has no holder.
    if (card && card->parent()) card->setPosition(-card->parent()->x(), -card->parent()->y());
}

}  // namespace talvek

/*
 * Loads the picture of a battlefield, tints it and hangs it into an emptied holder, then fits it
 * to the area once the picture has settled.
 */
#include "talvek/ui/battle/battle_land.h"

#include "stage/image.h"
#include "stage/picture.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

bool showBattleLand(stage::Node& holder, const std::string& place, double width, double height) {
    holder.removeChildren();
    if (place.empty()) return false;
    auto& resources = ResManager::instance();
    const std::string file = "art_assets/background/" + place + UiConstant::CARD_RES_POSTFIX;
    const auto land = resources.checkRes(file) ? resources.getDisplayRes(file) : nullptr;
    if (!land) return false;
    resources.unloadRes(file);  // the land keeps its picture as long as it is shown
    constexpr stage::Colour night{0xA0A0B8};
    land->setTint(night);
    holder.addChild(land);
    // The size is fitted later, when the picture settles. The callback holds the land weakly, so
    // it doesn't keep a replaced land alive and does nothing if the land is gone by then.
    land->picture()->whenSettled(
        {&holder, "cover", [shown = std::weak_ptr(land), width, height](stage::Picture&) {
             if (const auto picture = shown.lock()) DisplayUtil::coverArea(*picture, width, height);
         }});
    return true;
}

}  // namespace talvek

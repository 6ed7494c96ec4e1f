/*
 * Fills the summary shared by item and scroll rows. initData writes what both have, and initScroll
 * adds the equipment sign on top of it, looked up by equipSlotIcon.
 */
#include "talvek/ui/item/props_summary.h"

#include "stage/image.h"
#include "stage/text_field.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/core/util/utility.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/equip/equip_looks.h"
#include "talvek/ui/hero/card_util.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

using stage::TextField;

TALVEK_SYMBOL(PropsSummary)

void PropsSummary::initData(const ShareCardData& card) {
    child<SharePropsCard>("card").initByUiData(card);
    CardUtil::showRowQuality(*this, card.color);
    child<TextField>("name").setText(card.name);
    // The mark itself is left out. Where there is none, find gives npos and substr keeps the whole
    // description.
    child<TextField>("description").setText(card.description.substr(0, card.description.find("。")));
}

void PropsSummary::initScroll(const ShareCardData& scroll) {
    initData(scroll);
    auto& icon = child("equip_slot_icon");
    DisplayUtil::replaceContent(icon, equipSlotIcon(scroll.profession));
    // The name moves to 42 from the icon's x, to make room for the sign.
    child("name").setX(icon.x() + 42);
}

stage::NodePointer equipSlotIcon(std::int32_t equipType) {
    // A number without a look is logged and gives null, so a caller has to allow for that.
    if (const auto* look = EquipLook::of(equipType))
        return ResManager::instance().getDispResByClassName(look->listIcon);
    Utility::warnStatic("PropsSummary", "_equip.equipInSlot is error : " + std::to_string(equipType));
    return nullptr;
}

}  // namespace talvek

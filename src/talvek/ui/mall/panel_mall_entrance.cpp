/*
 * Raises an event for each door and shows the advertisement, VIP name and badges it is given. The
 * lock of the mystery shop is built after the base class, because it needs the child "mc" of the
 * finished layout.
 */
#include "talvek/ui/mall/panel_mall_entrance.h"

#include "stage/text_field.h"
#include "talvek/core/clip/loader_clip.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/ui/share/share_btn_number.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelMallEntrance)

PanelMallEntrance::PanelMallEntrance()
    : MallScreen("PanelMallEntrance"),
      randomShopLock_(child("mc"), "randomShopBtn", "randomShop_mouse", "openAniMc", nullptr,
                      defaultOpenLevel) {
    raiseOnTap("mc.randomShopBtn", EVENT_MALL_ENTRANCE_RANDOMSHOP_BTN_CLICKED);
    raiseOnTap("mc.lotteryBtn", EVENT_MALL_ENTRANCE_LOTTERY_BTN_CLICKED);
    raiseOnTap("mc.inpourBtn", EVENT_MALL_ENTRANCE_INPOUR_BTN_CLICKED);
    raiseOnTap("mc.storeBtn", EVENT_MALL_ENTRANCE_STORE_BTN_CLICKED);
    raiseOnTap("mc.exchangeBtn", EVENT_MALL_ENTRANCE_EXCHANGE_BTN_CLICKED);
    raiseOnTap("mc.vipBtn", EVENT_MALL_ENTRANCE_VIP_BTN_CLICKED);
}

void PanelMallEntrance::setAdvertise(const std::string& file) {
    const auto clip = LoaderClip::loaderUrl(file);
    // Leaving before the slot is touched is what keeps the last advertisement when there is no
    // clip.
    if (!clip) return;
    auto& slot = child("mc.ad.adMc");
    DisplayUtil::replaceContent(slot, clip);
}

void PanelMallEntrance::setVipTxt(const std::string& name) {
    child("mc.vipName").setVisible(!name.empty());
    child<stage::TextField>("mc.vipName.vip_txt").setText(name);
}

// A count of 0 is passed on as text like any other; visibility isn't changed here but left to
// ShareBtnNumber.
void PanelMallEntrance::setBadge(std::string_view name, int count) {
    child<ShareBtnNumber>(name).setNumber(std::to_string(count));
}

}  // namespace talvek

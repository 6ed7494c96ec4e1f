/*
 * Runs the VIP screen with its two pages, the levels and the shop, and buys the gifts on both. A
 * click only sends a request; the player's data changes when the answer arrives, first the
 * purchase, then the gift, then the gold, and the open page is drawn after that. A raised VIP
 * level or a new game day redraws the current page through GameDay's renewed notice.
 */
#include "talvek/vip/vip_module.h"

#include "talvek/confirm/confirm_module.h"
#include "talvek/confirm/status_table.h"
#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/mall/mall_entrance_module.h"
#include "talvek/msg/vip.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/share/redraw_in_place.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/vip/panel_vip.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"
#include "talvek/vip/vip_data.h"
#include "talvek/vip/vip_views.h"

namespace talvek {

namespace {

// Stored in userVipLevelInfo under the level whose gift has been bought.
constexpr std::int32_t PURCHASED = 1;

const StatusTable vipRefusals(
    StringTable::VIP_PREFERENTIAL_PURCHASE_TITLE,
    {
        {SBuyVipDataResponse::VIP_FAIL_VIPLEVEL_ERROR, "The VIP level is too low.", StatusTable::logLine},
        {SBuyVipDataResponse::VIP_FAIL_BUYTIME_ERROR, "No purchase is left.", StatusTable::logLine},
        {SBuyVipDataResponse::VIP_FAIL_CASH_ENOOUGH, "The gold isn't enough.", StatusTable::logLine},
    });

constexpr Screen<PanelVIP> vipScreen(UiConstant::PANEL_VIP);

// Each returns the gift; null for one that the design data doesn't know.
std::shared_ptr<const VipShopGiftData> noteShopPurchase(User& user, const SBuyVipDataResponse& answer) {
    if (answer.canBuyTime > 0) user.vipResidueTime[answer.dID] = answer.canBuyTime;
    user.vipLastBuyTime = answer.vipLastBuyTime;
    // The shop's gifts are grouped by level, so the id is looked up among those of the player's
    // present level.
    return lookUp(lookUp(VipManager::instance().vipShopData, user.vipLevel), answer.dID);
}

std::shared_ptr<const VipShopGiftData> noteLevelPurchase(User& user, const SBuyVipDataResponse& answer) {
    // Here the answer's id names a rank, not a gift. The rank supplies both the level to mark and
    // the gift; an unknown id marks nothing.
    const auto rank = VipManager::instance().readVipData(answer.dID);
    if (!rank) return nullptr;
    user.userVipLevelInfo[std::to_string(rank->level)] = PURCHASED;
    return rank->giftData;
}

}  // namespace

TALVEK_MODULE(VIPModule)

VIPModule::VIPModule() {
    addCallback(PanelVIP::EVENT_PANEL_VIP_VIEW_LEVEL_CLICK, &VIPModule::showLevels);
    addCallback(PanelVIP::EVENT_PANEL_VIP_SHOP_CLICK, &VIPModule::showShop);
    addCallback(PanelVIP::EVENT_PANEL_VIP_ITEM_CLICK, &VIPModule::onItemClick);
    addCallback(PanelVIP::EVENT_PANEL_VIP_BACK_CLICK, &VIPModule::onBack);
    addCallback(MessageType::S_VIP_BUY_LEVEL_REWARD_RESPONSE, &VIPModule::onBuyResponse);
    addCallback(MessageType::S_RESET_VIP_LEVEL, &VIPModule::onResetVipLevel);
    // Besides a new day, onResetVipLevel calls this notice too, so refresh serves both.
    GameDay::instance().renewed.add({this, &VIPModule::refresh});
}

// What an earlier visit has left, when it ended at the cover, is dropped.
void VIPModule::showPanel() {
    vipScreen.drop();
    vipScreen.open();
    showLevels();
}

void VIPModule::showLevels() {
    const auto& user = User::instance();
    const auto& ranks = VipManager::instance();
    std::vector<VIPLevelUiData> levels;
    for (const auto& [level, rank] : ranks.readAllVipData()) levels.push_back(getVipLevelUiData(user, *rank));
    vipScreen.ensureOpen().showVIPLevelList(std::move(levels), user.inpourData.addTotalInpourCash(),
                                            user.vipLevel, ranks.getMaxLevel());
}

void VIPModule::showShop() {
    vipScreen.ensureOpen().showVIPShopList(getVipShopUiData(User::instance()));
}

void VIPModule::refresh() {
    // A closed screen isn't opened by this; an open one keeps the page that the player is on.
    if (const auto panel = vipScreen.ifShown())
        redrawInPlace(*panel, [&] { panel->showsShop() ? showShop() : showLevels(); });
}

void VIPModule::onBack() {
    MallEntranceModule::instance().showMallEntrance();
    vipScreen.drop();
}

// The server checks level, gold and purchases left.
void VIPModule::onItemClick(const VIPItemEvent& event) {
    // An item without an id has nothing to buy, so no request goes out.
    if (event.data.id.empty()) return;
    CBuyVipDataRequest request;
    request.shopID = event.data.id;
    request.isShop = event.isShop;
    NetMessageHelper::sendMsg(request);
}

void VIPModule::onBuyResponse(const SBuyVipDataResponse& answer) {
    // A refusal ends here, before any of the player's data is touched.
    if (answer.status != SBuyVipDataResponse::VIP_SUCCESS) return vipRefusals.tell(answer.status);
    auto& user = User::instance();
    // The purchase is noted even if no gift is found; only the reward is then left out.
    const auto gift = answer.isShop ? noteShopPurchase(user, answer) : noteLevelPurchase(user, answer);
    // Two sources are needed: the gift tells what was bought, the result how much of it and under
    // which uuids.
    if (const auto& result = answer.rewardResult; result && gift && gift->reward) {
        // Each uuid is one call, so two uuids of a card type add two cards. The result goes along
        // because a book finds its team properties there.
        for (const auto& uuid : result->uuidlist)
            user.addRewardData(*gift->reward, result->amount, uuid, result.get());
    }
    // The answer holds the total, not a difference. Set after the gift, it is the figure that
    // remains even if the gift itself was gold.
    user.setCash(answer.cash, Constant::CHANGE_CASH_TYPE_BUYVIP);

    // Last, so that all prices are held against the gold that is left.
    const auto panel = vipScreen.ifShown();
    if (panel && panel->showsShop()) {
        showShop();
    } else if (panel) {
        // The levels page isn't rebuilt; only the item of each level is renewed in place.
        for (const auto& [level, rank] : VipManager::instance().readAllVipData())
            panel->refreshVIPLevelItemData(getVipLevelUiData(user, *rank).privilegedItemData);
    }
    ConfirmModule::instance().showFastConfirmPanel(
        StringTable::inst().getStr(StringTable::VIP_PREFERENTIAL_PURCHASE_RESPONSE));
}

void VIPModule::onResetVipLevel(const SResetVipLevel& news) {
    // A level of 0 or less changes nothing, neither the refreshes nor the screens.
    if (news.vipLevel <= 0) return;
    auto& user = User::instance();
    user.vipLevel = boundedCount(news.vipLevel);
    // A reference, so the assignment below writes into the player's own data.
    auto& refreshes = user.randomShopData.shopCashResetTimes;
    // The news brings an addition: 2 refreshes and 3 more make 5. Adding as double keeps a large
    // sum from overflowing before it is bounded.
    refreshes = boundedCount(toInteger(double(refreshes) + news.addRandomShopTime));
    // Told last, so that listeners such as refresh already read the new level and refreshes.
    GameDay::instance().renewed();
}

}  // namespace talvek

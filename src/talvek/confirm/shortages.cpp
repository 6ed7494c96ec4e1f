// The dialogs of ConfirmModule that stop an action for want of energy or room, each with its ways out.
#include "talvek/artofwar/art_of_war_module.h"
#include "talvek/cardsbag/cards_bag_module.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/utility.h"
#include "talvek/equip/equip_module.h"
#include "talvek/hero/hero_level_up_module.h"
#include "talvek/inpour/inpour_module.h"
#include "talvek/item/item_data.h"
#include "talvek/item/item_module.h"
#include "talvek/store/store_module.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/confirm/panel_common_confirm.h"
#include "talvek/user/user.h"

namespace talvek {

namespace {

std::string text(std::string_view key, const TextMapping& mapping = {}) {
    return StringTable::inst().getStr(key, mapping);
}

}  // namespace

// Exactly enough counts as enough: with 10 energy and a need of 10 it returns false and shows
// nothing. Otherwise the player is offered an energy item from the bag, and a purchase for gold
// only when there is none.
bool ConfirmModule::energyNotEnough(std::int32_t need) {
    const auto& user = User::instance();
    if (user.energy() >= need) return false;

    ConfirmUiData dialog;
    dialog.titleStr = text(StringTable::PANEL_CONFIRM_MSG_TITLE_NOT_ENOUGH_ENERGY);
    if (const auto itemId = user.usableItems.readUserEnergyItems(); !itemId.empty()) {
        dialog.txt01 = text(StringTable::PANEL_CONFIRM_MSG_IS_USE_ITEM);
        // The picture is optional: if no card can be read for the id, the dialog still asks, just
        // without one.
        if (const auto card = ItemManager::instance().readUsableCard(itemId)) dialog.cardAry = {*card};
        // The id is captured by value because the tap comes long after this function has returned.
        dialog.yesCallBack = {this, "useEnergyItem", [this, itemId] { useEnergyItem(itemId); }};
        // The callback only logs, but it has to be set: confirmBtn() adds a back button only for
        // an answer that exists.
        dialog.backCallBack = {this, &ConfirmModule::onBack};
    } else {
        const auto offer = StoreModule::instance().readOffer(StoreModule::TYPE_ENERGY);
        // Costs are negative in the record, so an offer of 50 gold is entered as -50.
        dialog.cash = -offer.cash;
        dialog.txt01 =
            text(StringTable::PANEL_CONFIRM_MSG_BUY_ENERGY_TIMES_LEFT, {{"$times", offer.remainTimes}});
        dialog.txt02 = text(StringTable::PANEL_CONFIRM_MSG_BUY_ENERGY);
        // The back button needs no callback here, since the entries of btnAry are shown as they
        // are.
        dialog.btnAry = {{CommonConfirmBtn::BTN_CONFIRM, {this, &ConfirmModule::onBuyEnergyBtnClick}},
                         {CommonConfirmBtn::BTN_BACK}};
    }
    showConfirmPanel(dialog);
    return true;
}

void ConfirmModule::useEnergyItem(const std::string& itemId) {
    // The card is read again at the tap, as the item may be gone by then. In that case nothing is
    // used.
    const auto card = ItemManager::instance().readUsableCard(itemId);
    if (card) ItemModule::instance().itemUse(*card);
}

void ConfirmModule::onBack() {
    Utility::debug(*this, "The energy item stays in the bag.");
}

void ConfirmModule::onBuyEnergyBtnClick() {
    StoreModule::instance().buyRequest(StoreModule::TYPE_ENERGY);
}

// A balance equal to the price is enough. The caller's record stays unchanged, because
// offerRecharge() works on its own copy.
bool ConfirmModule::cashNotEnough(std::int32_t price, const ConfirmUiData& shortage) {
    if (User::instance().cash() >= price) return false;
    offerRecharge(shortage);
    return true;
}

void ConfirmModule::offerRecharge(ConfirmUiData shortage) {
    // Replaces any yes answer the caller has set. The caller must leave btnAry empty, or
    // confirmBtn() would show those buttons and the way to the recharge would be missing.
    shortage.yesCallBack = {&InpourModule::instance(), &InpourModule::showPanelByOtherModule};
    showConfirmPanel(shortage);
}

// ---------------------------------------------------------------- full bags

namespace {

// Buys a larger bag with one tap. It names no price once the limit is reached.
CommonConfirmBtn moreRoom(CommonConfirmBtn::Type button, const char* goods) {
    // The tap keeps the goods as a bare pointer, so it must point to text that outlives the
    // dialog, such as a constant of StoreModule.
    auto& store = StoreModule::instance();
    const auto offer = store.readOffer(goods);
    return {.type = button,
            .cb = {&store, "buy", [&store, goods] { store.buyRequest(goods); }},
            .price = offer.remainTimes > 0 ? offer.cash : 0};
}

}  // namespace

bool ConfirmModule::heroBagFull(const std::string& backPanel) {
    const auto& user = User::instance();
    // The bag is full once the limit is reached, not only beyond it: 50 heroes of 50 stop the
    // action, 49 don't. std::ssize gives a signed count to compare with the limit.
    if (std::ssize(user.heros()) < user.getMaxHeroBagAmount()) return false;
    ConfirmUiData dialog;
    dialog.titleStr = text(StringTable::PANEL_CONFIRM_MSG_TITLE_EXCEED_HERO_LIMIT);
    dialog.txt01 = text(StringTable::PANEL_CONFIRM_MSG_EXCEED_HERO_LIMIT);
    dialog.centerBtnAry = {moreRoom(CommonConfirmBtn::BTN_ADD_HERO_BAG, StoreModule::TYPE_HERO),
                           {CommonConfirmBtn::BTN_LEVEL_UP,
                            {this, "level up",
                             [backPanel] {
                                 auto& levelUp = HeroLevelUpModule::instance();
                                 // The way back is set before the selection opens, so that screen
                                 // knows from the start where to return. backPanel is copied into
                                 // the callback, since the caller's string may be gone by the tap.
                                 levelUp.setPanelOpenedByOtherModule(backPanel);
                                 levelUp.showPanelHeroSelect();
                             }}},
                           {CommonConfirmBtn::BTN_SELL, {this, "sell", [backPanel] {
                                                             auto& bag = CardsBagModule::instance();
                                                             // Must come before onUIClickSellHero(), which begins
                                                             // the sale: the bag has to know by then which screen
                                                             // asked for room.
                                                             bag.setSellPanelOpenedByOtherModule(backPanel);
                                                             bag.onUIClickSellHero();
                                                         }}}};
    showConfirmBtnPanel(dialog);
    return true;
}

// Works like heroBagFull() with the same limit rule, but offers only more room or a sale, with no
// way to level up.
bool ConfirmModule::equipBagFull(const std::string& backPanel) {
    const auto& user = User::instance();
    if (std::ssize(user.equips) < user.getMaxEquipBagAmount()) return false;
    ConfirmUiData dialog;
    dialog.titleStr = text(StringTable::PANEL_CONFIRM_MSG_TITLE_EXCEED_EQUIP_LIMIT);
    dialog.txt01 = text(StringTable::PANEL_CONFIRM_MSG_EXCEED_EQUIP_LIMIT);
    dialog.centerBtnAry = {
        moreRoom(CommonConfirmBtn::BTN_ADD_EQUIP_BAG, StoreModule::TYPE_EQUIP),
        {CommonConfirmBtn::BTN_SELL, {this, "sell", [backPanel] {
                                          auto& equips = EquipModule::instance();
                                          equips.setSellPanelOpenedByOtherModule(backPanel);
                                          equips.showSellList();
                                      }}}};
    showConfirmBtnPanel(dialog);
    return true;
}

// Checks nothing itself and returns nothing, so the caller must already have found that there is
// no room.
void ConfirmModule::artOfWarBookFull() {
    ConfirmUiData dialog;
    dialog.titleStr = text(StringTable::ARTOFWAR_BOOK_PRACTICE_TITLE);
    dialog.txt01 = text(StringTable::PANEL_CONFIRM_MSG_EXCEED_ARTOFWARBOOK_FULL);
    auto& books = ArtOfWarModule::instance();
    dialog.centerBtnAry = {
        {CommonConfirmBtn::BTN_ADD_ART_OF_WAR_BAG, {&StoreModule::instance(), &StoreModule::showStorePanel}},
        {CommonConfirmBtn::BTN_LEVEL_UP, {&books, &ArtOfWarModule::onUIClickArtOfWarBut}},
        {CommonConfirmBtn::BTN_SELL, {&books, &ArtOfWarModule::onUIClickSellBtn}}};
    showConfirmBtnPanel(dialog);
}

}  // namespace talvek

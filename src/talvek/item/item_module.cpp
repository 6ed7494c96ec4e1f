/*
 * Uses up treasure boxes and recovery items, and shows cards on the item screen. A use starts in
 * itemUse, which checks caps or bag room and sends a request. The answer arrives in
 * onItemUseResponse, which first stores the new item counts, then lets recover or openBoxes build
 * the dialog of gains, and ends in returnAfterUse, which brings the bag up to date. The module
 * holds nothing between request and answer: the `dataId` in the answer and the counts in User
 * carry it all. "Use all" in the dialog sends a second request down the same path.
 */
#include "talvek/item/item_module.h"

#include <algorithm>

#include "talvek/cardsbag/cards_bag_module.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/game/reward_grant.h"
#include "talvek/item/item_data.h"
#include "talvek/monster/monster_data.h"
#include "talvek/msg/item.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/cardsBag/panel_cards_bag.h"
#include "talvek/ui/item/item_card_item_click_event.h"
#include "talvek/ui/item/panel_item.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"

namespace talvek {

TALVEK_MODULE(ItemModule)

namespace {

// Currencies that are told as a gain. Energy is told by its new total.
struct Recovered {
    // Written as decimal text, this is also the key under which the server's answer holds the new
    // total.
    std::int32_t type;
    std::string_view nameKey;
    // Takes the new total, not the gain. Lambdas without captures convert to this plain pointer,
    // which lets the table be constexpr.
    void (*set)(User& user, std::int32_t total);
};
constexpr Recovered recoveredCurrencies[]{
    {Constant::CURRENCY_TYPE_MONEY, StringTable::CURRENCY_TYPE_MONEY,
     [](User& user, std::int32_t total) { user.setMoney(total); }},
    {Constant::CURRENCY_TYPE_CASH, StringTable::CURRENCY_TYPE_CASH,
     [](User& user, std::int32_t total) { user.setCash(total, Constant::CHANGE_CASH_TYPE_USERITEM); }},
    {Constant::CURRENCY_TYPE_PVP_POINT, StringTable::CURRENCY_TYPE_PVP_POINT,
     [](User& user, std::int32_t total) { user.setPvpPoint(total); }},
    {Constant::CURRENCY_TYPE_LOYALTY, StringTable::CURRENCY_TYPE_LOYALTY,
     [](User& user, std::int32_t total) { user.setLoyalty(total); }},
};
// The maps in items and answers are keyed by the currency's number as text, so these two are
// converted once for the lookups below.
const std::string energyKey = std::to_string(Constant::CURRENCY_TYPE_ENERGY);
const std::string loyaltyKey = std::to_string(Constant::CURRENCY_TYPE_LOYALTY);

std::string inGreen(const std::string& words) {
    return "<font color='#00ff00'>" + words + "</font> ";
}

constexpr Screen<PanelItem> itemScreen(UiConstant::PANEL_ITEM);
constexpr Screen<PanelCardsBag> bagScreen(UiConstant::PANEL_CARDS_BAG);

// The common start of both dialogs about gains. recover adds lines of text to it, openBoxes adds
// money, cash and cards.
ConfirmUiData gainsDialog() {
    auto dialog =
        ConfirmUiData::ofTexts(StringTable::ITEM_MSG_TITLE_USE_SUCCEED, StringTable::ITEM_MSG_YOU_GET);
    dialog.isReward = true;
    return dialog;
}

}  // namespace

ItemModule::ItemModule() {
    addCallback(PanelItem::EVENT_PANEL_ITEM_USE_BACK_CLICK, [] { UIMain::instance().back(); });
    addCallback(PanelItem::EVENT_PANEL_ITEM_CONFIRM_USE_CLICK, &ItemModule::onUIConfirmUse);
    addCallback(MessageType::S_ITEM_USE_RESPONSE, &ItemModule::onItemUseResponse);
    // This runs without a click from the player, so refresh has to cope with whatever screen is
    // up.
    GameDay::instance().renewed.add({this, &ItemModule::refresh});
}

// ---------------------------------------------------------------- the item screen

void ItemModule::showItemInfo(const ShareCardData& data, CanUse canUse, stage::Callback<void()> back) {
    auto& ui = UIMain::instance();
    // The argument is worked out before the screen opens, so wayHere still sees the screen that
    // the player comes from.
    itemScreen.open(back ? back : ui.wayHere())
        .showItemUsePanel()
        .initData(data, canUse == CanUse::yes ? ItemUse::UseButton::shown : ItemUse::UseButton::hidden);
}

// With none left, the player is back at his items, as after any use.
void ItemModule::refresh() {
    const auto panel = itemScreen.ifShown();
    // A card without the use button was opened just to be looked at, so its amount stays as it was
    // given.
    if (!panel || panel->showItemUsePanel().useButton() == ItemUse::UseButton::hidden) return;
    ShareCardData card = panel->showItemUsePanel().card();
    card.amount = User::instance().usableItems.getAmount(card.dataId);
    if (card.amount > 0) return panel->showItemUsePanel().initData(card, ItemUse::UseButton::shown);
    itemScreen.drop();
    CardsBagModule::instance().onUIClickItem();
}

void ItemModule::onUIConfirmUse(const ItemCardItemClickEvent& event) {
    itemUse(event.data);
}

// ---------------------------------------------------------------- using

void ItemModule::itemUse(const ShareCardData& data) {
    const auto item = ItemManager::instance().readUsableItems(data.dataId);
    const auto recovery = std::dynamic_pointer_cast<const ItemRecoveryData>(item);
    // An item that is null or no recovery item takes the second branch. There an id that names no
    // box gives 0 times, so nothing is sent for an unknown item.
    if (recovery ? !refusesRecovery(*recovery) : treasureBoxCanOpenTimes(data.dataId, Dialogs::shown) > 0)
        sendUse(data.dataId, Amount::one);
}

// True, with a dialog, when one of the item's currencies is at its cap.
bool ItemModule::refusesRecovery(const ItemRecoveryData& item) const {
    const User& user = User::instance();
    std::string_view reason;
    // One currency at its cap refuses the whole item, even if it gives others that still have
    // room. At 100 of 100 energy it is refused, at 99 it passes whatever the item gives. When both
    // are full, the dialog names energy.
    if (item.mapRecovery.contains(energyKey) && user.energy() >= user.energyMax()) {
        reason = StringTable::ITEM_MSG_CONFIRM_ENERGY_MAX_LIMIT;
    } else if (item.mapRecovery.contains(loyaltyKey) && user.loyalty() >= User::MAX_LOYALTY) {
        reason = StringTable::ITEM_MSG_LOYALTY_MAX_LIMIT;
    } else {
        return false;
    }
    ConfirmModule::instance().showConfirmPanel(
        ConfirmUiData::ofTexts(StringTable::ITEM_MSG_TITLE_USE, reason));
    return true;
}

// A box that may hold a hero or a piece of equipment needs room for one.
std::int32_t ItemModule::treasureBoxCanOpenTimes(const std::string& dataId, Dialogs dialogs) const {
    const auto box = lookUp(ItemManager::instance().mapTreasureBox, dataId);
    if (!box) return 0;
    const User& user = User::instance();
    const auto contents = contentsOf<RewardData>(box->randItems);
    const auto mayHold = [&](std::int32_t type) {
        // One possible line of the type is enough, however unlikely: the client doesn't know what
        // the server will draw.
        return std::ranges::any_of(contents, [type](const auto& line) { return line->type == type; });
    };
    // Starts with the number owned, and each bag that the contents may need can lower it. With 5
    // boxes, 3 free hero places and 2 free equipment places, a box that may hold both gives min(5,
    // 3) = 3, then min(3, 2) = 2. The result can be negative, so callers test for more than 0.
    std::int32_t times = user.readAmount(box->type, dataId);
    if (mayHold(Constant::CARD_TYPE_HERO)) {
        // Only a use that the player has just asked for may raise this dialog. openBoxes asks
        // silently, because it is about to show a dialog of its own.
        if (dialogs == Dialogs::shown && ConfirmModule::instance().heroBagFull(UiConstant::PANEL_CARDS_BAG))
            return 0;
        // The size is unsigned, and without the cast an overfull bag would wrap round to a huge
        // number. With it, 100 places and 103 heroes give -3.
        times = std::min(times, user.getMaxHeroBagAmount() - std::int32_t(user.heros().size()));
    }
    if (mayHold(Constant::CARD_TYPE_EQUIP)) {
        if (dialogs == Dialogs::shown && ConfirmModule::instance().equipBagFull(UiConstant::PANEL_CARDS_BAG))
            return 0;
        times = std::min(times, user.getMaxEquipBagAmount() - std::int32_t(user.equips.size()));
    }
    return times;
}

// Nothing is taken from the bag here. The count changes when the answer brings the new materials.
void ItemModule::sendUse(const std::string& dataId, Amount amount) {
    CItemUseRequest request;
    request.dataId = dataId;
    request.isUseAll = amount == Amount::all;
    NetMessageHelper::sendMsg(request);
}

// ---------------------------------------------------------------- the answer

void ItemModule::onItemUseResponse(const SItemUseResponse& answer) {
    // Also from a refusal: a sweep doesn't tell what it has used up.
    auto& items = User::instance().usableItems;
    // This has to come before the rest, as recover and returnAfterUse read from here how many are
    // left.
    items.updateMaterials(answer.materials);
    const auto item = ItemManager::instance().readUsableItems(answer.dataId);
    if (answer.status != SItemUseResponse::SUCCESS) {
        Utility::debug(*this, "The item wasn't used: " + std::to_string(answer.status));
        // With none left, the item screen would go on offering something that is gone, so it is
        // left as after a success. The test of `item` matters because returnAfterUse needs a card
        // for this id.
        if (item && items.getAmount(answer.dataId) == 0) returnAfterUse(answer);
        return;
    }
    if (!item) return Utility::warn(*this, "There is no item " + answer.dataId);
    if (item->type == Constant::CARD_TYPE_RECOVERY_ITEM) {
        recover(answer);
    } else if (answer.updatesBox.empty()) {
        return Utility::debug(*this, "Nothing was in " + answer.dataId);
    } else {
        openBoxes(answer);
    }
    returnAfterUse(answer);
}

void ItemModule::recover(const SItemUseResponse& answer) {
    User& user = User::instance();
    const auto& texts = StringTable::inst();
    auto result = gainsDialog();
    result.txt01 += "\n";
    for (const auto& currency : recoveredCurrencies) {
        const auto total = answer.updatesData.find(std::to_string(currency.type));
        if (total == answer.updatesData.end()) continue;
        // The server sends totals, so the gain is the difference to what the user still holds, and
        // has to be read before `set` below: 1200 sent with 1000 held is told as 200. 64 bits
        // leave room for a difference that 32 couldn't hold.
        const auto gain = std::int64_t(total->second) - user.readAmount(currency.type, {});
        result.txt01 += inGreen(std::to_string(gain)) + texts.getStr(currency.nameKey) + "\n";
        currency.set(user, total->second);
    }
    bool hasRoom = !answer.updatesData.contains(loyaltyKey) || user.loyalty() < User::MAX_LOYALTY;
    if (answer.updatesData.contains(energyKey)) {
        // Set before the text is built, because the line shows what the user now holds rather than
        // the number in the answer.
        user.setEnergy(answer.updatesData.at(energyKey));
        result.txt01 = inGreen(joinWords({texts.getStr(StringTable::STORE_MSG_CURRENT_ENERGY),
                                          std::to_string(user.energy())})) +
                       "\n";
        hasRoom = user.energy() < user.energyMax();
    }
    // More is offered just when another use could do something: one is left and the cap isn't
    // reached.
    if (hasRoom && user.usableItems.getAmount(answer.dataId) > 0)
        return showUseAllItemPanel(answer.dataId, std::move(result));
    ConfirmModule::instance().showConfirmPanel(result);
}

void ItemModule::openBoxes(const SItemUseResponse& answer) {
    RewardGrant grant;
    grant.addAll(answer.updatesBox);
    auto result = gainsDialog();
    for (const auto& total : grant.totals()) {
        // Money and cash have fields of their own in the dialog and are assigned, not added up, so
        // the grant has to give at most one total for each. The rest is shown as cards.
        if (total->type == Constant::CURRENCY_TYPE_MONEY) {
            result.money = total->amountMax;
        } else if (total->type == Constant::CURRENCY_TYPE_CASH) {
            result.cash = total->amountMax;
        } else {
            result.cardAry.push_back(total->readShareCardData());
        }
    }
    if (treasureBoxCanOpenTimes(answer.dataId, Dialogs::silent) > 0)
        return showUseAllItemPanel(answer.dataId, std::move(result));
    ConfirmModule::instance().showConfirmPanel(result);
}

void ItemModule::showUseAllItemPanel(const std::string& dataId, ConfirmUiData result) {
    // The handler keeps its own copy of `dataId`, since the answer that it came from may be gone
    // when the player clicks.
    result.btnAry = {{CommonConfirmBtn::BTN_CONFIRM},
                     {CommonConfirmBtn::BTN_USE_ALL_ITEM,
                      {this, "use all", [this, dataId] { sendUse(dataId, Amount::all); }}}};
    ConfirmModule::instance().showConfirmPanel(result);
}

// Items are used in the bag and on the item screen above it. A dialog elsewhere offers some too, and leaves
// its screen.
void ItemModule::returnAfterUse(const SItemUseResponse& answer) {
    // This has to be asked before the item screen is dropped, or a use from that screen would no
    // longer count as one in the bag.
    const bool isInBag = bagScreen.isShown() || itemScreen.isShown();
    if (!bagScreen.ifKept() || !isInBag) return;
    itemScreen.drop();

    // What a box has brought may need a row of its own.
    const auto isUsable = [](const auto& found) {
        return found && ItemManager::instance().readUsableItems(found->rewardDataId);
    };
    // A new kind of usable item can't be shown by refreshing one row, so the whole list is opened
    // again.
    if (std::ranges::any_of(answer.updatesBox, isUsable)) return CardsBagModule::instance().onUIClickItem();

    // The card is null for an id that can't be used. Both calls of this method come after a check
    // that the item exists, and a new caller has to do the same.
    const auto card = ItemManager::instance().readUsableCard(answer.dataId);
    card->amount = User::instance().usableItems.getAmount(answer.dataId);
    bagScreen.open().refreshItem(card);
    CardsBagModule::instance().refreshCardsBagItemAmount();
}

}  // namespace talvek

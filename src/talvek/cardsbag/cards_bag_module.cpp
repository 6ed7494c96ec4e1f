/*
 * Shows what the player owns in four tabs and sells heroes. Each tab's records are built anew from
 * the User and handed to the one bag panel together with the counts. A sale runs through a chain:
 * choice of all or picked, a question with the price, a last check, the request, and the answer
 * that removes the heroes and pays. pendingSale_ carries the ids from request to answer, and
 * saleOpener_ carries the way back from another module to the first question.
 */
#include "talvek/cardsbag/cards_bag_module.h"

#include <algorithm>
#include <tuple>
#include <utility>

#include "talvek/cardsbag/hero_sale.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/collation.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_detail_module.h"
#include "talvek/hero/hero_order.h"
#include "talvek/home/home_module.h"
#include "talvek/item/item_data.h"
#include "talvek/item/item_module.h"
#include "talvek/msg/hero.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/card_events.h"
#include "talvek/ui/cardsBag/material_card_group_data.h"
#include "talvek/ui/cardsBag/panel_cards_bag.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/info/hero_bodyguard.h"
#include "talvek/ui/item/item_card_item.h"
#include "talvek/ui/item/item_card_item_click_event.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {

TALVEK_MODULE(CardsBagModule)

namespace {

constexpr Screen<PanelCardsBag> bagScreen(UiConstant::PANEL_CARDS_BAG);

void showItemInfo(const ShareCardData& item, ItemModule::CanUse canUse) {
    auto& bag = CardsBagModule::instance();
    // Closing the item's page leads to the tab of heroes, whichever tab it was opened from.
    ItemModule::instance().showItemInfo(item, canUse, {&bag, &CardsBagModule::onHomeCardsBagBtnClicked});
}

// What the bag's rows show of its heroes.
auto looksOf(const std::vector<HeroUiData>& heroes) {
    std::vector<std::tuple<std::string, int, int, int, int, int, int, int>> looks;
    // The position in the vector counts as well, so heroes that merely changed their order also
    // make two lists differ.
    for (const auto& hero : heroes)
        looks.emplace_back(hero.id, hero.heroInSlot, hero.lvCurr, hero.strengthenLv, hero.highStrengthenLv,
                           hero.hpMax, hero.physicalAttack, hero.magicalAttack);
    return looks;
}

ListRecords materialGroups() {
    std::vector<MaterialCardGroupData> groups;
    for (const auto& [id, group] : ItemManager::instance().mapMaterialGroup) {
        if (group) groups.push_back(group->readUiData());
    }
    // The map's own order is by key; the page follows the text order of the groups' ids.
    std::ranges::sort(groups, [](const auto& one, const auto& other) {
        return compareTexts(one.materialGroupID, other.materialGroupID) < 0;
    });
    return groups;
}

ListRecords scrollCards() {
    std::vector<ShareCardData> scrolls;
    for (const auto& [id, amount] : User::instance().equipScrollsMaterials.materials) {
        const auto scroll = ItemManager::instance().readEquipScrollMaterial(id);
        // A material that is used up may remain in the map with amount 0, and an id may lack
        // design data; neither gets a card.
        if (scroll && amount > 0) scrolls.push_back(scroll->readScrollCard(amount));
    }
    return scrolls;
}

ListRecords itemCards() {
    std::vector<ShareCardData> items;
    for (const auto& [id, amount] : User::instance().usableItems.materials) {
        const auto card = ItemManager::instance().readUsableCard(id);
        // The design's card is copied and the copy gets the player's amount, so the shared card
        // keeps its own.
        if (card && amount > 0) items.emplace_back(*card).amount = amount;
    }
    std::ranges::sort(items, [](const ShareCardData& one, const ShareCardData& other) {
        // The higher colour comes first: 4 stands before 3, and two cards of colour 4 are ordered
        // by dataId.
        return one.color != other.color ? one.color > other.color
                                        : compareTexts(one.dataId, other.dataId) < 0;
    });
    return items;
}

ListRecords recordsOf(PanelCardsBag::Tab tab) {
    switch (tab) {
        case PanelCardsBag::PANEL_CARDS_HERO_BAG:
            return CardsBagModule::instance().getHeroUiDataList();
        case PanelCardsBag::PANEL_CARDS_MATERIAL_BAG:
            return materialGroups();
        case PanelCardsBag::PANEL_CARDS_EQUIP_SCROLL_BAG:
            return scrollCards();
        case PanelCardsBag::PANEL_CARDS_ITEM_BAG:
            return itemCards();
    }
    return {};
}

void fill(PanelCardsBag& bag, PanelCardsBag::Tab tab) {
    // The records are read before the panel is touched, and the tab is passed along so that the
    // panel knows how to show them.
    bag.showCardList(recordsOf(tab), tab);
    CardsBagModule::instance().refreshCardsBagItemAmount();
}

}  // namespace

CardsBagModule::CardsBagModule() {
    using Panel = PanelCardsBag;
    using Self = CardsBagModule;
    addCallback(Panel::EVENT_PANEL_CARDS_BAG_RETURN_HOME, &Self::returnHome);
    addCallback(Panel::EVENT_PANEL_CARDS_BAG_BTN_HERO_CLICKED, &Self::onHomeCardsBagBtnClicked);
    addCallback(Panel::EVENT_PANEL_CARDS_BAG_BTN_MATERIAL_CLICKED, &Self::onUIClickMaterial);
    addCallback(Panel::EVENT_PANEL_CARDS_BAG_BTN_EQUIPSCROLL_CLICKED, &Self::onUIClickEquipScroll);
    addCallback(Panel::EVENT_PANEL_CARDS_BAG_BTN_ITEM_CLICKED, &Self::onUIClickItem);
    addCallback(Panel::EVENT_PANEL_CARDS_BAG_SMALL_CARD_CLICK, &Self::onUIClickSmallCard);
    addCallback(ItemCardItem::EVENT_PANEL_CARDS_BAG_ITEM_SMALL_CARD_CLICK, &Self::onUIClickItemSmallCard);
    addCallback(Panel::EVENT_PANEL_CARDS_BAG_CONFIRM_ITEM_CLICKED, &Self::onUIClickItemUse);
    addCallback(Panel::EVENT_PANEL_CARDS_BAG_MATERIAL_SMALL_CARD_CLICK, &Self::onUIClickCardInfo);
    addCallback(Panel::EVENT_PANEL_CARDS_EQUIP_SCROLL_CARD_CLICK, &Self::onUIClickCardInfo);
    addCallback(Panel::EVENT_PANEL_CARDS_BAG_SELL_HERO_CLICKED, &Self::onUIClickSellHero);
    addCallback(Panel::EVENT_PANEL_CARDS_BAG_CONFIRM_SELL_HERO_CLICKED, &Self::onUIConfirmSellHeroCard);
    addCallback(Panel::EVENT_PANEL_CARDS_BAG_SELL_HERO_BACK, &Self::onUIClickSellListBack);
    addCallback(MessageType::S_HERO_SELL_CARD_RESPONSE, &Self::onSellHeroCardResponse);
    // The renewal of the day and a lost answer arrive without a tap, so their handlers first check
    // whether the bag is shown at all.
    GameDay::instance().renewed.add({this, &Self::refresh});
    stage::World::current().get<UserNotices>().answerLost.add({this, &Self::onAnswerLost});
}

// ---------------------------------------------------------------- the tabs

std::vector<HeroUiData> CardsBagModule::getHeroUiDataList() const {
    const User& user = User::instance();
    std::vector<HeroUiData> heroes;
    for (const auto& [id, hero] : user.heros()) {
        // Such a hero gets no row, but it still counts in the amount on the tab, which is taken
        // from heros() itself.
        if (!hero->readDesignData()) continue;
        heroes.push_back(hero->readHeroUiData());
        // The slot belongs to the lineup and not to the hero's own data, so it is filled in here;
        // the rank below needs it.
        heroes.back().heroInSlot = user.readHeroSlotIndex(id);
    }
    const auto rank = [](const HeroUiData& hero) {
        // Tuples compare from left to right and smaller comes first, so the negated values put
        // high ones ahead. With equal lineup places, quality 5 at level 10 (-5, -10) stands before
        // quality 4 at level 60 (-4, -60).
        return std::tuple(lineupListPlace(hero.heroInSlot), -hero.quality, -hero.lvCurr, -hero.strengthenLv);
    };
    std::ranges::stable_sort(heroes, [&](const HeroUiData& one, const HeroUiData& other) {
        // Heroes of equal rank are ordered by dataId. Two copies of the same hero keep the order
        // of heros(), since the sort is stable.
        return rank(one) != rank(other) ? rank(one) < rank(other)
                                        : compareTexts(one.dataId, other.dataId) < 0;
    });
    return heroes;
}

void CardsBagModule::onHomeCardsBagBtnClicked() {
    fill(bagScreen.open(), PanelCardsBag::PANEL_CARDS_HERO_BAG);
}

void CardsBagModule::onUIClickMaterial() {
    fill(bagScreen.open(), PanelCardsBag::PANEL_CARDS_MATERIAL_BAG);
}

void CardsBagModule::onUIClickEquipScroll() {
    fill(bagScreen.open(), PanelCardsBag::PANEL_CARDS_EQUIP_SCROLL_BAG);
}

void CardsBagModule::onUIClickItem() {
    fill(bagScreen.open(), PanelCardsBag::PANEL_CARDS_ITEM_BAG);
}

void CardsBagModule::refresh() {
    const auto bag = bagScreen.ifShown();
    // Filling would replace the list of a sale in progress by a plain tab, so the refresh is left
    // out while selling.
    if (bag && !bag->isSelling()) fill(*bag, bag->tab());
}

// A box may bring heroes and scrolls as well, so all counts follow.
void CardsBagModule::refreshCardsBagItemAmount() {
    const auto bag = bagScreen.ifShown();
    if (!bag) return;
    const User& user = User::instance();
    // Owned and allowed heroes together, for example "12/50".
    bag->setAmount(PanelCardsBag::PANEL_CARDS_HERO_BAG,
                   std::to_string(user.heros().size()) + "/" + std::to_string(user.getMaxHeroBagAmount()));
    bag->setAmount(PanelCardsBag::PANEL_CARDS_EQUIP_SCROLL_BAG,
                   std::to_string(user.equipScrollsMaterials.getMaterialAmount()));
    bag->setAmount(PanelCardsBag::PANEL_CARDS_ITEM_BAG, std::to_string(user.usableItems.getMaterialAmount()));
}

void CardsBagModule::onUIClickSmallCard(const CardSmallClickEvent& event) {
    const auto hero = std::dynamic_pointer_cast<HeroUiData>(event.item->data());
    // A card with other data, or an empty one, is ignored.
    if (!hero) return;
    // Most visits change nobody, and then the bag is just as the player has left it.
    const auto back = [this, before = looksOf(getHeroUiDataList())] {
        // The looks were taken when the card was tapped and are compared on return. If a hero
        // gained a level, was sold or changed its slot, the tab is built again; otherwise the kept
        // panel just opens, without a new list.
        if (looksOf(getHeroUiDataList()) != before) return onHomeCardsBagBtnClicked();
        bagScreen.open();
    };
    HeroDetailModule::instance().showHeroDetail(*hero, GuardPlaces::usable, {this, "heroes", back});
}

void CardsBagModule::onUIClickItemSmallCard(const CardSmallClickEvent& event) {
    if (const auto item = std::dynamic_pointer_cast<ShareCardData>(event.item->data()))
        showItemInfo(*item, ItemModule::CanUse::yes);
}

void CardsBagModule::onUIClickItemUse(const ItemCardItemClickEvent& event) {
    ItemModule::instance().itemUse(event.data);
}

void CardsBagModule::onUIClickCardInfo(const ItemCardItemClickEvent& event) {
    showItemInfo(event.data, ItemModule::CanUse::no);
}

// ---------------------------------------------------------------- selling

// In the bag itself, a box was to be opened.
CardsBagModule::WayBack CardsBagModule::wayBackTo(const std::string& resumePanel) {
    // The bag is a special case because its own way back must also fill a tab; for other panels
    // UIMain knows the way.
    return resumePanel == UiConstant::PANEL_CARDS_BAG ? WayBack(this, &CardsBagModule::onUIClickItem)
                                                      : UIMain::instance().wayTo(resumePanel);
}

void CardsBagModule::setSellPanelOpenedByOtherModule(const std::string& resumePanel) {
    // Waits here until the next onUIClickSellHero takes it, so it has to be set before that call.
    saleOpener_ = wayBackTo(resumePanel);
}

// The way back goes with the questions. Only when they lead into the bag does it belong to the bag.
void CardsBagModule::onUIClickSellHero() {
    // Taking it out empties the member, so a later sale that starts in the bag doesn't return to
    // an earlier opener.
    const WayBack back = std::exchange(saleOpener_, {});
    auto question =
        ConfirmUiData::ofTexts(StringTable::UI_SELL_CARD_TXT, StringTable::CARDS_BAG_CONFIRM_SELL_CARD_INFO);
    // Both answers come after this method has ended, so each lambda holds its own copy of the way
    // back.
    question.centerBtnAry = {
        {CommonConfirmBtn::BTN_ALL_SELL, {this, "all", [this, back] { onUIClickAllSellHero(back); }}},
        {CommonConfirmBtn::BTN_AUTO_SELL, {this, "picked", [this, back] {
                                               // Set before the list is shown. In the other branch
                                               // this waits until the heroes are sold, for the bag
                                               // isn't entered earlier.
                                               enterFor(back);
                                               showSellHeroPanel();
                                           }}}};
    question.backCallBack = {this, &CardsBagModule::onBackButton};
    ConfirmModule::instance().showConfirmBtnPanel(question);
}

void CardsBagModule::onUIClickAllSellHero(const WayBack& back) {
    // The ids are fixed now and travel with the question; what is confirmed later is this list,
    // not a new search for spare heroes.
    if (auto ids = HeroSale::spareHeroIds(); !ids.empty())
        return askToSell({std::move(ids), SellType::all, back});
    auto notice =
        ConfirmUiData::ofTexts(StringTable::UI_SELL_CARD_TXT, StringTable::CARDS_BAG_SELL_ALL_NO_CARD_INFO);
    notice.btnAry = {{CommonConfirmBtn::BTN_BACK}};
    ConfirmModule::instance().showConfirmPanel(notice);
}

void CardsBagModule::showSellHeroPanel() {
    bagScreen.open().showSellCardList(HeroSale::getSellHeroUiDataList());
}

void CardsBagModule::onUIConfirmSellHeroCard(const HeroSellEvent& event) {
    // With no card ticked there is nothing to ask, and the bag returns to its heroes.
    if (event.heroIdList.empty()) return onHomeCardsBagBtnClicked();
    // No way back is passed along, since enterFor was already called when the list of cards was
    // opened.
    askToSell({event.heroIdList, SellType::picked});
}

void CardsBagModule::askToSell(const PendingSale& pending) {
    // Groups, price and the warning about guards come from one HeroSale, so the question describes
    // exactly the ids that would be sent.
    const HeroSale sale(pending.heroIds);
    auto question = ConfirmUiData::ofTexts(StringTable::CARDS_BAG_MSG_TITLE_SELL_CONFIRM,
                                           sale.includesGuards
                                               ? StringTable::CARDS_BAG_CONFIRM_SELL_ALL_CARD_INFO_WITH_GUARD
                                               : StringTable::CARDS_BAG_CONFIRM_SELL_ALL_CARD_INFO);
    question.cardAry = sale.groups;
    question.txt02 = StringTable::inst().getStr(StringTable::CARDS_BAG_MSG_RECEIVE);
    question.money = sale.money;
    // The sale is copied into the callback, because the reference may be gone when the player says
    // yes.
    question.yesCallBack = {this, "sell", [this, pending] { onSellClick(pending); }};
    question.backCallBack = {this, &CardsBagModule::onBackButton};
    ConfirmModule::instance().showConfirmPanel(question);
}

void CardsBagModule::onSellClick(const PendingSale& sale) {
    const User& user = User::instance();
    // The question may have stood open for a while. A single hero that is gone or now has a slot
    // stops the whole sale, for the player agreed to the price of all of them together.
    for (const std::string& id : sale.heroIds) {
        if (!user.readHero(id) || user.checkHeroInAllSlot(id))
            return Utility::debug(*this, "Not for sale any more: " + id);
    }
    // The request carries ids alone, so type and way back are kept here for the answer. A second
    // sale before that answer would replace the first.
    pendingSale_ = sale;
    CHeroSellCard request;
    request.sellHeroIDList = sale.heroIds;
    NetMessageHelper::sendMsg(request);
}

void CardsBagModule::onSellHeroCardResponse(const SHeroSellCardResponse& answer) {
    // Emptied before the status is read, so a refused sale leaves nothing behind for the next
    // answer to find.
    const auto [sold, type, back] = std::exchange(pendingSale_, {});
    if (answer.status != SHeroSellCardResponse::SUCCESS)
        return Utility::debug(*this, "Nothing was sold: " + std::to_string(answer.status));
    // Without remembered ids there is nothing to remove or pay, and the player's money stays as it
    // is.
    if (sold.empty()) return Utility::debug(*this, "No sale waits for this answer.");
    auto result =
        ConfirmUiData::ofTexts(StringTable::CARDS_BAG_MSG_TITLE_SOLD, StringTable::CARDS_BAG_MSG_RECEIVE);
    // HeroSale is given ids alone, so the sum is taken while the heroes still exist. The same sum
    // is shown and paid.
    result.money = HeroSale(sold).money;
    User& user = User::instance();
    // The heroes go before any list is built below, or the sold ones would appear in it again.
    for (const std::string& id : sold) user.removeHero(id);
    user.changeMoney(result.money);

    ConfirmModule::instance().showConfirmPanel(result);
    // After selling all, the bag opens at its heroes with the opener as its way back. After a
    // picked sale the list of cards returns without the sold ones, ready for another choice.
    if (type == SellType::all) {
        enterFor(back);
        onHomeCardsBagBtnClicked();
    } else {
        showSellHeroPanel();
    }
}

// The ticked cards may be sold.
void CardsBagModule::onAnswerLost() {
    const auto bag = bagScreen.ifShown();
    // The list is built anew from the heroes that the User has now; an ordinary tab is left alone.
    if (bag && bag->isSelling()) showSellHeroPanel();
}

void CardsBagModule::enterFor(const WayBack& back) {
    // An empty way back means that no other module opened the sale, and the one the bag already
    // has stays in force.
    if (back) UIMain::instance().setWayBack(bagScreen.id(), back);
}

// ---------------------------------------------------------------- leaving

void CardsBagModule::returnHome() {
    HomeModule::instance().goBack();
}

void CardsBagModule::onUIClickSellListBack() {
    // When UIMain has no earlier panel to return to, the sale list gives way to the tab of heroes.
    if (!UIMain::instance().back()) onHomeCardsBagBtnClicked();
}

}  // namespace talvek

/*
 * Runs the equipment pages, the changing of worn pieces and the sale. Events of PanelEquip are
 * checked against User and become requests; User changes when the server's answer arrives, and the
 * panel is refreshed afterwards if it is still shown. Three members link a request to what
 * follows: isForSlot_ names the first page to return to, putsOnFromDetail_ the page to show after
 * putting on, and pendingSale_ the pieces to remove once sold. Steps that the player should think
 * over pass through ConfirmModule, and the request is sent from its button.
 */
#include "talvek/equip/equip_module.h"

#include <algorithm>
#include <map>
#include <tuple>

#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/utility.h"
#include "talvek/equip/equip.h"
#include "talvek/equip/equip_lists.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_detail_module.h"
#include "talvek/home/home_module.h"
#include "talvek/msg/equip.h"
#include "talvek/text/string_table.h"
#include "talvek/text/unbroken.h"
#include "talvek/ui/equip/equip_event.h"
#include "talvek/ui/equip/panel_equip.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {

TALVEK_MODULE(EquipModule)

namespace {

// Slots from events and answers pass this test before they are cast to an index into equipSlots.
bool isLineupSlot(std::int32_t slot) {
    return slot >= 0 && slot < PanelEquip::SLOT_AMOUNT;
}

// Returns the slot that wore it, or -1.
std::int32_t takeOffPiece(const Equip& piece) {
    // The slot is read before the place is cleared, since callers still need to know where the
    // piece was.
    const std::int32_t slot = piece.getEquipInSlot();
    if (slot >= 0)
        User::instance().equipSlots[std::size_t(slot)]->place(piece.getDesignData()->type) = nullptr;
    return slot;
}

// "Straw Hat * 2，" for each kind of piece, and then what they all bring.
std::string saleText(const std::vector<std::string>& ids) {
    // Pieces are counted together only if dataId and both levels agree: two hats at level 0 and
    // one at level 5 give "* 2" and "* 1". The text follows the order of the map's keys, not that
    // of the selection.
    std::map<std::tuple<std::string, std::int32_t, std::int32_t>, int> kinds;
    std::int64_t price = 0;
    for (const auto& id : ids) {
        const auto piece = User::instance().readEquip(id);
        // Ids that no longer name a known piece add neither a count nor a price.
        if (!piece || !piece->getDesignData()) continue;
        ++kinds[{piece->dataId, piece->strengthenLv, piece->upgradeLv}];
        price += equipSalePrice(*piece);
    }
    // A few kinds have a line each; the last one ends with the text.
    constexpr std::size_t fewKinds = 6;
    std::string text;
    for (const auto& [kind, count] : kinds) {
        // Six kinds get five breaks between them; from seven on they run together, parted only by
        // the comma.
        if (!text.empty() && kinds.size() <= fewKinds) text += "<br />";
        text += unbroken(EquipManager::instance().readEquipData(std::get<0>(kind))->name + " * " +
                         std::to_string(count) + "，");
    }
    const std::string gain = "<font size='40'>" + std::to_string(price) + "</font>";
    return text + StringTable::inst().getStr(StringTable::EQUIP_MSG_SELL_CONFIRM, {{"$sellPrice", gain}});
}

}  // namespace

EquipModule::EquipModule() {
    using Panel = PanelEquip;
    using Self = EquipModule;
    addCallback(Panel::EVENT_BAG_BACK, &Self::onUIBagBack);
    addCallback(Panel::EVENT_INSLOT_BACK, &Self::onUIInSlotBack);
    addCallback(Panel::EVENT_REFRESH_BAG, &Self::onUIRefreshBag);

    addCallback(Panel::EVENT_CHANGE_EQUIP, &Self::onUIShowChangeList);
    addCallback(Panel::EVENT_DETAIL_CHANGE_EQUIP, &Self::onUIShowWearers);
    addCallback(Panel::EVENT_CONFIRM_CHANGE_EQUIP, &Self::onUIPutOn);
    // Both confirming events share one handler, which tells them apart by their id.
    addCallback(Panel::EVENT_DETAIL_CONFIRM_CHANGE_EQUIP, &Self::onUIPutOn);
    addCallback(MessageType::S_EQUIP_CHANGE_RESPONSE, &Self::onChangeResponse);
    addCallback(Panel::EVENT_CONFIRM_OFF_EQUIP, &Self::onUITakeOff);
    addCallback(MessageType::S_EQUIP_MOVE_RESPONSE, &Self::onMoveResponse);

    addCallback(Panel::EVENT_SELL, &Self::showSellList);
    addCallback(Panel::EVENT_CONFIRM_SELL, &Self::onUIConfirmSell);
    addCallback(MessageType::S_EQUIP_SELL_CARD_RESPONSE, &Self::onSellResponse);
    addCallback(Panel::EVENT_SELL_BACK, &Self::onUISellBack);

    addCallback(Panel::EVENT_REFRESH_MONEY, &Self::onUIRefreshMoney);
    addCallback(Panel::EVENT_STRENGTH_EQUIP, &Self::onUIStrengthen);
    addCallback(MessageType::S_EQUIP_STRENGTHEN_RESPONSE, &Self::onStrengthenResponse);

    addCallback(Panel::EVENT_UPGRADE_EQUIP, &Self::onUIShowUpgrade);
    addCallback(Panel::EVENT_SHOW_UPGRADE_SCROLL, &Self::onUIShowScrolls);
    addCallback(Panel::EVENT_SELECT_SCROLL, &Self::onUISelectScroll);
    addCallback(Panel::EVENT_OPEN_UPGRADE, &Self::equipUpgradeOpen);
    addCallback(MessageType::S_EQUIP_UPGRADE_OPEN_RESPONSE, &Self::onUpgradeOpenResponse);
    addCallback(Panel::EVENT_SHOW_UPGRADE_MATERIAL, &Self::onUIShowUpgradeMaterials);
    addCallback(Panel::EVENT_UPGRADE_AUTO_SELECT, &Self::onUIAutoSelectForUpgrade);
    addCallback(Panel::EVENT_UPGRADE_EXP, &Self::equipUpgradeExp);
    addCallback(MessageType::S_EQUIP_UPGRADE_EXP_RESPONSE, &Self::onUpgradeExpResponse);
    addCallback(MessageType::S_EQUIP_CODE, &Self::onEquipCode);

    addCallback(Panel::EVENT_BREAKTHROUGH_EQUIP, &Self::onUIShowBreakthrough);
    addCallback(Panel::EVENT_OPEN_BREAKTHROUGH, &Self::onUIOpenBreakthrough);
    addCallback(MessageType::S_OPEN_TEMPER_EQUIP_RESPONSE, &Self::onBreakOpenResponse);
    addCallback(Panel::EVENT_SHOW_BREAKTHROUGH_MATERIAL, &Self::onUIShowBreakthroughMaterials);
    addCallback(Panel::EVENT_BREAKTHROUGH_AUTO_SELECT, &Self::onUIAutoSelectForBreakthrough);
    addCallback(Panel::EVENT_BREAKTHROUGH_EXP, &Self::onUIFeedBreakthrough);
    addCallback(MessageType::S_EQUIP_TEMPER_RESPONSE, &Self::onBreakResponse);
    // When an answer is lost there is no response to handle, so this notice is what brings the
    // pages back to a known state.
    stage::World::current().get<UserNotices>().answerLost.add({this, &Self::onAnswerLost});
}

// ---------------------------------------------------------------- coming and going

Screen<PanelEquip> EquipModule::screen() {
    return Screen<PanelEquip>(UiConstant::PANEL_EQUIP);
}

// What an earlier visit has left, when it ended at the cover, is dropped.
PanelEquip& EquipModule::showScreen() {
    // Only a panel that isn't shown is cleared; going from page to page within an open one keeps
    // its state.
    if (!screen().isShown()) screen().open().clearPanel();
    return screen().ensureOpen();
}

// What was asked may have been carried out, so the player begins again at the first page. A sale that made
// room for what he was doing elsewhere leads back there.
void EquipModule::onAnswerLost() {
    // The pending sale is emptied even if no panel is shown. Should its answer still arrive,
    // onSellResponse then finds no ids and changes neither money nor pieces.
    const bool wasSelling = !std::exchange(pendingSale_, {}).empty();
    const auto panel = screen().ifShown();
    // The order matters: back() itself leaves the page, so it may run only if a sale was pending.
    // After any other lost answer the player stays here.
    if (!panel || (wasSelling && UIMain::instance().back())) return;
    panel->clearPanel();
    isForSlot_ ? showInSlotEquipDetail(panel->slotPos()) : showEquipBagList();
}

void EquipModule::showEquipBagList(std::int32_t tab) {
    // Remembered for onAnswerLost, which returns to the bag or to the slot depending on it.
    isForSlot_ = false;
    showScreen().showEquipBagList(listEquipBag(), tab, User::instance().getMaxEquipBagAmount());
}

void EquipModule::showInSlotEquipDetail(std::int32_t slot) {
    if (!isLineupSlot(slot)) return Utility::debug(*this, "No lineup slot " + std::to_string(slot));
    isForSlot_ = true;
    const User& user = User::instance();
    auto& panel = showScreen();
    // Each slot is written, the empty ones too, because an open panel may still hold a hero or
    // pieces from before. The page is shown only after that, so it draws the new data.
    for (std::int32_t each = 0; each < PanelEquip::SLOT_AMOUNT; ++each) {
        const auto& hero = lookUp(user.heroSlots, each);
        const auto& worn = lookUp(user.equipSlots, each);
        const auto heroData = hero ? std::make_shared<HeroUiData>(hero->readHeroUiData()) : nullptr;
        if (heroData) heroData->heroInSlot = each;
        panel.changeHero(heroData, each);
        // Equipment is shown only together with a hero; a slot without one gets an empty group
        // even if pieces are stored there.
        panel.changeEquip(hero && worn ? worn->readUiData() : EquipGroupUiData(), each);
    }
    panel.showInSlotEquipDetailInfo(slot);
}

void EquipModule::onUIRefreshBag(const EquipEvent& event) {
    // The event's type doubles as the tab, so a refresh stays on the tab it came from.
    showEquipBagList(event.equipType);
}

void EquipModule::onUIBagBack() {
    HomeModule::instance().goBack();
}

void EquipModule::onUIInSlotBack(const EquipEvent& event) {
    HeroDetailModule::instance().showInSlotHeroDetail(event.equipInSlot);
    screen().drop();
}

// ---------------------------------------------------------------- putting on and taking off

void EquipModule::onUIShowChangeList(const EquipEvent& event) {
    // Passing the slot is what makes the list lead with its own pieces and carry the gains for it.
    screen().ensureOpen().showEquipList(listEquipBag(event.equipInSlot), event.equipType);
}

void EquipModule::onUIShowWearers(const EquipEvent& event) {
    if (const auto piece = User::instance().readEquip(event.equipId))
        screen().ensureOpen().showEquipInBattleList(listPossibleWearers(*piece), piece->id);
}

void EquipModule::onUIPutOn(const EquipEvent& event) {
    // Kept for onChangeResponse, which has to know from which page the player came.
    putsOnFromDetail_ = event.id() == PanelEquip::EVENT_DETAIL_CONFIRM_CHANGE_EQUIP;
    const auto piece = User::instance().readEquip(event.equipId);
    if (!piece || !piece->getDesignData() || !isLineupSlot(event.equipInSlot))
        return Utility::debug(*this, "Can't put on " + event.equipId);

    CEquipChangeRequest request;
    request.equipId = piece->id;
    request.equipInSlot = event.equipInSlot;
    // A piece that no lineup slot wears is sent at once. One that is worn would be taken from its
    // hero, so the player is asked first.
    if (!User::instance().checkEquipInSlot(piece->id)) return NetMessageHelper::sendMsg(request);

    const auto& texts = StringTable::inst();
    ConfirmUiData question;
    question.titleStr = texts.getStr(StringTable::EQUIP_MSG_TITLE_CHANGE_CONFIRM);
    question.txt01 =
        texts.getStr(StringTable::EQUIP_MSG_CHANGE_CONFIRM, {{"$equipName", piece->getDesignData()->name}});
    // The request is captured by value, because this function has ended by the time the player
    // presses the button.
    question.offerConfirmOrCancel({this, "send", [request] { NetMessageHelper::sendMsg(request); }});
    ConfirmModule::instance().showConfirmPanel(question);
}

void EquipModule::onChangeResponse(const SEquipChangeResponse& answer) {
    User& user = User::instance();
    const auto piece = user.readEquip(answer.equipId);
    const auto design = piece ? piece->getDesignData() : nullptr;
    if (answer.status != SEquipChangeResponse::SUCCESS || !design || !isLineupSlot(answer.equipInSlot))
        return Utility::debug(*this, "Not put on: " + std::to_string(answer.status));

    // The piece leaves its old place before it takes the new one. In the other order, putting it
    // on in the slot it already has would end with an empty place. What was worn in the new place
    // is simply replaced there and remains among the player's pieces.
    takeOffPiece(*piece);
    const auto slot = std::size_t(answer.equipInSlot);
    // A slot that has had no equipment so far may have no group yet.
    if (!user.equipSlots[slot]) user.equipSlots[slot] = std::make_shared<EquipGroup>();
    user.equipSlots[slot]->place(design->type) = piece;

    const auto panel = screen().ifShown();
    // User is up to date by now, so a closed panel needs nothing more.
    if (!panel) return;
    if (!putsOnFromDetail_) return showInSlotEquipDetail(answer.equipInSlot);
    panel->hideEquipInBattleList();
    // The bag is listed anew after the change, and the list of the piece's own type is the one
    // picked.
    panel->showEquipDetailInfo(listEquipBag().at(std::size_t(design->type)), piece->id);
}

void EquipModule::onUITakeOff(const EquipEvent& event) {
    CEquipMoveRequest request;
    request.equipID = event.equipId;
    const auto send = [request] {
        // Looked up when the button is pressed, not when the question opens, since the piece may
        // have gone in between.
        if (User::instance().readEquip(request.equipID)) NetMessageHelper::sendMsg(request);
    };
    auto question = ConfirmUiData::ofTexts(StringTable::EQUIP_MOVE_TITLE, StringTable::EQUIP_MOVE_CONTENT);
    question.btnAry = {{CommonConfirmBtn::BTN_OFF_EQUIP, {this, "send", send}},
                       {CommonConfirmBtn::BTN_CANCEL}};
    ConfirmModule::instance().showConfirmPanel(question);
}

void EquipModule::onMoveResponse(const SEquipMoveResponse& answer) {
    if (answer.status != SEquipMoveResponse::SUCCESS)
        return ConfirmModule::instance().tell(StringTable::EQUIP_MOVE_FAILED, StringTable::EQUIP_MOVE_FAILED);
    const auto piece = User::instance().readEquip(answer.equipID);
    // Gives -1 if the piece is unknown or wasn't worn; the page then stays at the slot that the
    // panel shows.
    const std::int32_t slot = piece ? takeOffPiece(*piece) : -1;
    if (const auto panel = screen().ifShown()) showInSlotEquipDetail(slot >= 0 ? slot : panel->slotPos());
}

// ---------------------------------------------------------------- selling

void EquipModule::setSellPanelOpenedByOtherModule(const std::string& resumePanel) {
    auto& ui = UIMain::instance();
    // The way is stored under this screen, where back() finds it when the sale is left or its
    // answer is lost.
    ui.setWayBack(screen().id(), ui.wayTo(resumePanel));
}

void EquipModule::showSellList() {
    isForSlot_ = false;
    showScreen().showSellCardList(listEquipsForSale());
}

void EquipModule::onUIConfirmSell(const EquipSellEvent& event) {
    // With nothing chosen there is nothing to ask, so the player is led back to the bag.
    if (event.equipIdList.empty()) return showEquipBagList();
    ConfirmUiData question;
    question.titleStr = StringTable::inst().getStr(StringTable::EQUIP_MSG_TITLE_SELL_CONFIRM);
    question.txt01 = saleText(event.equipIdList);
    question.offerConfirmOrCancel({this, "sell", [this, ids = event.equipIdList] { sell(ids); }});
    ConfirmModule::instance().showConfirmPanel(question);
}

void EquipModule::sell(const std::vector<std::string>& ids) {
    // Tested again here because the pieces may have changed while the question was open. One piece
    // that is gone or in use stops the whole sale, so no partial list is sent.
    for (const auto& id : ids) {
        if (!User::instance().readEquip(id) || User::instance().checkEquipInAllSlot(id))
            return Utility::debug(*this, "Not for sale: " + id);
    }
    CEquipSellCard request;
    // The ids are kept before sending, because onSellResponse removes the pieces by this list and
    // not by the answer.
    request.sellEquipIDList = pendingSale_ = ids;
    NetMessageHelper::sendMsg(request);
}

void EquipModule::onSellResponse(const SEquipSellCardResponse& answer) {
    // Taken out before the status is looked at, so a refused sale leaves nothing pending either.
    const auto sold = std::exchange(pendingSale_, {});
    if (answer.status != SEquipSellCardResponse::SUCCESS)
        return Utility::debug(*this, "Not sold: " + std::to_string(answer.status));
    // The answer holds the new total, not the proceeds, so it is set and not added. Without a
    // pending sale it is ignored.
    if (!sold.empty()) User::instance().setMoney(answer.money);
    for (const auto& id : sold) User::instance().removeEquip(id);
    if (screen().ifShown()) showSellList();
}

void EquipModule::onUISellBack() {
    // A way back set by another module goes first; otherwise the bag opens on the type that the
    // panel had listed.
    if (!UIMain::instance().back()) showEquipBagList(screen().ensureOpen().bagListType());
}

}  // namespace talvek

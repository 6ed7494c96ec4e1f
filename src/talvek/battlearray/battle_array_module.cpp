/*
 * Opens formations and switches between them on the server's word. A click is checked against the
 * player's level and the formation before it, a price is confirmed in a dialog, and then the same
 * request goes out for opening and for switching; onChange() tells the two apart by isNewOpen.
 * Each formation's lineup is stored with the user as uuids, indexed by type, while the active
 * slots hold the cards themselves, so a switch has to look the stored ids up. The two pushes edit
 * the stored uuids and leave the active slots alone.
 */
#include "talvek/battlearray/battle_array_module.h"

#include "stage/world.h"
#include "talvek/battlearray/battle_array_data.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/confirm/status_table.h"
#include "talvek/core/util/look_up.h"
#include "talvek/equip/equip.h"
#include "talvek/game/constant.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/home/home_module.h"
#include "talvek/msg/battle_array.h"
#include "talvek/tactical/tactical_module.h"
#include "talvek/ui/battlearray/panel_battle_array.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {

namespace {

using ChangeAnswer = SBattleArrayChangeResponse;

// The position is the formation type. The length also bounds isFormation() and sets the size of
// the user's battleArrayData, so a new formation needs its name here.
constexpr std::array formationNameKeys{StringTable::BATTLE_ARRAY_DEFAULT, StringTable::BATTLE_ARRAY_BASALTIC,
                                       StringTable::BATTLE_ARRAY_WHITE_TIGER,
                                       StringTable::BATTLE_ARRAY_SUZAKU, StringTable::BATTLE_ARRAY_DRAGON};

const StatusTable openingRefusals(
    StringTable::BATTLE_ARRAY_OPEN_ERROR_TXT,
    {{ChangeAnswer::OPEN_ERROR_MONEY_IS_NOT_ENOUGH, StringTable::BATTLE_ARRAY_OPEN_ERROR_MONEY_IS_NOT_ENOUGH},
     {ChangeAnswer::OPEN_ERROR_CASH_IS_NOT_ENOUGH, StringTable::BATTLE_ARRAY_OPEN_ERROR_CASH_IS_NOT_ENOUGH},
     {ChangeAnswer::OPEN_ERROR_FRONT_BA_IS_NOT_OPEN,
      StringTable::BATTLE_ARRAY_OPEN_ERROR_FRONT_BA_IS_NOT_OPEN}});

bool isFormation(int32_t type) {
    return type >= 0 && type < std::ssize(formationNameKeys);
}

std::string getBattleArrayName(int32_t type) {
    return isFormation(type) ? StringTable::inst().getStr(formationNameKeys[std::size_t(type)]) : "";
}

TextMapping namingFormation(int32_t type) {
    return {{"[$name]", getBattleArrayName(type)}, {"[$name2]", getBattleArrayName(type)}};
}

// A refusal for type 3 names formation 2, the one to open first. The default formation has none
// before it, so nothing is told.
void askForTheOneBefore(int32_t type) {
    if (!isFormation(type) || type == Constant::BATTLE_ARRAY_DEFAULT) return;
    openingRefusals.tell(ChangeAnswer::OPEN_ERROR_FRONT_BA_IS_NOT_OPEN, namingFormation(type - 1));
}

void requestFormation(int32_t type) {
    CBattleArrayChange request;
    request.type = type;
    NetMessageHelper::sendMsg(request);
}

// The stored order is fixed: helmet, armour, weapon. A slot with no list gets a null group, not an
// empty one.
std::shared_ptr<EquipGroup> readStoredEquipment(const std::vector<std::string>& ids) {
    if (ids.empty()) return nullptr;
    const User& user = User::instance();
    auto worn = std::make_shared<EquipGroup>();
    worn->helmet = user.readEquip(lookUp(ids, 0));
    worn->armor = user.readEquip(lookUp(ids, 1));
    worn->weapon = user.readEquip(lookUp(ids, 2));
    return worn;
}

// A list that the formation doesn't have leaves the active slots as they are.
template <class Card, class Stored, class Read>
void fillSlots(std::vector<Card>& slots, const std::vector<Stored>& stored, Read read) {
    if (stored.empty()) return;
    slots.clear();
    // The active list ends up with BATTLE_SLOTS_AMOUNT entries, however many are stored.
    for (int32_t slot = 0; slot < Constant::BATTLE_SLOTS_AMOUNT; ++slot)
        slots.push_back(read(lookUp(stored, slot)));
}

// A list made up of empty places counts as no heroes.
bool hasHeroes(const SBattleArrayInfo& formation) {
    return std::ranges::any_of(formation.heroSlots, [](const auto& id) { return !id.empty(); });
}

void swapLineupIn(const UserBattleArrayDData& formation) {
    User& user = User::instance();
    fillSlots(user.heroSlots, formation.heroSlots, [&](const auto& id) { return user.readHero(id); });
    fillSlots(user.equipSlots, formation.equipSlots, readStoredEquipment);
    fillSlots(user.userBookInfos, formation.artOfWarBookSlots,
              [&](const auto& id) { return user.readArtOfWarBook(id); });
    // Comes last, when all three lists already belong to the new formation.
    TacticalModule::instance().followLineup();
}

PanelBattleArray& formationChooser() {
    return UIMain::instance().getClientPanel<PanelBattleArray>(UiConstant::PANEL_BATTLE_ARRAY);
}

}  // namespace

TALVEK_MODULE(BattleArrayModule)

BattleArrayModule::BattleArrayModule() {
    addCallback(PanelBattleArray::EVENT_PANEL_BATTLE_ARRAY_CHANGE_CLICK,
                &BattleArrayModule::onFormationClick);
    addCallback(MessageType::S_BATTLE_ARRAY_CHANGE_RESPONSE, &BattleArrayModule::onChange);
    addCallback(MessageType::S_BATTLE_ARRAY_REFRESH_RESPONSE, &BattleArrayModule::onRefresh);
    addCallback(MessageType::S_BATTLE_ARRAY_UPDATE_RESPONSE, &BattleArrayModule::onUpdate);
    stage::World::current().get<UserNotices>().answerLost.add(
        {this, "show again", [this] {
             // When an answer is lost, the chooser is rebuilt from the user's data, but only if it
             // is on screen, so that it doesn't pop up over something else.
             const auto chooser =
                 UIMain::instance().getPanel<PanelBattleArray>(UiConstant::PANEL_BATTLE_ARRAY);
             if (chooser && chooser->onStage() && chooser->visible()) showPanel();
         }});
}

// Each state is either the level still needed or one of the panel's two marks. At level 20, a
// formation that opens at 30 gets the state 30; at level 30 it gets REACHABLE until it is opened.
// REACHABLE doesn't promise that the formation before it is open, which is checked on the click.
void BattleArrayModule::showPanel() {
    const User& user = User::instance();
    std::vector<int32_t> states;
    for (int32_t type = 0; isFormation(type); ++type) {
        const auto design = BattleArrayManager::instance().readBattleArrayData(type);
        if (design && user.level < design->openLevel) {
            states.push_back(design->openLevel);
        } else {
            states.push_back(lookUp(user.battleArrayData, type) ? PanelBattleArray::OPENED
                                                                : PanelBattleArray::REACHABLE);
        }
    }
    auto& chooser = formationChooser();
    chooser.setBattleArray(user.curBattleArray);
    UIMain::instance().showOtherLayerPanel(UiConstant::PANEL_BATTLE_ARRAY);
    chooser.initBattleArray(std::move(states));
    chooser.showAni();
}

// The order of the checks matters: an open formation is requested before its predecessor or price
// is looked at, so switching never asks for payment again.
void BattleArrayModule::onFormationClick(const ChangeBattleArrayEvent& event) {
    const User& user = User::instance();
    const int32_t type = event.type;
    const auto design = BattleArrayManager::instance().readBattleArrayData(type);
    if (!design) return Utility::warn(*this, "No such formation");
    const auto& texts = StringTable::inst();
    const std::string title = texts.getStr(StringTable::BATTLE_ARRAY_CHANGE_TXT);
    TextMapping words = namingFormation(type);
    words.push_back({"[$level]", std::to_string(design->openLevel)});

    if (design->openLevel > user.level) {
        return ConfirmModule::instance().showSimpleConfirmPanel(
            title, texts.getStr(StringTable::BATTLE_ARRAY_OPEN_LEVEL_ENOUGH_TXT, words));
    }
    if (lookUp(user.battleArrayData, type)) return requestFormation(type);
    if (!lookUp(user.battleArrayData, type - 1)) return askForTheOneBefore(type);
    if (design->openConsume.empty()) return requestFormation(type);

    const int32_t money = lookUp(design->openConsume, Constant::CURRENCY_TYPE_MONEY);
    const int32_t cash = lookUp(design->openConsume, Constant::CURRENCY_TYPE_CASH);
    ConfirmUiData question;
    question.titleStr = title;
    question.txt01 = texts.getStr(StringTable::BATTLE_ARRAY_OPEN_TXT, words);
    // The dialog takes gains as positive amounts, so a price of 500 goes in as -500.
    question.money = -money;
    question.cash = -cash;
    // The type and the price are captured by value, since the event may be gone by the time the
    // player confirms.
    question.yesCallBack = {this, "open", [=, this] { onOpeningConfirmed(type, money, cash); }};
    question.noCallBack = {this, "leave closed", [] {}};
    ConfirmModule::instance().showConfirmPanel(question);
}

// The balance is compared only now, as it may have changed while the dialog was open. A price
// equal to the balance passes.
void BattleArrayModule::onOpeningConfirmed(int32_t type, int32_t money, int32_t cash) {
    const User& user = User::instance();
    if (money > user.money()) return openingRefusals.tell(ChangeAnswer::OPEN_ERROR_MONEY_IS_NOT_ENOUGH);
    if (cash > user.cash()) return openingRefusals.tell(ChangeAnswer::OPEN_ERROR_CASH_IS_NOT_ENOUGH);
    requestFormation(type);
}

void BattleArrayModule::onChange(const SBattleArrayChangeResponse& answer) {
    // Handled apart from the other refusals, because its text needs the name of the preceding
    // formation.
    if (answer.status == answer.OPEN_ERROR_FRONT_BA_IS_NOT_OPEN) return askForTheOneBefore(answer.type);
    if (answer.status != answer.SUCCESS) return openingRefusals.tell(answer.status);
    // The type is used as an index below, so it has to be in range from here on.
    if (!isFormation(answer.type)) return Utility::warn(*this, "No such formation");

    User& user = User::instance();
    if (answer.isNewOpen) {
        if (!answer.changeBattleAry) return Utility::warn(*this, "The new formation has no lineup");
        const auto opened = std::make_shared<UserBattleArrayDData>();
        opened->initByMsgInfo(*answer.changeBattleAry);
        // Makes room for each type before the indexed write; formations already stored keep their
        // places.
        user.battleArrayData.resize(formationNameKeys.size());
        user.battleArrayData[std::size_t(answer.type)] = opened;
        // The answer carries the new balances, not the price, so they are set and not subtracted.
        user.setMoney(answer.money);
        user.setCash(answer.cash, Constant::CHANGE_CASH_TYPE_BATTLEARRAYCHANGE);
    } else if (const auto& stored = lookUp(user.battleArrayData, answer.type)) {
        // The server has replaced a leader whom the player has given away meanwhile.
        if (answer.changeBattleAry && hasHeroes(*answer.changeBattleAry))
            stored->initByMsgInfo(*answer.changeBattleAry);
        // Runs after the stored lineup has taken over the answer's heroes, so that the active
        // slots get the replacement too.
        swapLineupIn(*stored);
    } else {
        return Utility::debug(*this, "The formation isn't open");
    }
    // Reached only with a stored lineup for this type, so the current formation can be looked up
    // later, as onRefresh() does.
    user.curBattleArray = answer.type;
    HomeModule::instance().refreshAllHeroSlot();
    formationChooser().showHideAni(answer.type);
}

// Overwrites the stored lineup of the current formation. The active slots take it over at the next
// swapLineupIn().
void BattleArrayModule::onRefresh(const SBattleArrayRefreshResponse& push) {
    const User& user = User::instance();
    const auto& formation = lookUp(user.battleArrayData, user.curBattleArray);
    if (!formation || !push.bAInfo) return Utility::debug(*this, "No formation to refresh");
    formation->initByMsgInfo(*push.bAInfo);
}

// The places of a fused book are rewritten by the answer that brings it.
void BattleArrayModule::onUpdate(const SBattleArrayUpdateResponse& push) {
    if (push.replaceUid.empty()) return;  // it would match every empty place
    // The same card may stand in several formations, so each stored lineup is searched. An empty
    // afterUid leaves the place empty.
    for (const auto& formation : User::instance().battleArrayData) {
        if (!formation) continue;
        if (push.type == SBattleArrayUpdateResponse::HERO) {
            std::ranges::replace(formation->heroSlots, push.replaceUid, push.afterUid);
        } else if (push.type == SBattleArrayUpdateResponse::EQUIP) {
            for (auto& worn : formation->equipSlots)
                std::ranges::replace(worn, push.replaceUid, push.afterUid);
        }
    }
}

}  // namespace talvek

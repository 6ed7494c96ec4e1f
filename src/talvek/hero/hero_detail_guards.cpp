// The bodyguards' part of HeroDetailModule.

#include <cmath>

#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/number_text.h"
#include "talvek/core/util/utility.h"
#include "talvek/equip/equip.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_util.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/hero/guard_place.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_detail_module.h"
#include "talvek/hero/hero_guard_data.h"
#include "talvek/msg/hero.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/info/hero_bodyguard_event.h"
#include "talvek/ui/info/hero_bodyguard_ui_data.h"
#include "talvek/ui/info/panel_hero_detail.h"
#include "talvek/ui/screen.h"
#include "talvek/user/user.h"

namespace talvek {

namespace {

std::string guardText(std::string_view key, const TextMapping& mapping = {}) {
    return StringTable::inst().getStr(key, mapping);
}

// A currency is named by the string table, everything else by its share card. The map keeps keys,
// not texts, so the text is looked up at each call.
std::string materialName(const RewardData& material) {
    static const std::map<std::int32_t, std::string_view> currencies = {
        {Constant::CURRENCY_TYPE_MONEY, StringTable::CURRENCY_TYPE_MONEY},
        {Constant::CURRENCY_TYPE_CASH, StringTable::CURRENCY_TYPE_CASH},
        {Constant::CURRENCY_TYPE_PVP_POINT, StringTable::CURRENCY_TYPE_PVP_POINT},
        {Constant::CURRENCY_TYPE_ENERGY, StringTable::CURRENCY_TYPE_ENERGY},
        {Constant::CURRENCY_TYPE_LOYALTY, StringTable::CURRENCY_TYPE_LOYALTY},
    };
    const auto currency = currencies.find(material.type);
    return currency == currencies.end() ? material.readShareCardData().name : guardText(currency->second);
}

// Four currencies stand in the dialog as amounts. Everything else is a card, loyalty too.
void addCost(ConfirmUiData& dialog, const RewardData& material) {
    // The type picks the field of the dialog through a pointer to member, so another currency
    // shown as an amount needs just one more entry here.
    static const std::map<std::int32_t, std::int32_t ConfirmUiData::*> amounts = {
        {Constant::CURRENCY_TYPE_MONEY, &ConfirmUiData::money},
        {Constant::CURRENCY_TYPE_CASH, &ConfirmUiData::cash},
        {Constant::CURRENCY_TYPE_PVP_POINT, &ConfirmUiData::pvpPoint},
        {Constant::CURRENCY_TYPE_ENERGY, &ConfirmUiData::energy},
    };
    if (const auto amount = amounts.find(material.type); amount != amounts.end()) {
        // Subtracted, not set: a cost of 500 lowers the field by 500, and two materials of the
        // same currency add up.
        dialog.*amount->second -= material.amountMax;
    } else {
        dialog.cardAry.push_back(material.readShareCardData());
    }
}

// With markup: gains in green, losses in red.
std::string guardGainText(const GuardPlace::Gain& gain, std::int32_t attributeType) {
    // Zero gives an empty string, which the code below takes as "nothing to show". Only gains get
    // a plus sign put in front. Both openings start with exactly one space.
    const auto coloured = [](double value, const std::string& text) -> std::string {
        if (value == 0) return "";
        return (value > 0 ? " <font color='#00ff00'>+" : " <font color='#ff0000'>") + text + "</font>";
    };
    const auto add = coloured(gain.add, HeroManager::dealAttributeString(attributeType, gain.add));
    auto percent = coloured(gain.percent, numberText(gain.percent * 100, 3) + "%");
    // Swaps the one space that coloured puts in front. A change to that opening must be followed
    // here, or a piece of the tag is cut off instead.
    if (!add.empty() && !percent.empty()) percent.replace(0, 1, "\u00A0");  // both stay in one line
    return add.empty() && percent.empty() ? " +0" : add + percent;
}

std::string guardEquipBonusText(const HeroGuardAttributeData& bonus) {
    // Rounded before the tests for zero, so that a bonus too small to show is left out: an add of
    // 0.004 becomes 0 and vanishes, while a percent of 0.057 becomes 6 and shows as " +6%".
    const double add = std::round(bonus.add * 100) / 100, percent = std::round(bonus.percent * 100);
    return (add != 0 ? " +" + HeroManager::dealAttributeString(bonus.parameter, add) : "") +
           (percent != 0 ? " +" + decimalText(percent) + "%" : "");
}

// Picks the question by the first rule that applies. Too many commanding points come before
// everything else, as then the exchange can't be offered at all. Next comes the empty place, and
// last the stars: a guard with 4 stars giving way to one with 2 gets the text about strengthening,
// equal stars get the plain one.
std::string_view guardQuestion(const GuardPlace& place, const Hero& candidate) {
    const auto present = place.guard();
    if (place.exceedsCommanding(candidate)) return StringTable::HERO_GUARD_ADD_ERROR_COMMANDING;
    if (!present) return StringTable::HERO_GUARD_ADD_TIPS;
    return present->strengthenLv > candidate.strengthenLv
               ? StringTable::HERO_GUARD_ADD_EXCHANGE_STRENGTHEN_TIPS
               : StringTable::HERO_GUARD_ADD_EXCHANGE_TIPS;
}

// The player may have changed while the question was open, so it is checked once more.
void sendGuard(const CHeroGuardAddRequest& request) {
    // The request carries only ids, so place and guard are looked up afresh instead of being kept
    // from the time of the click. If either is gone, nothing is sent and no message appears.
    const auto place = GuardPlace::find(request.masterId, request.index);
    const auto guard = User::instance().readHero(request.guardId);
    if (!place || !guard) return;
    const auto refuse = [](std::string_view key) {
        ConfirmModule::instance().showSimpleConfirmPanel(guardText(StringTable::HERO_GUARD_ADD_TITLE),
                                                         guardText(key));
    };
    // A refusal takes the place of sending, so at most one message appears, and quality is named
    // before commanding points.
    if (place->isOfLowerQuality(*guard)) return refuse(StringTable::HERO_GUARD_ADD_ERROR_QUALITY);
    if (place->exceedsCommanding(*guard)) return refuse(StringTable::HERO_GUARD_ADD_ERROR_COMMANDING);
    NetMessageHelper::sendMsg(request);
}

}  // namespace

// ---------------------------------------------------------------- opening a place

void HeroDetailModule::onClickOpenBodyguard(const HeroBodyguardEvent& event) {
    const auto& cost = event.bodyguardData->costData;
    // A place without cost data asks nothing, and the click has no effect.
    if (!cost) return;
    auto dialog =
        ConfirmUiData::ofTexts(StringTable::HERO_GUARD_OPEN_TITLE, StringTable::HERO_GUARD_OPEN_TIPS);
    std::vector<std::string> lacking;
    for (const auto& material : cost->materials) {
        if (!material) continue;
        // Added before the amount is tested, so the dialog shows the full price, lacking materials
        // included.
        addCost(dialog, *material);
        if (User::instance().readUsableAmount(material->type, material->rewardID) < material->amountMax)
            lacking.push_back(materialName(*material));
    }

    // Confirming is offered only when nothing lacks. Otherwise the names of what lacks replace the
    // question, and no request is tied to the dialog.
    if (lacking.empty()) {
        CHeroGuardOpenRequest request;
        request.masterId = event.heroData->id;
        request.index = event.bodyguardData->index;
        // The request is captured by value, because this method has long returned when the player
        // answers.
        dialog.offerConfirmOrCancel({this, "open", [request] { NetMessageHelper::sendMsg(request); }});
    } else {
        std::string names = lacking.front();
        // The comma is put on the names so far and joinWords adds the next one, so a single name
        // stays without a comma.
        for (std::size_t index = 1; index < lacking.size(); ++index)
            names = joinWords({names + ",", lacking[index]});
        dialog.txt01 = guardText(StringTable::HERO_GUARD_OPEN_TIPS_WITHOUT_MATERIAL, {{"$itemNames", names}});
    }
    ConfirmModule::instance().showConfirmPanel(dialog);
}

// The click changes nothing on the player's side; the place opens and the materials go only with
// this answer.
void HeroDetailModule::onHeroGuardOpenResponse(const SHeroGuardOpenResponse& answer) {
    auto place = GuardPlace::find(answer.masterId, answer.index);
    if (!place) return Utility::debug(*this, "An unknown place was opened with " + answer.masterId);
    place->open();
    // What is taken, and how much, comes from the cost of the place. The answer only adds which
    // single items go, found by the material's reward id.
    if (const auto cost = place->cost()) {
        for (const auto& material : cost->materials) {
            if (!material) continue;
            User::instance().consume(lookUp(answer.removeUuids, material->rewardID), *material, -1,
                                     Constant::CHANGE_CASH_TYPE_OPENGUARD);
        }
    }
    showGuardsAgain(place->master());
}

// ---------------------------------------------------------------- the guard

void HeroDetailModule::onClickEquippedBodyguard(const HeroBodyguardEvent& event) {
    // Kept for onClickConfrimEquippedBodyguard, which takes the heroes from its event but the
    // place from here.
    guardIndex_ = event.bodyguardData->index;
    std::vector<HeroUiData> heros;
    // An unknown place leaves the list empty and so ends in the same message as a place without
    // candidates.
    if (const auto place = GuardPlace::find(event.heroData->id, guardIndex_)) {
        for (const auto& hero : place->candidates()) heros.push_back(hero->readHeroUiData());
    }
    if (heros.empty()) {
        ConfirmModule::instance().showFastConfirmPanel(guardText(StringTable::HERO_GUARD_HERO_LIST_EMPTY));
    } else {
        screen().open().showBodyguardList(std::move(heros), event.heroData);
    }
}

void HeroDetailModule::onClickConfrimEquippedBodyguard(const HeroBodyguardInSlotEvent& event) {
    const HeroUiData& chosen = *event.bodyguardHeroData;
    // The event brings only display data, so the real place and hero are found again by id.
    const auto place = GuardPlace::find(event.parentHeroData->id, guardIndex_);
    const auto guard = User::instance().readHero(chosen.id);
    if (!place || !guard) return Utility::debug(*this, "The guard or his master is gone: " + chosen.id);

    const auto gain = place->gainWith(*guard);
    // One growing part is enough: a flat value down by 20 with a percentage up by 0.05 still
    // counts as a gain, and the text then shows one part in red and one in green.
    const bool gains = gain.add > 0 || gain.percent > 0;
    // Without a gain the text says so, and the dialog gets no offer to confirm further down.
    auto dialog = ConfirmUiData::ofTexts(
        StringTable::HERO_GUARD_ADD_TITLE,
        gains ? guardQuestion(*place, *guard) : StringTable::HERO_GUARD_ADD_EXCHANGE_ATTRIBUTE_TIPS);
    dialog.txt02 = guardText(
        place->guard() ? StringTable::HERO_GUARD_ADD_VALUE_REPLACE : StringTable::HERO_GUARD_ADD_VALUE,
        {{"$attributeTips", place->bonuses().attributeTips},
         {"$attributeValues", guardGainText(gain, place->bonuses().attributeType)}});
    // Filled from the list's display data, so the card in the question looks like the one the
    // player chose.
    auto& card = dialog.cardAry.emplace_back();
    card.name = chosen.name;
    card.strengthenLv = chosen.strengthenLv;
    card.color = chosen.color;
    card.smallResID = chosen.smallResID;
    card.commonResID = chosen.commonResID;

    // These are the conditions under which guardQuestion really asks something. Change one
    // together with the other, or a refusal would come with a button to confirm.
    if (gains && !place->exceedsCommanding(*guard)) {
        // An exchange costs the present guard, so his name and level are added as a warning. The
        // name goes in escaped, since this text carries font tags.
        if (const auto present = place->guard()) {
            dialog.txt02 +=
                "\n" + guardText(StringTable::HERO_GUARD_ADD_PRESENT_IS_LOST,
                                 {TextReplacement::escaped("[$name]", present->readShareCardData().name),
                                  {"[$lv]", present->lvCurr}});
        }
        CHeroGuardAddRequest request;
        request.masterId = place->master().id;
        request.guardId = guard->id;
        request.index = guardIndex_;
        // Goes through sendGuard and not straight to the network, so that quality and commanding
        // points are tested at the moment of the answer.
        dialog.offerConfirmOrCancel({this, "add", [request] { sendGuard(request); }});
    }
    ConfirmModule::instance().showConfirmPanel(dialog);
}

void HeroDetailModule::onHeroGuardAddResponse(const SHeroGuardAddResponse& answer) {
    auto place = GuardPlace::find(answer.masterId, answer.index);
    const auto guard = User::instance().readHero(answer.guardId);
    // A hero can't be his own guard, so an answer naming the same id twice is logged and dropped
    // like one with an unknown guard.
    if (!place || !guard || answer.guardId == answer.masterId)
        return Utility::debug(*this, "An unknown guard or place with " + answer.masterId);
    // The place takes the guard before the page is drawn again, so the page shows the new state.
    place->setGuard(guard);
    showGuardsAgain(place->master());
}

// ---------------------------------------------------------------- his equipment

void HeroDetailModule::onClickGuardDressEquip(const HeroBodyguardEvent& event) {
    // The same field serves guards and equipment: whichever list was opened last decides the place
    // that a later confirmation means.
    guardIndex_ = event.bodyguardData->index;
    std::vector<EquipUiData> equips;
    if (const auto place = GuardPlace::find(event.heroData->id, guardIndex_)) {
        for (const auto& equip : place->equipCandidates()) equips.push_back(equip->readEquipUiData());
    }
    if (equips.empty()) {
        ConfirmModule::instance().showFastConfirmPanel(guardText(StringTable::HERO_GUARD_EQUIP_LIST_EMPTY));
    } else {
        screen().open().showBodyguardEquipList(std::move(equips), event.heroData);
    }
}

void HeroDetailModule::onClickBodyguardEquipNotOpen() {
    // The quality comes from the general rules for equipment, not from the place clicked, so the
    // hint is the same at every place.
    const std::int32_t quality = HeroGuardManager::instance().equipRules().guardQuality;
    ConfirmModule::instance().showFastConfirmPanel(guardText(
        StringTable::HERO_GUARD_EQUIP_NOT_OPEN_TIPS, {{"$color", GameUtil::readQualityColorText(quality)}}));
}

void HeroDetailModule::onClickConfrimEquippedBodyguardEquip(const HeroBodyguardInSlotEvent& event) {
    const auto place = GuardPlace::find(event.parentHeroData->id, guardIndex_);
    const auto equip = User::instance().readEquip(event.bodyguardEquipData->id);
    if (!place || !equip) return Utility::debug(*this, "The equipment or the master is gone");

    // The bonus belongs to the design of the place, not to the equipment chosen. It may be null;
    // then the values stay empty, but the equipment can still be put on.
    const auto& bonus = place->design().equipAttribute;
    auto dialog =
        ConfirmUiData::ofTexts(StringTable::HERO_GUARD_EQUIP_TITLE, StringTable::HERO_GUARD_EQUIP_TIPS);
    dialog.txt02 = guardText(StringTable::HERO_GUARD_EQUIP_VALUES,
                             {{"$equipAttributeTips", place->design().equipAttributeTips},
                              {"$equipAttributeValues", bonus ? guardEquipBonusText(*bonus) : ""}});
    // Assigned, not appended: the dialog shows this one card and nothing else.
    dialog.cardAry = {equip->readShareCardData()};

    CHeroGuardSetEquipRequest request;
    request.masterId = place->master().id;
    request.equipId = equip->id;
    request.index = guardIndex_;
    dialog.offerConfirmOrCancel({this, "equip", [request] { NetMessageHelper::sendMsg(request); }});
    ConfirmModule::instance().showConfirmPanel(dialog);
}

// As with the guard, the equipment is set only when the server has answered, and by the ids and
// index of the answer, since guardIndex_ may mean another place by then.
void HeroDetailModule::onHeroGuardSetEquipResponse(const SHeroGuardSetResponse& answer) {
    auto place = GuardPlace::find(answer.masterId, answer.index);
    const auto equip = User::instance().readEquip(answer.equipId);
    if (!place || !equip) return Utility::debug(*this, "Unknown equipment or place with " + answer.masterId);
    place->setEquip(equip);
    showGuardsAgain(place->master());
}

// ---------------------------------------------------------------- back to the places

void HeroDetailModule::onClickEquippedBodyguardListBack() {
    // The detail page was reached either from the list of own heroes or from a lineup slot, and
    // page_ tells which of the two to bring back.
    page_ == Page::ownHeros ? screen().open().showOldHeroDetail() : screen().open().showOldHeroDetailSlot();
}

void HeroDetailModule::showGuardsAgain(const Hero& master) {
    // An answer may arrive after the screen was closed. The callers have changed the data before
    // this call, so only the drawing is skipped.
    if (!screen().ifShown()) return;
    if (page_ == Page::ownHeros) return showListPage(master.id, HeroDetailTab::bodyguards);
    // The slot page is opened by index, so the master's slot is looked up now and not remembered.
    // Both pages come back on the bodyguards' tab.
    showSlotPage(User::instance().readHeroSlotIndex(master.id), HeroDetailTab::bodyguards);
}

}  // namespace talvek

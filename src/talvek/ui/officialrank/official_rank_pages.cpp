/*
 * Draws the two pages of the player's office from values that are handed in. The pages keep no
 * copy of them: each setter writes straight into the child nodes, and each button raises an event
 * named by PanelOfficialRank. The helpers at the top are shared, so that the bonuses look alike on
 * both pages, the two patrols follow the same rules, and so do merit and level. The setters don't
 * depend on one another and can be called in any order.
 */
#include "talvek/ui/officialrank/official_rank_pages.h"

#include <algorithm>

#include "stage/button.h"
#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/card_prop_info.h"
#include "talvek/ui/card/card_prop_info_data.h"
#include "talvek/ui/officialrank/panel_official_rank.h"
#include "talvek/ui/share/amounts.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/share/share_text.h"

namespace talvek {
namespace {

using stage::TextField;

constexpr std::uint32_t gainGreen = 0x00FF00, lackRed = 0xFF0000;

// Fills a symbol "RankBonuses".
void listRankBonuses(stage::Node& well, const CardPropInfoData& sheet) {
    using Form = CardPropInfo::Form;
    // The order of the rows is the order of the lines on the screen. Physical and magical attack
    // share one line, which shows the larger of the two: 120 and 80 give 120. Rates are marked as
    // percent, the rest use the plain form.
    const struct {
        std::string_view label;
        double value;
        Form form = Form::plain;
    } bonuses[] = {
        {StringTable::UI_HP_TXT, sheet.propHp},
        {StringTable::UI_ATTACK_TXT, std::max(sheet.propAttackPhysical, sheet.propAttackMagical)},
        {StringTable::UI_ARMOR_PHYSICAL_TXT, sheet.propArmorPhysical},
        {StringTable::UI_ARMOR_MAGICAL_TXT, sheet.propArmorMagical},
        {StringTable::UI_PROP_HIT_RATE_TXT, sheet.propHitRate, Form::percent},
        {StringTable::UI_PROP_DODGE_RATE_TXT, sheet.propDodgeRate, Form::percent},
        {StringTable::UI_PROP_CRITICAL_RATE_TXT, sheet.propCriticalRate, Form::percent},
        {StringTable::UI_COMMANDING_TXT, sheet.propCommandingPt},
        {StringTable::UI_ENERGY_MAX_TXT, double(sheet.propEnergyMax)},
    };
    constexpr int lineHeight = 33;
    auto& list = well.child("lines");
    // The lines are built anew at each call, so the old ones have to go first or they would pile
    // up.
    list.removeChildren();
    int count = 0;
    for (const auto& bonus : bonuses) {
        // A bonus of zero or less gets no line and leaves no gap, because count rises only for
        // lines that are added. With health 100, attack 0 and physical armour 20, the two lines
        // stand at 0 and 33.
        if (bonus.value <= 0) continue;
        const auto line = stage::make<CardPropInfo>();
        line->propNumColor = gainGreen;
        line->initData(StringTable::inst().getStr(bonus.label), bonus.value, bonus.form);
        line->setY(lineHeight * count++);
        list.addChild(line);
    }
    constexpr int top = 16;  // fixed, so that equal lines of two wells stand side by side
    list.setY(top);
    // The note for "no bonuses" depends on the lines really added, so a sheet full of zeros shows
    // it too.
    well.child("none").setVisible(count == 0);
}

std::string patrolWaitText(int minutes) {
    const auto& texts = StringTable::inst();
    std::string time;
    // Hours appear only above 60 minutes: 125 becomes 2 hours and 5 minutes, 120 becomes 2 hours
    // and 0 minutes, and exactly 60 stays 60 minutes.
    if (minutes > 60) {
        time = joinWords({std::to_string(minutes / 60), texts.getStr(StringTable::UI_HOUR_TXT)});
        minutes %= 60;
    }
    time = joinWords({time, std::to_string(minutes), texts.getStr(StringTable::UI_MINUTE_TXT)});
    const std::string words = texts.getStr(StringTable::UI_OFFICIAL_RANK_PARADE_LAST_TIME_TXT);
    // The word order depends on the language: English puts the phrase before the time, the others
    // put the time first and join the two without joinWords.
    return StringTable::language() == StringTable::EN ? joinWords({words, time}) : time + words;
}

void showPatrolOffer(stage::Node& place, std::string_view button, const PatrolOffer& offer) {
    // The button follows isPossible alone. The number left and the waiting time only decide which
    // notes are visible, so the caller has to keep the fields of an offer in agreement.
    place.child<stage::Button>(button).setEnabled(offer.isPossible);
    place.child("left").setVisible(offer.left > 0);
    place.child<TextField>("left.last_times").setText(std::to_string(offer.left));
    place.child("last_time").setVisible(offer.minutes > 0);
    place.child<TextField>("last_time").setText(patrolWaitText(offer.minutes));
}

void showRankCondition(stage::Node& line, OfficialRankPromotion::Condition condition) {
    line.child<TextField>("have").setText(std::to_string(condition.have));
    line.child<TextField>("need").setText(std::to_string(condition.need));
    // The colour is on the needed number, not on the one the player has. Having exactly enough
    // counts as met: 100 of 100 is green, 99 of 100 is red.
    line.child<TextField>("need").setColour(condition.isMet() ? gainGreen : lackRed);
}

}  // namespace

OfficialRankIndex::OfficialRankIndex() : DisplayBase("OfficialRankIndex") {
    using Panel = PanelOfficialRank;
    const auto& texts = StringTable::inst();
    auto& title = child<SelectListTitle>("title");
    title.txt01().setText(texts.getStr(StringTable::UI_OFFICIAL_RANK_INTRO_TXT));
    title.txt02().setText(texts.getStr(StringTable::UI_OFFICIAL_RANK_INTRO_TXT02));
    raiseOnTap("title.btn_back", Panel::EVENT_PANEL_OFFICIALRANK_INDEX_BACK_CLICK);
    raiseOnTap("body.top.btn_promotion", Panel::EVENT_PANEL_OFFICIALRANK_PROMOTION_CLICK);
    raiseOnTap("body.center.receive.btn_receive", Panel::EVENT_PANEL_OFFICIALRANK_RECEIVE_CLICK);
    raiseOnTap("body.bottom.free_parade.btn_free_parade", Panel::EVENT_PANEL_OFFICIALRANK_FREE_PARADE_CLICK);
    raiseOnTap("body.bottom.parade.btn_parade", Panel::EVENT_PANEL_OFFICIALRANK_PARADE_CLICK);
}

void OfficialRankIndex::setHavePvpPoint(int points) {
    child<TextField>("body.top.havePvpPoint").setText(std::to_string(points));
}

void OfficialRankIndex::setOfficialRankName(const std::string& levelName, const std::string& name) {
    child<TextField>("body.top.rankLVName").setText(levelName);
    child<TextField>("body.top.rankName").setText(name);
}

void OfficialRankIndex::setOfficialRankAddProp(const CardPropInfoData& bonuses) {
    // This has to come first: it replaces the lines and puts them at their standard places, which
    // the code below then overrides.
    listRankBonuses(child("body.center.addProp"), bonuses);
    // Nothing stands beside them here, so they take all the room of their well.
    constexpr double wellHeight = 292, margin = 14, highestLine = 46, letters = 26;
    auto& list = child("body.center.addProp.lines");
    const auto& lines = list.children();
    // At least 1, so that an empty list doesn't lead to a division by zero.
    const double count = std::max<double>(double(lines.size()), 1);
    // The lines stand 46 apart while they fit and move closer when they don't. The room is 292 -
    // 28 = 264: five lines would get 52.8 each and are held to 46, nine lines get about 29.3.
    const double step = std::min(highestLine, (wellHeight - 2 * margin) / count);
    for (std::size_t index = 0; index < lines.size(); ++index) lines[index]->setY(step * double(index));
    // Centres the block, whose height is the steps between the lines plus the letters of the last
    // one. Three lines give (292 - 92 - 26) / 2 = 87.
    list.setY((wellHeight - step * (count - 1) - letters) / 2);
}

void OfficialRankIndex::setOfficialRankReceiveSalary(int money, int cash, bool isReceive) {
    constexpr int upperRow = 60, onlyRow = 96, lowerRow = 132;
    auto &moneyRow = child("body.center.receive.money"), &cashRow = child("body.center.receive.cash");
    const auto show = [](stage::Node& row, int amount) {
        constexpr double wellWidth = 256;
        auto& number = row.child<TextField>("num");
        // The text must be set before its width is measured below.
        number.setText(std::to_string(amount));
        row.setVisible(amount > 0);
        // Centres the row by its content, which reaches from the row's left edge to the end of the
        // number. With the number at x 40 and 60 wide, the row goes to (256 - 40 - 60) / 2 = 78.
        row.setX((wellWidth - number.x() - number.textWidth()) / 2);
    };
    show(moneyRow, money);
    show(cashRow, cash);
    // Each row's height depends on the other amount: two rows stand at 60 and 132, a single one at
    // 96, midway between them. An amount of zero hides its own row.
    moneyRow.setY(cash > 0 ? upperRow : onlyRow);
    cashRow.setY(money > 0 ? lowerRow : onlyRow);
    child<stage::Button>("body.center.receive.btn_receive").setEnabled(isReceive);
}

void OfficialRankIndex::setFreeParade(const PatrolOffer& offer) {
    showPatrolOffer(child("body.bottom.free_parade"), "btn_free_parade", offer);
}

void OfficialRankIndex::setCashParade(const PatrolOffer& offer) {
    showPatrolOffer(child("body.bottom.parade"), "btn_parade", offer);
    // Only the paid patrol has a price, and it disappears while that patrol isn't possible.
    child("body.bottom.parade.price").setVisible(offer.isPossible);
    child<TextField>("body.bottom.parade.price.cash").setText(std::to_string(offer.cash));
}

void OfficialRankIndex::setParadeText(const std::string& text) {
    child<TextField>("body.bottom.txt").setText(text);
}

void OfficialRankIndex::setPromotionBtnIsVisible(bool visible) {
    child("body.top.btn_promotion").setVisible(visible);
}

OfficialRankPromotion::OfficialRankPromotion() : DisplayBase("OfficialRankPromotion") {
    using Panel = PanelOfficialRank;
    raiseOnTap("title.btn_back", Panel::EVENT_PANEL_OFFICIALRANK_PROMOTION_BACK_CLICK);
    raiseOnTap("body.btn_promotion", Panel::EVENT_PANEL_OFFICIALRANK_CONFIRM_PROMOTION_CLICK);
}

void OfficialRankPromotion::setOfficialRankCurName(const std::string& levelName, const std::string& name) {
    child<TextField>("body.curRankLVName").setText(levelName);
    child<TextField>("body.curRankName").setText(name);
}

void OfficialRankPromotion::setOfficialRankNextName(const std::string& levelName, const std::string& name) {
    child<TextField>("body.nextRankLVName").setText(levelName);
    child<TextField>("body.nextRankName").setText(name);
}

void OfficialRankPromotion::setofficialRankCurAddProp(const CardPropInfoData& bonuses) {
    listRankBonuses(child("body.addProp"), bonuses);
}

// Each of the two setters rebuilds just its own well, so a change of rank needs both calls.
void OfficialRankPromotion::setofficialRankNextAddProp(const CardPropInfoData& bonuses) {
    listRankBonuses(child("body.next_addProp"), bonuses);
}

void OfficialRankPromotion::setOfficialRankPromotion(Condition merit, Condition money, Condition level) {
    showRankCondition(child("body.merit"), merit);
    showRankCondition(child("body.level"), level);
    // The money line gets both numbers and does its own display, unlike merit and level.
    child<MoneyConsume>("body.needMoney").setMoney(money.have, money.need);
    // One unmet condition is enough to disable the button. It asks the same isMet as the colours
    // of merit and level, so these can't disagree with it.
    child<stage::Button>("body.btn_promotion").setEnabled(merit.isMet() && money.isMet() && level.isMet());
}

}  // namespace talvek

/*
 * Turns a property record into a sheet of text lines. The record becomes a list without its unset
 * values, each line is made and filled, and the description, board and prompt are placed below by
 * the height the lines took. setArrowY then moves the whole sheet, so it needs the board that
 * initData has sized.
 */
#include "talvek/ui/card/card_prop_info.h"

#include <algorithm>
#include <cmath>

#include "stage/text_field.h"
#include "talvek/core/util/number_text.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/card_prop_info_data.h"
#include "talvek/ui/share/hero_title.h"

namespace talvek {

namespace {

// The label is a key of the string table, and is looked up only when the line is made.
struct PropertyLine {
    std::string_view label;
    double value;
    CardPropInfo::Form form = CardPropInfo::Form::plain;
};

// The order here is the order on the sheet. Attack is the greater of the two kinds and at least 0,
// so its line stays even when both are -1.
std::vector<PropertyLine> linesOf(const CardPropInfoData& data) {
    constexpr auto percent = CardPropInfo::Form::percent;
    std::vector<PropertyLine> lines{
        {StringTable::UI_HP_TXT, data.propHp},
        {StringTable::UI_ATTACK_TXT, std::max({data.propAttackPhysical, data.propAttackMagical, 0.0})},
        {StringTable::UI_ARMOR_PHYSICAL_TXT, data.propArmorPhysical},
        {StringTable::UI_ARMOR_MAGICAL_TXT, data.propArmorMagical},
        {StringTable::UI_PROP_HIT_RATE_TXT, data.propHitRate, percent},
        {StringTable::UI_PROP_DODGE_RATE_TXT, data.propDodgeRate, percent},
        {StringTable::UI_IMMUNITY_PHYSICAL_TXT, data.propImmunityPhysical, percent},
        {StringTable::UI_IMMUNITY_MAGICAL_TXT, data.propImmunityMagical, percent},
        {StringTable::UI_PROP_CRITICAL_RATE_TXT, data.propCriticalRate, percent},
        {StringTable::UI_PROP_ANTI_CRITICAL_RATE_TXT, data.propAntiCriticalRate, percent},
        {StringTable::UI_PROP_CRITICAL_DAMAGE_TXT, data.propCriticalDamage, percent},
        {StringTable::UI_PROP_ANTI_CRITICAL_DAMAGE_TXT, data.propAntiCriticalDamage, percent},
        {StringTable::UI_PROP_SP_POWER_INIT_TXT, data.propApPowerInit},
        {StringTable::UI_COMMANDING_TXT, data.propCommandingPt},
        {StringTable::UI_PROP_SP_POWER_ON_HIT, double(data.propSpPowerOnHit)},
        {StringTable::UI_PROP_SP_POWER_ON_CRIT, double(data.propSpPowerOnCrit)},
        {StringTable::UI_COMBINED_TXT, data.csProbability, percent},
        {StringTable::UI_FIGHTING_NUMBER_TXT, data.propFightingNumber},
    };
    // Only values from -1 down are dropped: a rate of -0.2 is still listed.
    std::erase_if(lines, [](const PropertyLine& line) { return line.value <= -1; });
    return lines;
}

// Keeps rates alike in form: 25 becomes 25.0.
std::string withOneDecimal(double value) {
    const std::string text = numberText(value, 1);
    return text.find('.') == std::string::npos ? text + ".0" : text;
}

}  // namespace

void CardPropInfo::initData(std::string_view label, double value, Form form, Sign sign) {
    auto& name = child<stage::TextField>("prop_txt");
    auto& number = child<stage::TextField>("prop_num");
    name.setText(label);
    // Zero stands alone, with neither sign nor percent mark. The colour is set in both branches,
    // so a line can be filled again.
    if (value == 0) {
        number.setText("0");
        number.setColour(0x505050);
    } else {
        const std::string amount =
            form == Form::percent ? withOneDecimal(value * 100) + "%" : numberText(value, 2);
        number.setText((sign == Sign::plus && value > 0 ? "+" : "") + amount);
        number.setColour(propNumColor);
    }
    if (isCenter) {
        // Measured after the texts are set. A name 100 wide goes to -108, which leaves 8 before
        // the origin.
        name.setX(-name.textWidth() - 8);
        number.setX(number.textWidth());
    }
}

void CardPropDetailInfo::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    screenHeight_ = height;
}

void CardPropDetailInfo::initData(const CardPropInfoData& data) {
    constexpr int lineHeight = 38, largeLineHeight = 50, largeLines = 4, roomBelow = 84;
    constexpr double designHeight = 960;
    // A level that isn't open is passed as no value, which keeps it apart from an open level 0.
    child<HeroTitle>("title_mc")
        .setCard(data.cardName, data.strengthenLv,
                 data.highStrengthenIsOpen ? std::optional(data.highStrengthenLv) : std::nullopt);
    auto& holder = child("prop_mc");
    holder.removeChildren();
    const auto lines = linesOf(data);
    // A hero's whole list fills a tablet as it is.
    const bool hasRoom = lines.size() < 12 || screenHeight_ > designHeight + largeLines * lineHeight;
    // Large lines need fewer than 12 lines or a screen higher than 960 + 4 * 38 = 1112. Five lines
    // then take 4 * 50 + 38 = 238.
    int y = 0;
    for (std::size_t index = 0; index < lines.size(); ++index) {
        const auto& [label, value, form] = lines[index];
        const bool isLarge = hasRoom && index < largeLines;
        const auto line = stage::make<CardPropInfo>(isLarge ? "CardPropInfoLarge" : "CardPropInfo");
        line->initData(StringTable::inst().getStr(label), value, form);
        line->setY(y);
        holder.addChild(line);
        y += isLarge ? largeLineHeight : lineHeight;
    }
    auto& description = child<stage::TextField>("description");
    description.setText(data.description);
    description.setY(holder.y() + y + 8);
    // An empty description adds no height, whatever its field measures.
    const double bottom = description.y() + (data.description.empty() ? 0 : description.height());
    auto& board = child("board");
    board.setHeight(bottom + roomBelow - board.y());
    child("prompt").setY(bottom + 16);
}

void CardPropDetailInfo::setArrowY(double y) {
    constexpr double margin = 16;
    const auto& board = child("board");
    // These keep the board 16 away from the top and the bottom of the screen. With a screen of 960
    // and a board 600 high at 0, the sheet stays between 16 and 344.
    const double highest = margin - board.y(), lowest = screenHeight_ - margin - board.height() - board.y();
    // The upper limit is applied last, so a board too high for the screen keeps its top in view.
    // For a card at 200 that sheet would go to -100, and is held at 16.
    setY(std::max(highest, std::min(y - board.height() / 2 - board.y(), lowest)));
    // The arrow is a child of the sheet, so the sheet's own shift is taken off: 200 - 16 = 184.
    child("arrow").setY(y - this->y());
}

}  // namespace talvek

/*
 * Turns a book's numbers, or a map of changes, into labelled lines for the screens. One table ties
 * each stat's property to the field that holds it and to its three labels, and both list functions
 * walk that table from top to bottom, so its order is the order on screen. A finished line keeps
 * its property, which lets gainOver find the same stat in another book later.
 */
#include "talvek/ui/artofwar/book_stats_data.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <variant>

#include "talvek/core/util/number_text.h"
#include "talvek/game/constant.h"
#include "talvek/text/string_table.h"

namespace talvek {

namespace {

// The type of the member decides how a stat is treated: a field changed from integer to double
// would turn its stat into a rate everywhere.
struct StatKind {
    std::int32_t property;
    std::variant<std::int32_t ArtOfWarUiData::*, double ArtOfWarUiData::*> member;  // reals are rates
    std::array<std::string_view, 3> labels;                                         // by StatWording

    double of(const ArtOfWarUiData& book) const {
        return std::visit([&](auto field) { return double(book.*field); }, member);
    }
    BookStat line(double value, StatWording wording) const {
        const bool isRate = std::holds_alternative<double ArtOfWarUiData::*>(member);
        // The wording's enum value is the index into the labels (page 0, levelUp 1, row 2), so
        // both must keep the same order.
        return {StringTable::inst().getStr(labels[std::size_t(wording)]),
                isRate ? value : double(cutToWhole(value)), isRate, property};
    }
};

const std::array<StatKind, 12>& statKinds() {
    using Book = ArtOfWarUiData;
    using C = Constant;
    using T = StringTable;
    static const std::array<StatKind, 12> kinds{{
        {C::PROP_ATTACK_PHYSICAL,
         &Book::physicalAttack,
         {T::UI_PHYSICAL_ATTACK_TXT, T::UI_PHYSICAL_ATTACK_TXT, T::UI_PHYSICAL_ATTACK_TXT01}},
        {C::PROP_ATTACK_MAGICAL,
         &Book::magicalAttack,
         {T::UI_MAGICAL_ATTACK_TXT, T::UI_MAGICAL_ATTACK_TXT, T::UI_MAGICAL_ATTACK_TXT01}},
        {C::PROP_ARMOR_PHYSICAL,
         &Book::physicalArmor,
         {T::UI_ARMOR_PHYSICAL_TXT, T::UI_ARMOR_PHYSICAL_TXT, T::UI_ARMOR_PHYSICAL_TXT01}},
        {C::PROP_ARMOR_MAGICAL,
         &Book::magicalArmor,
         {T::UI_ARMOR_MAGICAL_TXT, T::UI_ARMOR_MAGICAL_TXT, T::UI_ARMOR_MAGICAL_TXT01}},
        {C::PROP_HIT_RATE,
         &Book::hitRate,
         {T::UI_PROP_HIT_RATE_TXT, T::UI_PROP_HIT_RATE_TXT, T::UI_PROP_HIT_RATE_TXT01}},
        {C::PROP_DODGE_RATE,
         &Book::dodgeRate,
         {T::UI_PROP_DODGE_RATE_TXT01, T::UI_PROP_DODGE_RATE_TXT, T::UI_PROP_DODGE_RATE_TXT01}},
        {C::PROP_IMMUNITY_PHYSICAL,
         &Book::immunityPhysical,
         {T::UI_IMMUNITY_PHYSICAL_TXT, T::UI_IMMUNITY_PHYSICAL_TXT, T::UI_IMMUNITY_PHYSICAL_TXT01}},
        {C::PROP_IMMUNITY_MAGICAL,
         &Book::immunityMagical,
         {T::UI_IMMUNITY_MAGICAL_TXT, T::UI_IMMUNITY_MAGICAL_TXT, T::UI_IMMUNITY_MAGICAL_TXT01}},
        {C::PROP_CRITICAL_RATE,
         &Book::criticalRate,
         {T::UI_PROP_CRITICAL_RATE_TXT, T::UI_PROP_CRITICAL_RATE_TXT, T::UI_PROP_CRITICAL_RATE_TXT01}},
        {C::PROP_ANTI_CRITICAL_RATE,
         &Book::antiCriticalRate,
         {T::UI_PROP_ANTI_CRITICAL_RATE_TXT, T::UI_PROP_ANTI_CRITICAL_RATE_TXT,
          T::UI_PROP_ANTI_CRITICAL_RATE_TXT}},
        {C::PROP_CRITICAL_DAMAGE,
         &Book::criticalDamage,
         {T::UI_PROP_CRITICAL_DAMAGE_TXT, T::UI_PROP_CRITICAL_DAMAGE_TXT, T::UI_PROP_CRITICAL_DAMAGE_TXT01}},
        {C::PROP_HP, &Book::hp, {T::UI_HP_TXT, T::UI_HP_TXT, T::UI_HP_TXT}},
    }};
    return kinds;
}

}  // namespace

std::string BookStat::magnitude() const {
    return isRate ? percentText(std::abs(value)) : decimalText(std::abs(value));
}

std::string BookStat::gainOver(const ArtOfWarUiData& book) const {
    // The property must be one from the table, as it is in a line made by StatKind::line, because
    // the search result is used without a check.
    const double before = std::ranges::find(statKinds(), property, &StatKind::property)->of(book);
    if (!isRate) return (value > before ? "+" : "") + decimalText(value - before);
    // Both rates are cut to tenths of a percent before the subtraction, and the division drops the
    // rest towards zero: 0.25 against 0.125 gives 250 - 125 = 125, shown as "+12%". A difference
    // below ten tenths either way reads "+0%".
    const std::int64_t percents = (cutToWhole(value * 1000) - cutToWhole(before * 1000)) / 10;
    return (percents < 0 ? "" : "+") + std::to_string(percents) + "%";
}

std::vector<BookStat> bookStats(const ArtOfWarUiData& book, StatWording wording) {
    std::vector<BookStat> lines;
    for (const StatKind& kind : statKinds()) {
        // A stat at 0 or below gets no line.
        if (kind.of(book) > 0) lines.push_back(kind.line(kind.of(book), wording));
    }
    return lines;
}

std::vector<BookStat> bookStatChanges(const std::map<std::int32_t, double>& changes) {
    std::vector<BookStat> lines;
    for (const StatKind& kind : statKinds()) {
        // Looking up each table entry, instead of walking the map, keeps the order of importance
        // and passes over properties that the table doesn't have.
        const auto change = changes.find(kind.property);
        if (change == changes.end()) continue;
        // The test comes after the cut in line(): a change of 0.4 in a whole-number stat becomes 0
        // and is left out, while a rate of 0.4 stays.
        if (auto line = kind.line(change->second, StatWording::row); line.value != 0)
            lines.push_back(std::move(line));
    }
    return lines;
}

}  // namespace talvek

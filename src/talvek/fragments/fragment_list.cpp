/*
 * Builds and sorts the rows for a bag of fragments, and works out how many universal fragments a
 * composition takes. `listFragments` joins the amounts in the bag with the design data that
 * `fragmentRow` gathers. The rows are then ordered by whether they can be used, by `groupOf` and
 * at last by id.
 */
#include "talvek/fragments/fragment_list.h"

#include <utility>

#include "talvek/core/util/collation.h"
#include "talvek/fragments/fragments_data.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero_data.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/text/join_words.h"
#include "talvek/user/user.h"

namespace talvek {
namespace {

// The order of these values is that of the groups in the list, because the sort compares them
// directly.
enum class FragmentGroup { ownedExperienceCard, special, other };

FragmentGroup groupOf(const FragmentUiData& row) {
    // The mark counts only from the second character on.
    const auto mark = row.fragmentId.find("HC072");
    if (mark != std::string::npos && mark > 0) return FragmentGroup::special;
    const auto design = HeroManager::instance().readHeroData(row.fragmentId);
    const bool isExperienceCard = design && design->cardType == HeroData::CARDTYPE_EXP;
    return isExperienceCard && !User::instance().readHeroByDataId(row.fragmentId).empty()
               ? FragmentGroup::ownedExperienceCard
               : FragmentGroup::other;
}

// Fills in what the design data knows; the caller adds the player's amounts. If the hero or the
// scroll isn't found, `product` keeps its default, while the name still comes from
// `readProductName`.
FragmentUiData fragmentRow(const FragmentsData& fragment) {
    const auto& manager = FragmentsManager::instance();
    FragmentUiData row;
    row.fragmentId = fragment.id;
    row.requireAmount = fragment.amount;
    row.commonCanUseAmount = fragment.commonAmount;
    row.type = fragment.type;
    row.color = fragment.quality;
    row.icon = fragment.readFragmentIcon();
    const std::string product = fragment.readProductName();
    if (fragment.type == Constant::CARD_TYPE_HERO_FRAGMENTS) {
        row.name = joinWords({product, manager.heroFragmentsLastName});
        if (const auto hero = HeroManager::instance().readHeroData(fragment.id)) {
            row.profession = hero->profession;
            row.product = hero->readShareCardData();
        }
    } else {
        row.name = joinWords({product, manager.equipScrollFragmentsLastName});
        if (const auto scroll = ItemManager::instance().readEquipScrollMaterial(fragment.id)) {
            row.product = scroll->readScrollCard(1);
            row.profession = row.product.profession;
        }
    }
    return row;
}

}  // namespace

std::vector<FragmentUiData> listFragments(const MaterialContainer& bag, const std::string& commonId) {
    std::vector<FragmentUiData> rows;
    for (const auto& [id, amount] : bag.materials) {
        const auto fragment = FragmentsManager::instance().readFragmentsData(id);
        if (!fragment || amount == 0 || id == commonId) continue;
        auto& row = rows.emplace_back(fragmentRow(*fragment));
        row.userAmount = amount;
        // The same number in each row, since all fragments of the bag draw on one stock of
        // universal ones.
        row.userCommonAmount = bag.getAmount(commonId);
        row.checkValid();
    }
    std::ranges::stable_sort(rows, [](const FragmentUiData& one, const FragmentUiData& other) {
        // `canUse` is negated because false sorts before true, which puts the usable rows on top.
        // The group decides only between rows that are equal in this.
        const std::pair rank(!one.canUse, groupOf(one)), otherRank(!other.canUse, groupOf(other));
        if (rank != otherRank) return rank < otherRank;
        // Two special rows count as equal, so the stable sort leaves them in the order of the bag.
        // Rows of the other groups go by id.
        return rank.second != FragmentGroup::special && compareTexts(one.fragmentId, other.fragmentId) < 0;
    });
    return rows;
}

std::int32_t commonFragmentsUsed(const FragmentUiData& row, bool useCommonFragmentsFirst) {
    // Here universal fragments only fill the gap: with 10 required and 7 held it is 3, and with 12
    // held it is 0 instead of -2.
    return useCommonFragmentsFirst ? row.usableCommonAmount()
                                   : std::max(row.requireAmount - row.userAmount, 0);
}

}  // namespace talvek

/*
 * Works out what growing a piece costs, which materials may be fed to it and what it would become,
 * without sending anything. `of` pairs a piece of the player with its design, and the other calls
 * read both, so they follow the levels the piece has at that moment. A preview is made on a
 * separate new piece: it gets its levels first, then its effects are calculated, and only then is
 * it turned into UI data. Material lists and the automatic choice both start from listSpareEquips.
 */
#include "talvek/equip/equip_growth.h"

#include <algorithm>

#include "talvek/equip/equip.h"
#include "talvek/equip/equip_lists.h"
#include "talvek/game/constant.h"
#include "talvek/item/item_data.h"
#include "talvek/user/user.h"

namespace talvek {
namespace {

constexpr const char* previewUuid = "equipUpgrade_01";
constexpr std::int32_t lowestPreciousQuality = 4;

}  // namespace

std::optional<EquipGrowth> EquipGrowth::of(const std::string& equipId) {
    const auto piece = User::instance().readEquip(equipId);
    const auto design = piece ? piece->getDesignData() : nullptr;
    // The growth shares ownership of the piece, so a caller may go on using it even if the piece
    // leaves the player's equipment meanwhile.
    return design ? std::optional(EquipGrowth(piece, design)) : std::nullopt;
}

std::int32_t EquipGrowth::strengthenCost() const {
    // The price is that of the level to be reached: a piece at level 4 asks for the price of level
    // 5.
    return EquipManager::instance().readStrengthenMoney(design_->strenPriceStg, piece_->strengthenLv + 1);
}

std::int32_t EquipGrowth::gatheredExp(Way way) const {
    return way == Way::tempering ? piece_->upgradeExp : piece_->breakExp;
}

std::int32_t EquipGrowth::neededExp(Way way) const {
    // Tempering is looked up by the level to be reached, so a piece at 2 reads the figure for 3.
    // Breakthrough has one figure in the design, and 0 stands for a design that can't break
    // through.
    if (way == Way::tempering) return EquipManager::instance().readUpgradeExp(piece_->upgradeLv + 1);
    return design_->breakEquipData ? design_->breakEquipData->exclusiveEquipExp : 0;
}

std::vector<ShareCardData> EquipGrowth::scrolls() const {
    std::vector<ShareCardData> cards;
    const auto row = design_->readUpgradeEntry(piece_->upgradeLv);
    if (!row) return cards;
    for (const auto& id : row->params) {
        const auto scroll = ItemManager::instance().readEquipScrollMaterial(id);
        // An id without a known scroll is left out, while a known scroll that the player lacks
        // stays in the list.
        if (!scroll) continue;
        auto& card =
            cards.emplace_back(scroll->readItemCard(User::instance().equipScrollsMaterials.getAmount(id)));
        card.profession = design_->type;
    }
    // The partition is stable, so both groups keep the order of the row: amounts 0, 3, 0, 1 become
    // 3, 1, 0, 0.
    std::ranges::stable_partition(cards, [](const ShareCardData& card) { return card.amount > 0; });
    return cards;
}

bool EquipGrowth::canOpenTempering(const std::string& scrollId) const {
    // The design must also have a row for the present level, because temperingPreview reads that
    // same row once the piece is open.
    return !piece_->upgradeOpen && User::instance().equipScrollsMaterials.getAmount(scrollId) > 0 &&
           piece_->upgradeLv < design_->readUpdradeMax() && design_->readUpgradeEntry(piece_->upgradeLv);
}

std::optional<EquipUiData> EquipGrowth::temperingPreview(const std::string& scrollId) const {
    const auto row = design_->readUpgradeEntry(piece_->upgradeLv);
    const auto scroll = ItemManager::instance().readEquipScrollMaterial(scrollId);
    const auto result =
        row && scroll ? EquipManager::instance().createNewEquip(scroll->equipDataId, previewUuid) : nullptr;
    if (!result) return {};
    // Repeating keeps the strengthening and adds one tempering level, so 3 becomes 4. Evolving
    // converts the strengthening level and leaves the tempering level as the new piece has it.
    // Other actions have no preview.
    if (row->action == UpgradeEntry::ACTION_REPEAT) {
        result->strengthenLv = piece_->strengthenLv;
        result->upgradeLv = piece_->upgradeLv + 1;
    } else if (row->action == UpgradeEntry::ACTION_EVOLVE) {
        result->strengthenLv = EquipData::strengthenLvAfterEvolving(piece_->strengthenLv);
    } else {
        return {};
    }
    // This has to follow the assignments above, or the preview would show effects that don't match
    // its levels.
    result->calculateEffects();
    return result->readEquipUiData();
}

std::optional<EquipUiData> EquipGrowth::breakthroughPreview() const {
    const auto result =
        EquipManager::instance().createNewEquip(design_->breakEquipData->newEquipID, previewUuid);
    if (!result) return {};
    // A breakthrough carries strengthening, tempering level and gathered tempering experience over
    // unchanged, whereas evolving by a scroll converts the strengthening.
    result->strengthenLv = piece_->strengthenLv;
    result->upgradeLv = piece_->upgradeLv;
    result->upgradeExp = piece_->upgradeExp;
    result->calculateEffects();
    return result->readEquipUiData();
}

ShareCardData EquipGrowth::breakItem() const {
    const auto& itemId = design_->breakEquipData->itemID;
    const auto item = ItemManager::instance().readMapDesign(itemId);
    // An unknown item falls back on an empty ItemData, so the page still gets a card.
    auto card = (item ? *item : ItemData()).readItemCard();
    card.isExist = User::instance().heroMaterials.getAmount(itemId) > 0;
    return card;
}

EquipList EquipGrowth::materials(const std::vector<std::string>& chosenIds) const {
    EquipList list;
    // Chosen pieces are listed without the tests for spare ones below, and ids that no longer name
    // a piece drop out.
    for (const auto& id : chosenIds) {
        if (const auto chosen = User::instance().readEquip(id))
            list.push_back(std::make_shared<EquipUiData>(chosen->readEquipUiData()));
    }
    for (const auto& spare : listSpareEquips()) {
        // Skipping the chosen ids keeps a piece from being listed twice: with spares a, b, c and b
        // chosen, the list is b, a, c. The growing piece itself and pieces opened for tempering
        // are no material.
        if (spare != piece_ && !spare->upgradeOpen && std::ranges::count(chosenIds, spare->id) == 0)
            list.push_back(std::make_shared<EquipUiData>(spare->readEquipUiData()));
    }
    return list;
}

std::optional<EquipList> EquipGrowth::automaticPick(Way way) const {
    auto candidates = listSpareEquips();
    std::erase_if(candidates, [this](const auto& spare) {
        // Pieces up to the priority of ordinary equipment are dropped, so only those made for
        // feeding are picked unasked. The design can be read without a test, because
        // listSpareEquips leaves out pieces that have none.
        return spare == piece_ || spare->getDesignData()->priorityAddExp <= EquipData::ADD_EXP_PRIORITY_EQUIP;
    });
    if (candidates.empty()) return {};
    // Quality decides first and priority second; equal pairs keep the order of listSpareEquips.
    std::ranges::stable_sort(candidates, {}, [](const auto& spare) {
        return std::pair(spare->quality, spare->getDesignData()->priorityAddExp);
    });

    EquipList picked;
    // Counted in 64 bits so that the subtractions can't overflow. With 100 needed and 30 gathered,
    // 70 are missing; two pieces worth 40 each bring that to -10 and end the loop. If nothing is
    // missing, the result is an empty list, which differs from no result at all.
    std::int64_t missing = std::int64_t(neededExp(way)) - gatheredExp(way);
    for (const auto& candidate : candidates) {
        if (missing <= 0 || picked.size() == EquipData::SWALLOW_CARD_NUM) break;
        picked.push_back(std::make_shared<EquipUiData>(candidate->readEquipUiData()));
        missing -= picked.back()->upgradeExp;
    }
    return picked;
}

bool EquipGrowth::isPrecious(const Equip& material, Way way) {
    const auto design = material.getDesignData();
    // Pieces made for feeding are never precious. Tempering judges the quality the piece has now,
    // breakthrough the one its design starts with: a piece of quality 4 whose design starts at 3
    // is precious for tempering only.
    return design && design->priorityAddExp == EquipData::ADD_EXP_PRIORITY_EQUIP &&
           (way == Way::tempering ? material.quality : design->qualityInit) >= lowestPreciousQuality;
}

}  // namespace talvek

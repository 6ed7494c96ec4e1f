/*
 * Looks after the player's equipment: dresses the heroes, raises what they wear with money or with
 * fodder, and sells surplus pieces. Each routine takes a sorted list of worn or spare pieces,
 * passes over those that the rules or his means exclude, and then works on the rest through the
 * screen. The routines compete for the same spare pieces: tempering and breakthrough eat them, so
 * selling gives up the better fodder last.
 */
#include <algorithm>

#include "talvek/core/util/look_up.h"
#include "talvek/equip/equip.h"
#include "talvek/equip/equip_data.h"
#include "talvek/equip/equip_growth.h"
#include "talvek/hero/hero.h"
#include "talvek/ui/equip/equip_ui_data.h"
#include "tests/journey/routines.h"

namespace journey {

using namespace talvek;

namespace {

using Pieces = std::vector<std::shared_ptr<Equip>>;

bool isFodder(const Equip& piece) {
    return piece.getDesignData()->priorityAddExp == EquipData::ADD_EXP_PRIORITY_MATERIAL;
}

// The best first.
Pieces piecesWhere(const std::function<bool(const Equip&)>& fits) {
    // The list shares ownership of the pieces, so they can still be read after the bag has let go
    // of them.
    Pieces pieces;
    for (const auto& [id, piece] : me().equips) {
        if (fits(*piece)) pieces.push_back(piece);
    }
    std::ranges::stable_sort(pieces, std::greater(), &Equip::quality);
    return pieces;
}

Pieces wornPieces() {
    return piecesWhere([](const Equip& piece) { return me().checkEquipInSlot(piece.id); });
}

Pieces sparePieces() {
    // This asks checkEquipInAllSlot, whereas wornPieces asks checkEquipInSlot, so the two lists
    // aren't to be taken for exact opposites.
    return piecesWhere([](const Equip& piece) { return !me().checkEquipInAllSlot(piece.id); });
}

// Generals wear neither what smiths feed to other pieces nor what belongs to their guards.
bool isWearable(const Equip& piece) {
    return !piece.dataId.starts_with("smith") && !piece.dataId.starts_with("guard");
}

void openPiece(Lord& lord, const Equip& piece) {
    lord.open("PanelHome.btnEquipment");
    // The tabs are numbered by the type of the piece. The tap is optional, as the tab may not be
    // on offer.
    lord.tapIfOffered("tabs.mouse" + std::to_string(piece.getDesignData()->type));
    lord.pick<EquipUiData>(piece.id);
}

bool hasFodder() {
    // Three pieces of fodder are the least for which he starts to feed.
    return std::ranges::count_if(sparePieces(), [](const auto& piece) { return isFodder(*piece); }) >= 3;
}

void feedPiece(Lord& lord, const std::string& feature) {
    // Feeding uses pieces up, so a smaller bag is the sign that it worked.
    const auto owned = me().equips.size();
    lord.tap("btn_auto_select_card");
    lord.tap("btn_feed");
    lord.agree();
    lord.achieve(feature, [&] { return me().equips.size() < owned; });
    lord.driver.step(1500);
}

}  // namespace

void wearEquipment(Lord& lord) {
    // The list is drawn up once, the best first. A piece that is taken off a hero on the way isn't
    // in it and waits for the next call.
    for (const auto& piece : sparePieces()) {
        if (!isWearable(*piece)) continue;
        for (const int slot : {2, 1, 3, 0, 4}) {
            const auto& hero = me().heroSlots[size_t(slot)];
            const auto& group = lookUp(me().equipSlots, slot);
            // Read again for every slot, so that pieces put on a moment ago count. A slot without
            // a group wears nothing yet.
            const auto worn = group ? group->place(piece->getDesignData()->type) : nullptr;
            // Equal quality is no reason to change, which keeps two like pieces from taking turns.
            if (!hero || (worn && worn->quality >= piece->quality)) continue;
            openPiece(lord, *piece);
            lord.tap("actions.btn_dress_equip");
            lord.tap(saying("EquipChangeHeroItem", hero->readDesignData()->name));
            lord.achieve("equipment", [&] { return piece->getEquipInSlot() == slot; });
            lord.diary.noteFirst("equipment of quality " + std::to_string(piece->quality));
            // The piece has found its wearer and mustn't be offered to the remaining slots.
            break;
        }
    }
}

// In one go a piece that has fallen well behind gains up to five levels.
void strengthenEquipment(Lord& lord) {
    for (const auto& piece : wornPieces()) {
        // At level 40 a piece of quality 3 may reach 40 * 3 / 8 = 15. From 12 the goal is 15 and
        // just far enough away; from 13 it is too near, and the piece is skipped below.
        const int goal = std::min(piece->strengthenLv + 5, me().level * piece->quality / 8);
        // Takes the price of the present level for all the steps, so for several it is an
        // estimate. The loop below asks again before each single step.
        const auto isAffordable = [&](int times) {
            return times * EquipGrowth::of(piece->id)->strengthenCost() <= lord.spareMoney();
        };
        if (goal < piece->strengthenLv + 3 || !isAffordable(4)) continue;
        openPiece(lord, *piece);
        for (int level = piece->strengthenLv + 1; level <= goal && isAffordable(1); ++level) {
            lord.tap("btn_strength_equip");
            // At least this level, so a step that gains more than one is a success too.
            lord.achieve("strengthening equipment", [&] { return piece->strengthenLv >= level; });
        }
    }
}

void temperEquipment(Lord& lord) {
    for (const auto& piece : wornPieces()) {
        const auto growth = EquipGrowth::of(piece->id);
        const auto row = growth->design().readUpgradeEntry(piece->upgradeLv);
        // Fodder is counted again for each piece, because the one before may have eaten it.
        if (!row || !hasFodder()) continue;
        // The first item in the entry's list with which this piece can be opened. It matters only
        // while the piece isn't open.
        const auto scroll =
            std::ranges::find_if(row->params, [&](const auto& id) { return growth->canOpenTempering(id); });
        if (!piece->upgradeOpen && scroll == row->params.end()) continue;
        openPiece(lord, *piece);
        lord.tap("btn_upgrade_equip");
        // Here the scroll is known to exist: a closed piece without one was skipped above.
        if (!piece->upgradeOpen) {
            lord.tap("open_box.mouse_mc");
            lord.choose<ShareCardData>([&](auto& card) { return card.dataId == *scroll; });
            lord.tap("btn_open");
        }
        feedPiece(lord, "tempering");
    }
}

void breakEquipmentThrough(Lord& lord) {
    for (const auto& piece : wornPieces()) {
        const auto& rule = piece->getDesignData()->breakEquipData;
        // The item pays for the opening, so a piece that is open already goes on without it.
        // Whoever changes this condition must keep it in step with the tap on btn_open below.
        if (!rule || rule->newEquipID.empty() || !piece->readEquipUiData().upgradeMax || !hasFodder() ||
            (!piece->breakOpen && me().heroMaterials.getAmount(rule->itemID) < rule->amount))
            continue;
        openPiece(lord, *piece);
        lord.tap("btn_breakthrough");
        if (!piece->breakOpen) lord.tap("btn_open");
        feedPiece(lord, "breakthrough");
    }
}

// When the bag is nearly full, the worst go.
void sellEquipment(Lord& lord) {
    // With 100 places he starts to sell at 92 pieces.
    if (std::ssize(me().equips) + 8 < me().getMaxEquipBagAmount()) return;
    Pieces pieces = sparePieces();
    // Fodder above quality 1 moves to the front, which is the end that is kept. The order by
    // quality stays within both groups, so the worst are at the back.
    std::ranges::stable_partition(pieces,
                                  [](const auto& piece) { return isFodder(*piece) && piece->quality > 1; });
    // Leaves the last eight: of 20 spare pieces the first 12 are dropped from the list. The
    // minimum keeps the range valid when there are fewer than eight.
    pieces.erase(pieces.begin(), pieces.end() - std::min<std::ptrdiff_t>(std::ssize(pieces), 8));
    if (pieces.empty()) return;
    lord.open("PanelHome.btnEquipment");
    lord.tap("EquipBagListPanel.btn_sell");
    for (const auto& piece : pieces) lord.pick<EquipUiData>(piece->id);
    lord.tap("PickerPage.btn_confirm");
    lord.agree();
    // All of them go in one sale, so the first one stands for the rest.
    lord.achieve("selling equipment", [&] { return !me().readEquip(pieces.front()->id); });
}

}  // namespace journey

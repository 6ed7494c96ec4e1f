// The part of EquipModule by which pieces grow: strengthening, tempering and breakthrough.
#include "talvek/confirm/confirm_module.h"
#include "talvek/confirm/status_table.h"
#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/utility.h"
#include "talvek/equip/equip.h"
#include "talvek/equip/equip_growth.h"
#include "talvek/equip/equip_module.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/msg/equip.h"
#include "talvek/ui/equip/equip_event.h"
#include "talvek/ui/equip/panel_equip.h"
#include "talvek/ui/screen.h"
#include "talvek/user/user.h"

namespace talvek {
namespace {

using Way = EquipGrowth::Way;

// onStrengthenResponse hands over every status but SUCCESS; the two listed here have a text of
// their own.
const StatusTable strengthenRefusals(StringTable::EQUIP_ERROR_MSG_STREN_TITLE,
                                     {{SEquipStrenResponse::ERROR_REACH_MAX_STRENGTHEN_LEVEL,
                                       StringTable::EQUIP_ERROR_MSG_STREN_REACH_MAX_STRENGTHEN_LEVEL},
                                      {SEquipStrenResponse::ERROR_NOT_ENOUGH_MONEY,
                                       StringTable::EQUIP_ERROR_MSG_STREN_NOT_ENOUGH_MONE}});

// The piece that a feed has made takes the place of the old one, and what was fed is gone. Returns that
// piece; null, with nothing changed, when the answer names no piece.
template <class Answer>
std::shared_ptr<Equip> applyFeed(const Answer& answer) {
    if (!answer.updateEquip) return nullptr;
    User& user = User::instance();
    auto piece = user.readEquip(answer.updateEquip->id);
    // A piece that is already known is updated in place, so a slot that wears it sees the new
    // values at once. An unknown id means that the feed made a new piece.
    if (!piece) piece = std::make_shared<Equip>();
    piece->initByMsgData(*answer.updateEquip);

    const auto design = piece->getDesignData();
    const auto& worn = lookUp(user.equipSlots, answer.removeEquipInSlot);
    // This must come before the removals, for it asks whether the old piece is still there. If so,
    // and if the slot has a group, the new piece takes the place of its type; otherwise it only
    // joins the player's pieces.
    if (design && worn && user.readEquip(answer.removeEquipId)) worn->place(design->type) = piece;
    // `piece` holds its own share, so it survives even when the id to be removed is its own.
    user.removeEquip(answer.removeEquipId);
    for (const auto& id : answer.removeEquipIdList) user.removeEquip(id);
    user.addEquip(piece);  // last, for the old piece may have had the same uuid
    return piece;
}

}  // namespace

// Feeds materials to a piece, for tempering or for breakthrough depending on the request type. It
// checks the piece and its materials, gathers the precious ones for a warning, and sends at once
// only if there are none. User stays unchanged here; applyFeed does that when the answer arrives.
template <class Request>
void EquipModule::feed(const EquipUpgradeExpEvent& event) {
    constexpr Way way = std::is_same_v<Request, CBreakEquipRequest> ? Way::breakthrough : Way::tempering;
    const auto piece = User::instance().readEquip(event.equipId);
    // A piece can be fed only in a way that was opened before, by a scroll or by the breakthrough
    // item, and only with at least one material.
    if (!piece || !(way == Way::tempering ? piece->upgradeOpen : piece->breakOpen) ||
        event.useEquipIdList.empty())
        return Utility::debug(*this, "Can't feed " + event.equipId);

    auto warning =
        ConfirmUiData::ofTexts(StringTable::EQUIP_EXP_UP_WARNING_TITLE, StringTable::EQUIP_EXP_UP_WARNING);
    // All materials are looked up before anything is sent, so a single missing one stops the whole
    // feed.
    for (const auto& id : event.useEquipIdList) {
        const auto material = User::instance().readEquip(id);
        if (!material) return Utility::debug(*this, "No material " + id);
        // One precious material is enough for the question, and its card is shown there. Which
        // quality counts depends on the way.
        if (EquipGrowth::isPrecious(*material, way)) warning.cardAry.push_back(material->readShareCardData());
    }

    Request request;
    request.equipId = event.equipId;
    request.equipInSlot = event.equipInSlot;
    request.useEquipIdList = event.useEquipIdList;
    if (warning.cardAry.empty()) return NetMessageHelper::sendMsg(request);
    // The lambda keeps its own copy of the request, since the question outlives this call.
    warning.offerConfirmOrCancel({this, "send", [request] { NetMessageHelper::sendMsg(request); }});
    ConfirmModule::instance().showConfirmPanel(warning);
}

// ---------------------------------------------------------------- strengthening

void EquipModule::onUIRefreshMoney(const EquipEvent& event) {
    if (const auto growth = EquipGrowth::of(event.equipId); growth && screen().ifShown())
        screen().ifShown()->setStrengthNeedMoney(growth->strengthenCost(), User::instance().money());
}

void EquipModule::onUIStrengthen(const EquipEvent& event) {
    // Level and money are judged by the server, whose refusals come back to onStrengthenResponse.
    CEquipStrengthen request;
    request.equipId = event.equipId;
    NetMessageHelper::sendMsg(request);
}

void EquipModule::onStrengthenResponse(const SEquipStrenResponse& answer) {
    if (answer.status != SEquipStrenResponse::SUCCESS) return strengthenRefusals.tell(answer.status);
    // The answer holds what was spent, unlike that of a sale, which holds the new total: 200 takes
    // 200 away, and a negative amount counts as 0. It is taken before the piece is looked up, so
    // the money is right even if the piece is gone.
    User::instance().changeMoney(-std::max(answer.money, 0));
    const auto piece = User::instance().readEquip(answer.equipId);
    if (!piece) return;
    piece->strengthenLv = boundedCount(answer.strenLv);
    // The effects have to be calculated after the level is set and before the UI data is read, or
    // the page would show the old values.
    piece->calculateEffects();
    if (const auto panel = screen().ifShown())
        panel->afterStrengthRefreshEquipDetailInto(piece->readEquipUiData());
}

// ---------------------------------------------------------------- tempering

void EquipModule::onUIShowUpgrade(const EquipEvent& event) {
    const auto growth = EquipGrowth::of(event.equipId);
    if (!growth) return;
    const Equip& piece = growth->piece();
    screen().ensureOpen().showEquipUpgrade(piece.readEquipUiData());
    // Until a scroll has opened the piece there is neither a result to foresee nor experience to
    // show, so the plain page is enough.
    if (!piece.upgradeOpen) return;
    // The scroll that was used is remembered on the piece, which lets the preview be rebuilt on a
    // later visit.
    screen().ensureOpen().openEquipUpgrade(growth->temperingPreview(piece.upgradeScrollDataId),
                                           piece.upgradeExp, growth->neededExp(Way::tempering));
}

void EquipModule::onUIShowScrolls(const EquipEvent& event) {
    const auto growth = EquipGrowth::of(event.equipId);
    // Without a row for the present level the panel is left alone and isn't given an empty list.
    if (growth && growth->design().readUpgradeEntry(growth->piece().upgradeLv))
        screen().ensureOpen().setEquipScrollList(growth->scrolls());
}

void EquipModule::onUISelectScroll(const EquipOpenUpgradeEvent& event) {
    if (const auto growth = EquipGrowth::of(event.equipId))
        screen().ensureOpen().setEquipAfterData(growth->temperingPreview(event.equipScrollId));
}

void EquipModule::equipUpgradeOpen(const EquipOpenUpgradeEvent& event) {
    const auto growth = EquipGrowth::of(event.equipId);
    if (!growth || !growth->canOpenTempering(event.equipScrollId))
        return Utility::debug(*this, "Can't open the tempering of " + event.equipId);
    CEquipUpgradeOpenRequest request;
    request.equipId = event.equipId;
    request.itemDataId = event.equipScrollId;
    NetMessageHelper::sendMsg(request);
}

void EquipModule::onUpgradeOpenResponse(const SEquipUpgradeOpenResponse& answer) {
    // Scroll amounts are updated before the piece is looked up, so they are right even if the
    // piece is unknown.
    User::instance().equipScrollsMaterials.updateMaterials(answer.materials);
    const auto growth = EquipGrowth::of(answer.equipId);
    if (!growth) return Utility::debug(*this, "Tempering of an unknown piece: " + answer.equipId);
    // This is the player's own piece and not a copy, so the assignments below last beyond this
    // call.
    Equip& piece = growth->piece();
    piece.upgradeOpen = true;
    // Each opening starts from 0, and the panel below is given the same 0.
    piece.upgradeExp = 0;
    piece.upgradeScrollDataId = answer.itemDataId;
    if (const auto panel = screen().ifShown())
        panel->openEquipUpgrade(growth->temperingPreview(answer.itemDataId), 0,
                                growth->neededExp(Way::tempering));
}

void EquipModule::onUIShowUpgradeMaterials(const EquipEvent& event) {
    if (const auto growth = EquipGrowth::of(event.equipId))
        screen().ensureOpen().showEquipUpgardeMaterialList(
            growth->materials(screen().ensureOpen().upgardeSelectCardIdList()));
}

void EquipModule::onUIAutoSelectForUpgrade(const EquipEvent& event) {
    const auto growth = EquipGrowth::of(event.equipId);
    // Without a piece made for feeding the player's choice stays as it is. If no experience is
    // missing, the picked list is empty but present, and the panel receives it.
    if (auto picked = growth ? growth->automaticPick(Way::tempering) : std::nullopt)
        screen().ensureOpen().setUpgradeAutoSwallowCard(std::move(*picked));
}

void EquipModule::equipUpgradeExp(const EquipUpgradeExpEvent& event) {
    feed<CEquipUpgradeExpRequest>(event);
}

void EquipModule::onUpgradeExpResponse(const SEquipUpgradeExpResponse& answer) {
    // An answer that names no piece leaves both User and the panel unchanged.
    if (const auto piece = applyFeed(answer); piece && screen().ifShown())
        screen().ifShown()->equipUpgradeSuccess(answer.removeEquipIdList, piece->readEquipUiData());
}

void EquipModule::onEquipCode(const SEquipCode& refusal) {
    // Nothing has to be undone here, because a feed changes User only in onUpgradeExpResponse.
    Utility::debug(*this, "Not tempered: " + std::to_string(refusal.code));
}

// ---------------------------------------------------------------- breakthrough

void EquipModule::onUIShowBreakthrough(const EquipEvent& event) {
    const auto growth = EquipGrowth::of(event.equipId);
    // This test must come first, because breakthroughPreview and breakItem read breakEquipData
    // without one.
    if (!growth || !growth->design().breakEquipData) return;
    const Equip& piece = growth->piece();
    screen().ensureOpen().showEquipBreakthrough(piece.readEquipUiData(), growth->breakthroughPreview(),
                                                growth->breakItem());
    // The progress is added only for a piece that is already open; the others show just the result
    // and the item they need.
    if (piece.breakOpen)
        screen().ensureOpen().openEquipBreakthrough(piece.breakExp, growth->neededExp(Way::breakthrough));
}

void EquipModule::onUIOpenBreakthrough(const EquipEvent& event) {
    const auto growth = EquipGrowth::of(event.equipId);
    if (!growth || !growth->design().breakEquipData) return;
    // The item is looked for here, so a player without one is told at once and no request goes
    // out.
    if (!growth->breakItem().isExist) {
        auto refusal = ConfirmUiData::ofTexts(StringTable::EQUIP_BREAK_TITLE_SELL_CONFIRM,
                                              StringTable::EQUIP_BREAK_ITEM_NOT_ENOUGH);
        refusal.btnAry = {{CommonConfirmBtn::BTN_BACK}};
        return ConfirmModule::instance().showConfirmPanel(refusal);
    }
    CBreakEquipOpenRequest request;
    request.equipUUId = event.equipId;
    request.itemDataId = growth->design().breakEquipData->itemID;
    NetMessageHelper::sendMsg(request);
}

void EquipModule::onBreakOpenResponse(const SBreakEquipOpenResponse& answer) {
    const auto growth = EquipGrowth::of(answer.equipUId);
    if (answer.status != SBreakEquipOpenResponse::SUCCESS || !growth)
        return Utility::debug(*this, "Breakthrough not opened: " + std::to_string(answer.status));
    // The answer says how much was used up, and an amount of 0 or less takes nothing away.
    if (answer.amount > 0) User::instance().heroMaterials.useMaterial(answer.itemDId, answer.amount);
    // The flag comes from the answer, so a success that leaves the piece closed is kept as such.
    growth->piece().breakOpen = answer.isOpen;
    if (const auto panel = screen().ifShown())
        panel->openEquipBreakthrough(growth->piece().breakExp, growth->neededExp(Way::breakthrough));
}

void EquipModule::onUIShowBreakthroughMaterials(const EquipEvent& event) {
    if (const auto growth = EquipGrowth::of(event.equipId))
        screen().ensureOpen().showEquipBreakthroughMaterialList(
            growth->materials(screen().ensureOpen().breakthroughSelectCardIdList()));
}

void EquipModule::onUIAutoSelectForBreakthrough(const EquipEvent& event) {
    const auto growth = EquipGrowth::of(event.equipId);
    // Measured against the breakthrough experience of the design, so the same spare pieces may
    // yield another choice than for tempering.
    if (auto picked = growth ? growth->automaticPick(Way::breakthrough) : std::nullopt)
        screen().ensureOpen().setBreakthroughAutoSwallowCard(std::move(*picked));
}

void EquipModule::onUIFeedBreakthrough(const EquipUpgradeExpEvent& event) {
    feed<CBreakEquipRequest>(event);
}

void EquipModule::onBreakResponse(const SBreakEquipResponse& answer) {
    // This answer has a status of its own, so a refusal ends here before applyFeed can remove any
    // piece.
    if (answer.status != SBreakEquipResponse::EQUIP_BREAK_SUCCESS)
        return Utility::debug(*this, "No breakthrough: " + std::to_string(answer.status));
    // The removed ids go to the panel along with the new piece, read after applyFeed has updated
    // it.
    if (const auto piece = applyFeed(answer); piece && screen().ifShown())
        screen().ifShown()->equipBreakthroughSuccess(answer.removeEquipIdList, piece->readEquipUiData());
}

}  // namespace talvek

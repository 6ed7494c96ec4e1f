#include <optional>
#include <set>

#include "sandbox/game_server.h"
#include "sandbox/handlers.h"
#include "talvek/equip/equip_data.h"
#include "talvek/item/item_data.h"
#include "talvek/msg/equip.h"

namespace sandbox {

namespace {

using talvek::Constant;
using talvek::EquipData;
using talvek::EquipManager;
using talvek::SEquipCode;
using talvek::SEquipInfo;

// One of the player's pieces with its design. False when either is missing.
struct OwnedPiece {
    OwnedPiece(const Player& player, const std::string& id)
        : info(player.equip(id)),
          design(info ? EquipManager::instance().readEquipData(info->dataId) : nullptr) {}
    explicit operator bool() const { return design != nullptr; }

    std::shared_ptr<SEquipInfo> info;
    std::shared_ptr<const EquipData> design;
};

template <class Answer>
Answer equipRefusal(typename Answer::Status status) {
    Answer answer;
    answer.status = status;
    return answer;
}

bool namesEachPieceOnce(const std::vector<std::string>& ids) {
    return !ids.empty() && std::set(ids.begin(), ids.end()).size() == ids.size();
}

// ---------------------------------------------------------------- wearing and selling

void takeOffEverywhere(Player& player, const std::string& id) {
    for (auto& worn : player.info().equipSlots) std::ranges::replace(worn, id, std::string());
}

talvek::SEquipChangeResponse onPutOnEquip(Player& player, const talvek::CEquipChangeRequest& request) {
    using Answer = talvek::SEquipChangeResponse;
    const OwnedPiece piece(player, request.equipId);
    const auto slot = std::size_t(request.equipInSlot);
    if (!piece) return equipRefusal<Answer>(Answer::EQUIP_NOT_EXIST);
    if (!Player::isSlot(request.equipInSlot) || player.info().heroSlots[slot].empty())
        return equipRefusal<Answer>(Answer::ERROR_EQUIP_INSLOT_NOT_HERO);
    takeOffEverywhere(player, request.equipId);
    player.info().equipSlots[slot].at(std::size_t(piece.design->type - 1)) = request.equipId;

    Answer answer;
    answer.equipId = request.equipId;
    answer.equipInSlot = request.equipInSlot;
    return answer;
}

talvek::SEquipMoveResponse onTakeOffEquip(Player& player, const talvek::CEquipMoveRequest& request) {
    talvek::SEquipMoveResponse answer;
    answer.equipID = request.equipID;
    if (!player.equip(request.equipID) || player.slotOf(request.equipID) < 0) return answer;
    takeOffEverywhere(player, request.equipID);
    answer.status = talvek::SEquipMoveResponse::SUCCESS;
    return answer;
}

talvek::SEquipSellCardResponse onSellEquips(Player& player, const talvek::CEquipSellCard& request) {
    using Answer = talvek::SEquipSellCardResponse;
    if (!namesEachPieceOnce(request.sellEquipIDList))
        return equipRefusal<Answer>(Answer::FAIL_SELL_EQUIP_ID_ILLEGAL);
    std::int64_t price = 0;
    for (const auto& id : request.sellEquipIDList) {
        const OwnedPiece piece(player, id);
        if (!piece) return equipRefusal<Answer>(Answer::FAIL_SELL_EQUIP_NOT_FOUND);
        if (player.isInAnyFormation(id)) return equipRefusal<Answer>(Answer::FAIL_SELL_EQUIP_IS_IN_SLOT);
        price += piece.design->salePrice(piece.info->strengthenLv);
    }
    for (const auto& id : request.sellEquipIDList) player.removeCard(id);
    player.grant(money(price));

    Answer answer;
    answer.money = player.info().money;
    return answer;
}

// ---------------------------------------------------------------- growing

talvek::SEquipStrenResponse onStrengthenEquip(Player& player, const talvek::CEquipStrengthen& request) {
    using Answer = talvek::SEquipStrenResponse;
    const OwnedPiece piece(player, request.equipId);
    if (!piece) return equipRefusal<Answer>(Answer::ERROR_EQUIP_NOT_FOUNT);
    const std::int32_t level = piece.info->strengthenLv + 1;
    const std::int32_t cost =
        EquipManager::instance().readStrengthenMoney(piece.design->strenPriceStg, level);
    if (level > talvek::EquipData::mostStrengthenLv(player.info().level) || cost <= 0)
        return equipRefusal<Answer>(Answer::ERROR_REACH_MAX_STRENGTHEN_LEVEL);
    if (!player.pay(money(cost))) return equipRefusal<Answer>(Answer::ERROR_NOT_ENOUGH_MONEY);

    Answer answer;
    answer.equipId = request.equipId;
    answer.money = cost;
    answer.strenLv = piece.info->strengthenLv = level;
    return answer;
}

// Takes the fed pieces away and returns their experience. Empty, and nothing is taken, unless all are spare.
template <class Request>
std::optional<std::int32_t> swallowPieces(Player& player, const Request& request) {
    const auto& ids = request.useEquipIdList;
    if (!namesEachPieceOnce(ids) || ids.size() > EquipData::SWALLOW_CARD_NUM) return {};
    std::int32_t exp = 0;
    for (const auto& id : ids) {
        const auto material = player.equip(id);
        if (!material || id == request.equipId || player.isInAnyFormation(id)) return {};
        exp += EquipManager::instance().readQualityExp(material->quality);
    }
    for (const auto& id : ids) player.removeCard(id);
    return exp;
}

// The answer's piece gives way to a new one of that design, with that strengthen level.
template <class Answer>
void transformPiece(Player& player, Answer& answer, const std::string& designId, std::int32_t strengthenLv) {
    const auto made = newEquipCard(player.server().newCardId(), designId);
    if (!made) return;
    made->strengthenLv = strengthenLv;
    answer.removeEquipId = answer.updateEquip->id;
    answer.removeEquipInSlot = player.slotOf(answer.removeEquipId);
    answer.updateEquip = made;
    player.replace(answer.removeEquipId, made);
}

void refuseTempering(Player& player, SEquipCode::Code code) {
    SEquipCode refusal;
    refusal.code = code;
    player.send(refusal);
}

void onOpenTempering(Player& player, const talvek::CEquipUpgradeOpenRequest& request) {
    const OwnedPiece piece(player, request.equipId);
    const auto& scroll = request.itemDataId;
    if (!piece) return refuseTempering(player, SEquipCode::EQUIP_NOT_EXIST);
    if (piece.info->upgradeOpen) return refuseTempering(player, SEquipCode::EQUIP_UPGRADE_ALREADY_OPEN);
    if (piece.info->upgradeLv >= piece.design->readUpdradeMax())
        return refuseTempering(player, SEquipCode::UPGRADE_MAX);
    if (std::ranges::count(piece.design->readUpgradeEntry(piece.info->upgradeLv)->params, scroll) == 0)
        return refuseTempering(player, SEquipCode::EQUIP_SCROLLS_NOT_MATCH);
    if (!player.pay(thing(Constant::CARD_TYPE_EQUIP_SCROLL, scroll)))
        return refuseTempering(player, SEquipCode::EQUIP_SCROLLS_NOT_EXIST);
    piece.info->upgradeOpen = true;
    piece.info->upgradeExp = 0;
    piece.info->upgradeScrollDataId = scroll;

    talvek::SEquipUpgradeOpenResponse answer;
    answer.equipId = request.equipId;
    answer.itemDataId = scroll;
    answer.materials[scroll] = player.amountOf(Constant::CARD_TYPE_EQUIP_SCROLL, scroll);
    player.send(answer);
}

// Experience beyond the stage is lost.
void onFeedTempering(Player& player, const talvek::CEquipUpgradeExpRequest& request) {
    const OwnedPiece piece(player, request.equipId);
    const auto exp = piece && piece.info->upgradeOpen ? swallowPieces(player, request) : std::nullopt;
    if (!exp) return refuseTempering(player, SEquipCode::EQUIP_NOT_EXIST);

    talvek::SEquipUpgradeExpResponse answer;
    answer.updateEquip = piece.info;
    answer.removeEquipInSlot = -1;
    answer.removeEquipIdList = request.useEquipIdList;
    SEquipInfo& info = *piece.info;
    info.upgradeExp += *exp;
    if (info.upgradeExp < EquipManager::instance().readUpgradeExp(info.upgradeLv + 1))
        return player.send(answer);

    const auto row = piece.design->readUpgradeEntry(info.upgradeLv);
    const auto scroll =
        talvek::ItemManager::instance().readEquipScrollMaterial(std::exchange(info.upgradeScrollDataId, {}));
    info.upgradeOpen = false;
    info.upgradeExp = 0;
    if (row && scroll && row->action == talvek::UpgradeEntry::ACTION_EVOLVE) {
        transformPiece(player, answer, scroll->equipDataId,
                       EquipData::strengthenLvAfterEvolving(info.strengthenLv));
    } else {
        ++info.upgradeLv;
    }
    player.send(answer);
}

talvek::SBreakEquipOpenResponse onOpenBreakthrough(Player& player,
                                                   const talvek::CBreakEquipOpenRequest& request) {
    using Answer = talvek::SBreakEquipOpenResponse;
    const OwnedPiece piece(player, request.equipUUId);
    if (!piece) return equipRefusal<Answer>(Answer::FAIL_EQUIP_NOT_EXIST);
    const auto& rules = piece.design->breakEquipData;
    if (!rules || rules->newEquipID.empty())
        return equipRefusal<Answer>(Answer::FAIL_EQUIP_BREAK_DATA_NOT_EXIST);
    if (piece.info->breakOpen) return equipRefusal<Answer>(Answer::FAIL_EQUIP_BREAK_ALREADY_OPEN);
    if (piece.info->upgradeLv < piece.design->readUpdradeMax())
        return equipRefusal<Answer>(Answer::FAIL_EQUIP_QUALITY_MAX);
    if (request.itemDataId != rules->itemID)
        return equipRefusal<Answer>(Answer::FAIL_EQUIP_SCROLLS_NOT_MATCH);
    if (!player.pay(thing(Constant::CARD_TYPE_ITEM_HERO_MATERIALS, rules->itemID, rules->amount)))
        return equipRefusal<Answer>(Answer::FAIL_EQUIP_ITEM_NOT_EXIST);

    Answer answer;
    answer.equipUId = request.equipUUId;
    answer.isOpen = piece.info->breakOpen = true;
    answer.itemDId = rules->itemID;
    answer.amount = rules->amount;
    return answer;
}

talvek::SBreakEquipResponse onFeedBreakthrough(Player& player, const talvek::CBreakEquipRequest& request) {
    using Answer = talvek::SBreakEquipResponse;
    const OwnedPiece piece(player, request.equipId);
    if (!piece) return equipRefusal<Answer>(Answer::EQUIP_NOT_EXIST);
    const auto& rules = piece.design->breakEquipData;
    if (!rules) return equipRefusal<Answer>(Answer::EQUIP_BREAK_DATA_NOT_EXIST);
    if (!piece.info->breakOpen) return equipRefusal<Answer>(Answer::EQUIP_BREAK_NOT_OPEN);
    const auto exp = swallowPieces(player, request);
    if (!exp) return equipRefusal<Answer>(Answer::EQUIP_BREAK_ITEMLIST_NOT_EXIST);

    Answer answer;
    answer.updateEquip = piece.info;
    answer.removeEquipInSlot = -1;
    answer.removeEquipIdList = request.useEquipIdList;
    answer.breakExp = piece.info->breakExp += *exp;
    if (answer.breakExp >= rules->exclusiveEquipExp) {
        transformPiece(player, answer, rules->newEquipID, piece.info->strengthenLv);
        answer.updateEquip->upgradeLv = piece.info->upgradeLv;
    }
    return answer;
}

}  // namespace

SANDBOX_FEATURE(Equipment, handlers) {
    handlers.on(&onPutOnEquip);
    handlers.on(&onTakeOffEquip);
    handlers.on(&onSellEquips);
    handlers.on(&onStrengthenEquip);
    handlers.on(&onOpenTempering);
    handlers.on(&onFeedTempering);
    handlers.on(&onOpenBreakthrough);
    handlers.on(&onFeedBreakthrough);
}

}  // namespace sandbox

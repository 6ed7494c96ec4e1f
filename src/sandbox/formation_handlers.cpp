/*
 * Handles one request that both opens a formation and switches to it. A formation is open when its
 * slot in battleArrayData is filled; onChangeFormation sends a closed one through openFormation,
 * which checks, charges and fills the slot, and switches only after success.
 */
#include "sandbox/game_server.h"
#include "sandbox/player.h"
#include "talvek/battlearray/battle_array_data.h"
#include "talvek/core/util/look_up.h"
#include "talvek/msg/battle_array.h"

// Opening formations and switching between them. A new one begins as a copy of the lineup.
namespace sandbox {

using namespace talvek;

namespace {

int32_t openFormation(Player& player, int32_t type) {
    using Answer = SBattleArrayChangeResponse;
    auto& formations = player.info().battleArrayData;
    const auto design = BattleArrayManager::instance().readBattleArrayData(type);
    if (!design || !findIn(formations, type) || player.info().level < design->openLevel) return Answer::FAIL;
    // Formations open in order: type 3 needs type 2 to be open.
    if (!lookUp(formations, type - 1)) return Answer::OPEN_ERROR_FRONT_BA_IS_NOT_OPEN;
    const Payment payment = player.pay({money(lookUp(design->openConsume, Constant::CURRENCY_TYPE_MONEY)),
                                        cash(lookUp(design->openConsume, Constant::CURRENCY_TYPE_CASH))});
    // Both failures return before the slot is filled, so an unpaid formation stays closed.
    if (payment.lacking == Constant::CURRENCY_TYPE_MONEY) return Answer::OPEN_ERROR_MONEY_IS_NOT_ENOUGH;
    if (!payment) return Answer::OPEN_ERROR_CASH_IS_NOT_ENOUGH;
    // Indexing relies on the findIn check above having turned away a type without a slot.
    formations[std::size_t(type)] = player.lineupAsFormation();
    return Answer::SUCCESS;
}

SBattleArrayChangeResponse onChangeFormation(Player& player, const CBattleArrayChange& request) {
    SBattleArrayChangeResponse answer;
    answer.type = request.type;
    // Noted before opening, which fills the slot; isNewOpen would otherwise come out false.
    const bool isOpen = lookUp(player.info().battleArrayData, request.type) != nullptr;
    answer.status = isOpen ? answer.SUCCESS : openFormation(player, request.type);
    if (answer.status != answer.SUCCESS) return answer;
    player.switchToFormation(request.type);
    answer.isNewOpen = !isOpen;
    // Read after the switch, so the client gets the lineup now in use, and the balances below are
    // those left after paying.
    answer.changeBattleAry = player.lineupAsFormation();
    answer.money = player.info().money;
    answer.cash = player.info().cash;
    return answer;
}

}  // namespace

SANDBOX_FEATURE(Formations, handlers) {
    handlers.on(&onChangeFormation);
}

}  // namespace sandbox

/*
 * Keeps which reward lines the player has received and how often he has drawn for gold. A login
 * fills both from the server, draws add to the counts, and checkDayTimePoint drops what begins
 * anew with the day. The login has to come first, since the daily reset does nothing until it has
 * set the time.
 */
#include "talvek/bonus/bonus_dynamic_data.h"

#include "talvek/bonus/bonus_data.h"
#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/lottery/lottery_data.h"
#include "talvek/msg/lottery.h"
#include "talvek/msg/player_state.h"

namespace talvek {
namespace {

// The two ways to draw for gold. Bonuses count both, and neither when one is missing.
std::vector<std::string> readCashLotteryIds() {
    const auto& manager = LotteryManager::instance();
    const auto one = manager.readLotteryTypeDataByType(Constant::LOTTERY_CONSUME_TYPE_CASH_SHU_WU);
    const auto other = manager.readLotteryTypeDataByType(Constant::LOTTERY_CONSUME_TYPE_CASH_WEI_QUNXIONG);
    return one && other ? std::vector{one->id, other->id} : std::vector<std::string>();
}

}  // namespace

void BonusDynamicData::initByLoginMsgInfo(const SBonusLoginInfo& info) {
    loginTimes = info.loginTimes;
    // An empty map leaves the counts from before the login in place.
    if (!info.lotteryTimes.empty()) lotteryTimes_ = info.lotteryTimes;
    receiveBonusIdList = info.receiveBonusIdList;
    addPreReceivedBonus();
    lastResetCashLotBonusTime_ = Utility::getServerTime();
}

// The server names only the last bonus of a kind that the player has had; all before it count as received.
void BonusDynamicData::addPreReceivedBonus() {
    // Works on a copy, since the loop adds entries to the map itself. If the server names the
    // third of three bonuses, the first two get all their lines and the third keeps just those
    // named.
    const Received received = receiveBonusIdList;
    for (const auto& [id, lines] : received) {
        for (const auto& bonus : BonusManager::instance().readMapByBonusID(id)) {
            if (bonus->id == id) break;
            auto& all = receiveBonusIdList[bonus->id];
            all.clear();
            for (const auto& line : bonus->bonus) {
                if (line) all.push_back(line->id);
            }
        }
    }
}

void BonusDynamicData::checkDayTimePoint() {
    if (lastResetCashLotBonusTime_ <= 0 || !Utility::checkDayTimePoint(lastResetCashLotBonusTime_, 0)) return;
    clearOldCashLotBonus();
    const auto& manager = BonusManager::instance();
    for (const auto& [id, bonus] : manager.mapMonthlyInpourBonus) receiveBonusIdList.erase(id);
    for (const auto& [id, bonus] : manager.mapLegendBoxBonus) receiveBonusIdList.erase(id);
    lastResetCashLotBonusTime_ = Utility::getServerTime();
}

void BonusDynamicData::clearOldCashLotBonus() {
    for (const auto& [server, window] : BonusManager::instance().mapCashLotteryBonus) {
        if (!window) continue;
        for (const auto& bonus : window->bonusList) {
            if (bonus) receiveBonusIdList.erase(bonus->id);
        }
    }
    for (const std::string& id : readCashLotteryIds()) lotteryTimes_[id] = 0;
}

void BonusDynamicData::addLotteryTimes(const LotteryTypeData& lottery, const SLotteryResponse& message) {
    // Clearing comes before adding: a count of 9 and a message with the flag and 1 draw end at 1,
    // not 10. This lottery is set to 0 separately, because clearOldCashLotBonus covers just the
    // ids of readCashLotteryIds, which may be none.
    if (message.clearBonusTimesFirst) {
        clearOldCashLotBonus();
        lotteryTimes_[lottery.id] = 0;
    }
    lotteryTimes_[lottery.id] += message.timesForBonus;
}

std::int32_t BonusDynamicData::readCashLotteryTimes(std::int32_t bonusType) const {
    std::int32_t sum = 0;
    if (bonusType != BonusManager::BONUS_TYPE_CASH_LOTTERY) return sum;
    for (const std::string& id : readCashLotteryIds()) sum += lookUp(lotteryTimes_, id);
    return sum;
}

}  // namespace talvek

/*
 * Keeps the sums and times of the player's purchases and tells from them whether the month card
 * and the legend box are still valid. initByMsg takes over the server's record, and addInpourCash
 * then books each further purchase under gold, month card or box. The days passed are worked out
 * from the stored times and the server's clock at every call, so they need no updating.
 */
#include "talvek/inpour/inpour_dynamic_data.h"

#include <cmath>

#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/global/project_setting_manager.h"
#include "talvek/inpour/inpour_data.h"
#include "talvek/msg/inpour.h"
#include "talvek/msg/player_state.h"

namespace talvek {
namespace {

// Whole days first, then the midnight that may lie in the rest.
std::int32_t countMidnights(double since) {
    // Zero stands for no purchase at all; the -1 makes isOverdue report it as overdue.
    if (since == 0) return -1;
    constexpr double day = Constant::MILLISECOND_PER_DAY;
    // From Monday 22:00 to Wednesday 01:00 there are 27 hours, so one whole day; the rest, from
    // Tuesday 22:00, holds a midnight, which makes 2.
    const double days = std::trunc((Utility::getServerTime() - since) / day);
    return toInteger(days + (Utility::checkDayTimePoint(since + days * day, 0) ? 1 : 0));
}

// With 30 valid days, 29 passed days are still good and 30 are too many.
bool isOverdue(std::int32_t daysPassed, std::int32_t daysValid) {
    return daysPassed < 0 || daysPassed >= daysValid;
}

}  // namespace

void InpourDynamicData::initByMsg(const SInpourInfo& info) {
    inpourTotalCash_ = info.inpourCashTotal;
    monthCardTotalInpour = info.monthCardCashTotal;
    lastMonthlyInpourTime = info.lastMonthlyInpourTime;
    // Must be set before the condition below reads it. The test for a zero sum there keeps what
    // addInpourCash has already booked when another record arrives.
    lastLegendBoxBuyTime = info.lastLegendBoxBuyTime;
    // The record has no sum for the boxes, but tells that there was one. Of several, only one counts then.
    if (const auto box = InpourManager::instance().readLegendBoxData();
        box && legendBoxTotalInpour == 0 && lastLegendBoxBuyTime != 0)
        legendBoxTotalInpour = box->amount;
    activityConsum = info.activityConsumeAmount;
    activityInpour = info.activityInpourAmount;
    currentConsumeActivityID = info.currentConsumeActivityID;
    currentInpourActivityID = info.currentInpourActivityID;
    inpourRewardRecord = info.inpourRewardRecord;
    consumeRewardRecord = info.consumeRewardRecord;
}

std::int32_t InpourDynamicData::monthCardPassday() const {
    return countMidnights(lastMonthlyInpourTime);
}

std::int32_t InpourDynamicData::legendBoxPassday() const {
    return countMidnights(lastLegendBoxBuyTime);
}

bool InpourDynamicData::monthCardOverdue() const {
    return isOverdue(monthCardPassday(), InpourManager::MONTHLY_INPOUR_DAY);
}

bool InpourDynamicData::legendBoxOverdue() const {
    return isOverdue(legendBoxPassday(), InpourManager::LEGEND_BOX_VALID_PERIOD);
}

bool InpourDynamicData::firstInpour() const {
    // Month cards and boxes are booked elsewhere by addInpourCash, so buying one doesn't end this
    // state here.
    return inpourTotalCash_ == 0 && !ProjectSettingManager::instance().FirstInpourDisable;
}

std::int32_t InpourDynamicData::addTotalInpourCash() const {
    // Added up as double, since the sum of three int32_t values could overflow before toInteger
    // sees it.
    return toInteger(double(inpourTotalCash_) + monthCardTotalInpour + legendBoxTotalInpour);
}

void InpourDynamicData::addInpourCash(const SInpourResponse& credit) {
    // The time that is set tells what was bought; the month card takes precedence if both are.
    if (credit.monthlyInpourTime > 0) {
        monthCardTotalInpour = toInteger(double(monthCardTotalInpour) + credit.cash);
        lastMonthlyInpourTime = credit.monthlyInpourTime;
    } else if (credit.legendBoxBuyTime > 0) {
        legendBoxTotalInpour = toInteger(double(legendBoxTotalInpour) + credit.cash);
        lastLegendBoxBuyTime = credit.legendBoxBuyTime;
    } else {
        addCash(credit.cash);
    }
}

void InpourDynamicData::addCash(std::int32_t cash) {
    if (cash > 0) inpourTotalCash_ = toInteger(double(inpourTotalCash_) + cash);
}

}  // namespace talvek

/*
 * Finds the product or timed activity that applies, by id, channel, server and time, and turns the
 * records into data for the UI. readInpourData tries month cards first, then legend boxes, then
 * gold packs. Activities for buying and for spending are kept in separate maps but share
 * findOpened, which builds on isOpen and parseTime, and these in turn on period. The methods only
 * read the loaded records.
 */
#include "talvek/inpour/inpour_data.h"

#include "talvek/core/util/look_up.h"
#include "talvek/core/util/properties.h"
#include "talvek/game/constant.h"
#include "talvek/ui/activity/activity_reward_ui_data.h"
#include "talvek/ui/inpour/inpour_ui_data.h"

namespace talvek {
namespace {

// Keeps the open activity with the earliest start. The comparison is strict, so of two with the
// same start the one with the lower id stays.
std::shared_ptr<const CashActivityData> findOpened(
    const std::map<std::string, std::shared_ptr<CashActivityData>>& activities) {
    std::shared_ptr<const CashActivityData> first;
    for (const auto& [id, activity] : activities) {
        if (!activity || !activity->isOpen()) continue;
        if (first) Utility::debug(*activity, "Open at once: " + first->id + " and " + id);
        if (!first || activity->parseTime() < first->parseTime()) first = activity;
    }
    return first;
}

}  // namespace

double InpourData::readPrice() const {
    // Rounds to hundredths: 4.986 becomes 498.6, then 499.1 with the half added, is cut to 499 and
    // gives 4.99.
    return std::floor(price * 100 + 0.5) / 100;
}

InpourUIData InpourData::readUIData() const {
    InpourUIData data;
    data.uiPos = uiPos;
    data.id = id;
    data.price = readPrice();
    data.amount = amount;
    data.extra = extra;
    data.description = description;
    return data;
}

std::vector<ActivityRewardUiData> CashActivityData::readUIDataList(int32_t amount) const {
    std::vector<ActivityRewardUiData> steps;
    for (const auto& tier : amountToRewards) {
        // Null tiers are left out, so the result can be shorter than amountToRewards, and its
        // indices needn't match.
        if (!tier) continue;
        ActivityRewardUiData& step = steps.emplace_back();
        step.curInpourNum = amount;
        step.targetInpourNum = tier->amount;
        for (const auto& reward : tier->rewardList) {
            if (reward) step.rewardAry.push_back(reward->readShareCardData());
        }
    }
    return steps;
}

TimeWindow CashActivityData::period() const {
    return {startDate, startTime, duration};
}

double CashActivityData::parseTime() const {
    return period().begin;
}

bool CashActivityData::isOpen() const {
    const int32_t zone = Properties::instance().getProperty(Constant::LAST_LOGIN_ZONE_ID).integer();
    // allZone wins over the list: while it is set, a list without the player's zone doesn't close
    // the activity.
    if (!allZone && zoneList && !std::ranges::count(*zoneList, zone)) return false;
    return period().contains(Utility::getServerTime());
}

std::shared_ptr<const InpourData> InpourManager::readInpourData(const std::string& id,
                                                                const std::string& currentInpourType) const {
    // Only the card of the current channel counts as a month card. The id of another channel's
    // card falls through to the lookups below.
    if (isMonthCard(id, currentInpourType)) return readCurrentMonthlyInpourData(currentInpourType);
    if (isLegendBox(id)) return lookUp(mapLegendBoxInpourData, id);
    return lookUp(mapDesignData, id);
}

std::shared_ptr<const InpourData> InpourManager::readCurrentMonthlyInpourData(
    const std::string& currentInpourType) const {
    for (const auto& [id, card] : mapMonthlyInpourDatas) {
        if (card && card->platformType == currentInpourType) return card;
    }
    // May be null as well, which is why isMonthCard tests the card before it compares ids.
    return monthlyInpourData;
}

std::shared_ptr<const InpourData> InpourManager::readLegendBoxData() const {
    const std::string channel = Constant::run().CLIENT_CURRENT_PLATFORM.value_or("");
    for (const auto& [id, box] : mapLegendBoxInpourData) {
        // A box without a channel fits everywhere. The first match in id order is taken, even if a
        // later box names the channel exactly.
        if (box && (box->platformType.empty() || box->platformType == channel)) return box;
    }
    return nullptr;
}

bool InpourManager::isMonthCard(const std::string& id, const std::string& currentInpourType) const {
    const auto card = readCurrentMonthlyInpourData(currentInpourType);
    return card && card->id == id;
}

bool InpourManager::isLegendBox(const std::string& id) const {
    const auto& box = lookUp(mapLegendBoxInpourData, id);
    return box && box->id == id;
}

std::vector<std::string> InpourManager::readGooglePlayInpourIDList() const {
    std::vector<std::string> ids;
    for (const auto* products : {&mapMonthlyInpourDatas, &mapLegendBoxInpourData, &mapDesignData}) {
        for (const auto& [id, product] : *products) {
            if (!product) continue;
            std::string platform = product->platformType;
            // Works on a copy, so the record keeps its spelling. The parameter is an unsigned char
            // because std::tolower is undefined for negative values other than EOF.
            std::ranges::transform(platform, platform.begin(),
                                   [](unsigned char c) { return std::tolower(c); });
            if (platform.find("googleplay") != std::string::npos) ids.push_back(product->id);
        }
    }
    return ids;
}

std::shared_ptr<const CashActivityData> InpourManager::getOpenedInpourActivity() const {
    return findOpened(inpourActivity);
}

std::shared_ptr<const CashActivityData> InpourManager::getOpenedConsumeActivity() const {
    return findOpened(consumeActivity);
}

std::shared_ptr<const CashActivityData> InpourManager::readInpourActivityData(const std::string& id) const {
    return lookUp(inpourActivity, id);
}

std::shared_ptr<const CashActivityData> InpourManager::readConsumeActivityData(const std::string& id) const {
    return lookUp(consumeActivity, id);
}

}  // namespace talvek

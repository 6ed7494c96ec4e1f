/*
 * Measures the player's progress towards each kind of goal and turns design data into reward rows.
 * A bonus answers through conditionCheck and a rate out of a maximum, both worked out from User at
 * the time of the call. BonusManager::readSorted picks the bonuses of one type code,
 * addItemToDataList and integrateUnReceived spread a bonus into one row per reward line, and
 * readBonusUiData makes a line ready for display. The type code has to travel along with the
 * bonus, since some rates depend on it.
 */
#include "talvek/bonus/bonus_data.h"

#include "talvek/battle/instance_data.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/properties.h"
#include "talvek/core/util/time_window.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero.h"
#include "talvek/ui/bonus/bonus_ui_data.h"
#include "talvek/user/user.h"

namespace talvek {
namespace {

// The order is that of the map's string keys, so "10" comes before "9"; BonusDynamicData relies on
// this order when it marks earlier bonuses as received. Null entries are dropped, which lets
// callers dereference what they get.
template <class Bonus>
BonusManager::Bonuses allOf(const std::map<std::string, std::shared_ptr<Bonus>>& bonuses) {
    BonusManager::Bonuses all;
    for (const auto& [id, bonus] : bonuses) {
        if (bonus) all.push_back(bonus);
    }
    return all;
}

template <class Bonus>
std::shared_ptr<const Bonus> onlyOne(const std::map<std::string, std::shared_ptr<Bonus>>& bonuses) {
    return bonuses.empty() ? nullptr : bonuses.begin()->second;
}

// Skips empty places and heroes without design data. A quality that no counted hero has gets no
// key at all, which is why BonusGetHeroData can ask with contains.
BonusManager::QualityCounts countQualities(const std::vector<std::shared_ptr<Hero>>& heros) {
    BonusManager::QualityCounts counts;
    for (const auto& hero : heros) {
        const auto design = hero ? hero->readDesignData() : nullptr;
        if (design && BonusManager::countsForBonuses(*design)) ++counts[design->qualityInit];
    }
    return counts;
}

bool isReceived(const BonusBasicData& bonus, const BonusContentData& line) {
    const auto& received = lookUp(User::instance().bonusData.receiveBonusIdList, bonus.id);
    return std::ranges::count(received, line.id) > 0;
}

ShareCardData amountCard(int32_t type, int32_t amount) {
    ShareCardData card;
    card.type = type;
    card.amount = amount;
    return card;
}

// Here a card is shown even for what is no card.
ShareCardData readCard(const BonusContentData& line) {
    if (const auto reward = line.readAllianceReward(User::instance().alliance))
        return reward->readShareCardData(reward->amountMin);
    const auto [currency, amount] = line.readCurrency();
    // Energy is dressed as an item with fixed pictures and the line's own text. Other currencies
    // pass their currency code as the card type; a line without a currency comes out as type 0 and
    // amount 0.
    if (currency == Constant::CURRENCY_TYPE_ENERGY) {
        ShareCardData card = amountCard(Constant::CARD_TYPE_ITEM, amount);
        card.commonResID = "item_2003";
        card.smallResID = "itemicon_2003";
        card.description = line.description;
        card.strengthenLv = 0;
        return card;
    }
    return amountCard(currency, amount);
}

}  // namespace

std::shared_ptr<const BonusRewardData> BonusContentData::readAllianceReward(int32_t kingdom) const {
    const auto& own = lookUp(allianceReward, kingdom);
    return own ? own : lookUp(allianceReward, Constant::ALLIANCE_ALL);
}

// The first positive amount wins, in this order. Both -1 and 0 mean that the line doesn't give
// that currency: energy -1, money 500 and cash 20 yield 500 money, and the cash isn't reported.
BonusContentData::Currency BonusContentData::readCurrency() const {
    if (energy > 0) return {Constant::CURRENCY_TYPE_ENERGY, energy};
    if (money > 0) return {Constant::CURRENCY_TYPE_MONEY, money};
    if (cash > 0) return {Constant::CURRENCY_TYPE_CASH, cash};
    return {};
}

std::optional<BonusUiData> BonusContentData::readBonusUiData(int32_t bonusType,
                                                             const BonusBasicData& bonus) const {
    const auto reward = readAllianceReward(User::instance().alliance);
    // Cards for other kingdoms only are different from no cards at all: the first hides the line,
    // the second leaves it to the currencies below.
    if (!allianceReward.empty() && !reward) return std::nullopt;
    BonusUiData data;
    data.id = bonus.id;
    data.subId = id;
    data.bonusName = bonus.bonusName;
    data.bonusDescription = reward && !reward->description.empty() ? reward->description : description;
    data.CompleteCondition = bonus.readConditionRate(bonusType);
    data.ConditionMax = bonus.readConditionRateMax();
    data.rewardType = readRewardType();
    data.bonusType = bonusType;
    if (reward) {
        data.bonusUiData = reward->readShareCardData();
    } else if (data.rewardType != 0) {
        data.bonusUiData = amountCard(data.rewardType, readCurrency().amount);
    }
    return data;
}

// Collects into a list of its own first, so rows already in dataList aren't filtered. With lines a
// and b and only a received, b is added and the result is true; with both received nothing is
// added and it is false. A bonus without an entry in the received list gives true even if it adds
// no line.
bool integrateUnReceived(int32_t bonusType, const std::shared_ptr<const BonusBasicData>& bonus,
                         std::vector<BonusIntegrateData>& dataList) {
    const std::size_t before = dataList.size();
    std::vector<BonusIntegrateData> all;
    addItemToDataList(bonusType, bonus, all);
    std::ranges::copy_if(all, std::back_inserter(dataList), [&](const BonusIntegrateData& line) {
        return !isReceived(*bonus, *line.bonusContentData);
    });
    return dataList.size() > before || !findIn(User::instance().bonusData.receiveBonusIdList, bonus->id);
}

void addItemToDataList(int32_t bonusType, const std::shared_ptr<const BonusBasicData>& bonus,
                       std::vector<BonusIntegrateData>& dataList) {
    // Read once, so all rows of the bonus carry the same progress. It is a snapshot: isCompleted
    // on a row doesn't follow later changes of the player.
    const int32_t completed = bonus->readConditionRate(bonusType);
    for (const auto& line : bonus->bonus) {
        if (line) dataList.push_back({bonusType, bonus, line, completed, bonus->readConditionRateMax()});
    }
}

// Compares for equality: with loginTimes 7 it holds at a count of 7 and not at 8, whereas a row
// compares rate with maximum, 8 against 7, and stays completed.
bool BonusLoginData::conditionCheck() const {
    return User::instance().bonusData.loginTimes == loginTimes;
}

int32_t BonusLoginData::readConditionRate(int32_t) const {
    return User::instance().bonusData.loginTimes;
}

bool BonusLevelData::conditionCheck() const {
    return User::instance().level >= level;
}

int32_t BonusLevelData::readConditionRate(int32_t) const {
    return User::instance().level;
}

// Whoever asks knows already that the chapter has just been completed.
bool BonusInstanceData::conditionCheck() const {
    return true;
}

// Normal and hero chapters share this class, so the type code decides which completion is asked
// for. The bool becomes 1 or 0 against a maximum of 1; a different code gives 0.
int32_t BonusInstanceData::readConditionRate(int32_t bonusType) const {
    const User& user = User::instance();
    return (bonusType == BonusManager::BONUS_TYPE_INST &&
            user.checkChapterAccompleted(instanceID, InstanceManager::INSTANCE_TYPE_NORMAL)) ||
           (bonusType == BonusManager::BONUS_TYPE_HERO_INST &&
            user.checkChapterAccompleted(instanceID, InstanceManager::INSTANCE_TYPE_HERO));
}

// Wants exactly this quality: a hero of quality 5 doesn't fulfil a goal of 4. BonusBattleHeroData,
// by contrast, lets higher qualities count.
bool BonusGetHeroData::conditionCheck() const {
    return BonusManager::addUpGotHeroQuality().contains(quality);
}

int32_t BonusGetHeroData::readConditionRate(int32_t) const {
    return conditionCheck();
}

bool BonusBattleHeroData::conditionCheck() const {
    return readConditionRate(BonusManager::BONUS_TYPE_BATTLE_HERO) >= count;
}

// With quality 3 and count 2, a lineup of one hero of quality 2, one of 3 and two of 4 sums to 3
// and is capped, so progress reads 2 of 2.
int32_t BonusBattleHeroData::readConditionRate(int32_t) const {
    int32_t sum = 0;
    for (const auto& [heroQuality, heros] : BonusManager::addUpBattleHeroQuality()) {
        if (heroQuality >= quality) sum += heros;
    }
    return std::min(sum, count);
}

bool BonusInpourData::conditionCheck() const {
    const int32_t total = User::instance().inpourData.addTotalInpourCash();
    // Without the first test a goal of 0 cash would be met by a player who has bought nothing. It
    // agrees with the maximum of 1 for such a goal: a total of 0 is below 1, a total of 60 is
    // above.
    return total > 0 && total >= cash;
}

int32_t BonusInpourData::readConditionRate(int32_t) const {
    return User::instance().inpourData.addTotalInpourCash();
}

InpourBonusUiData BonusInpourData::readInpourBonusUiData() const {
    InpourBonusUiData data;
    data.curInpourNum = User::instance().inpourData.addTotalInpourCash();
    data.targetInpourNum = cash;
    data.isOneTime = cash == 0;
    data.oneTimeInpourIsComplete = data.isOneTime && conditionCheck();
    for (const auto& line : bonus) {
        if (line) data.rewardAry.push_back(readCard(*line));
    }
    return data;
}

// Says only that the card is valid, not whether today's reward has been taken. That stands in
// receiveBonusIdList, from which BonusDynamicData erases the entry on a new day; the legend box
// works the same way.
bool BonusMonthlyInpourData::conditionCheck() const {
    return !User::instance().inpourData.monthCardOverdue();
}

int32_t BonusMonthlyInpourData::readConditionRate(int32_t) const {
    return conditionCheck();
}

// Unused in this edition.
int32_t BonusMonthlyInpourData::readDayGetCash() const {
    for (const auto& line : bonus) {
        if (line && line->cash > 0) return line->cash;
    }
    return 0;
}

// Has to pass this type code, as readCashLotteryTimes returns 0 for a different one.
bool BonusCashLotteryData::conditionCheck() const {
    return readConditionRate(BonusManager::BONUS_TYPE_CASH_LOTTERY) >= lotteryTimes;
}

int32_t BonusCashLotteryData::readConditionRate(int32_t bonusType) const {
    return User::instance().bonusData.readCashLotteryTimes(bonusType);
}

bool BonusCashLotteryContainer::isOpen(double serverTime) const {
    return TimeWindow(startDate, startTime, duration).contains(serverTime);
}

bool BonusPlatformFirstLoginData::conditionCheck() const {
    return holdsFor(User::instance().platformFirstLoginTime);
}

// The start belongs to the period and the end doesn't, so periods that follow each other can share
// a boundary without overlapping. A player with no first login on this platform doesn't qualify.
bool BonusPlatformFirstLoginData::holdsFor(const std::map<std::string, double>& firstLoginByPlatform) const {
    const auto* first = findIn(firstLoginByPlatform, platformType);
    return first && *first >= Utility::stringToDateTime(startTime) &&
           *first < Utility::stringToDateTime(endTime);
}

int32_t BonusPlatformFirstLoginData::readConditionRate(int32_t) const {
    return conditionCheck();
}

bool BonusReviewData::conditionCheck() const {
    return std::ranges::count(User::instance().reviewRewards, platformType) > 0;
}

int32_t BonusReviewData::readConditionRate(int32_t) const {
    return conditionCheck();
}

bool BonusLegendBoxData::conditionCheck() const {
    return !User::instance().inpourData.legendBoxOverdue();
}

int32_t BonusLegendBoxData::readConditionRate(int32_t) const {
    return conditionCheck();
}

std::map<std::string, std::shared_ptr<BonusCashLotteryData>> BonusManager::readCashLotteryBonuses(
    const std::string& serverId, double serverTime) const {
    std::map<std::string, std::shared_ptr<BonusCashLotteryData>> byId;
    const auto& window = lookUp(mapCashLotteryBonus, serverId);
    if (!window || !window->isOpen(serverTime)) return byId;
    for (const auto& bonus : window->bonusList) {
        if (bonus) byId[bonus->id] = bonus;
    }
    return byId;
}

BonusManager::Bonuses BonusManager::readSorted(int32_t bonusType) const {
    // Types that go through this filter are left out of the list until their condition holds; the
    // others are listed whether it holds or not.
    const auto reached = [](Bonuses bonuses) {
        std::erase_if(bonuses, [](const auto& bonus) { return !bonus->conditionCheck(); });
        return bonuses;
    };
    switch (bonusType) {
        case BONUS_TYPE_LOGIN:
            return allOf(mapDesignData);
        case BONUS_TYPE_LEVEL:
            return allOf(mapLevelBonus);
        case BONUS_TYPE_INST:
            return allOf(mapInstBonus);
        case BONUS_TYPE_HERO_INST:
            return allOf(mapHeroInstBonus);
        case BONUS_TYPE_GET_HERO:
            return allOf(mapGetHeroBonus);
        case BONUS_TYPE_BATTLE_HERO:
            return allOf(mapBattleHeroBonus);
        case BONUS_TYPE_INPOUR:
            return allOf(mapInpourBonus);
        case BONUS_TYPE_MONTHLY_INPOUR:
            return allOf(mapMonthlyInpourBonus);
        case BONUS_TYPE_LEGENDBOX:
            return allOf(mapLegendBoxBonus);
        case BONUS_TYPE_PLATFORM_FIRST_LOGIN:
            return reached(allOf(mapPlatformFirstLoginBonus));
        case BONUS_TYPE_REVIEW_REWARDS:
            return reached(allOf(mapReviewBonus));
        case BONUS_TYPE_CASH_LOTTERY: {
            // The stored zone may be a number or a text, but the containers are keyed by text:
            // zone 12 has to become "12" to be found.
            const Value zone = Properties::instance().getProperty(Constant::LAST_LOGIN_ZONE_ID);
            const std::string serverId = zone.isNumber() ? std::to_string(zone.integer()) : zone.text();
            return allOf(readCashLotteryBonuses(serverId, Utility::getServerTime()));
        }
        default:
            return {};
    }
}

// Tries the types in this order and returns the whole list in which the id stands, itself
// included. BonusDynamicData marks whatever precedes the id as received, so adding one of the
// types left out here would make a claim there mark its earlier bonuses too.
BonusManager::Bonuses BonusManager::readMapByBonusID(const std::string& id) const {
    for (const int32_t type :
         {BONUS_TYPE_LOGIN, BONUS_TYPE_LEVEL, BONUS_TYPE_INST, BONUS_TYPE_HERO_INST, BONUS_TYPE_GET_HERO,
          BONUS_TYPE_BATTLE_HERO, BONUS_TYPE_INPOUR, BONUS_TYPE_LEGENDBOX}) {
        Bonuses bonuses = readSorted(type);
        if (std::ranges::any_of(bonuses, [&](const auto& bonus) { return bonus->id == id; })) return bonuses;
    }
    return {};
}

std::shared_ptr<const BonusMonthlyInpourData> BonusManager::getMonthlyInpourBonus() const {
    return onlyOne(mapMonthlyInpourBonus);
}

std::shared_ptr<const BonusLegendBoxData> BonusManager::getLegendBoxBonus() const {
    return onlyOne(mapLegendBoxBonus);
}

// Goes by the channel alone and not by conditionCheck, so it also answers before the player has
// earned the reward.
std::shared_ptr<const BonusReviewData> BonusManager::getCurrentReviewRewards() const {
    for (const auto& [id, review] : mapReviewBonus) {
        if (review && review->platformType == Constant::run().CLIENT_CURRENT_PLATFORM) return review;
    }
    return nullptr;
}

bool BonusManager::countsForBonuses(const HeroData& hero) {
    return hero.cardType == HeroData::CARDTYPE_AUTOSELECT || hero.cardType == HeroData::CARDTYPE_BONUS_HERO ||
           hero.cardType == HeroData::CARDTYPE_NOT_OPERATE;
}

BonusManager::QualityCounts BonusManager::addUpGotHeroQuality() {
    return countQualities(User::instance().readAllHeros());
}

BonusManager::QualityCounts BonusManager::addUpBattleHeroQuality() {
    return countQualities(User::instance().heroSlots);
}

}  // namespace talvek

/*
 * Hands out the rewards of bonuses, top-up tiers and premiums, and lets a command issue new
 * premiums. A claim names lines by id; the server looks up their goals and contents itself and
 * gathers them in a LineClaim. Nothing is granted until every line has passed, so one bad line
 * refuses the whole request. Received lines are noted in the player's data, and renewDailyBonuses
 * strikes out those that may be claimed again each day.
 */
#include <charconv>

#include "sandbox/campaign.h"
#include "sandbox/game_server.h"
#include "sandbox/inpour.h"
#include "talvek/bonus/bonus_data.h"
#include "talvek/core/util/look_up.h"
#include "talvek/core/util/utility.h"
#include "talvek/hero/hero_data.h"
#include "talvek/lottery/lottery_data.h"
#include "talvek/msg/premium.h"

namespace sandbox {

using namespace talvek;

// The premiums that game masters have issued, beside those of the design data.
struct IssuedPremiums : Record {
    // Keyed by the premium's own id, as the design data is, so that allPremiums can merge the two.
    std::map<std::string, std::shared_ptr<PremiumData>> premiums;
    TALVEK_RECORD(IssuedPremiums, Record, "sandbox.IssuedPremiums", premiums)
};
SANDBOX_RECORD(IssuedPremiums)

namespace {

// Goes into issued premiums as well as into the checks of their conditions, which therefore agree.
constexpr std::int32_t ownServerId = 1;

using ReceivedLines = std::map<std::string, std::vector<std::string>>;

// The lines of one request, which are granted all or not at all.
struct LineClaim {
    // False for a line that has been received, or is named twice.
    bool add(const ReceivedLines& received, const std::string& id, const std::string& lineId,
             const RewardData& reward) {
        // Looks at earlier requests first and then at this one. The caller drops the whole claim
        // on false.
        if (std::ranges::count(lookUp(received, id), lineId) > 0 || std::ranges::count(lines[id], lineId) > 0)
            return false;
        lines[id].push_back(lineId);
        rewards.push_back(reward);
        return true;
    }

    // For use after every line has passed add, as nothing here can refuse any more. The answer's
    // own list decides which type describes the cards.
    template <class Answer>
    void grant(Player& player, ReceivedLines& received, Answer& answer) const {
        using CardInfo = typename decltype(answer.cardRewardList)::value_type::element_type;
        // Appended, since other lines of the same bonus may have been received before.
        for (const auto& [id, lineIds] : lines) std::ranges::copy(lineIds, std::back_inserter(received[id]));
        for (const RewardData& reward : rewards) {
            const Granted granted = player.grant(reward);
            // Currencies are summed up over the lines: two that grant 100 and 50 gold are reported
            // as 150. Whatever else is granted gets an entry of its own.
            if (reward.type == Constant::CURRENCY_TYPE_CASH) {
                answer.cash += granted.amount;
            } else if (reward.type == Constant::CURRENCY_TYPE_MONEY) {
                answer.money += granted.amount;
            } else if (reward.type == Constant::CURRENCY_TYPE_ENERGY) {
                answer.energy += granted.amount;
            } else {
                answer.cardRewardList.push_back(granted.rewardInfo<CardInfo>("bonus"));
                answer.cardRewardList.back()->level = reward.level;
            }
        }
    }

    ReceivedLines lines;
    std::vector<RewardData> rewards;
};

template <class Error>
void refuseClaim(Player& player, std::int32_t code) {
    Error error;
    error.code = code;
    player.send(error);
}

// ---------------------------------------------------------------- goals

SBonusLoginInfo& bonusStateOf(const Player& player) {
    // Made at first use, so callers can read and write without asking whether it exists.
    auto& state = player.info().bonusData;
    if (!state) state = std::make_shared<SBonusLoginInfo>();
    return *state;
}

bool hasClearedChapter(Player& player, std::int32_t type, const std::string& chapterId) {
    // Unknown chapters count as not cleared. For a known one, as many instances as the design
    // lists must have a rank above 0: with 8 in the design, 7 aren't enough.
    const auto design = InstanceManager::instance().readInstanceGroupData(chapterId, type);
    return design && std::ranges::any_of(chaptersOf(player.info(), type), [&](const auto& chapter) {
               return chapter && chapter->dataId == chapterId &&
                      std::ranges::count_if(chapter->instanceList, [](const auto& instance) {
                          return instance && instance->rank > 0;
                      }) >= design->getInstanceListLength();
           });
}

// 0 for a card that is made to be used up.
std::int32_t qualityForBonuses(const std::shared_ptr<SHeroInfo>& hero) {
    // Also 0 for a missing hero, so an empty slot can be passed in without a check.
    const auto design = hero ? HeroManager::instance().readHeroData(hero->dataId) : nullptr;
    return design && BonusManager::countsForBonuses(*design) ? design->qualityInit : 0;
}

std::int32_t goldDrawsToday(const Player& player) {
    std::int32_t draws = 0;
    // Draws are counted by the id of the lottery, so each type has to be turned into its id first.
    // A type without a design adds nothing.
    for (const std::int32_t type :
         {Constant::LOTTERY_CONSUME_TYPE_CASH_SHU_WU, Constant::LOTTERY_CONSUME_TYPE_CASH_WEI_QUNXIONG}) {
        if (const auto lottery = LotteryManager::instance().readLotteryTypeDataByType(type))
            draws += lookUp(bonusStateOf(player).lotteryTimes, lottery->id);
    }
    return draws;
}

// Null unless there is such a bonus and the player has reached its goal.
std::shared_ptr<const BonusBasicData> findReachedBonus(Player& player, std::int32_t type,
                                                       const std::string& id) {
    const auto& manager = BonusManager::instance();
    const auto& info = player.info();
    const auto among = [&](const auto& bonuses, auto isReached) -> std::shared_ptr<const BonusBasicData> {
        // The id is sought among the bonuses of the requested type alone, so an id with the wrong
        // type finds nothing.
        const auto& bonus = lookUp(bonuses, id);
        return bonus && isReached(*bonus) ? bonus : nullptr;
    };
    switch (type) {
        case BonusManager::BONUS_TYPE_LEVEL:
            return among(manager.mapLevelBonus, [&](const auto& goal) { return info.level >= goal.level; });
        case BonusManager::BONUS_TYPE_INST:
            return among(manager.mapInstBonus, [&](const auto& goal) {
                return hasClearedChapter(player, InstanceManager::INSTANCE_TYPE_NORMAL, goal.instanceID);
            });
        case BonusManager::BONUS_TYPE_HERO_INST:
            return among(manager.mapHeroInstBonus, [&](const auto& goal) {
                return hasClearedChapter(player, InstanceManager::INSTANCE_TYPE_HERO, goal.instanceID);
            });
        case BonusManager::BONUS_TYPE_GET_HERO:
            // The quality must match exactly: a hero of quality 5 doesn't reach a goal of 4. The
            // goal for heroes in battle below accepts higher ones.
            return among(manager.mapGetHeroBonus, [&](const auto& goal) {
                return std::ranges::count(info.allheros, goal.quality, qualityForBonuses) > 0;
            });
        case BonusManager::BONUS_TYPE_BATTLE_HERO:
            // For 3 heroes of quality 4, slots with 5, 4, 4, 3 and an empty one are enough, as
            // three of them reach 4.
            return among(manager.mapBattleHeroBonus, [&](const auto& goal) {
                return std::ranges::count_if(info.heroSlots, [&](const std::string& heroId) {
                           return qualityForBonuses(player.hero(heroId)) >= goal.quality;
                       }) >= goal.count;
            });
        // At least 1 gold must have been bought, even where a tier asks for 0.
        case BonusManager::BONUS_TYPE_INPOUR:
            return among(manager.mapInpourBonus,
                         [&](const auto& goal) { return goldBought(player) >= std::max(goal.cash, 1); });
        case BonusManager::BONUS_TYPE_MONTHLY_INPOUR:
            return among(manager.mapMonthlyInpourBonus, [&](const auto&) { return hasMonthCard(player); });
        case BonusManager::BONUS_TYPE_LEGENDBOX:
            return among(manager.mapLegendBoxBonus, [&](const auto&) { return hasLegendBox(player); });
        // The draws are today's, as the counts go back to 0 at midnight.
        case BonusManager::BONUS_TYPE_CASH_LOTTERY:
            return among(
                manager.readCashLotteryBonuses(std::to_string(ownServerId), player.server().clock.now()),
                [&](const auto& goal) { return goldDrawsToday(player) >= goal.lotteryTimes; });
        case BonusManager::BONUS_TYPE_PLATFORM_FIRST_LOGIN:
            return among(manager.mapPlatformFirstLoginBonus,
                         [&](const auto& goal) { return goal.holdsFor(info.platformFirstLoginTime); });
        // Filled by onReviewReport, which takes the client's word for it.
        case BonusManager::BONUS_TYPE_REVIEW_REWARDS:
            return among(manager.mapReviewBonus, [&](const auto& goal) {
                return std::ranges::count(info.reviewRewards, goal.platformType) > 0;
            });
        // The type comes from the client, so an unknown one has to end as a refusal.
        default:
            return nullptr;
    }
}

std::optional<RewardData> rewardOfLine(const Player& player, const BonusBasicData& bonus,
                                       const std::string& lineId) {
    for (const auto& line : bonus.bonus) {
        if (!line || line->id != lineId) continue;
        // A type of 0 means that the line holds no currency; then the card for the player's
        // alliance is tried. A line with neither is passed over.
        if (const auto [type, amount] = line->readCurrency(); type != 0) return thing(type, "", amount);
        if (const auto card = line->readAllianceReward(player.info().alliance)) return RewardData(*card);
    }
    return std::nullopt;
}

// The bonus centre and the top-up tiers claim in the same way, with messages of their own.
template <class Request, class Answer, class Error>
void onBonusClaim(Player& player, const Request& request) {
    // Both kinds of claim write to this one list, so bonus ids have to differ between them.
    auto& received = bonusStateOf(player).receiveBonusIdList;
    LineClaim claim;
    for (const auto& line : request.requestInfoList) {
        const auto bonus = line ? findReachedBonus(player, line->type, line->bonusId) : nullptr;
        const auto reward = bonus ? rewardOfLine(player, *bonus, line->subId) : std::nullopt;
        // A missing line, an unknown bonus, an unreached goal and an unknown reward get the same
        // code.
        if (!reward) return refuseClaim<Error>(player, Error::FAIL_TYPE_UNCOMPLETE_CONDITION);
        if (!claim.add(received, line->bonusId, line->subId, *reward))
            return refuseClaim<Error>(player, Error::FAIL_TYPE_REPEAT);
    }
    Answer answer;
    // Outside the loop, so that a refusal at the last line leaves the earlier ones ungranted and
    // unmarked.
    claim.grant(player, received, answer);
    answer.bonusIdToSubId = claim.lines;
    player.send(answer);
}

void onReviewReport(Player& player, const CBonusReviewRequest&) {
    // Added once, however often the client reports.
    auto& channels = player.info().reviewRewards;
    if (std::ranges::count(channels, Constant::CLIENT_PLATFORM_GOOGLEPLAY_EN) == 0)
        channels.emplace_back(Constant::CLIENT_PLATFORM_GOOGLEPLAY_EN);
}

void renewDailyBonuses(Player& player) {
    const auto& manager = BonusManager::instance();
    auto& state = bonusStateOf(player);
    // Forgetting that a bonus was received is what makes it claimable again. Its goal is tested
    // anew at the next claim.
    const auto renew = [&](const auto& bonuses) {
        for (const auto& [id, bonus] : bonuses) state.receiveBonusIdList.erase(id);
    };
    renew(manager.mapMonthlyInpourBonus);
    renew(manager.mapLegendBoxBonus);
    // Covers the bonuses that the manager returns for this moment; entries of others stay in the
    // list.
    renew(manager.readCashLotteryBonuses(std::to_string(ownServerId), player.server().clock.now()));
    for (auto& [lottery, draws] : state.lotteryTimes) draws = 0;
}

// ---------------------------------------------------------------- premiums

std::map<std::string, std::shared_ptr<PremiumData>> allPremiums(GameServer& server) {
    // A copy, so the merge leaves the stored ones alone. emplace doesn't overwrite, so an issued
    // premium wins over a design one with the same id.
    auto all = server.memory<IssuedPremiums>().premiums;
    for (const auto& [id, premium] : PremiumManager::instance().mapDesignData) all.emplace(id, premium);
    return all;
}

// At once, so that they are there when a login's answer opens the home screen, which counts them.
void sendPremiums(const Player& player) {
    // Sent without regard to their conditions, which are checked when a player claims.
    SPremiumPush push;
    for (const auto& [id, premium] : allPremiums(player.server())) push.list.push_back(premium);
    player.send(push);
}

void onPremiumClaim(Player& player, const CPremiumRequest& request) {
    const auto premiums = allPremiums(player.server());
    const auto& info = player.info();
    // Premiums have a list of their own, apart from that of the bonuses.
    auto& received = info.premiumData->receivePremiumIdList;
    const auto refuse = [&](std::int32_t code) { refuseClaim<SPremiumError>(player, code); };
    LineClaim claim;
    for (const auto& [id, lineIds] : request.premiumMap) {
        const auto& premium = lookUp(premiums, id);
        if (!premium) return refuse(SPremiumError::FAIL_TYPE_DATA_NOT_FOUND);
        // Checked once for each premium, before its lines are looked at.
        if (!premium->checkCondition(ownServerId, info.id, info.gamerTag, {}))
            return refuse(SPremiumError::FAIL_TYPE_UNCOMPLETE_CONDITION);
        for (const std::string& lineId : lineIds) {
            // The list holds pointers, and the projection reads the id through them, so none of
            // them may be null.
            const auto line = std::ranges::find(premium->allReward, lineId, &RewardData::id);
            if (line == premium->allReward.end()) return refuse(SPremiumError::FAIL_TYPE_DATA_NOT_FOUND);
            if (!claim.add(received, id, lineId, **line)) return refuse(SPremiumError::FAIL_TYPE_REPEAT);
        }
    }
    SPremiumResponse answer;
    claim.grant(player, received, answer);
    answer.premiumIdToSubId = claim.lines;
    player.send(answer);
}

// "premium 200" issues that much gold to everybody.
bool issuePremium(Player& player, const std::string& words) {
    // Stays 0 if the words don't begin with a number or it is too large, and the test below then
    // refuses. Text after the number is ignored: "200 gold" issues 200.
    std::int32_t amount = 0;
    std::from_chars(words.data(), words.data() + words.size(), amount);
    if (amount <= 0) return false;
    auto& issued = player.server().memory<IssuedPremiums>().premiums;
    const auto premium = std::make_shared<PremiumData>();
    // Counts on from those stored, so the first is "issued1". This holds as long as none is
    // removed, since a smaller map would give out an id twice.
    premium->id = "issued" + std::to_string(issued.size() + 1);
    premium->premiumCondition = std::make_shared<PremiumCondition>();
    premium->premiumCondition->serverId = ownServerId;
    premium->premiumCondition->all = true;
    auto& line = *premium->allReward.emplace_back(std::make_shared<RewardData>(cash(amount)));
    // Claims name the line by this id, which has to be unique within its premium.
    line.id = "gold";
    line.name = "From the game master";
    line.description = std::to_string(amount) + " gold for everybody";
    issued[premium->id] = premium;
    // Players who are online get the new list before the notice about it. The others receive it
    // from greetForBonuses when they log in.
    for (const Player& online : player.server().onlinePlayers()) {
        sendPremiums(online);
        online.push(SPremiumNotify());
    }
    return true;
}

void greetForBonuses(Player& player) {
    auto& info = player.info();
    // emplace keeps an existing entry, so the time stays that of the first login.
    info.platformFirstLoginTime.emplace(Constant::CLIENT_PLATFORM_GOOGLEPLAY_EN, player.server().clock.now());
    info.premiumData->serverId = ownServerId;
    // Players are sent nothing here as long as no premium has been issued, even if the design data
    // has some.
    if (!player.server().memory<IssuedPremiums>().premiums.empty()) sendPremiums(player);
}

}  // namespace

SANDBOX_FEATURE(Bonus, handlers) {
    // One handler serves two pairs of messages, and the template arguments decide which answer and
    // error go back.
    handlers.on(&onBonusClaim<CBonusRequest, SBonusResponse, SBonusError>);
    handlers.on(&onBonusClaim<CInpourBonusRequest, SInpourBonusResponse, SInpourBonusError>);
    handlers.on(&onReviewReport);
    handlers.on(&onPremiumClaim);
    handlers.at(Handlers::Moment::login, &greetForBonuses);
    handlers.at(Daily::midnight, &renewDailyBonuses);
    handlers.onCommand("premium", &issuePremium);
}

}  // namespace sandbox

/*
 * Answers the client's requests about leader skills. A training draws a random passive skill and
 * parks it in the player's LeaderTraining record; a later learn request moves it into one of a
 * hero's slots, and a shift request picks the slot the hero leads with. Slots are opened at login
 * to match the card's quality. The count of self studies goes back to zero once a day, while a
 * parked skill stays until it is learned or another training replaces it.
 */
#include <algorithm>
#include <array>

#include "sandbox/game_server.h"
#include "sandbox/handlers.h"
#include "sandbox/leader_skills.h"
#include "talvek/core/util/look_up.h"
#include "talvek/hero/hero_data.h"
#include "talvek/msg/skill.h"
#include "talvek/skill/skill_data.h"

namespace sandbox {

using namespace talvek;

// The player's state between requests. studiedToday counts self studies alone, free and paid
// together; pendingSkillId is empty while no drawn skill waits to be learned.
struct LeaderTraining : Record {
    std::int32_t studiedToday = 0;
    std::string pendingSkillId;
    TALVEK_RECORD(LeaderTraining, Record, "sandbox.LeaderTraining", studiedToday, pendingSkillId)
};
SANDBOX_RECORD(LeaderTraining)

void openLeaderSkillSlots(SHeroInfo& hero) {
    const auto design = HeroManager::instance().readHeroData(hero.dataId);
    if (!design || design->cardType == HeroData::CARDTYPE_EXP || design->cardType == HeroData::CARDTYPE_MONEY)
        return;
    const std::int32_t slots = lookUp(LeaderSkillManager::instance().mapQualityToAmount, design->qualityInit);
    // The list only grows, so running this at each login keeps the skills already learned. New
    // slots start as empty ids.
    if (std::ssize(hero.leaderSkillList) < slots) hero.leaderSkillList.resize(std::size_t(slots));
}

namespace {

// How likely a skill is by its colour, from white to red.
using ColourWeights = std::array<double, 6>;
// Weights apply per skill, so a colour with many skills comes up more often than its number alone
// suggests. The zeros rule colours out: self study can't reach the top two, and a master doesn't
// give the lowest two.
constexpr ColourWeights selfStudyWeights{30, 20, 8, 1, 0, 0}, masterWeights{0, 0, 10, 8, 5, 2};

std::string drawLeaderSkill(Dice& dice, const ColourWeights& byColour) {
    const auto& skills = SkillManager::instance();
    std::vector<std::string> ids;
    std::vector<double> weights;
    for (const auto& [id, skill] : skills.mapPassiveSkill) {
        if (!skill) continue;
        ids.push_back(id);
        // Colours count from 1 and the array from 0: colour 3 reads index 2, which is 8 for self
        // study and 10 for a master. The clamp keeps a colour outside 1 to 6 within the array.
        weights.push_back(byColour[std::size_t(std::clamp(skills.readSkillColor(skill->lvInit), 1, 6) - 1)]);
    }
    return lookUp(ids, dice.weighted(weights));
}

template <class Answer>
Answer withTrainingsLeft(const Player& player) {
    const auto& rules = LeaderSkillManager::instance();
    const std::int32_t studied = player.memory<LeaderTraining>().studiedToday;
    Answer answer;
    // Free trainings are used up before paid ones. With 3 free, 5 paid and 4 studied, free is
    // max(3 - 4, 0) = 0 and paid is 5 - 1 = 4.
    answer.freeTimesLeft = std::max(rules.trainingTimes - studied, 0);
    answer.moneyTimesLeft =
        std::max(rules.primaryCourseTimes - std::max(studied - rules.trainingTimes, 0), 0);
    return answer;
}

template <class Answer>
Answer leaderSkillRefusal(SLeaderSkillResponse::Code code) {
    Answer answer;
    answer.code = code;
    return answer;
}

SLeaderSkillUserDataResp onLeaderSkillState(Player& player, const CLeaderSkillUserDataRequest&) {
    auto answer = withTrainingsLeft<SLeaderSkillUserDataResp>(player);
    answer.skillId = player.memory<LeaderTraining>().pendingSkillId;
    return answer;
}

SLeaderSkillTraining onLeaderSkillTraining(Player& player, const CLeaderSkillTraining& request) {
    using Answer = SLeaderSkillTraining;
    const auto& rules = LeaderSkillManager::instance();
    const auto before = withTrainingsLeft<Answer>(player);
    const bool byMaster = request.trainingType == request.TRAINING_TYPE_CASH;
    const bool bySelf = request.trainingType == request.TRAINING_TYPE_FREE &&
                        before.freeTimesLeft + before.moneyTimesLeft > 0;
    if (!byMaster && !bySelf) return leaderSkillRefusal<Answer>(Answer::ERROR_UNRECOGNIZED_TRAINING_TYPE);
    const std::int32_t moneyFee = bySelf && before.freeTimesLeft == 0 ? rules.primaryCourseFee : 0;
    const std::int32_t cashFee = byMaster ? rules.seniorCourseFee : 0;
    if (!player.pay({money(moneyFee), cash(cashFee)}))
        return leaderSkillRefusal<Answer>(byMaster ? Answer::ERROR_NOT_ENOUGH_CASH
                                                   : Answer::ERROR_NOT_ENOUGH_MONEY);

    // Nothing is counted or drawn until the fee is paid, so a refusal leaves the record as it was.
    // Lessons with a master don't touch the count.
    auto& training = player.memory<LeaderTraining>();
    if (bySelf) ++training.studiedToday;
    training.pendingSkillId =
        drawLeaderSkill(player.server().dice, byMaster ? masterWeights : selfStudyWeights);
    auto answer = withTrainingsLeft<Answer>(player);
    answer.money = moneyFee;
    answer.cash = cashFee;
    answer.skillDataId = training.pendingSkillId;
    return answer;
}

void leadWith(SHeroInfo& hero, const std::string& skillId) {
    const auto skill = SkillManager::instance().readPassiveSkillData(skillId);
    hero.leaderSkillDataId = skillId;
    hero.leaderSkillLv = skill ? skill->lvInit : 0;
}

SLeaderSkillConfirmLearn onLeaderSkillLearn(Player& player, const CLeaderSkillConfirmLearn& request) {
    using Answer = SLeaderSkillConfirmLearn;
    const auto hero = player.hero(request.heroUuid);
    auto& pending = player.memory<LeaderTraining>().pendingSkillId;
    if (!hero) return leaderSkillRefusal<Answer>(Answer::ERROR_HERO_NOT_FOUND);
    if (pending.empty()) return leaderSkillRefusal<Answer>(Answer::ERROR_UNCONFIRMED_SKILL_NOT_FOUND);
    if (!findIn(hero->leaderSkillList, request.idx))
        return leaderSkillRefusal<Answer>(Answer::ERROR_INDEX_OUT_OF_BOUND);

    Answer answer;
    answer.heroUuid = hero->id;
    answer.idx = request.idx;
    // The checks come first because taking the pending skill empties it: a refused request leaves
    // it to be learned later, and one draw can't fill two slots.
    answer.skillId = std::exchange(pending, {});
    hero->leaderSkillList[std::size_t(request.idx)] = answer.skillId;
    // The hero's active skill is a copy of the one in his slot, so it must be renewed when the
    // slot in use is overwritten.
    if (hero->leaderSkillDataId.empty() || request.idx == hero->currLeaderSkillIdx)
        leadWith(*hero, answer.skillId);
    return answer;
}

SLeaderSkillShifting onLeaderSkillShifting(Player& player, const CLeaderSkillShifting& request) {
    using Answer = SLeaderSkillShifting;
    const auto hero = player.hero(request.heroUuid);
    if (!hero) return leaderSkillRefusal<Answer>(Answer::ERROR_HERO_NOT_FOUND);
    const auto* skillId = findIn(hero->leaderSkillList, request.idx);
    if (!skillId) return leaderSkillRefusal<Answer>(Answer::ERROR_INDEX_OUT_OF_BOUND);
    leadWith(*hero, *skillId);
    Answer answer;
    answer.idx = hero->currLeaderSkillIdx = request.idx;
    return answer;
}

}  // namespace

SANDBOX_FEATURE(LeaderSkill, handlers) {
    handlers.on(&onLeaderSkillState);
    handlers.on(&onLeaderSkillTraining);
    handlers.on(&onLeaderSkillLearn);
    handlers.on(&onLeaderSkillShifting);
    handlers.at(Daily::game, [](Player& player) { player.memory<LeaderTraining>().studiedToday = 0; });
    handlers.at(Handlers::Moment::login, [](Player& player) {
        for (const auto& hero : player.info().allheros) {
            if (hero) openLeaderSkillSlots(*hero);
        }
    });
}

}  // namespace sandbox

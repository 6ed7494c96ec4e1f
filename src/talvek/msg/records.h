#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "talvek/core/net/net_message.h"
#include "talvek/core/record.h"
#include "talvek/msg/message_type.h"

// The records that many messages carry inside: cards, campaign progress, rewards, and the actions of which
// every battle replay is made. Positions count a side's cards from 0; a list "by position" has one entry for
// each.
namespace talvek {

struct BuffEffectData;
struct RewardData;

struct SEquipInfo : Record {
    std::string id;      // the piece's uuid
    std::string dataId;  // its design data
    int32_t strengthenLv = 0;
    int32_t quality = 1;  // a colour, 1 to 6
    // Tempering: opened with a scroll, fed with other equipment.
    int32_t upgradeLv = 0;
    bool upgradeOpen = false;
    int32_t upgradeExp = 0;
    std::string upgradeScrollDataId;
    // Breakthrough: opened with an item, fed with other equipment.
    bool breakOpen = false;
    int32_t breakExp = 0;
    std::string breakScrollDataId;
    TALVEK_RECORD(SEquipInfo, Record, "2001005", nullable(id), nullable(dataId), strengthenLv, quality,
                  upgradeLv, upgradeOpen, upgradeExp, nullable(upgradeScrollDataId), breakOpen, breakExp,
                  breakScrollDataId)
};

// A hero card, the player's own or one of another team.
struct SHeroInfo : Record {
    std::string id;      // the card's uuid
    std::string dataId;  // its design data
    int32_t lvCurr = 0;
    double hpCurr = 0;
    double hpMax = 0;
    int32_t spPower = 0;  // special power at the start of a battle
    int32_t type = 0;     // 2 marks the boss among the enemies
    int32_t expCurr = 0;
    int32_t strengthenLv = 0;
    int32_t combatSkillLv = 0;
    int32_t specialSkillLv = 0;
    int32_t leaderSkillLv = 0;
    std::string leaderSkillDataId;             // the active leader skill
    std::vector<std::string> leaderSkillList;  // the learned ones by slot
    int32_t currLeaderSkillIdx = 0;
    std::vector<std::shared_ptr<SHeroInfo>> guards;        // null for an empty slot
    std::vector<std::shared_ptr<SEquipInfo>> guardEquips;  // null for an empty slot
    int32_t highStrengthenLv = 0;
    TALVEK_RECORD(SHeroInfo, Record, "2001002", nullable(id), nullable(dataId), lvCurr, hpCurr, hpMax,
                  spPower, type, expCurr, strengthenLv, combatSkillLv, specialSkillLv, leaderSkillLv,
                  nullable(leaderSkillDataId), leaderSkillList, currLeaderSkillIdx, guards, guardEquips,
                  highStrengthenLv)
};

// An instance of the campaign that the player has unlocked. The tries left are the design's maximum plus the
// bought ones minus the used ones.
struct SInstanceInfo : Record {
    std::string groupDataId;  // its chapter
    std::string dataId;
    int32_t rank = 0;       // the best grade reached: 0 not cleared, 5 the top grade
    int32_t countUsed = 0;  // tries since the daily reset
    int32_t userBuyActivityTime = 0;
    TALVEK_RECORD(SInstanceInfo, Record, "2001004", nullable(groupDataId), nullable(dataId), rank, countUsed,
                  userBuyActivityTime)
};

// A chapter of the campaign, with the instances unlocked in it.
struct SInstanceGroupInfo : Record {
    std::string dataId;
    std::vector<std::shared_ptr<SInstanceInfo>> instanceList;
    TALVEK_RECORD(SInstanceGroupInfo, Record, "2001003", nullable(dataId), instanceList)
};

// A granted reward, described by the drop strategy that gave it. Cards come one per uuid of `uidList`,
// whatever `count` says; of anything else the player gets `count`.
struct SRewardInfo : Record {
    std::string strategyId;
    std::string rewardDataId;  // the reward's id within the strategy
    std::string rewardUUID;    // of the created card when there is just one
    int32_t type = 1;
    int32_t count = 1;
    std::vector<std::string> uidList;

    // What the player gets; null when no drop strategy knows it. Some features' rewards need no strategy and
    // describe themselves.
    virtual std::shared_ptr<RewardData> getRewardData() const;

    TALVEK_RECORD(SRewardInfo, Record, "2002002", nullable(strategyId), nullable(rewardDataId),
                  nullable(rewardUUID), type, count, uidList)

  protected:
    std::shared_ptr<RewardData> describeItself(int32_t level) const;
};

// What an effect does to the targeted side; all lists are by position.
struct SBattleEffectBase : Record {
    enum Status : int32_t { STATUS_NORMAL = 0, STATUS_IMMUNE = 1 };
    int32_t effectType = -1;
    bool isTargetEnemy = true;  // the side opposite the acting card, else its own
    std::vector<bool> targetIdxs;
    std::vector<int32_t> statusIdxs;
    std::vector<double> damages;
    TALVEK_RECORD(SBattleEffectBase, Record, "", effectType, isTargetEnemy, targetIdxs, statusIdxs, damages)
};

// An effect of the acting skill. Effect types 1 and 12 take `damages` from the hit points, 2 heals them, 18
// sets the special power.
struct SBattleEffect : SBattleEffectBase {
    bool isCombinedSkillEff = false;  // of the combined skill, not the actor's own
    int32_t effIdx = 0;               // the number of the effect within that skill
    std::vector<bool> dodges;
    std::vector<bool> isCritical;
    std::vector<std::shared_ptr<SRewardInfo>> rewards;  // drops, kept only when the battle is won
    std::vector<double> reflectDmgs;                    // what the targets throw back at the actor
    std::vector<bool> isBlocked;
    TALVEK_RECORD(SBattleEffect, SBattleEffectBase, "2002003", isCombinedSkillEff, effIdx, dodges, isCritical,
                  rewards, reflectDmgs, isBlocked)
};

// A buff that starts, ends or takes effect.
struct SBattleBuffEffect : SBattleEffectBase {
    enum Trigger : int32_t { BUFF_TRIGGER_START = 1, BUFF_TRIGGER_END = 2, BUFF_TRIGGER_TAKE_EFFECT = 3 };
    int32_t dataIdx = 0;      // the number of the effect within the passive skill
    std::string skillDataId;  // the passive skill
    int32_t currRound = 0;
    int32_t maxRound = 0;
    int32_t level = 0;
    int32_t triggerType = BUFF_TRIGGER_START;
    bool isDebuff = false;

    std::shared_ptr<const BuffEffectData> buffEffectData() const;  // null when there is no such skill

    TALVEK_RECORD(SBattleBuffEffect, SBattleEffectBase, "2002004", dataIdx, nullable(skillDataId), currRound,
                  maxRound, level, triggerType, isDebuff)
};

// One action of a battle.
struct SBattleResultInfo : Record {
    enum SkillType : int32_t { SKILL_TYPE_NORMAL = 1, SKILL_TYPE_SPECIAL = 2 };
    int32_t attackerIdx = 0;
    bool isAttackerEnemy = false;
    int32_t round = 1;             // counted from 0, shown as round + 1
    int32_t spPowerRemaining = 0;  // the actor's special power afterwards
    bool isStunning = false;       // the actor is stunned and loses this action
    bool hasCombinedSkill = false;
    std::vector<int32_t> cbIndex;  // positions of the heroes that join the combined skill
    std::string cbSkillName;
    std::string cbSkillDataId;
    int32_t skillType = -1;
    std::vector<std::shared_ptr<SBattleEffect>> effectList;
    std::vector<std::shared_ptr<SBattleBuffEffect>> buffEffectList;
    TALVEK_RECORD(SBattleResultInfo, Record, "2002001", attackerIdx, isAttackerEnemy, round, spPowerRemaining,
                  isStunning, hasCombinedSkill, cbIndex, nullable(cbSkillName), nullable(cbSkillDataId),
                  skillType, effectList, buffEffectList)
};

// A leader skill cast before the first round.
struct SBattleLeaderSkillInfo : Record {
    int32_t attackerIdx = 0;
    bool isAttackerEnemy = false;
    std::vector<std::shared_ptr<SBattleBuffEffect>> buffEffectList;
    TALVEK_RECORD(SBattleLeaderSkillInfo, Record, "2002005", attackerIdx, isAttackerEnemy, buffEffectList)
};

// For each random box of an art-of-war book, by the box's id: the id of the value drawn from it.
using TeamProperties = std::map<std::string, std::string>;

// A reward of the newer features, described by a line of the feature's own design data. It travels as a
// message though it only comes inside others.
struct SUserRewardInfo : NetMessage {
    std::string rewardId;
    int32_t amount = 0;
    std::vector<std::string> uuidlist;                         // one per created card
    std::map<std::string, TeamProperties> bookTeamProperties;  // of created art-of-war books, by uuid
    SUserRewardInfo() : NetMessage(MessageType::S_USER_REWARD_INFO) {}
    TALVEK_RECORD(SUserRewardInfo, NetMessage, "2017001", nullable(rewardId), amount, uuidlist,
                  bookTeamProperties)
};

}  // namespace talvek

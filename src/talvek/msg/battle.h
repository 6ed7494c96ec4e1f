#pragma once

#include <array>

#include "talvek/msg/records.h"

// The campaign battle. The client asks for one wave at a time; the server answers with both sides and then
// with all that happens. Instance types are 1 normal, 2 hero, 3 event campaign.
namespace talvek {

// Starts a battle or asks for its next wave. The battle itself watches over the wait, which ends when its
// scene is ready.
struct CNewBattle : NetMessage {
    std::string chapterID;
    std::string instanceID;
    int32_t instType = -1;
    CNewBattle() : NetMessage(MessageType::C_BATTLE_NEW) {}
    TALVEK_RECORD(CNewBattle, NetMessage, "1002001", nullable(chapterID), nullable(instanceID), instType)
};

// Both sides of a wave, by position. A hero that is null or has no hit points leaves its position empty.
struct SBattleStart : NetMessage {
    enum Status : int32_t {
        BATTLE_START_SUCCESS = 0,
        FAIL_NOT_ENOUGH_ENERGY = -1,
        FAIL_NOT_ENOUGH_COUNT = -2
    };
    int32_t status = 0;
    std::string chapterId;
    std::string instId;
    int32_t currentWave = 0;
    int32_t totalWave = 3;
    std::vector<std::shared_ptr<SHeroInfo>> heros;
    std::vector<std::shared_ptr<SHeroInfo>> monsters;
    TALVEK_RECORD(SBattleStart, NetMessage, "1002002", status, nullable(chapterId), nullable(instId),
                  currentWave, totalWave, heros, monsters)
};

// All that happens in a wave, and what it brings once the last one is won.
struct SBattleSequence : NetMessage {
    bool isLastGroup = false;
    bool bWin = true;
    int32_t rank = -1;  // the grade reached
    int32_t money = 0;
    int32_t exp = 0;
    int32_t loyalty = 0;
    int32_t lvBefore = 0;
    int32_t lvAfter = 0;
    int32_t energy = 0;           // what the player has left
    std::string reinforcementId;  // the player whose hero has helped; his offer is used up
    int32_t maxRound = 30;        // the battle is lost when it isn't won by then
    std::vector<std::shared_ptr<SBattleLeaderSkillInfo>> leaderSequence;
    std::vector<std::shared_ptr<SBattleResultInfo>> sequence;

    TALVEK_RECORD(SBattleSequence, NetMessage, "1002004", isLastGroup, bWin, rank, money, exp, loyalty,
                  lvBefore, lvAfter, energy, nullable(reinforcementId), maxRound, leaderSequence, sequence)
};

// A battle has opened another instance.
struct SUnlockInst : NetMessage {
    std::string chapterDataId;
    std::string instDataId;
    int32_t instType = -1;
    TALVEK_RECORD(SUnlockInst, NetMessage, "1002005", nullable(chapterDataId), nullable(instDataId), instType)
};

// Buys more tries of an instance for today.
struct CBuyActivityTimes : NetMessage {
    std::string chapterID;
    std::string instanceID;
    int32_t instType = -1;
    CBuyActivityTimes() : NetMessage(MessageType::C_BUY_ACTIVITY_INSTANCE_TIMES_REQUEST) {}
    static constexpr std::array answers{MessageType::S_BUY_ACTIVITY_INSTANCE_TIMES_RESPONSE};
    TALVEK_RECORD(CBuyActivityTimes, NetMessage, "1002006", nullable(chapterID), nullable(instanceID),
                  instType)
};

struct SBuyActivityTimes : NetMessage {
    enum Status : int32_t {
        BUT_ACTIVITY_INSTANCE_SUCCESS = 0,
        FAIL_CASH_NOT_ENOUGH = 1,
        MAX_ACTIVITY_TIME_NOT_ENOUGH = 2  // no more can be bought today
    };
    std::string chapterID;
    std::string instanceID;
    int32_t instType = -1;
    int32_t userBuyActivityTime = 0;  // bought so far
    int32_t cost = 0;                 // in spite of its name the player's cash after the purchase
    int32_t status = FAIL_CASH_NOT_ENOUGH;
    SBuyActivityTimes() : NetMessage(MessageType::S_BUY_ACTIVITY_INSTANCE_TIMES_RESPONSE) {}
    TALVEK_RECORD(SBuyActivityTimes, NetMessage, "1002007", nullable(chapterID), nullable(instanceID),
                  instType, userBuyActivityTime, cost, status)
};

// Sweeps the chosen instances of a chapter, or of all chapters: wins them again without a fight.
struct CBattleSweepChapterRequest : NetMessage {
    bool allInstanceSweep = false;  // everything else then stays unset
    std::string chapterId;
    int32_t instCount = 0;
    CBattleSweepChapterRequest() : NetMessage(MessageType::C_BATTLE_SWEEP_CHAPTER_REQUEST) {}
    static constexpr std::array answers{MessageType::S_BATTLE_SWEEP_CHAPTER_RESPONSE};
    TALVEK_RECORD(CBattleSweepChapterRequest, NetMessage, "1038001", allInstanceSweep, nullable(chapterId),
                  instCount)
};

struct SBattleSweepChapterResponse : NetMessage {
    enum Status : int32_t {
        SWEEP_SUCCESS = 0,
        FAIL_SWEEP_HERO_BAG_FULL = 1,
        FAIL_SWEEP_ENERGY_NOT_ENOUGH = 2,
        FAIL_SWEEP_CASH_NOT_ENOUGH = 3,
        FAIL_OTHER = 4
    };
    // Gained.
    int32_t userMoney = 0;
    int32_t experience = 0;
    int32_t loyalty = 0;
    // Afterwards.
    int32_t energy = 0;
    int32_t userCash = 0;
    int32_t userBuyEnergyTime = 0;
    int32_t userSweepCount = 0;
    double sweepInstTimes = 0;  // when the count of sweeps last changed
    int32_t status = 0;
    std::map<std::string, std::vector<std::shared_ptr<SRewardInfo>>> allRewards;  // "soldiers" and "other"
    // Tries used and bought in the hero campaign, by chapter and instance.
    std::map<std::string, std::map<std::string, int32_t>> instCountUsed;
    std::map<std::string, std::map<std::string, int32_t>> instanceTimeChange;
    SBattleSweepChapterResponse() : NetMessage(MessageType::S_BATTLE_SWEEP_CHAPTER_RESPONSE) {}
    TALVEK_RECORD(SBattleSweepChapterResponse, NetMessage, "1038002", userMoney, experience, loyalty, energy,
                  userCash, userBuyEnergyTime, userSweepCount, sweepInstTimes, status, allRewards,
                  instCountUsed, instanceTimeChange)
};

// Puts an instance on the list for sweeping, or takes it off. It has no answer.
struct CBattleSweepInstanceSelect : NetMessage {
    std::string chapterId;
    std::string instanceId;
    bool isSelected = false;
    CBattleSweepInstanceSelect() : NetMessage(MessageType::C_BATTLE_SWEEP_INSTANCE_SELECT) {}
    TALVEK_RECORD(CBattleSweepInstanceSelect, NetMessage, "1038003", nullable(chapterId),
                  nullable(instanceId), isSelected)
};

// Switches an option of the sweep. It has no answer.
struct CBattleSweepPanelItemChanged : NetMessage {
    int32_t type = -1;  // 0 use energy cards, 1 sell soldier cards, 2 buy energy, 3 buy tries
    bool status = false;
    CBattleSweepPanelItemChanged() : NetMessage(MessageType::C_BATTLE_SWEEP_PANEL_ITEM_SELECT) {}
    TALVEK_RECORD(CBattleSweepPanelItemChanged, NetMessage, "1038004", type, status)
};

}  // namespace talvek

#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "talvek/core/net/net_message.h"
#include "talvek/core/record.h"
#include "talvek/msg/message_type.h"

// Levels of a hero's own skills, and leader skills: a training draws one, and the player then chooses a hero
// to learn it.
namespace talvek {

// Spends 1 to 5 materials on a skill, with a chance that it rises. Either of two messages answers; nobody
// waits for them.
struct CSkillLevelUpRequest : NetMessage {
    enum Type : int32_t { COMBAT_SKILL = 1, SPECIAL_SKILL = 2 };
    std::string heroId;
    int32_t type = 0;
    std::map<std::string, int32_t> materials;
    CSkillLevelUpRequest() : NetMessage(MessageType::C_SKILL_LEVEL_UP_REQUEST) {}
    TALVEK_RECORD(CSkillLevelUpRequest, NetMessage, "1005001", nullable(heroId), type, materials)
};

struct SSkillErrorCode : NetMessage {
    enum Code : int32_t {
        SUCCESS = 0,
        USER_NOT_EXIST = 1,
        HERO_NOT_EXIST = 2,
        SKILL_NOT_EXIST = 3,
        MONEY_NOT_ENOUGH = 4,
        MATERIAL_NOT_ENOUGH = 5,
        MATERIAL_QUALITY_ERROR = 6,
        SKILL_TOP_LEVEL = 8
    };
    int32_t code = 0;
    SSkillErrorCode() : NetMessage(MessageType::S_SKILL_LEVEL_UP_CODE) {}
    TALVEK_RECORD(SSkillErrorCode, NetMessage, "1005002", code)
};

struct SSkillLevelUpResponse : NetMessage {
    int32_t money = 0;                              // afterwards
    std::map<std::string, int32_t> skillMaterials;  // what is left of those that changed
    bool success = false;                           // the skill rose; the materials are gone either way
    std::string heroId;
    int32_t type = 0;
    int32_t level = 0;
    SSkillLevelUpResponse() : NetMessage(MessageType::S_SKILL_LEVEL_UP_RESPONSE) {}
    TALVEK_RECORD(SSkillLevelUpResponse, NetMessage, "1005003", money, skillMaterials, success,
                  nullable(heroId), type, level)
};

// What all answers about leader skills begin with. Unless `code` is 0, the rest says nothing.
struct SLeaderSkillResponse : NetMessage {
    enum Code : int32_t {
        SUCCESS = 0,
        FAIL_INTERNAL_SERVER_ERROR = -1,
        ERROR_UNRECOGNIZED_TRAINING_TYPE = -10,
        ERROR_NOT_ENOUGH_MONEY = -11,
        ERROR_NOT_ENOUGH_CASH = -12,
        ERROR_HERO_NOT_FOUND = -20,
        ERROR_UNCONFIRMED_SKILL_NOT_FOUND = -21,
        ERROR_INDEX_OUT_OF_BOUND = -22
    };
    int32_t code = 0;
    using NetMessage::NetMessage;
    TALVEK_RECORD(SLeaderSkillResponse, NetMessage, "", code)
};

// Draws a leader skill.
struct CLeaderSkillTraining : NetMessage {
    enum TrainingType : int32_t {
        TRAINING_TYPE_FREE = 1,  // costs money once the free trainings are used up
        TRAINING_TYPE_CASH = 2
    };
    int32_t trainingType = TRAINING_TYPE_FREE;
    CLeaderSkillTraining() : NetMessage(MessageType::C_LEADER_SKILL_TRAINING) {}
    static constexpr std::array answers{MessageType::S_LEADER_SKILL_TRAINING_RESPONSE};
    TALVEK_RECORD(CLeaderSkillTraining, NetMessage, "1039001", trainingType)
};

struct SLeaderSkillTraining : SLeaderSkillResponse {
    int32_t freeTimesLeft = 0;
    int32_t moneyTimesLeft = 0;
    int32_t money = 0;  // spent
    int32_t cash = 0;   // spent
    std::string skillDataId;
    SLeaderSkillTraining() : SLeaderSkillResponse(MessageType::S_LEADER_SKILL_TRAINING_RESPONSE) {}
    TALVEK_RECORD(SLeaderSkillTraining, SLeaderSkillResponse, "1039002", freeTimesLeft, moneyTimesLeft, money,
                  cash, nullable(skillDataId))
};

// A hero learns the drawn skill.
struct CLeaderSkillConfirmLearn : NetMessage {
    std::string heroUuid;
    int32_t idx = 0;  // the hero's slot for it
    CLeaderSkillConfirmLearn() : NetMessage(MessageType::C_LEADER_SKILL_CONFIRM_LEARN) {}
    static constexpr std::array answers{MessageType::S_LEADER_SKILL_CONFIRM_LEARN_RESPONSE};
    TALVEK_RECORD(CLeaderSkillConfirmLearn, NetMessage, "1039003", nullable(heroUuid), idx)
};

struct SLeaderSkillConfirmLearn : SLeaderSkillResponse {
    std::string heroUuid;
    std::string skillId;
    int32_t idx = 0;
    SLeaderSkillConfirmLearn() : SLeaderSkillResponse(MessageType::S_LEADER_SKILL_CONFIRM_LEARN_RESPONSE) {}
    TALVEK_RECORD(SLeaderSkillConfirmLearn, SLeaderSkillResponse, "1039004", nullable(heroUuid),
                  nullable(skillId), idx)
};

// Makes another learned skill the hero's active one.
struct CLeaderSkillShifting : NetMessage {
    std::string heroUuid;
    int32_t idx = 0;
    CLeaderSkillShifting() : NetMessage(MessageType::C_LEADER_SKILL_SHIFTING) {}
    static constexpr std::array answers{MessageType::S_LEADER_SKILL_SHIFTING_RESPONSE};
    TALVEK_RECORD(CLeaderSkillShifting, NetMessage, "1039005", nullable(heroUuid), idx)
};

struct SLeaderSkillShifting : SLeaderSkillResponse {
    int32_t idx = 0;
    SLeaderSkillShifting() : SLeaderSkillResponse(MessageType::S_LEADER_SKILL_SHIFTING_RESPONSE) {}
    TALVEK_RECORD(SLeaderSkillShifting, SLeaderSkillResponse, "1039006", idx)
};

// Asks how many trainings are left and whether a drawn skill still waits for its hero.
struct CLeaderSkillUserDataRequest : NetMessage {
    CLeaderSkillUserDataRequest() : NetMessage(MessageType::C_LEADER_SKILL_USER_DATA_REQUEST) {}
    static constexpr std::array answers{MessageType::S_LEADER_SKILL_USER_DATA_RESPONSE};
    TALVEK_RECORD(CLeaderSkillUserDataRequest, NetMessage, "1039007")
};

struct SLeaderSkillUserDataResp : SLeaderSkillResponse {
    std::string skillId;  // the waiting skill
    int32_t freeTimesLeft = 0;
    int32_t moneyTimesLeft = 0;
    SLeaderSkillUserDataResp() : SLeaderSkillResponse(MessageType::S_LEADER_SKILL_USER_DATA_RESPONSE) {}
    TALVEK_RECORD(SLeaderSkillUserDataResp, SLeaderSkillResponse, "1039008", nullable(skillId), freeTimesLeft,
                  moneyTimesLeft)
};

}  // namespace talvek

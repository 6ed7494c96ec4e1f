#pragma once

#include "talvek/core/data/data_manager.h"
#include "talvek/core/data/dynamic_data.h"

// Skills. The server works out every fight; the client reads what a skill is called, how it looks and sounds,
// and what it takes to raise it.
namespace talvek {

// One effect of a skill. A fight's replay names them by their place in the skill's list.
struct SkillEffectData : DesignData {
    enum EffectType : int32_t {
        EFFECT_DIRECT_DAMAGE = 1,
        EFFECT_HEALING = 2,
        EFFECT_PASSIVE_PHYSICAL_ATTACK = 3,
        EFFECT_PASSIVE_MAGICAL_ATTACK = 4,
        EFFECT_PASSIVE_PHYSICAL_ARMOR = 5,
        EFFECT_PASSIVE_MAGICAL_ARMOR = 6,
        EFFECT_PASSIVE_HP = 7,
        EFFECT_PASSIVE_CRITICAL = 8,
        EFFECT_PASSIVE_ANTI_CRITICAL = 9,
        EFFECT_PASSIVE_DODGE_RATE = 10,
        EFFECT_PASSIVE_HIT_RATE = 11,
        EFFECT_DIRECT_DAMAGE_PENETRATE = 12,
        EFFECT_STUNNING = 13,
        EFFECT_SILENCE = 14,
        EFFECT_PASSIVE_CRITICAL_DAMAGE = 15,
        EFFECT_PASSIVE_PHYSICAL_IMMUNITY = 16,
        EFFECT_PASSIVE_MAGICAL_IMMUNITY = 17,
        EFFECT_SPECIAL_POWER = 18,
        EFFECT_DAMAGE_REFLECTION = 19,
        EFFECT_BLOCKING = 20,
        EFFECT_PASSIVE_HP_MAX = 21,
        EFFECT_PASSIVE_ANTI_CRITICAL_DAMAGE = 22,
    };
    enum TargetType : int32_t { TARGET_TYPE_ENEMY = 1, TARGET_TYPE_ALLY = 2 };
    enum AttackMode : int32_t {
        ATTACK_MODE_SINGLE = 1,
        ATTACK_MODE_FRONT_ROW = 2,
        ATTACK_MODE_BACK_ROW = 3,
        ATTACK_MODE_COLUMN = 4,
        ATTACK_MODE_RANDOM = 5,
        ATTACK_MODE_ALL = 6,
    };
    enum SkillType : int32_t { TYPE_PHYSICAL = 1, TYPE_MAGICAL = 2, TYPE_PASSIVE = 3 };

    int32_t effectType = EFFECT_DIRECT_DAMAGE;
    int32_t targetType = TARGET_TYPE_ENEMY;
    int32_t targetProfession = 0;  // 0 for all
    int32_t attackMode = ATTACK_MODE_SINGLE;
    int32_t randomAttackNumber = 2;
    int32_t skillType = TYPE_PHYSICAL;
    std::map<std::string, std::string> mapEffectRes;  // 3: the motion that plays on each target
    std::vector<Value> effectList;

    std::string readEffectRes(int32_t key) const;

    TALVEK_RECORD(SkillEffectData, DesignData, "talvek.skill.SkillEffectData", effectType, targetType,
                  targetProfession, attackMode, randomAttackNumber, skillType, mapEffectRes, effectList)
};

// An effect of a leader skill, which lasts for some rounds.
struct BuffEffectData : SkillEffectData {
    std::vector<Value> probList;
    std::vector<Value> durationList;
    int32_t functionType = 0;
    int32_t paramMode = 0;
    TALVEK_RECORD(BuffEffectData, SkillEffectData, "talvek.skill.BuffEffectData", probList, durationList,
                  functionType, paramMode)
};

// A combat, special or leader skill.
struct SkillData : DesignData {
    std::string name;
    std::vector<std::string> description;        // by level; a leader skill has one
    std::map<std::string, std::string> mapIcon;  // 1: the small icon
    int32_t lvMax = 0;
    int32_t lvInit = 1;  // for a leader skill also the grade that gives its colour
    std::string soundId;
    std::vector<Value> spPowerList;
    std::vector<Value> spPowerCriticalList;
    std::string lvUpStrategyDataId;
    std::vector<Value> lvUpProb;
    std::vector<std::shared_ptr<SkillEffectData>> effectList;
    std::string buffDataId;

    std::string readIcon(int32_t key) const;
    const std::vector<std::string>& readLvUpStrategyDataId() const;  // the materials that raise it
    std::shared_ptr<const SkillEffectData> readEffect(int32_t index) const;
    std::string readDescription(int32_t index) const;

    TALVEK_RECORD(SkillData, DesignData, "talvek.skill.SkillData", name, description, mapIcon, lvMax, lvInit,
                  soundId, spPowerList, spPowerCriticalList, nullable(lvUpStrategyDataId), lvUpProb,
                  effectList, buffDataId)
};

// Performed by several heroes together; see HeroCombinedSkillData.
struct CombinedSkillData : DesignData {
    std::string name;
    std::string description;
    std::string soundId;
    int32_t extraSpPower = 0;
    std::vector<std::shared_ptr<SkillEffectData>> effectList;

    std::shared_ptr<const SkillEffectData> readEffect(int32_t index) const;

    TALVEK_RECORD(CombinedSkillData, DesignData, "talvek.skill.CombinedSkillData", name, description, soundId,
                  extraSpPower, effectList)
};

struct SkillManager : DataManager<SkillManager, SkillData> {
    std::map<std::string, std::shared_ptr<SkillData>> mapPassiveSkill;  // the leader skills
    std::map<std::string, std::shared_ptr<CombinedSkillData>> mapCombinedSkill;
    std::map<std::string, int32_t> mapLvToColor;
    std::map<std::string, std::vector<std::string>> mapLvUpStrategys;

    std::shared_ptr<const SkillData> readSkillData(std::string_view id) const { return readDesignData(id); }
    std::shared_ptr<const SkillData> readPassiveSkillData(const std::string& dataId) const;
    std::shared_ptr<const CombinedSkillData> readCombinedSkillData(const std::string& dataId) const;
    const std::vector<std::string>& readLvUpStrategys(const std::string& dataId) const;
    int32_t readSkillColor(int32_t level) const;

    // Asks the server to raise a hero's skill, of a type of CSkillLevelUpRequest, by up to five materials.
    // What can't succeed isn't sent.
    void skillLevelup(const std::string& heroId, int32_t type,
                      const std::map<std::string, int32_t>& materials) const;

    TALVEK_RECORD(SkillManager, DataManager, "talvek.skill.SkillManager", mapPassiveSkill, mapCombinedSkill,
                  mapLvToColor, mapLvUpStrategys)
};

// The rules of learning leader skills.
struct LeaderSkillManager : SingletonManager<LeaderSkillManager> {
    int32_t levelLimit = 0;                             // the player's level from which heroes learn
    std::map<std::string, int32_t> mapQualityToAmount;  // how many a hero of each quality can hold
    int32_t trainingTimes = 0;
    int32_t primaryCourseTimes = 0;
    int32_t primaryCourseFee = 0;  // money, once the free trainings are used up
    int32_t seniorCourseFee = 0;   // cash
    TALVEK_RECORD(LeaderSkillManager, SingletonManager, "talvek.skill.LeaderSkillManager", levelLimit,
                  mapQualityToAmount, trainingTimes, primaryCourseTimes, primaryCourseFee, seniorCourseFee)
};

// A skill that a hero has.
struct Skill : DynamicData {
    int32_t level = 1;

    Skill() = default;
    Skill(std::string designId, int32_t atLevel) : level(atLevel) { dataId = std::move(designId); }

    std::shared_ptr<const SkillData> readDesignData() const {
        return SkillManager::instance().readSkillData(dataId);
    }
};

}  // namespace talvek

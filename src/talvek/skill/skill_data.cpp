/*
 * Looks up the design data of skills by id, level or position, mostly through the shared lookUp
 * helper; SkillData reaches its list of raising materials by way of SkillManager.
 */
#include "talvek/skill/skill_data.h"

#include "talvek/core/util/look_up.h"

namespace talvek {

std::string SkillEffectData::readEffectRes(int32_t key) const {
    return lookUp(mapEffectRes, key);
}

std::string SkillData::readIcon(int32_t key) const {
    return lookUp(mapIcon, key);
}

// Goes two steps: the skill names a strategy, and the manager's mapLvUpStrategys holds the
// material ids under that name.
const std::vector<std::string>& SkillData::readLvUpStrategyDataId() const {
    return SkillManager::instance().readLvUpStrategys(lvUpStrategyDataId);
}

std::shared_ptr<const SkillEffectData> SkillData::readEffect(int32_t index) const {
    return lookUp(effectList, index);
}

std::string SkillData::readDescription(int32_t index) const {
    return lookUp(description, index);
}

std::shared_ptr<const SkillEffectData> CombinedSkillData::readEffect(int32_t index) const {
    return lookUp(effectList, index);
}

std::shared_ptr<const SkillData> SkillManager::readPassiveSkillData(const std::string& dataId) const {
    return lookUp(mapPassiveSkill, dataId);
}

std::shared_ptr<const CombinedSkillData> SkillManager::readCombinedSkillData(
    const std::string& dataId) const {
    return lookUp(mapCombinedSkill, dataId);
}

const std::vector<std::string>& SkillManager::readLvUpStrategys(const std::string& dataId) const {
    return lookUp(mapLvUpStrategys, dataId);
}

// A level without an entry gets colour 1. If the map held just "3" with 4, level 3 would give 4
// and level 5 would give 1.
int32_t SkillManager::readSkillColor(int32_t level) const {
    const auto* color = findIn(mapLvToColor, level);
    return color ? *color : 1;
}

}  // namespace talvek

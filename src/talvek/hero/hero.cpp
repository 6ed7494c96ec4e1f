/*
 * Fills a hero card from the server's record and handles its guards and leader skills.
 * initByMsgData takes over ids and levels, creates the skills, guards and equipment, and ends with
 * rebuildAttribute, which derives the attributes from them. Guards are Hero objects themselves and
 * are filled the same way. Leader skills are a list of ids by place, with the index of the active
 * place and a Skill object for the active skill.
 */
#include "talvek/hero/hero.h"

#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/equip/equip.h"
#include "talvek/msg/records.h"
#include "talvek/ui/skill/skill_ui_data.h"

namespace talvek {
namespace {

template <class Own, class Info>
std::vector<std::shared_ptr<Own>> makeAll(const std::vector<std::shared_ptr<Info>>& infos) {
    std::vector<std::shared_ptr<Own>> all;
    for (const auto& info : infos) {
        // A null record stays a null entry, so that the index remains the number of the place.
        all.push_back(info ? std::make_shared<Own>() : nullptr);
        if (info) all.back()->initByMsgData(*info);
    }
    return all;
}

}  // namespace

void Hero::initByMsgData(const SHeroInfo& info) {
    id = info.id;
    dataId = info.dataId;
    lvCurr = boundedCount(info.lvCurr);
    type = info.type;
    expCurr = info.expCurr;
    strengthenLv = boundedCount(info.strengthenLv);
    highStrengthenLv = boundedCount(info.highStrengthenLv);

    // This needs the dataId set above. The record brings only levels for these two skills; their
    // ids come from the design data.
    if (const auto design = readDesignData()) {
        if (!design->combatSkillID.empty())
            combatSkill.emplace(design->combatSkillID, boundedCount(info.combatSkillLv));
        if (!design->specialSkillID.empty())
            specialSkill.emplace(design->specialSkillID, boundedCount(info.specialSkillLv));
    }
    if (!info.leaderSkillDataId.empty())
        leaderSkill.emplace(info.leaderSkillDataId, boundedCount(info.leaderSkillLv));
    leaderSkillList = info.leaderSkillList;
    currLeaderSkillIdx = info.currLeaderSkillIdx;

    if (!info.guards.empty()) guards = makeAll<Hero>(info.guards);
    if (!info.guardEquips.empty()) guardEquips = makeAll<Equip>(info.guardEquips);
    // It comes last because it reads the levels, skills and guards set above. Each guard has
    // already been rebuilt by its own initByMsgData.
    rebuildAttribute();
}

int32_t Hero::quality() const {
    const auto design = readDesignData();
    return design ? design->qualityInit : 0;
}

std::shared_ptr<Hero> Hero::readGuard(int32_t index) const {
    return lookUp(guards, index);
}

std::shared_ptr<Hero> Hero::readGuardById(std::string_view heroId) const {
    const auto found =
        std::ranges::find_if(guards, [&](const auto& guard) { return guard && guard->id == heroId; });
    return found == guards.end() ? nullptr : *found;
}

std::shared_ptr<Equip> Hero::readGuardEquip(int32_t index) const {
    return lookUp(guardEquips, index);
}

int32_t Hero::readGuardAmount() const {
    // Null entries are open places without a guard: three entries with one null count as 2.
    return static_cast<int32_t>(guards.size() - std::ranges::count(guards, nullptr));
}

void Hero::replaceLeaderSkill(const std::string& skillId, int32_t index) {
    if (!findIn(leaderSkillList, index)) return;
    // For another place than the active one only the id in the list changes, unless no leader
    // skill is active at all.
    if (!leaderSkill || index == currLeaderSkillIdx) {
        const auto design = SkillManager::instance().readPassiveSkillData(skillId);
        // Leaving here keeps both the list and the active skill as they were.
        if (!design) return Utility::warn(*this, "No leader skill " + skillId);
        leaderSkill.emplace(skillId, design->lvInit);
    }
    leaderSkillList[index] = skillId;
}

void Hero::activateLeaderSkill(int32_t index) {
    const auto* skillId = findIn(leaderSkillList, index);
    if (!skillId) return;
    // Choosing an open place without a skill is allowed: the index moves there and no leader skill
    // is active. An unknown skill, in contrast, changes neither.
    if (skillId->empty()) {
        leaderSkill.reset();
    } else {
        const auto design = SkillManager::instance().readPassiveSkillData(*skillId);
        if (!design) return Utility::warn(*this, "No leader skill " + *skillId);
        leaderSkill.emplace(*skillId, design->lvInit);
    }
    currLeaderSkillIdx = index;
}

std::vector<LeaderSkillUiData> Hero::readLeaderSkillUiData() const {
    constexpr std::size_t places = 3;
    std::vector<LeaderSkillUiData> views;
    if (leaderSkillList.empty()) return views;
    for (const std::string& skillId : leaderSkillList) {
        LeaderSkillUiData& view = views.emplace_back();
        view.isOpen = true;
        // The new view is already counted, so the third one, with a size of 3, compares as index
        // 2.
        view.isActivate = static_cast<int32_t>(views.size()) - 1 == currLeaderSkillIdx;
        if (const auto design = SkillManager::instance().readPassiveSkillData(skillId)) {
            view.name = design->name;
            view.description = design->readDescription(0);
            view.color = SkillManager::instance().readSkillColor(design->lvInit);
        }
    }
    // Fills up to three views with default ones; a longer list isn't cut. A hero without any
    // leader skill place has returned no views before this.
    views.resize(std::max(views.size(), places));
    return views;
}

std::optional<LeaderSkillUiData> Hero::readActiveLeaderSkillUiData() const {
    const std::string& skillId = lookUp(leaderSkillList, currLeaderSkillIdx);
    if (!SkillManager::instance().readPassiveSkillData(skillId)) return std::nullopt;
    // The views follow the order of the list, so the same index picks the active one.
    return readLeaderSkillUiData()[currLeaderSkillIdx];
}

}  // namespace talvek

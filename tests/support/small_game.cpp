/*
 * Sets up a game whose rules and player are known to the last number. The constructor first fixes
 * the language, the clock and the timer, then loads the managers from the JSON text and logs the
 * player in last, because the player's record names its entry in that data. Tests go on along the
 * same path: they load other design data, build cards and a player as server records, log in with
 * them and let time pass.
 */
#include "tests/support/small_game.h"

#include <nlohmann/json.hpp>

#include "talvek/artofwar/art_of_war_data.h"
#include "talvek/battle/instance_data.h"
#include "talvek/battlearray/battle_array_data.h"
#include "talvek/core/data/record_json.h"
#include "talvek/equip/equip_data.h"
#include "talvek/hero/hero_data.h"
#include "talvek/rank/rank_data.h"
#include "talvek/skill/skill_data.h"
#include "talvek/text/string_table.h"
#include "talvek/user/user_data.h"

namespace tests {
namespace {

using namespace talvek;

// In an object, "class" names the record to build and the other keys are its fields. Entries refer
// to one another by id and nothing here checks that, so an id has to be changed wherever it is
// used: wolf_03 names the strategy "wolf" and the cards owl_03 and wolf_04, and river names
// "glade", which is listed under wood. The experience lists hold one number fewer than lvMax: four
// for the player's 5, three for wolf_03's 4. In wolf_03's materials, bone stands twice, as 2 and
// 3, which makes 5 together.
constexpr const char* designData = R"json([
{ "class": "talvek.user.UserManager", "mapDesignData": { "player": {
    "id": "player", "lvMax": 5, "timePerEnergy": 250, "energyWhenLvUp": 20, "energyMax": 100,
    "expList": [100, 200, 300, 400], "commandingPtList": [40, 60], "maxHeroList": [10, 12, 14],
    "initEquipListCount": 20, "equipListPerTime": 5 } } },

{ "class": "talvek.hero.HeroManager",
  "mapQualityColor": { "1": 1, "3": 3, "4": 4, "5": 5 },
  "mapCommanding": { "3": 10, "4": 14, "5": 20 },
  "mapCommandingStengthen": { "1": 1, "2": 3 },
  "mapLevelUpExp": { "slow": { "expList": [100, 200, 300] } },
  "mapStrengthenStrategy": { "wolf": {
    "1": { "conditionLv": 3, "money": 10, "mapEffects": { "2": [0.1, 5] } },
    "2": { "conditionLv": 5, "mapEffects": { "1": [0.1, 20], "2": [0.15, 0.9], "14": [0, 5] } } } },
  "heroStrengthenData": { "beyond": { "strengthenLevelData": {
    "1": { "addPropertyValue": { "2": 7 } },
    "2": { "addPropertyValue": { "2": 9, "10": 0.1 }, "addSkillIndex": "howl",
           "consumeItem": [ { "type": 100, "amountMax": 500 } ] } } } },
  "heroStrengthenSkillData": { "wolf": { "howl": "loud_howl" } },
  "mapDesignData": {
    "wolf_01": { "id": "wolf_01", "name": "Cub", "qualityInit": 1, "lvMax": 3,
                 "mapIcon": { "0": "cub", "1": "cub_small" } },
    "wolf_03": { "id": "wolf_03", "name": "Wolf", "qualityInit": 3, "lvMax": 4, "strengthLvMax": 2,
                 "levelUpExpId": "slow", "mapIcon": { "0": "wolf", "1": "wolf_small" },
                 "hpInit": 1000, "hpPerLv": 10.5, "hpExtended": 50,
                 "physicalAttackInit": 100, "physicalAttackPerLv": 2.5,
                 "magicalAttackInit": 60, "magicalAttackPerLv": 1.2,
                 "physicalArmorInit": 40, "physicalArmorPerLv": 0.7,
                 "magicalArmorInit": 30, "magicalArmorPerLv": 0.4,
                 "dodgeRate": 0.05, "hitRate": 1, "criticalChance": 0.1, "criticalDamage": 0.5,
                 "spPowerInit": 2, "csProbability": 0.1, "combatSkillID": "bite", "specialSkillID": "howl",
                 "strengthenStrategyId": "wolf", "heroHighStrengthenId": "beyond",
                 "heroHighStrengthenSkillId": "wolf",
                 "combinedSkillList": [ { "combinedSkillId": "hunt", "heroConditions": ["owl"] } ],
                 "strengthenMaterials": { "1": [ { "materialId": "bone", "materialAmount": 2 },
                                                 { "materialId": "bone", "materialAmount": 3 },
                                                 { "materialType": 1, "materialId": "owl_03",
                                                   "herosStrengthenLv": 1 } ] },
                 "qualityUpData": { "newCardID": "wolf_04", "lvRequirement": 2, "strengthenLvRequirement": 1,
                                    "resList": [ { "materialId": "bone", "materialAmount": 2 },
                                                 { "materialId": "bone", "materialAmount": 3 },
                                                 { "materialType": 1, "materialId": "owl_03",
                                                   "herosStrengthenLv": 1 } ] } },
    "wolf_04": { "id": "wolf_04", "name": "Great Wolf", "qualityInit": 4, "lvMax": 6 },
    "owl_01": { "id": "owl_01", "name": "Owlet", "mapIcon": { "1": "owlet_small" } },
    "owl_03": { "id": "owl_03", "name": "Owl", "qualityInit": 3, "cardType": 4, "lvMax": 4,
                "hpInit": 500, "magicalAttackInit": 80, "hitRate": 1 },
    "owl_04": { "id": "owl_04", "name": "Great Owl", "qualityInit": 4, "lvMax": 6, "hpInit": 800 } } },

{ "class": "talvek.hero.HeroGuardManager",
  "guardExtraData": { "qualityCommanding": { "3": 2, "4": 3 }, "stengthenCommanding": { "1": 1 },
                      "equipSetting": { "guardQuality": 4 } },
  "attributeStrategys": {
    "together": { "attributeType": 19, "attributeTips": "Together",
                  "qualities": [ { "parameter": 3, "add": 0.02, "percent": 0.1 } ] },
    "strong": { "attributeType": 2, "attributeTips": "Attack",
                "qualities": [ { "parameter": 3, "add": 10 }, { "parameter": 4, "add": 20, "percent": 0.05 } ],
                "strengthens": [ { "parameter": 1, "add": 1 } ] } },
  "costStrategys": { "wolf": { "materials": { "1": { "index": 1, "materials": [ { "type": 4 } ] } } } },
  "mapDesignData": { "wolf": { "id": "wolf", "costStrategyId": "wolf", "qualities": [
    { "quality": 3, "guards": [
        { "dataId": "owl", "attributeStrategyId": "together" },
        { "dataId": "owl", "attributeStrategyId": "strong", "equipDataId": "collar",
          "equipAttribute": { "parameter": 4, "add": 6 } } ] },
    { "quality": 4, "guards": [ { "dataId": "owl", "attributeStrategyId": "strong" } ] } ] } } },

{ "class": "talvek.skill.SkillManager",
  "mapLvToColor": { "1": 2, "3": 3 },
  "mapCombinedSkill": { "hunt": { "id": "hunt", "name": "The Hunt" } },
  "mapPassiveSkill": { "calm": { "id": "calm", "name": "Calm", "lvInit": 3, "description": ["Soothes all."] } },
  "mapDesignData": { "bite": { "id": "bite", "name": "Bite", "lvMax": 5, "description": ["Bites.", "Bites twice."] },
                     "howl": { "id": "howl", "name": "Howl", "lvMax": 5 },
                     "loud_howl": { "id": "loud_howl", "name": "Loud Howl", "lvInit": 2, "lvMax": 5 } } },

{ "class": "talvek.equip.EquipManager",
  "mapQualityToStrenProps": { "3": { "1": 10, "2": 2 } },
  "mapDesignData": {
    "collar": { "id": "collar", "name": "Collar", "type": 1, "qualityInit": 3, "mapEffect": { "1": 100, "2": 20 },
                "upgradeEntrys": [ { "maxLimit": 4, "upAttribute": { "2": 5, "8": 0.01 } } ],
                "breakEquipData": { "exclusiveHeroAttribute": { "wolf": { "2": 3.7 } } } } } },

{ "class": "talvek.rank.RankManager", "options": { "resetTimeHour": 5 }, "mapDesignData": {
    "squire": { "id": "squire", "name": "Squire", "level": 1, "addHeroHp": 100, "addHeroCriticalChance": 0.1,
                "addUserCommanding": 5, "addUserEnergyMax": 20 } } },

{ "class": "talvek.battlearray.BattleArrayManager", "mapDesignData": {
    "plain": { "type": 0, "openAddProperty": { "1": 1 } },
    "tiger": { "type": 2, "openAddProperty": { "4": 10 } } } },

{ "class": "talvek.artofwar.ArtOfWarManager", "multiple": { "1": 1, "2": 2 },
  "redomProperty": { "box": { "id": "box", "randomProperty": { "dataList": [
    { "data": { "class": "talvek.artofwar.AddPropertyBasicValue", "id": "claws", "propertyID": "2",
                "basicValue": 30 } } ] } } },
  "mapDesignData": { "tactics": { "id": "tactics", "artOfWarName": "Tactics", "initLevel": 1,
    "addTeamInfo": { "redomBoxIDs": ["box"] },
    "levelInfo": { "1": { "maxExperience": 50, "addHeroInfo": { "heroMapEffect": { "2": { "5": 4.5 } } } },
                   "2": { "maxExperience": 120 } } } } },

{ "class": "talvek.item.ItemManager",
  "mapRecoveryItem": { "tea": { "id": "tea", "type": 8, "mapRecovery": { "103": 30 } },
                       "snack": { "id": "snack", "type": 8, "mapRecovery": { "103": 10 } } } },

{ "class": "talvek.battle.InstanceManager", "option": { "resetHour": 5 }, "mapDesignData": {
    "wood": { "id": "wood", "instanceList": [ { "id": "edge", "maxCount": 3 }, { "id": "glade" } ] },
    "river": { "id": "river", "conditionInstanceID": "glade", "instanceList": [ { "id": "ford" } ] },
    "hills": { "id": "hills", "conditionInstanceID": "ford", "instanceList": [ { "id": "pass" } ] } } },

{ "class": "talvek.monster.MonsterGroupManager", "mapReward": { "drops": { "dataList": [
    { "data": { "class": "talvek.monster.RewardData", "rewardID": "wolf_03", "type": 1, "level": 3 } },
    { "data": { "class": "talvek.monster.RewardData", "rewardID": "collar", "type": 3 } },
    { "data": { "class": "talvek.monster.RewardData", "rewardID": "bone", "type": 40 } },
    { "data": { "class": "talvek.monster.RewardData", "rewardID": "coins", "type": 100 } } ] } } },

{ "class": "talvek.handbook.HandBookManager", "mapDesignData": { "wolf_03": { "id": "wolf_03" } } },
{ "class": "talvek.guide.GuideManager", "mapOpenLevel": { "GUIDE_MALL": 2, "GUIDE_PVP": 3, "GUIDE_RANK": 9 } }
])json";

}  // namespace

// Managers are installed one by one in the order of the array. A test may call this again after
// the constructor has run, with managers of its own. Text that isn't valid JSON ends in the
// parser's exception.
void loadDesignData(const char* json) {
    // ordered_json keeps the keys as they were written, where plain json would sort them, so
    // "class" stays the first key of its object.
    for (const auto& manager : nlohmann::ordered_json::parse(json)) {
        // The cast finds the manager's side of a record that comes in a more general type. It
        // gives null for a class that isn't an ISingletonManager, so such a record has no place in
        // the array.
        const auto loaded = std::dynamic_pointer_cast<ISingletonManager>(recordFromJson(manager));
        loaded->setInstance(loaded);
    }
}

// The TestWorld base is built first and user is bound next, before the body runs. It is a
// reference to the one User instance, so what logIn fills below is what the tests see.
SmallGame::SmallGame() : user(User::instance()) {
    StringTable::setLanguage(StringTable::EN);
    auto& clock = world.get<stage::Clock>();
    // The zone comes before the time, so that the hour given below means the same moment on every
    // machine.
    clock.setTimeZone("UTC");
    // The design data gives hour 5 as resetTimeHour and resetHour. Noon is 7 hours after it and 17
    // before it comes again, so a test can let some hours pass without crossing it by chance.
    clock.setWallTime(clock.wallTime({.year = 2024, .month = 5, .day = 15, .hour = 12}));
    // Read back after the clock was set, so both times are the same moment. Placed any earlier,
    // this would hand over the time from before the change.
    Utility::setServerTime(clock.wallTime());
    GlobalTimer::instance().initialize(world.get<stage::Stage>());
    // Has to come before the login: the player's record has the dataId "player", which is a key in
    // the UserManager's mapDesignData.
    loadDesignData(designData);
    logIn(*player());
}

// Builds a loose record; nothing here adds it to the player. id names the single card and dataId
// its entry in the design data, such as "wolf_03", so two cards can share a dataId. Whether that
// entry exists isn't checked here.
std::shared_ptr<SHeroInfo> SmallGame::hero(std::string id, std::string dataId, int32_t level, int32_t stars) {
    auto info = std::make_shared<SHeroInfo>();
    info->id = std::move(id);
    info->dataId = std::move(dataId);
    info->lvCurr = level;
    info->strengthenLv = stars;
    // Both skills get level 1 whatever the card's level, even for a card like wolf_01, whose
    // design data names no skill.
    info->combatSkillLv = info->specialSkillLv = 1;
    return info;
}

// Makes a new record at each call, so a test can change what it got before passing it to logIn. It
// sets no cards; what isn't named here keeps the default of SUserInfo.
std::shared_ptr<SUserInfo> SmallGame::player() {
    auto info = std::make_shared<SUserInfo>();
    info->id = "someone";
    info->dataId = "player";
    info->nickname = "Someone";
    info->level = 1;
    info->money = 1000;
    info->cash = 100;
    info->energy = 50;
    // Equal to timePerEnergy in the design data, just as the energy of 50 is half of energyMax. A
    // test that loads other values there and counts on this has to set them here too.
    info->energyRecTime = 250;
    return info;
}

// The constructor has logged in once already, so a call from a test fills the same User a second
// time.
void SmallGame::logIn(const SUserInfo& info) {
    user.initByMsgData(info);
}

// The clock moves first, so that the frame sees the new time. However long the span, it is one
// step and one frame: what needs several frames to happen needs several calls.
void SmallGame::passTime(double milliseconds) {
    world.get<stage::Clock>().step(milliseconds);
    world.get<stage::Stage>().frame();
}

}  // namespace tests

/*
 * Finds files that a game folder lacks and names in its data that lead nowhere. Checker first
 * reads the managers, then tests the fixed files and the looks of skills and battles, then gathers
 * the names that exist into targets_, and last walks the records of the managers and of the
 * practice server's players, looking up what the tables below mark as a name. What it finds is
 * gathered as lines of text. The order matters: skills and targets come from the managers read,
 * and a lookup before the targets are gathered would report good names as missing.
 */
#include "make_data/check.h"

#include <fstream>
#include <iterator>
#include <set>

#include "make_data/walk.h"

#include "sandbox/player_templates.h"
#include "stage/world.h"
#include "talvek/activity/activity_data.h"
#include "talvek/artofwar/art_of_war_data.h"
#include "talvek/core/data/amf_reader.h"
#include "talvek/core/data/data_manager.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero_data.h"
#include "talvek/skill/skill_data.h"

namespace make_data {

using namespace talvek;
namespace fs = std::filesystem;

namespace {

// What is known by a number: nothing shows or grants any other.
struct Kinds {
    // Also the key of this kind's set in targets_, so a reference must spell its target exactly
    // like this.
    const char* name;
    // Both ends belong to the range, and each number between them counts as known.
    int first, last;
};
// A range is right only while the constants between its two ends follow each other without foreign
// values. The currencies are also looked up by name in checkReferences, for types that aren't in
// thingsByType.
constexpr Kinds numberedKinds[] = {
    {"currencies", Constant::CURRENCY_TYPE_MONEY, Constant::CURRENCY_TYPE_LOYALTY},
    {"attributes", Constant::PROP_HP, Constant::PROP_CS_PROBABILITY},
    {"formations", Constant::BATTLE_ARRAY_DEFAULT, Constant::BATTLE_ARRAY_DRAGON},
    {"draws", Constant::LOTTERY_CONSUME_TYPE_LOYALTY, Constant::LOTTERY_CONSUME_TYPE_CASH_WEI_QUNXIONG},
    {"kinds of event stages", InstanceInfo::NORMAL, InstanceInfo::RANDOM},
    {"the exchange shop's tabs", 0, 3},
    {"the marks of timed events", 0, 5},
};

// A member that names something, and where that must be found: in a map of a manager, as a line of heroes
// ("line"), as a stage of any campaign ("stage"), among the numbered kinds, or as a file of the game
// ("art_assets/…/%.svg"). For a map, it's the values that name something, or the keys where `names` says so.
enum class Names { values, keys, firstValue, secondValue };
// One line holds for records of the class and of classes derived from it. The target is a key of
// targets_, except where it has a '%': then it is a path in the game folder, with the name put in
// place of the '%'.
struct Reference {
    const char* recordClass;
    const char* member;
    const char* target;
    Names names = Names::values;
};

// A member may stand here more than once. A HeroData whose mapIcon holds "a" under key 0 and "b"
// under key 1 needs both art_assets/cards/hero/a.svg and art_assets/icons/hero/b.svg.
constexpr Reference references[] = {
    {"HeroData", "mapIcon", "art_assets/cards/hero/%.svg", Names::firstValue},
    {"HeroData", "mapIcon", "art_assets/icons/hero/%.svg", Names::secondValue},
    {"HeroData", "levelUpExpId", "HeroManager.mapLevelUpExp"},
    {"HeroData", "combatSkillID", "SkillManager.mapDesignData"},
    {"HeroData", "specialSkillID", "SkillManager.mapDesignData"},
    {"HeroData", "leaderSkillID", "SkillManager.mapPassiveSkill"},
    {"HeroData", "strengthenStrategyId", "HeroManager.mapStrengthenStrategy"},
    {"HeroData", "heroHighStrengthenId", "HeroManager.heroStrengthenData"},
    {"HeroData", "heroHighStrengthenSkillId", "HeroManager.heroStrengthenSkillData"},
    {"HeroManager", "heroStrengthenSkillData", "SkillManager.mapDesignData"},
    {"HeroStrengthenLevelData", "addPropertyValue", "attributes", Names::keys},
    {"HeroCombinedSkillData", "combinedSkillId", "SkillManager.mapCombinedSkill"},
    {"HeroCombinedSkillData", "heroConditions", "line"},
    {"HeroQualityUpData", "newCardID", "HeroManager.mapDesignData"},
    {"HeroGuardManager", "mapDesignData", "line", Names::keys},
    {"HeroGuardData", "costStrategyId", "HeroGuardManager.costStrategys"},
    {"HeroGuardDetailData", "dataId", "line"},
    {"HeroGuardDetailData", "attributeStrategyId", "HeroGuardManager.attributeStrategys"},
    {"HeroGuardDetailData", "equipDataId", "EquipManager.mapDesignData"},
    {"SkillData", "mapIcon", "art_assets/icons/skill/%.svg"},
    {"SkillData", "lvUpStrategyDataId", "SkillManager.mapLvUpStrategys"},
    {"SkillData", "soundId", "music/%.mp3"},
    {"CombinedSkillData", "soundId", "music/%.mp3"},
    {"SkillEffectData", "mapEffectRes", "art_assets/action/skill/%"},
    {"SkillManager", "mapLvUpStrategys", "ItemManager.mapSkillLvUpMaterial"},
    {"EquipData", "mapIcon", "art_assets/cards/weapon/%.svg", Names::firstValue},
    {"EquipData", "mapIcon", "art_assets/icons/weapon/%.svg", Names::secondValue},
    {"EquipData", "strenPriceStg", "EquipManager.mapStrenthenMoney"},
    {"EquipData", "mapEffect", "attributes", Names::keys},
    {"UpgradeEntry", "params", "ItemManager.mapEquipScroll"},
    {"UpgradeEntry", "upAttribute", "attributes", Names::keys},
    {"EquipBreakData", "itemID", "ItemManager.mapDesignData"},
    {"EquipBreakData", "newEquipID", "EquipManager.mapDesignData"},
    {"EquipBreakData", "exclusiveHeroAttribute", "line", Names::keys},
    {"ItemData", "mapIcon", "art_assets/cards/item/%.svg", Names::firstValue},
    {"ItemData", "mapIcon", "art_assets/icons/item/%.svg", Names::secondValue},
    {"ItemData", "quality", "HeroManager.mapQualityColor"},
    {"ItemEquipScrollData", "equipDataId", "EquipManager.mapDesignData"},
    {"ItemRecoveryData", "mapRecovery", "currencies", Names::keys},
    {"MaterialsGroupData", "groupId", "ItemManager.mapDesignData"},
    {"FragmentsManager", "heroCommonFragmentId", "FragmentsManager.mapDesignData"},
    {"FragmentsManager", "equipScrollCommonFragmentId", "FragmentsManager.mapEquipScrollFragments"},
    {"DecomposeManager", "mapDesignData", "HeroManager.mapDesignData", Names::keys},
    {"DecomposeManager", "mapEquipScrollData", "ItemManager.mapEquipScroll", Names::keys},
    {"MonsterGroupData", "id1", "HeroManager.mapDesignData"},
    {"MonsterGroupData", "id2", "HeroManager.mapDesignData"},
    {"MonsterGroupData", "id3", "HeroManager.mapDesignData"},
    {"MonsterGroupData", "id4", "HeroManager.mapDesignData"},
    {"MonsterGroupData", "id5", "HeroManager.mapDesignData"},
    {"MonsterGroupData", "id6", "HeroManager.mapDesignData"},
    {"InstanceGroupBaseData", "conditionInstanceID", "stage"},
    {"InstanceData", "conditionInstanceID", "stage"},
    {"InstanceData", "bossID", "HeroManager.mapDesignData"},
    {"InstanceData", "monsterGroups", "MonsterGroupManager.mapDesignData"},
    {"BossStageData", "monsterGroupId", "MonsterGroupManager.mapDesignData"},
    {"InstanceData", "levelResource", "art_assets/background/%.svg"},
    {"InstanceInfo", "instanceId", "stage"},
    {"InstanceInfo", "type", "kinds of event stages"},
    {"BattleArrayData", "type", "formations"},
    {"BattleArrayData", "openConsume", "currencies", Names::keys},
    {"BattleArrayData", "openAddProperty", "attributes", Names::keys},
    {"ExchangeData", "type", "the exchange shop's tabs"},
    {"GameEventData", "type", "the marks of timed events"},
    {"ArtOfWarData", "mapIcon", "art_assets/cards/aow/%.svg", Names::firstValue},
    {"ArtOfWarData", "mapIcon", "art_assets/icons/aow/%.svg", Names::secondValue},
    {"AddTeamPropertyData", "redomBoxIDs", "ArtOfWarManager.redomProperty"},
    {"ArtOfWarMakeData", "productionIds", "ArtOfWarManager.artOfWarProduction"},
    {"ArtOfWarManager", "exchangeArtOfWarBookMaterial", "ItemManager.mapDesignData"},
    {"ArtOfWarFuseData", "fuseNeedBookIds", "ArtOfWarManager.mapDesignData", Names::keys},
    {"HandBookManager", "mapDesignData", "HeroManager.mapDesignData", Names::keys},
    {"HandBookManager", "mapShuHandBook", "HeroManager.mapDesignData", Names::keys},
    {"HandBookManager", "mapWuHandBook", "HeroManager.mapDesignData", Names::keys},
    {"HandBookManager", "mapNoneHandBook", "HeroManager.mapDesignData", Names::keys},
    {"BonusInstanceData", "instanceID", "chapter"},
    {"UserLevelReference", "freeLibraryList", "RandomShopManager.mapDesignData"},
    {"UserLevelReference", "cashLibraryList", "RandomShopManager.mapDesignData"},
    {"RandomRule", "newUserLibraryList", "RandomShopManager.mapDesignData"},
    {"LotteryTypeData", "type", "draws"},
    {"LotteryTypeData", "normalLibraryID", "LotteryManager.randomLibraryMap"},
    {"LotteryTypeData", "purpleCardLibraryID", "LotteryManager.randomLibraryMap"},
    {"LotteryTypeData", "fixedLibraryIdList", "LotteryManager.fixedLibraryMap"},

    {"SHeroInfo", "dataId", "HeroManager.mapDesignData"},
    {"SHeroInfo", "leaderSkillDataId", "SkillManager.mapPassiveSkill"},
    {"SHeroInfo", "leaderSkillList", "SkillManager.mapPassiveSkill"},
    {"SEquipInfo", "dataId", "EquipManager.mapDesignData"},
    {"SInstanceGroupInfo", "dataId", "chapter"},
    {"SInstanceInfo", "dataId", "stage"},
    {"SUserArtOfWarBook", "dataId", "ArtOfWarManager.mapDesignData"},
    {"SUserInfo", "dataId", "UserManager.mapDesignData"},
    {"SUserInfo", "heroMaterials", "ItemManager.mapDesignData", Names::keys},
    {"SUserInfo", "items", "ItemManager.mapDesignData", Names::keys},
    {"SUserInfo", "skillMaterials", "ItemManager.mapSkillLvUpMaterial", Names::keys},
    {"SUserInfo", "equipScrollsMaterials", "ItemManager.mapEquipScroll", Names::keys},
    {"SUserInfo", "heroFragments", "FragmentsManager.mapDesignData", Names::keys},
    {"SUserInfo", "equipScrollFragments", "FragmentsManager.mapEquipScrollFragments", Names::keys},
    {"SUserInfo", "handBookHero", "HeroManager.mapDesignData"},
    {"SShopSlotInfo", "libraryId", "RandomShopManager.mapDesignData"},
};

// Where the thing of a reward, a cost or a good is found, by its type.
const std::map<int, const char*> thingsByType{
    {Constant::CARD_TYPE_HERO, "HeroManager.mapDesignData"},
    {Constant::CARD_TYPE_EQUIP, "EquipManager.mapDesignData"},
    {Constant::CARD_TYPE_ITEM, "ItemManager.mapDesignData"},
    {Constant::CARD_TYPE_EQUIP_SCROLL, "ItemManager.mapEquipScroll"},
    {Constant::CARD_TYPE_TREASURE_BOX, "ItemManager.mapTreasureBox"},
    {Constant::CARD_TYPE_SKILL_LVUP_MATERIAL, "ItemManager.mapSkillLvUpMaterial"},
    {Constant::CARD_TYPE_RECOVERY_ITEM, "ItemManager.mapRecoveryItem"},
    {Constant::CARD_TYPE_HERO_FRAGMENTS, "FragmentsManager.mapDesignData"},
    {Constant::CARD_TYPE_ARTOFWAR_BOOK, "ArtOfWarManager.mapDesignData"},
    {Constant::CARD_TYPE_ITEM_HERO_MATERIALS, "ItemManager.mapDesignData"},
    {Constant::CARD_TYPE_EQUIP_SCROLL_FRAGMENTS, "FragmentsManager.mapEquipScrollFragments"},
};
// First the class, then its member with the type and its member with the id. These can't be lines
// of the table above, because there the target is fixed, while here the type picks it for each
// record.
constexpr std::pair<const char*, std::pair<const char*, const char*>> typedThings[] = {
    {"RewardData", {"type", "rewardID"}},
    {"ShopData", {"type", "id"}},
    {"LotteryData", {"type", "rewardId"}},
    {"HeroQualityUpMaterials", {"materialType", "materialId"}},
    {"HeroStrengthenMaterials", {"materialType", "materialId"}},
};

// What the client reads before there is anybody to tell it of more, and what pages of help there are.
constexpr const char* files[] = {

    "versions/codeVersion",
    "versions/version",
    "clips/coverBg.clip",
    "clips/logo.clip",
    "clips/char.clip",
    "clips/copyright.clip",
    "misc/en/lastBIntro.clip",
    "misc/en/arenaIntro.clip",
    "misc/en/bossIntro.clip",
    "misc/en/manual.clip",
    "misc/en/leaderSkillIntro.clip",
    "misc/en/templeIntro.clip",
    "instance/en/default.clip",
    "swfs/announcement.clip",
    "swfs/minilogo.clip",
    "music/Logo.mp3",
    "music/bg.mp3",
    "music/scene_in.mp3",
    "music/button_click.mp3",
    "art_assets/cards/hero/pdefault.svg",
    "art_assets/icons/hero/hdefault.svg",
};

// All texts in a value, at whatever depth.
void collectTexts(const Value& value, std::vector<std::string>& texts) {
    // The value isn't sorted by kind first: this counts on list() and map() having no entries for
    // a value that is neither. Keys of maps are passed over, and so are numbers at any depth.
    if (const auto* text = value.as<std::string>()) texts.push_back(*text);
    for (const Value& entry : value.list()) collectTexts(entry, texts);
    for (const auto& [key, entry] : value.map()) collectTexts(entry, texts);
}

std::vector<std::string> namesIn(const Value& value, Names names) {
    std::vector<std::string> texts;
    // A number is taken before the way of naming is looked at. It becomes text, 3 turning into
    // "3", because the numbered kinds are kept as text in targets_ too.
    if (const auto* number = value.as<std::int32_t>()) {
        texts.push_back(std::to_string(*number));
    } else if (names == Names::keys) {
        for (const auto& [key, entry] : value.map()) texts.push_back(key);
    } else if (names == Names::values) {
        // A plain text, a list of texts and a map with texts as values all end up here, so the
        // table needs no separate word for each of them.
        collectTexts(value, texts);
    } else if (const auto found = value.map().find(names == Names::firstValue ? "0" : "1");
               found != value.map().end()) {
        collectTexts(found->second, texts);
    }
    return texts;
}

class Checker {
  public:
    explicit Checker(fs::path game) : game_(std::move(game)) {}

    // Meant for one call on each Checker: the lines found are moved out at the end, and the
    // managers and targets stay filled. Missing files come first in the result, then the
    // references of the managers, then those of the players.
    std::vector<std::string> check() {
        readManagers();
        for (const char* file : files) {
            if (!fs::exists(game_ / file)) problems_.push_back("there is no file " + std::string(file));
        }
        // The skills are looked through first, as the argument, because the folders of effects
        // they name are part of what a battle has to find.
        for (const std::string& file : missingBattleFiles(game_, checkSkillLooks()))
            problems_.push_back("there is no file " + file);
        collectTargets();
        for (const auto& [name, manager] : managers_) checkReferences(manager, name);
        // An account may have no user yet, and then there are no records to walk.
        for (const auto& account : sandbox::samplePlayers())
            if (account->user)
                checkReferences(account->user, "the practice server's player " + account->name);
        // A new player is built by other means than the sample accounts, so what he starts with is
        // followed separately.
        checkReferences(sandbox::newPlayer("New", 1), "the practice server's new player");
        return std::move(problems_);
    }

  private:
    void readManagers() {
        std::ifstream list(game_ / "data_bin/list.txt");
        if (!list) problems_.push_back("there is no file data_bin/list.txt");
        // Read in addition to the names in the list, and so looked for even when the list itself
        // is missing.
        std::vector<std::string> names{"ServerManager"};
        for (std::string name; std::getline(list, name);) names.push_back(name);
        for (const std::string& name : names) {
            std::ifstream file(game_ / "data_bin" / name, std::ios::binary);
            if (!file) {
                problems_.push_back("there is no file data_bin/" + name);
                continue;
            }
            // The stream is opened as binary and read by character iterators, which don't skip
            // white space, so the reader gets the bytes as they are on disk.
            const ByteArray bytes(std::istreambuf_iterator<char>(file), {});
            try {
                const auto manager = AmfReader(bytes).read().record<ISingletonManager>();
                // Thrown only to reach the catch below, so that a file with some other record in
                // it is reported in the same way as one that can't be read, and the loop goes on
                // to the next file.
                if (!manager) throw AmfError("it holds no manager");
                // The key is the name of the class found in the file, not the name of the file.
                // Targets such as "SkillManager.mapDesignData" depend on this. If two files hold
                // the same manager, the later one stays.
                managers_[std::string(manager->recordClass().name)] = manager;
            } catch (const AmfError& error) {
                problems_.push_back("data_bin/" + name + ": " + error.what());
            }
        }
        // Creates a record of each registered class just to learn whether it is a manager. This
        // catches managers that the list never mentions; one whose file failed above is named here
        // a second time.
        for (const RecordClass* recordClass : RecordClass::all()) {
            if (std::dynamic_pointer_cast<ISingletonManager>(recordClass->create()) &&
                !managers_.contains(std::string(recordClass->name)))
                problems_.push_back("there is no design data for " + std::string(recordClass->name));
        }
    }

    // A skill without an effect or a sound would be played unseen or unheard.
    EffectsInUse checkSkillLooks() {
        EffectsInUse effects;
        const auto found = managers_.find("SkillManager");
        // Without the skills there are no effects to pass on, but the battle check still runs for
        // the motions that no design data names.
        if (found == managers_.end()) return effects;
        // Puts the effect's folder into the given set, or reports the skill if the effect names
        // none. The sets drop repeats, so a folder used by many skills is checked once for each
        // frame rate.
        const auto note = [&](const std::string& id, const SkillEffectData& effect,
                              std::set<std::string>& used) {
            if (const std::string folder = effect.readEffectRes(3); !folder.empty())
                used.insert(folder);
            else
                problems_.push_back("the skill " + id + " has an effect that shows nothing");
        };
        // Generic because the two maps it is called for hold different classes of skills. Both
        // need a sound and a list of effects.
        const auto noteCast = [&](const auto& skills) {
            for (const auto& [id, skill] : skills) {
                if (skill->soundId.empty()) problems_.push_back("the skill " + id + " has no sound");
                for (const auto& effect : skill->effectList) note(id, *effect, effects.cast);
            }
        };
        // The cast fits because managers_ is keyed by the class of what was read. It would throw
        // for any other class.
        const auto& skills = dynamic_cast<const SkillManager&>(*found->second);
        noteCast(skills.mapDesignData);
        noteCast(skills.mapCombinedSkill);
        for (const auto& [id, skill] : skills.mapPassiveSkill) {
            for (const auto& effect : skill->effectList) {
                // For passive skills only stunning and silence are asked for a look, and they go
                // to the lasting effects, which need no motions for attack and hit. A passive
                // skill without a sound isn't reported.
                if (effect->effectType == SkillEffectData::EFFECT_STUNNING ||
                    effect->effectType == SkillEffectData::EFFECT_SILENCE)
                    note(id, *effect, effects.lasting);
            }
        }
        return effects;
    }

    void collectTargets() {
        // Currencies from 1 to 3, say, would become the texts "1", "2" and "3", the form in which
        // namesIn gives numbers.
        for (const Kinds& kinds : numberedKinds) {
            for (int kind = kinds.first; kind <= kinds.last; ++kind)
                targets_[kinds.name].insert(std::to_string(kind));
        }
        for (const auto& [name, manager] : managers_) {
            // Goes through the members by their descriptions, so a map added to a manager becomes
            // a possible target without a change here. The keys of SkillManager's mapDesignData
            // land in the set "SkillManager.mapDesignData". A member without keys gets no set.
            for (const MemberDescription* member : manager->recordClass().allMembers()) {
                const Value value = getValue(member->in(std::as_const(*manager)), *member->type);
                for (const auto& [key, entry] : value.map())
                    targets_[name + "." + std::string(member->name)].insert(key);
            }
            // Stages and chapters are known by the class of their record, however deep they lie in
            // a manager. They need sets of their own because references to them don't say which
            // campaign they belong to.
            forEachRecord(manager, name, [this](Record& record, const std::string&) {
                if (const auto* stage = dynamic_cast<const InstanceData*>(&record))
                    targets_["stage"].insert(stage->id);
                // A stage may be an InstanceData or a RandomInstance. Both go into the same set,
                // so a reference to a stage may name either.
                if (const auto* stage = dynamic_cast<const RandomInstance*>(&record))
                    targets_["stage"].insert(stage->id);
                if (const auto* chapter = dynamic_cast<const InstanceGroupBaseData*>(&record))
                    targets_["chapter"].insert(chapter->id);
            });
        }
        // Has to come after the loop above, which fills the set of heroes. A std::map keeps its
        // elements in place, so adding the set of lines doesn't disturb the loop over the heroes.
        for (const std::string& hero : targets_["HeroManager.mapDesignData"]) {
            // Only a hero whose id ends in "_01" founds a line. The others don't, so a name whose
            // line has no such first hero is reported.
            if (hero.ends_with("_01")) targets_["line"].insert(HeroManager::readHeroDataIdPrefix(hero));
        }
    }

    // Any other amount would make pages name a need below zero for the next level.
    void checkExperience(const SUserArtOfWarBook& book, const std::string& path) {
        const auto manager = std::dynamic_pointer_cast<ArtOfWarManager>(managers_["ArtOfWarManager"]);
        const auto design = manager ? manager->readArtOfWarData(book.dataId) : nullptr;
        // A book of an unknown id has no levels to compare with. The id itself is reported through
        // the table of references.
        if (!design) return;
        // If level 1, the initial one, ends at 100 experience and level 2 at 250, a book of level
        // 2 may have 100 to 249. At the initial level the lower bound is the book's initial
        // experience instead.
        const int least =
            book.level > design->initLevel ? design->expAtEndOf(book.level - 1) : design->initExperience;
        // The highest level has no end to stay below, so only one amount fits there: the one with
        // which the level is reached.
        const int most = book.level == design->getMaxLevel() ? least : design->expAtEndOf(book.level) - 1;
        if (book.experience < least || book.experience > most)
            problems_.push_back(path + ": at level " + std::to_string(book.level) + " a book has " +
                                std::to_string(least) + " to " + std::to_string(most) + " experience, not " +
                                std::to_string(book.experience));
    }

    // Walks the root and the records below it. The name given for the root begins each path, so a
    // line of the result tells in whose data the bad name stands.
    void checkReferences(const std::shared_ptr<Record>& root, const std::string& name) {
        forEachRecord(root, name, [this](Record& record, const std::string& path) {
            if (const auto* book = dynamic_cast<const SUserArtOfWarBook*>(&record))
                checkExperience(*book, path);
            // The search goes on after a match, since a record may fit several lines, through its
            // own class and through a base class.
            for (const Reference& reference : references) {
                if (!isOfClass(record, reference.recordClass)) continue;
                for (const std::string& text : namesIn(record.get(reference.member), reference.names))
                    require(reference.target, text, path + "." + reference.member);
            }
            for (const auto& [recordClass, members] : typedThings) {
                if (!isOfClass(record, recordClass)) continue;
                const int type = record.get(members.first).integer();
                // Types with a place of their own are looked up there by id. Any other type has to
                // be a currency, and then the id isn't looked at, since the type alone says what
                // is given.
                if (const auto target = thingsByType.find(type); target != thingsByType.end())
                    require(target->second, record.get(members.second).text(), path);
                else if (!targets_["currencies"].contains(std::to_string(type)))
                    problems_.push_back(path + ": nobody can own a thing of type " + std::to_string(type));
            }
        });
    }

    // Climbs from the record's own class to its bases, so a line for InstanceGroupBaseData also
    // covers the classes derived from it. It compares names because the tables hold names and not
    // types.
    static bool isOfClass(const Record& record, std::string_view name) {
        for (const RecordClass* each = &record.recordClass(); each; each = each->base())
            if (each->name == name) return true;
        return false;
    }

    void require(const std::string& target, const std::string& name, const std::string& path) {
        // An empty name stands for no reference at all, as in the condition of a first stage, and
        // is no problem.
        if (name.empty()) return;
        const auto place = target.find('%');
        // For a file the name replaces the '%': "music/%.mp3" and "bow" ask for music/bow.mp3 in
        // the game folder. For a set, a target that was never gathered counts as empty, so a
        // misspelt target in the table shows up as missing names.
        const bool isThere = place == std::string::npos
                                 ? targets_[target].contains(name)
                                 : fs::exists(game_ / std::string(target).replace(place, 1, name));
        if (!isThere) problems_.push_back(path + ": there is no \"" + name + "\" in " + target);
    }

    const fs::path game_;
    // By the name of their class, which is also the first half of the names of their targets.
    std::map<std::string, std::shared_ptr<ISingletonManager>> managers_;
    // What may be named, by target: "Manager.member" for the keys of a map, and a plain word or
    // phrase for lines, stages, chapters and numbered kinds.
    std::map<std::string, std::set<std::string>> targets_;
    std::vector<std::string> problems_;
};

}  // namespace

std::vector<std::string> check(const fs::path& game) {
    // Nothing below mentions the world, but it needs its name: as a mere temporary it would be
    // gone before the checker starts.
    const stage::World world({game, game});
    return Checker(game).check();
}

}  // namespace make_data

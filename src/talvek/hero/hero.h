#pragma once

#include <optional>

#include "talvek/artofwar/user_art_of_war_book.h"
#include "talvek/hero/hero_data.h"
#include "talvek/skill/skill_data.h"

namespace talvek {

class Equip;
class EquipGroup;
class HeroAttributes;
struct CardPropInfoData;
struct CombinedSkillUiData;
struct HeroBodyguardUiData;
struct HeroDevelopUiData;
struct HeroUiData;
struct LeaderSkillUiData;
struct SHeroInfo;

// A hero card: the player's own, a bodyguard of one, or somebody else's that the client shows. The server
// says which card it is and how far it has come; its attributes follow from that and from the design data.
// Whoever changes a level, a skill, a guard or the design id calls `rebuildAttribute`.
class Hero : public DynamicData {
  public:
    std::shared_ptr<const HeroData> readDesignData() const {
        return HeroManager::instance().readHeroData(dataId);
    }
    int32_t quality() const;  // of its design; 0 for a card without design data
    // Members that the server leaves out keep what the card had.
    void initByMsgData(const SHeroInfo& info);

    // Works out every attribute. False, and nothing changed, for a card without design data.
    bool rebuildAttribute();

    // Bodyguards. Each has a place; a place may be open and empty.
    std::shared_ptr<Hero> readGuard(int32_t index) const;
    std::shared_ptr<Hero> readGuardById(std::string_view heroId) const;
    std::shared_ptr<Equip> readGuardEquip(int32_t index) const;
    int32_t readGuardAmount() const;

    // Leader skills, after the server has agreed.
    void replaceLeaderSkill(const std::string& skillId, int32_t index);
    void activateLeaderSkill(int32_t index);
    std::vector<LeaderSkillUiData> readLeaderSkillUiData() const;
    std::optional<LeaderSkillUiData> readActiveLeaderSkillUiData() const;

    int32_t getFightingNumber() const;

    // Whether the player could develop the card now, money aside.
    bool canStrengthen() const;
    bool canHighStrengthen() const;
    bool canQualityUp() const;
    bool canOpenHighStrengthenBut() const;  // the last star is reached, and there is more
    bool checkStrengthenMaterials() const;
    bool checkQualityUpMaterials() const;
    bool checkHighStrengthenMaterials() const;
    // How many steps the card and its bodyguards offer.
    int32_t readStrengthenAmount() const;
    int32_t readQualityUpAmount() const;

    // In whose lineup a card is shown. For a card of the player's own lineup the player's holds instead.
    struct Context {
        int32_t rank = -1;
        int32_t slot = -1;
        LineupBooks books;
        std::vector<std::shared_ptr<EquipGroup>> equips;
    };
    HeroUiData readHeroUiData(Context context) const;
    HeroUiData readHeroUiData() const;
    HeroUiData readTacticalHeroUiData(Context context) const;  // without any bonus
    HeroDevelopUiData readHeroDevelopUiData() const;
    HeroDevelopUiData readHeroQualityUpUiData() const;
    HeroDevelopUiData readHeroStrengthenUiData() const;
    CardPropInfoData readHeroCardInfoUiData() const;
    ShareCardData readShareCardData() const;
    enum class ShowActivation : bool { no, yes };
    std::vector<CombinedSkillUiData> readCombinedSkillUiData(ShowActivation show = ShowActivation::yes) const;

    int32_t lvCurr = 0;
    int32_t expCurr = 0;  // within the level
    int32_t strengthenLv = 0;
    int32_t highStrengthenLv = 0;
    int32_t type = 0;

    // Attributes. Rates are fractions.
    double hpCurr = 0;
    double hpMax = 0;
    int32_t spPower = 0;
    int32_t physicalAttack = 0;
    int32_t magicalAttack = 0;
    int32_t physicalArmor = 0;
    int32_t magicalArmor = 0;
    double physicalImmunityRate = 0;
    double magicalImmunityRate = 0;
    double dodgeRate = 0;
    double hitRate = 0;
    double criticalChance = 0;
    double antiCriticalRate = 0;
    double criticalDamage = 0;
    double antiCriticalDamage = 0;
    int32_t spPowerMax = 0;
    int32_t spPowerInit = 0;
    double csProbability = 0;
    int32_t commanding = 0;  // points that it takes in a lineup

    std::optional<Skill> combatSkill;
    std::optional<Skill> specialSkill;
    std::optional<Skill> leaderSkill;          // the active one
    std::vector<std::string> leaderSkillList;  // by place; an empty text for an open place without a skill
    int32_t currLeaderSkillIdx = 0;

    std::vector<std::shared_ptr<Hero>> guards;  // null for an open place without a guard
    std::vector<std::shared_ptr<Equip>> guardEquips;
    double guardAddCsProbability = 0;

  private:
    friend class HeroAttributes;

    // False for a property that a hero doesn't have.
    bool modifyAttribute(int32_t property, double percent, double add);
    void grow(const HeroData& design);
    void addStrengthening(const HeroData& design);
    void addHighStrengthening(const HeroData& design);
    void addGuards(const HeroData& design);
    void fillUiData(HeroUiData& data, const HeroData& design) const;
    Context findContext(Context context) const;
    std::vector<int32_t> readBattleArrays() const;  // the formations that it stands in
    std::optional<std::vector<std::shared_ptr<HeroBodyguardUiData>>> getBodyguardList(
        const HeroData& design) const;
};

}  // namespace talvek

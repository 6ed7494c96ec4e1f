/*
 * Checks the arithmetic behind a hero against a small set of design data, without playing through
 * a screen. HeroTest builds single heroes from messages, and their attributes must be right as
 * soon as the message is read. LineupTest logs in a player, after which the heroes also gain from
 * equipment, books and partners found through the shared user. The bare wolf of the first table
 * turns up again as the base of later sums.
 */
#include "talvek/hero/hero.h"

#include <gmock/gmock.h>

#include "talvek/game/constant.h"
#include "talvek/ui/info/hero_bodyguard_ui_data.h"
#include "tests/support/small_game.h"

namespace talvek {
namespace {

using testing::ElementsAre;
using testing::Field;
using testing::Pointee;

struct HeroTest : testing::Test, tests::SmallGame {
    static std::shared_ptr<Hero> card(const SHeroInfo& info) {
        auto made = std::make_shared<Hero>();
        made->initByMsgData(info);
        return made;
    }
};

// Worked out by hand. The second star's attack, for instance: 100 + 7 for three levels of 2.5, then
// 107 × 1.15 + 0.9 = 123.95, cut.
TEST_F(HeroTest, AttributesAndPowerFollowFromLevelStarsAndWhatLiesBeyond) {
    // Each row changes one input of the row before, so a failure points at the step that went
    // wrong. Levels count from 1: level 4 brings three steps and 31.5 hit points, 10.5 for each.
    // Hit points keep their fraction, while the attack is cut to a whole number.
    const struct {
        int32_t level, stars, beyond;
        double hp;
        int32_t attack, magic, armor, magicArmor, commanding, power;
    } heroes[] = {
        {1, 0, 0, 1050, 100, 60, 40, 30, 10, 964},      //
        {4, 0, 0, 1081.5, 107, 63, 42, 31, 10, 989},    //
        {4, 1, 0, 1081.5, 122, 63, 42, 31, 11, 1014},   //
        {4, 2, 0, 1209.65, 123, 63, 42, 31, 13, 1046},  //
        {4, 2, 1, 1209.65, 130, 63, 42, 31, 13, 1057},  //
        {4, 2, 2, 1209.65, 132, 63, 42, 31, 13, 1281},  // with more critical hits, and a skill of level 2
    };
    for (const auto& expected : heroes) {
        SCOPED_TRACE(testing::Message()
                     << expected.level << ", " << expected.stars << ", " << expected.beyond);
        const auto info = hero("wolf", "wolf_03", expected.level, expected.stars);
        info->highStrengthenLv = expected.beyond;
        const auto wolf = card(*info);
        EXPECT_NEAR(wolf->hpMax, expected.hp, 1e-9);
        EXPECT_EQ(wolf->hpCurr, wolf->hpMax);
        EXPECT_EQ(wolf->physicalAttack, expected.attack);
        EXPECT_EQ(wolf->magicalAttack, expected.magic);
        EXPECT_EQ(wolf->physicalArmor, expected.armor);
        EXPECT_EQ(wolf->magicalArmor, expected.magicArmor);
        EXPECT_EQ(wolf->commanding, expected.commanding);
        EXPECT_EQ(wolf->getFightingNumber(), expected.power);
    }
}

TEST_F(HeroTest, GuardsAndTheirEquipmentStrengthenTheirMaster) {
    const auto info = hero("master", "wolf_03");
    info->guards = {hero("a", "owl_03", 1, 1), hero("b", "owl_03", 1, 1), hero("c", "owl_04")};
    auto collar = std::make_shared<SEquipInfo>();
    collar->dataId = "collar";
    // The null entry must be passed over without stopping the collar behind it from counting.
    info->guardEquips = {nullptr, collar};
    const auto master = card(*info);
    EXPECT_DOUBLE_EQ(master->csProbability, 0.13);
    EXPECT_DOUBLE_EQ(master->guardAddCsProbability, 0.02);
    EXPECT_EQ(master->physicalAttack, 111);  // 10 for the guard's quality, 1 for its star
    EXPECT_EQ(master->physicalArmor, 46);
    // The third has no place here, and takes its points anyway.
    EXPECT_EQ(master->commanding, 10 + 3 + 3 + 3);
    EXPECT_EQ(master->readGuardAmount(), 3);

    // A later answer without guards doesn't take them away.
    master->initByMsgData(*hero("master", "wolf_03"));
    EXPECT_EQ(master->readGuardAmount(), 3);
}

TEST_F(HeroTest, PlacesForGuardsAreShownUpToTheNextToOpen) {
    using Data = HeroBodyguardUiData;
    const auto statuses = [](const Hero& hero) {
        std::vector<int32_t> all;
        const auto places = hero.readHeroUiData().bodyguardData;
        for (const auto& place : *places) all.push_back(place->status);
        return all;
    };
    const auto master = card(*hero("master", "wolf_03", 3));
    EXPECT_THAT(statuses(*master), ElementsAre(Data::BODYGUARD_NOT_OPEN));
    EXPECT_EQ(master->readHeroUiData().bodyguardData->front()->openLevel, 4);

    // Setting the level is enough, since the places are worked out when they are read. At level 4
    // the first is open though no guard was added, and the list ends with the one that can be
    // opened next.
    master->lvCurr = 4;
    EXPECT_THAT(statuses(*master), ElementsAre(Data::BODYGUARD_NOT_EQUIPPED, Data::BODYGUARD_CAN_OPEN));

    // Two entries mean two opened places, the null one without a guard. The list therefore goes on
    // to a third, which is still closed.
    master->guards = {card(*hero("a", "owl_03")), nullptr};
    EXPECT_THAT(statuses(*master), ElementsAre(Data::BODYGUARD_EQUIPPED, Data::BODYGUARD_NOT_EQUIPPED,
                                               Data::BODYGUARD_NOT_OPEN));
    EXPECT_EQ(master->readHeroUiData().bodyguardData->front()->addPropValue, " +2% +10%");
    // A card that can't have guards leaves the list unset, which is not the same as an empty list.
    EXPECT_FALSE(card(*hero("owl", "owl_03"))->readHeroUiData().bodyguardData);
}

struct LineupTest : HeroTest {
    // The heroes are in the user once logIn() has read them, so the two pointers can be taken only
    // after it.
    LineupTest() {
        logIn(*richPlayer());
        wolf = user.readHero("wolf");
        owl = user.readHero("owl");
    }

    // The ids nobody and lost belong to no hero and no piece of equipment here, and one formation
    // is null; the totals have to come out right in spite of them. The collar stands in the second
    // row of equipSlots, which goes with the wolf in slot 1.
    static std::shared_ptr<SUserInfo> richPlayer() {
        const auto info = player();
        info->rank = 1;
        info->allheros = {hero("wolf", "wolf_03"), hero("owl", "owl_03")};
        info->heroSlots = {"", "wolf", "owl", "nobody", ""};
        auto collar = std::make_shared<SEquipInfo>();
        collar->id = "collar1";
        collar->dataId = "collar";
        collar->quality = collar->strengthenLv = 3;
        collar->upgradeLv = 2;
        info->equips["collar1"] = collar;
        info->equipSlots = {{}, {"collar1", "", "lost"}};
        for (const char* id : {"book1", "book2"}) {
            auto book = std::make_shared<SUserArtOfWarBook>();
            book->id = id;
            book->dataId = "tactics";
            book->level = 1;
            book->teamProperties = {{"box", "claws"}};
            info->userArtOfWarBooks[id] = book;
        }
        info->equippedBooks = {"", "book1", "book2"};
        auto formation = std::make_shared<SBattleArrayInfo>();
        formation->heroSlots = {"", "wolf", "owl"};
        // The null one keeps its number, so the wolf stands in formations 0 and 2.
        info->battleArrayData = {formation, nullptr, formation};
        return info;
    }
    std::shared_ptr<Hero> wolf, owl;
};

// The wolf's attack: 100, 36 from the collar, 3.7 more from it for wolves (139.7, cut), and 60 from the two
// books that share a property.
TEST_F(LineupTest, EverythingThatAPlayerHasStrengthensTheLineup) {
    const CardPropInfoData sheet = wolf->readHeroCardInfoUiData();
    EXPECT_EQ(sheet.propHp, 1050 + 130 + 100);
    EXPECT_EQ(sheet.propAttackPhysical, 199);
    EXPECT_EQ(sheet.propAttackMagical, 60);
    EXPECT_EQ(sheet.propArmorPhysical, 40 + 10);
    EXPECT_EQ(sheet.propArmorMagical, 34);
    EXPECT_DOUBLE_EQ(sheet.propCriticalRate, 0.2);
    EXPECT_DOUBLE_EQ(sheet.propDodgeRate, 0.07);
    EXPECT_EQ(sheet.propCriticalDamage, 1.5);
    EXPECT_EQ(sheet.propSpPowerOnHit, -1);
    EXPECT_EQ(sheet.propFightingNumber, 1245);
    EXPECT_EQ(owl->getFightingNumber(), 260);
    // 1245 for the wolf and 260 for the owl; the unknown hero in the slots adds nothing.
    EXPECT_EQ(user.readFightingNumber(), 1505);
    EXPECT_EQ(user.getInSlotCommanding(), 20);
    EXPECT_EQ(user.commanding(), 45);

    // Without the slots the wolf is back at 964, the value of a bare wolf of level 1. The bonuses
    // are thus applied when a number is read and leave nothing behind in the hero.
    user.heroSlots = {};
    EXPECT_EQ(wolf->getFightingNumber(), 964);
}

TEST_F(LineupTest, ScreensShowTheEquipmentsPartBesideTheRest) {
    // These values leave the equipment out and show it separately. Together they make the totals
    // of the card sheet: 1150 + 130 = 1280 hit points and 160 + 39 = 199 attack.
    const HeroUiData data = wolf->readHeroUiData();
    EXPECT_EQ(data.heroInSlot, 1);
    EXPECT_EQ(data.hpMax, 1150);
    EXPECT_EQ(data.equipAddHp, 130);
    EXPECT_EQ(data.physicalAttack, 160);
    EXPECT_EQ(data.equipAddAttack, 39);
    EXPECT_EQ(data.nextLevelExp, 100);
    EXPECT_EQ(data.combatSkill->description, "Bites.");
    EXPECT_THAT(data.battleArray, ElementsAre(0, 2));
    EXPECT_TRUE(data.artOfWar->teamIsSameAndSlot2);
    EXPECT_EQ(data.artOfWar->slotHeroteamIsSameNum, 2);
}

TEST_F(LineupTest, AHeroAtTheSideNeedsAPartnerInTheCentre) {
    EXPECT_TRUE(wolf->readCombinedSkillUiData().at(0).isActivation);
    // The wolf stays in slot 1 while the owl moves from slot 2 to slot 0, which breaks the pair.
    // After the next swap the wolf itself holds slot 2, and the owl may stay in slot 0. In these
    // three lineups the skill works when one of the two holds slot 2.
    std::swap(user.heroSlots[0], user.heroSlots[2]);
    EXPECT_FALSE(wolf->readCombinedSkillUiData().at(0).isActivation);
    std::swap(user.heroSlots[1], user.heroSlots[2]);
    EXPECT_TRUE(wolf->readCombinedSkillUiData().at(0).isActivation);
}

// A star asks for cards with just so many stars and adds up what it takes from the bag; the next quality
// takes cards with more as well, and looks at each line by itself.
TEST_F(HeroTest, MaterialsAreCountedByEachRulesOwnMeasure) {
    // Five bones pay for the star and three don't, but three are enough for the next quality and
    // two aren't. The owl needs exactly one star for the first and at least one for the second. An
    // owl in the lineup can't be used for either.
    const struct {
        int32_t bones, owlStars;
        bool inLineup, canStrengthen, canQualityUp;
    } cases[] = {
        {5, 1, false, true, true},   {3, 1, false, false, true}, {5, 2, false, false, true},
        {5, 0, false, false, false}, {5, 1, true, false, false}, {2, 1, false, false, false},
    };
    for (const auto& expected : cases) {
        SCOPED_TRACE(testing::Message() << expected.bones << " bones, " << expected.owlStars << " stars");
        const auto info = player();
        info->allheros = {hero("wolf", "wolf_03", 4), hero("star", "wolf_03", 4, 1),
                          hero("owl", "owl_03", 1, expected.owlStars)};
        info->heroMaterials["bone"] = expected.bones;
        if (expected.inLineup) info->heroSlots = {"owl"};
        logIn(*info);
        EXPECT_EQ(user.readHero("wolf")->canStrengthen(), expected.canStrengthen);
        EXPECT_EQ(user.readHero("star")->canQualityUp(), expected.canQualityUp);
    }
}

TEST_F(HeroTest, LeaderSkillsHaveThreePlaces) {
    const auto info = hero("wolf", "wolf_03");
    info->leaderSkillList = {"calm", ""};
    // Index 1 is the second place, which is open and active although no skill has been learned
    // there. The third is listed to fill up the three, but closed.
    info->currLeaderSkillIdx = 1;
    const auto wolf = card(*info);
    const auto places = wolf->readLeaderSkillUiData();
    ASSERT_EQ(places.size(), 3);
    EXPECT_EQ(places[0].name, "Calm");
    EXPECT_EQ(places[0].color, 3);
    EXPECT_TRUE(places[1].isOpen && places[1].isActivate && places[1].name.empty());
    EXPECT_FALSE(places[2].isOpen);

    wolf->activateLeaderSkill(0);
    EXPECT_EQ(wolf->leaderSkill->level, 3);
    wolf->activateLeaderSkill(2);  // there is no such place
    EXPECT_EQ(wolf->currLeaderSkillIdx, 0);
}

TEST(HeroManagerTest, TextsOfBonusesAndIds) {
    // Properties 9, 10 and 19 are shown in percent, property 2 as it is. At most three decimals
    // remain, so 1234.5678 becomes 1234.568, and trailing zeros vanish. Rounding matters for 0.07
    // too: times 100 it comes out slightly above 7 as a double.
    const struct {
        int32_t property;
        double value;
        const char* text;
    } bonuses[] = {{10, 0.125, "12.5%"},       {19, 0.1, "10%"}, {10, -0.05, "-5%"},
                   {2, 1234.5678, "1234.568"}, {2, 10, "10"},    {9, 0.07, "7%"}};
    for (const auto& bonus : bonuses) {
        EXPECT_EQ(HeroManager::dealAttributeString(bonus.property, bonus.value), bonus.text);
    }
    EXPECT_EQ(HeroManager::buildHeroDataId("abc", 5), "abc_05");
    EXPECT_EQ(HeroManager::buildHeroDataId("abc", 12), "abc_12");
    EXPECT_EQ(HeroManager::readHeroDataIdPrefix("abc_05"), "abc");
    EXPECT_EQ(HeroManager::readHeroDataIdPrefix("abc"), "abc");
}

}  // namespace
}  // namespace talvek

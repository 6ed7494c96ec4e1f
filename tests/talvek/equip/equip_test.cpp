/*
 * Checks the values worked out for equipment: its effects after strengthening and tempering, the
 * tempering row that holds for a level, and what the equipment screen is told. The tests build or
 * change their own objects; only the last logs a player in, because the screen's data draws on
 * that player's heroes, slots and formations.
 */
#include "talvek/equip/equip.h"

#include <gmock/gmock.h>

#include "talvek/ui/equip/equip_ui_data.h"
#include "tests/support/small_game.h"

namespace talvek {
namespace {

struct EquipTest : testing::Test, tests::SmallGame {};

TEST_F(EquipTest, EffectsGrowWithStrengtheningAndTempering) {
    const auto collar = EquipManager::instance().createNewEquip("collar", "one");
    EXPECT_EQ(collar->mapEffect, collar->getDesignData()->mapEffect);
    collar->strengthenLv = 3;
    collar->upgradeLv = 2;
    collar->calculateEffects();
    // The second call must change nothing: effects start from the design data each time, not from
    // the last result.
    collar->calculateEffects();
    EXPECT_EQ(collar->mapEffect, (PropertyValues{{"1", 130}, {"2", 36}, {"8", 0.02}}));
    EXPECT_FALSE(EquipManager::instance().createNewEquip("crown", "two"));
}

TEST_F(EquipTest, TemperingRowsFollowEachOther) {
    EquipData design;
    for (const int32_t limit : {4, 2, 9}) {
        design.upgradeEntrys.push_back(std::make_shared<UpgradeEntry>());
        design.upgradeEntrys.back()->maxLimit = limit;
    }
    // The first row whose maxLimit reaches the level is taken, limit included: 4 still gets the
    // first row, while 5 passes over 4 and 2 and gets 9.
    const std::pair<int32_t, int32_t> rows[] = {{0, 4}, {4, 4}, {5, 9}, {9, 9}};
    for (const auto& [level, limit] : rows)
        EXPECT_EQ(design.readUpgradeEntry(level)->maxLimit, limit) << level;
    EXPECT_FALSE(design.readUpgradeEntry(10));
    EXPECT_EQ(design.readUpdradeMax(), 9);
    EXPECT_EQ(EquipData().readUpdradeMax(), 0);
}

TEST_F(EquipTest, ScreensLearnWhoWearsItAndInWhichFormations) {
    const auto info = player();
    info->level = 7;
    info->allheros = {hero("wolf", "wolf_03")};
    info->heroSlots = {"", "wolf"};
    auto collar = std::make_shared<SEquipInfo>();
    collar->id = "one";
    collar->dataId = "collar";
    collar->strengthenLv = 10;  // as high as this player's level allows
    info->equips["one"] = collar;
    // The collar lies in entry 1, the index that the wolf has in heroSlots, and this leads to the
    // wearer's name.
    info->equipSlots = {{}, {"one", "", ""}};
    auto formation = std::make_shared<SBattleArrayInfo>();
    formation->equipSlots = {{}, {"one", "", ""}};
    // The null formation has to be passed over without shifting the index of the next, which is
    // reported as 1.
    info->battleArrayData = {nullptr, formation};
    logIn(*info);
    const EquipUiData data = user.readEquip("one")->readEquipUiData();
    EXPECT_EQ(data.equipInSlot, 1);
    EXPECT_EQ(data.equipInSlotHeroName, "Wolf");
    EXPECT_THAT(data.battleArray, testing::ElementsAre(1));
    EXPECT_FALSE(data.isCanStrength);
}

}  // namespace
}  // namespace talvek

/*
 * Checks what the player is offered when energy or room in a bag runs out. Small design tables are
 * loaded and the user is put right at a limit; each question to ConfirmModule then returns whether
 * there is a shortage, and the dialog's text and buttons show the ways out.
 */
#include "talvek/confirm/confirm_module.h"
#include "talvek/hero/hero.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/user.h"
#include "talvek/user/user_data.h"
#include "tests/support/shell_world.h"
#include "tests/support/small_game.h"

namespace talvek {
namespace {

constexpr const char* designData = R"json([
{ "class": "talvek.user.UserManager", "mapDesignData": { "player": { "id": "player",
    "energyBuyEveryDayTimes": 3, "energyBuyCostList": [10, 20, 50], "maxHeroList": [1, 2], "heroListPerTime": 5,
    "initEquipListCount": 1, "equipListPerTime": 0, "equipListCost": 70, "equipListMaxBuyTimes": 2 } } },
{ "class": "talvek.item.ItemManager", "mapRecoveryItem": {
    "tea": { "id": "tea", "name": "Tea", "type": 8, "mapRecovery": { "103": 30 } } } }
])json";

struct ShortagesTest : testing::Test {
    tests::ShellWorld home;
    ConfirmModule& confirm = ConfirmModule::instance();
    User& user = User::instance();

    ShortagesTest() {
        tests::loadDesignData(designData);
        // The same id as in the table above, which is how the user comes by these limits.
        user.dataId = "player";
        user.level = 9;
    }
    // Steps first, so a dialog just asked for has arrived, or one just answered has gone. Empty
    // when there is none.
    std::string dialog() {
        home.driver.step(400);
        return home.driver.sees("PanelCommonConfirm") ? home.driver.text("PanelCommonConfirm") : "";
    }
};

TEST_F(ShortagesTest, EnergyComesFromAnItemOrIsBought) {
    user.setEnergy(4);
    // Having exactly what is needed is enough.
    EXPECT_FALSE(confirm.energyNotEnough(4));
    EXPECT_EQ(dialog(), "");

    struct Case {
        int bought;
        const char *left, *cost;
    };
    // Three purchases a day at 10, 20 and 50: after two, one is left at 50; after three, none is
    // left and no price is shown.
    for (const auto& [bought, left, cost] :
         {Case{2, "quota: 1", "\n50\n"}, Case{3, "quota: 0", "cost you\nConfirm"}}) {
        user.storeData.buyEnergyTimes = bought;
        EXPECT_TRUE(confirm.energyNotEnough(5));
        EXPECT_THAT(dialog(), testing::AllOf(testing::HasSubstr(left), testing::HasSubstr(cost)));
    }
    // An item that restores energy is offered once the user has one.
    user.usableItems.addMaterial("tea", 1);
    EXPECT_TRUE(confirm.energyNotEnough(5));
    EXPECT_THAT(dialog(), testing::HasSubstr("Tea"));
}

TEST_F(ShortagesTest, AFullBagOffersItsWaysOut) {
    EXPECT_FALSE(confirm.heroBagFull(UiConstant::PANEL_LOTTERY));
    EXPECT_FALSE(confirm.equipBagFull(UiConstant::PANEL_LOTTERY));
    EXPECT_EQ(dialog(), "");
    // Looking up a missing key creates the entry, and one piece fills a bag of size 1.
    user.equips["sword"];
    EXPECT_TRUE(confirm.equipBagFull(UiConstant::PANEL_LOTTERY));
    EXPECT_THAT(dialog(), testing::HasSubstr("Equipment quantity"));
    EXPECT_EQ(home.driver.text("ButtonPrice.amount"), "70");
    // Both purchases are used up. Each adds 0 places, so the bag is still full.
    user.storeData.buyEquipBagTimes = 2;
    EXPECT_TRUE(confirm.equipBagFull(UiConstant::PANEL_LOTTERY));
    dialog();
    EXPECT_TRUE(home.driver.sees("BtnAddEquipBag"));
    EXPECT_FALSE(home.driver.sees("ButtonPrice.amount")) << "no more can be bought";
    // Level 9 lies beyond the list [1, 2], so its last entry, 2, is the limit that two heroes
    // reach.
    for (const char* id : {"one", "two"}) {
        auto hero = std::make_shared<Hero>();
        hero->id = id;
        user.addHero(hero);
    }
    EXPECT_TRUE(confirm.heroBagFull(UiConstant::PANEL_LOTTERY)) << "the last entry holds for higher levels";
    EXPECT_THAT(dialog(), testing::HasSubstr("Hero quantity"));
    home.driver.tap("BtnSell");
    EXPECT_THAT(dialog(), testing::HasSubstr("sell useless cards"));
    confirm.artOfWarBookFull();
    EXPECT_THAT(dialog(), testing::HasSubstr("War Art"));
}

}  // namespace
}  // namespace talvek

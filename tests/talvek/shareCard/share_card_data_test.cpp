/*
 * Checks how a share card is filled from an id and a type, and which pictures it then picks for
 * its two sizes. The fixture adds a few design records to a small game; the tests then run tables
 * of cases through ShareCardDataManager and through the card's own picture methods.
 */
#include "talvek/shareCard/share_card_data.h"

#include "stage/image.h"
#include "talvek/shareCard/share_card_data_manager.h"
#include "tests/support/small_game.h"

namespace talvek {
namespace {

struct ShareCardDataTest : testing::Test, tests::SmallGame {
    ShareCardDataTest() {
        tests::loadDesignData(R"json([
            {"class": "talvek.item.ItemManager",
             "mapDesignData": {"bone": {"name": "Bone", "quality": 3}},
             "mapRecoveryItem": {"tea": {"name": "Tea", "quality": 3}},
             "mapTreasureBox": {"chest": {"name": "Chest", "quality": 3}},
             "mapEquipScroll": {"plan": {"name": "Plan", "quality": 3}}},
            {"class": "talvek.fragments.FragmentsManager",
             "heroFragmentsLastName": "Soul", "equipScrollFragmentsLastName": "Scrap",
             "mapDesignData": {"tooth": {"fragmentId": "wolf_03"}},
             "mapEquipScrollFragments": {"corner": {"fragmentId": "plan"}}}])json");
    }
};

TEST_F(ShareCardDataTest, WhateverCanBeBoughtOrWonBecomesACard) {
    struct Case {
        const char* id;
        int32_t type;
        const char* name;
        int32_t shownAs;
        bool isFragment;
        int32_t color = 3;
    };
    // A fragment takes the name of what it is a part of and adds the last name of its kind:
    // "tooth" points to wolf_03, so it reads "Wolf Soul" and is shown as type 1.
    const Case cases[] = {
        {"wolf_03", 1, "Wolf", 1, false},
        {"tooth", 10, "Wolf Soul", 1, true},
        {"plan", 5, "Plan", 4, false},
        {"corner", 50, "Plan Scrap", 4, true},
        {"collar", 3, "Collar", 3, false},
        {"bone", 40, "Bone", 4, false},
        {"tea", 8, "Tea", 4, false},
        {"chest", 6, "Chest", 6, false},
        {"money", 100, "before", 100, false, 6},
        {"nobody", 1, "before", 1, false, 6},
    };
    for (const auto& [id, type, name, shownAs, isFragment, color] : cases) {
        ShareCardData card;
        // These values show what the call leaves alone: "money" and "nobody" have no record and
        // keep the name and colour. isFragment starts as true, so each expected false has to be
        // written by the call.
        card.name = "before";
        card.color = 6;
        card.isFragment = true;
        ShareCardDataManager::instance().initShareCardData(card, id, type, 7, 2);
        EXPECT_EQ(card.name, name) << id;
        EXPECT_EQ(card.type, shownAs) << id;
        EXPECT_EQ(card.isFragment, isFragment) << id;
        EXPECT_EQ(card.color, color) << id;
        // Every case passes level 7, but only types 1 and 3 keep it. The type asked for decides,
        // not the one shown: "tooth" is shown as 1 and still gets -1.
        EXPECT_EQ(card.level, type == 1 || type == 3 ? 7 : -1) << id;
        EXPECT_EQ(card.amount, 2) << id;
    }
}

TEST_F(ShareCardDataTest, EveryKindHasItsOwnPictures) {
    struct Case {
        int32_t type;
        const char *art, *large, *icon;
    };
    // The last two rows have names that cannot be used, one that climbs out of the directory and
    // one that is empty. Each must end at the default picture of its type, and for type 11 the two
    // sizes have different defaults.
    const Case cases[] = {
        {1, "wei01_01", "cards/hero/wei01_01", "icons/hero/wei01_01"},
        {100, "wei01_01", "cards/hero/wei01_01", "icons/hero/wei01_01"},
        {3, "weapon01", "cards/weapon/weapon01", "icons/weapon/weapon01"},
        {40, "tea", "cards/item/tea", "icons/item/tea"},
        {50, "tea", "cards/item/tea", "icons/item/tea"},
        {9, "../../../secret", "cards/skill/skicon_def", "icons/skill/skicon_def"},
        {11, "", "cards/aow/adefault", "icons/aow/hdefault"},
    };
    for (const auto& [type, art, large, icon] : cases) {
        ShareCardData card;
        card.type = type;
        // Both ids get the same value, so the directory and the default are all that can differ
        // between the two sizes.
        card.commonResID = card.smallResID = art;
        EXPECT_EQ(card.initCommonPic()->picture()->name(), "art_assets/" + std::string(large) + ".svg");
        EXPECT_EQ(card.initSmallPic()->picture()->name(), "art_assets/" + std::string(icon) + ".svg");
    }
}

}  // namespace
}  // namespace talvek

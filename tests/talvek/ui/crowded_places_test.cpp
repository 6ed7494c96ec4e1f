/*
 * Gives rows and pages data that brings out many optional parts at once, then checks that the
 * visible ones don't overlap. The fixture compares named parts in pairs, and the tests refill the
 * same object to catch what an earlier filling left behind. No driver time passes, so all parts
 * need their places as soon as the data is set.
 */
#include "stage/text_field.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/artofwar/book_rows.h"
#include "talvek/ui/battle/battle_drop_card_info.h"
#include "talvek/ui/battle/named_card.h"
#include "talvek/ui/equip/equip_list_item.h"
#include "talvek/ui/friend/friend_info.h"
#include "tests/support/ui_world.h"

// Where a row or a page has many optional parts, they must find room beside each other.
namespace talvek {
namespace {

struct CrowdedPlacesTest : testing::Test {
    tests::UiWorld ui;

    // What isn't shown is in nobody's way.
    static void expectApart(const stage::Node& place, std::initializer_list<const char*> parts) {
        // Starting the inner loop after the outer one compares each pair once and no part with
        // itself. Both bounds are taken relative to place, since dotted names can lie under
        // different parents.
        for (auto one = parts.begin(); one != parts.end(); ++one) {
            for (auto other = std::next(one); other != parts.end(); ++other) {
                const auto &first = place.child(*one), &second = place.child(*other);
                if (!first.visible() || !second.visible()) continue;
                EXPECT_TRUE(first.boundsIn(place).cutBy(second.boundsIn(place)).empty())
                    << *one << " and " << *other;
            }
        }
    }
    // Built on the first call and shared as const from then on. Its battleArray holds 0 to 4, so
    // the slots have five entries to find room for.
    static const HeroUiData& heroOfAllFormations() {
        static const HeroUiData hero = [] {
            HeroUiData made;
            made.battleArray = {0, 1, 2, 3, 4};
            return made;
        }();
        return hero;
    }
};

TEST_F(CrowdedPlacesTest, APieceThatIsTemperedAndCompared) {
    EquipUiData piece;
    piece.equipType = 2;
    piece.addHp = 3838;
    piece.upgradeOpen = true;
    piece.upgradeEquipName = "Left Guard's Shield";
    piece.upgradeEquipLv = 6;
    piece.upgradeEquipColor = 5;
    piece.upgradeEquipComplete = "1999/2000";
    piece.battleArray = {0, 1, 2, 3, 4};
    EquipListItem row;
    // One row takes all three values: the change has to appear after 0 had hidden it, and the
    // minus sign makes the longest text.
    for (const int change : {0, 3838, -3838}) {
        piece.changeEquipProperty = change;
        row.initData(piece);
        EXPECT_EQ(row.child("change").visible(), change != 0);
        expectApart(row, {"summary.value", "change", "progress", "slots"});
    }
}

TEST_F(CrowdedPlacesTest, AHeroOfAllFormationsWhoCouldWearAHelmetOrABook) {
    EquipHeroUiData wearer;
    wearer.hero = heroOfAllFormations();
    wearer.equipType = 1;
    wearer.changeEquipProperty = 468;
    EquipChangeHeroItem helmet;
    helmet.initData(wearer);
    expectApart(helmet, {"changed", "change", "summary.slots"});

    ArtOfWarHeroUiData reader;
    reader.hero = heroOfAllFormations();
    reader.changes = {{5, 35}, {6, -0.125}};
    ArtOfWarChangeHeroItem book;
    book.initData(reader);
    expectApart(book, {"line0", "line1", "summary.slots"});
    // With two changes, hidden slots would pass as well, because expectApart skips what isn't
    // visible. With only one line the slots have to show.
    reader.changes = {{5, 35}};
    book.initData(reader);
    EXPECT_TRUE(book.child("summary.slots").visible());
}

TEST_F(CrowdedPlacesTest, AStageWithMoreDropsThanTwoUsualLines) {
    ShareCardData drop;
    drop.name = "Tuo Menglie Fragment";
    BattleDropCardInfo page;
    // The same page is refilled with growing counts. The drops have to stay clear of the button
    // and end left of 600, so more of them can't simply go on to the right.
    for (const std::size_t count : {10u, 11u, 16u}) {
        page.setBattleDropCard(std::vector<ShareCardData>(count, drop));
        expectApart(page, {"drop_mc", "begin_battle_btn"});
        EXPECT_LT(page.child("drop_mc").boundsIn(page).right(), 600) << count;
    }
    auto& name = page.child("drop_mc").children().front()->child<stage::TextField>("name");
    // With the limit lifted, lineCount() tells how many lines the whole name needs, not how many
    // were shown.
    name.setMaximumLines(0);
    EXPECT_EQ(name.lineCount(), 2) << "its end is cut off";
}

TEST_F(CrowdedPlacesTest, AGiftFromAFriendWhoIsAway) {
    FriendInfo page;
    // The order matters: the second pass has to hide the well that the first one showed, and the
    // check after the loop needs the state without a gift.
    for (const bool hasGift : {true, false}) {
        page.setGetEnergyNum(2);
        page.setGetEnergyIsEnabled(hasGift);
        page.initData({});
        EXPECT_EQ(page.child("body.well").visible(), hasGift);
        expectApart(page, {"body.sheet", "body.getEnergyMc"});
        expectApart(page, {"body.sheet", "body.well"});
    }
    FriendUiData online;
    // An empty leader is enough to tell this friend from the one before, who had none.
    online.heroLeader.emplace();
    page.initData(online);
    EXPECT_TRUE(page.child("body.noNews").visible()) << "the next friend's well is empty";
}

}  // namespace
}  // namespace talvek

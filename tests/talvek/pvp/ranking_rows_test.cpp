/*
 * Rows are built from hand-filled data and put on the stage, and the tests then read back the
 * text, pictures and children that a player would see. One test also goes the other way, from a
 * tap on a row to the listener that hears of it. The game is started before each test body.
 */
#include "talvek/ui/pvp/ranking_rows.h"

#include <gmock/gmock.h>

#include "talvek/game/constant.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/bonus/bonus_item.h"
#include "talvek/ui/pvp/ranking/fight_ranking_item.h"
#include "talvek/ui/pvp/ranking_page.h"
#include "talvek/ui/share/single_select_list_panel.h"
#include "talvek/ui/ui_main.h"
#include "tests/support/game_test.h"

namespace {

using namespace talvek;

struct RankingRowsTest : tests::GameTest {
    void SetUp() override {
        GameTest::SetUp();
        start();
    }
    static std::string textOf(const stage::Node& row, std::string_view path) {
        return row.child(path).shownText();
    }
};

TEST_F(RankingRowsTest, ARowShowsItsMedalAndItsLikes) {
    std::vector<FightRankingUiData> rows(3);
    // The ranks sit at the edges of the display rules: 2 has a medal, 99 still gets its number,
    // and 100 has no rank text. The row of 99 is also the player's own.
    for (int index = 0; const int rank : {2, 99, 100}) {
        auto& row = rows[std::size_t(index++)];
        row.id = row.name = "A lord of a very long name " + std::to_string(rank);
        row.OfficialRankName = "Watch Captain";
        row.CombatPowerPoint = 1234567;
        row.rankNo = rank;
        row.isMe = rank == 99;
    }
    const auto page = stage::make<RankingPage>(
        RankingPage::Captions{.score = StringTable::UI_FIGHT_RANKING_OWN_SCORE_TXT, .rankNumber = {}});
    UIMain::instance().addChild(page);
    auto& list = page->showRanking({.records = rows, .rows = &rowsOf<FightRankingItem>});
    play(
        "wait FightRankingItem#3\n wait FightRankingItem#1.medal2\n expect FightRankingItem#2.rank_no_num "
        "99\n"
        "wait FightRankingItem#2.isme\n wait FightRankingItem#2.rankTxt\n absent "
        "FightRankingItem#3.rankTxt\n step 100");

    // The item list counts from 0 and the script from 1, so this is FightRankingItem#2.
    auto& row = static_cast<FightRankingItem&>(*list.listPanel()->itemList()[1]);
    std::string liked;
    // The listener writes to a local variable by reference, so it must not be called after this
    // test has returned.
    row.addCallback(FightRankingItem::EVENT_PRAISE_CLICK,
                    {&row, "like", [&liked](FightRankingItemEvent& event) { liked = event.data->id; }});
    play("tap FightRankingItem#2.praise_mouse");
    EXPECT_EQ(liked, rows[1].id);

    // Two answers in quick succession must not pile up animations. The second replaces the first,
    // which leaves one child showing +500 and the newer count of 8.
    row.refreshPraiseNum(7, 100);
    row.refreshPraiseNum(8, 500);
    EXPECT_EQ(row.child("ani").children().size(), 1u);
    play(
        "expect PraiseAni +500\n expect FightRankingItem#2.praiseNum 8\n step 300\n save like.png\n gone "
        "PraiseAni");
    // UIMain is a shared instance, so the page has to be taken off it again here.
    page->removeFromParent();
}

TEST_F(RankingRowsTest, OnlyMoneyShowsARangeOfAmounts) {
    RankRewardUiData range;
    range.rankFromNo = range.rankToNo = 4;
    // Both rewards carry the same minimum and maximum, so any difference in the text comes from
    // the type: money reads "1000-5000", cash just "5000".
    for (const int type : {Constant::CURRENCY_TYPE_MONEY, Constant::CURRENCY_TYPE_CASH}) {
        auto& reward = range.rewardAry.emplace_back();
        reward.type = type;
        reward.amountMin = 1000;
        reward.amount = 5000;
    }
    const auto row = stage::make<RankViewRewardItem>();
    row->initData(range);
    EXPECT_FALSE(row->child("no1Title").visible());
    // A band of a single rank is still written as a range.
    EXPECT_EQ(textOf(*row, "range.noNum"), "4-4");
    EXPECT_EQ(textOf(*row, "currencies.money.num"), "1000-5000");
    EXPECT_EQ(textOf(*row, "currencies.cash.num"), "5000");
}

TEST_F(RankingRowsTest, ANewProgressLeavesAFrozenRewardFrozen) {
    const auto bonus = std::make_shared<BonusUiData>();
    bonus->CompleteCondition = 3;
    bonus->ConditionMax = 10;
    const auto row = stage::make<BonusItem>();
    static_cast<ListItem&>(*row).initData(bonus);
    // The row was frozen at 3 of 10. Passing the goal afterwards changes the text, which is not
    // capped at 10, but neither enables the row nor adds anything to its card.
    row->refreshComplete(12);
    EXPECT_EQ(textOf(*row, "progress_num"), "12/10");
    EXPECT_TRUE(row->disable());
    EXPECT_TRUE(row->child("card_mc").children().empty());
}

}  // namespace

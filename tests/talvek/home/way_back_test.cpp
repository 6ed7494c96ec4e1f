/*
 * Checks that "Back" returns to the screen that opened the current one. One long walk covers many
 * openers in a single session. The other tests enter a screen from the dialog that a full bag
 * raises, and then disturb the way back with a lost connection, a detour or a new login. The
 * current panel tells where the player is, and the bottom bar's event tells which tab is lit. Bags
 * must be filled before the start wherever the dialog is needed.
 */
#include <gmock/gmock.h>

#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/ui/ui_main_bottom.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

// Where "Back" leads from a screen that another one has opened, and for how long.
struct WayBackTest : tests::GameTest {
    // Tops up heroes and equipment to 100 pieces each, which is enough for the "upper limit"
    // dialog at the start of a stage. What the player has already counts towards it.
    void fillBags() {
        while (player().allheros.size() < 100) addHero("wei01_01");
        while (player().equips.size() < 100) addEquip("helmet02");
    }
    static const std::string& screen() { return UIMain::instance().currentPanel(); }
    // The bottom bar remembers the event of its lit tab, so tests compare this with the event
    // constants.
    static std::string litTab() {
        return UIMain::instance().getClientPanel<UIMainBottom>(UiConstant::UIMAIN_BOTTOM).currentEvent();
    }
};

TEST_F(WayBackTest, EachScreenLeadsBackToTheOneBeforeIt) {
    using C = UiConstant;
    // A row holds the steps to play and the panel that must be in front afterwards. It starts
    // where the row before it ended, so rows can't be reordered or dropped singly. PANEL_ITEM, for
    // example, is opened from five different screens, and Back has to lead to a different one each
    // time. A fixed target for Back would fail here.
    const std::pair<const char*, const char*> walk[] = {
        {"tap PanelHome.btnLevelup\n tap card_mouse\n step 500\n tap HeroListItem#1.small_hero_mouse",
         C::PANEL_HERO_DETAIL},
        {"tap PanelHeroDetail.btn_back", C::PANEL_HERO_LVUP},
        {"tap PanelHeroLvup.btn_back\n step 500\n tap PanelHeroLvup.btn_back", C::PANEL_HOME},
        {"tap PanelHome.btnUpgrade\n tap before_mc.card_mouse\n step 500\n"
         "tap HeroDevelopRow:\"Luo Kaiyan\"\n tap slots.slot0",
         C::PANEL_ITEM},
        {"tap PanelItem.btn_back", C::PANEL_HERO_QUALITY_UP},
        {"tap title_mc.btn_back", C::PANEL_HOME},
        {"tap PanelHome.btnCardsBag\n step 600\n tap CardsBagHeroItem#1", C::PANEL_HERO_DETAIL},
        {"tap PanelHeroDetail.btn_back", C::PANEL_CARDS_BAG},
        {"tap PanelCardsBag.BtnBack", C::PANEL_HOME},
        {"tap PanelHome.btnFragments\n tap BtnDecompositionCard", C::PANEL_DECOMPOSE_CARD},
        {"tap ListPage.btn_back", C::PANEL_FRAGMENT},
        {"tap PanelFragment.BtnBack", C::PANEL_HOME},
        {"tap PanelHome.btnCelebration\n tap btn_inpour_sum\n tap GoldTierItem#1.reward0", C::PANEL_ITEM},
        {"tap PanelItem.btn_back", C::PANEL_INPOUR_BONUS},
        {"tap PanelInpourBonus.BtnBack", C::PANEL_CELEBRATION_ENTRANCE},
        {"tap btn_inpour_activity\n tap GoldTierItem#1.reward0", C::PANEL_ITEM},
        {"tap PanelItem.btn_back", C::PANEL_INPOUR_ACTIVITY},
        {"tap PanelInpourActivity.btn_back", C::PANEL_CELEBRATION_ENTRANCE},
        {"tap PanelCelebrationEntrance.btn_back", C::PANEL_HOME},
        {"tap btn_mall\n tap exchangeBtn\n step 600\n tap ExchangeShopItem:\"famous\"\n step 800\n tap "
         "m_material1",
         C::PANEL_ITEM},
        {"tap PanelItem.btn_back", C::PANEL_EXCHANGE_SHOP},
        {"tap ExchangeShopDetail.btn_back\n step 500\n tap ListPage.btn_back", C::PANEL_MALL_ENTRANCE},
        {"tap randomShopBtn\n tap item1.mouse_mc", C::PANEL_ITEM},
        {"tap PanelItem.btn_back", C::PANEL_MYSTERY_SHOP},
        {"tap return_btn", C::PANEL_MALL_ENTRANCE},
        {"tap inpourBtn\n step 600\n tap InpourMonthCardItem", C::PANEL_MONTH_CARD},
        {"tap return_btn", C::PANEL_INPOUR},
        {"tap btn_back", C::PANEL_MALL_ENTRANCE},
        {"tap btn_crown\n tap CombatPowerRankBtn\n step 800\n tap FightRankingItem#1.small_card\n"
         "wait PanelPVPHeroDetail.user_info",
         C::PANEL_PVP_HERO_DETAIL},
        {"tap PanelPVPHeroDetail.btn_back", C::PANEL_FIGHT_RANKING},
        {"tap PanelFightRanking.BtnBack", C::PANEL_PVP_ENTRANCE},
        {"tap arenaBtn\n step 800\n tap btn_play_intro", C::PANEL_LOADER_CLIP},
        {"tap btn_confirm", C::PANEL_ARENA},
        {"tap ArenaIndex.btn_back", C::PANEL_PVP_ENTRANCE},
        {"tap btn_friends\n tap BtnAddFriend\n step 800\n tap FriendApplyListItem#1.card",
         C::PANEL_HERO_DETAIL},
        {"tap PanelHeroDetail.btn_back", C::PANEL_FRIEND},
        {"tap ApplyList.btn_back\n step 500\n tap btn_system\n tap btn_hand_book", C::PANEL_HANDBOOK},
        {"tap btn_back", C::PANEL_SYSTEM},
    };
    start();
    for (const auto& [steps, expected] : walk) {
        // The pause lets the change of screen finish before the next row taps anything.
        play(std::string(steps) + "\n step 500");
        // Stops at the first wrong screen, because the rows after it would tap buttons that aren't
        // there. The steps are printed to show which row it was.
        ASSERT_EQ(screen(), expected) << steps;
    }
}

// A screen that a full bag's dialog offers at the start of a stage.
struct OpenedScreen {
    // The steps in open begin at the full bag's dialog, and those in leave go back from there to
    // the stage list. The other pair enters and leaves the same screen from home. All are joined
    // to further steps, so each ends with a line break.
    const char *name, *open, *leave, *openFromHome, *leaveForHome;

    friend void PrintTo(const OpenedScreen& opened, std::ostream* out) { *out << opened.name; }
};
struct FullBagTest : WayBackTest, testing::WithParamInterface<OpenedScreen> {};

// Ends with the dialog open, which appears only when a bag is full; call fillBags before the
// start.
constexpr const char* startStage =
    "tap btn_battle\n step 400\n tap BattleListItem#1\n step 600\n tap BattleSubListItem#1\n"
    "dialog upper limit\n step 600\n";

// The two buttons of the dialog take different ways: one opens the level-up screen directly, the
// other passes a second dialog and a picker before the player can go back.
INSTANTIATE_TEST_SUITE_P(
    Screens, FullBagTest,
    testing::Values(OpenedScreen{"HeroLevelUp", "tap PanelCommonConfirm.BtnUpdate\n wait PanelHeroLvup\n",
                                 "tap PanelHeroLvup.btn_back\n", "tap PanelHome.btnLevelup\n",
                                 "tap PanelHeroLvup.btn_back\n"},
                    OpenedScreen{
                        "HeroSale",
                        "tap PanelCommonConfirm.BtnSell\n dialog useless\n step 600\n tap BtnAutoSell\n"
                        "step 800\n",
                        "tap PickerPage.btn_back\n", "tap PanelHome.btnCardsBag\n",
                        "tap PanelCardsBag.BtnBack\n"}),
    [](const auto& info) { return info.param.name; });

TEST_F(WayBackTest, MoreRoomForBooksOpensTheStoreWithItsOwnTab) {
    start();
    // The books are given on the server's side by a command, and the new login brings them to the
    // client. Only then does the bag count as full.
    play("gm give 25 book01\n relogin\n tap PanelHome.btnHeroSkill\n tap firstLevel\n dialog upper limit");
    play("step 600\n tap PanelCommonConfirm.BtnAddArtofwarBag\n wait PanelStore\n step 600\n tap btn_home");
    EXPECT_EQ(screen(), UiConstant::PANEL_HOME);
}

TEST_F(WayBackTest, ItOutlivesALostConnectionAndALookAtAnotherScreen) {
    fillBags();
    start();
    play(std::string(startStage) + "tap PanelCommonConfirm.BtnUpdate\n wait PanelHeroLvup");
    // The link is cut once the screen is open, so the memory of its opener has to survive the
    // reconnection.
    cutLink();
    // The detour into the hero's details has its own way back. It must not overwrite the older
    // one: after the details, two more taps on Back lead out to the battle screen, not home.
    play(
        "tap card_mouse\n step 800\n tap HeroListItem#1.small_hero_mouse\n wait PanelHeroDetail\n step 500\n"
        "tap PanelHeroDetail.btn_back\n step 500\n tap PanelHeroLvup.btn_back\n step 500\n"
        "tap PanelHeroLvup.btn_back\n wait PanelBattle\n step 500");
    EXPECT_EQ(litTab(), UiConstant::EVENT_UIBOTTOM_SHOW_BATTLE);
    play("tap btn_home\n wait PanelHome");
}

TEST_P(FullBagTest, BackLeadsToTheOpenerAndAfterANewLoginHome) {
    fillBags();
    start();
    play(std::string(startStage) + GetParam().open + GetParam().leave + "wait PanelBattle\n step 500");
    EXPECT_EQ(litTab(), UiConstant::EVENT_UIBOTTOM_SHOW_BATTLE);

    // The second round stops with the screen still open, so its opener is remembered when the new
    // login comes.
    play(std::string("tap btn_home\n step 500\n") + startStage + GetParam().open);
    logInAgain();
    // Opened from home this time, the same screen must lead back home. Were the battle screen
    // still remembered from before the login, the player would end up there.
    play(std::string(GetParam().openFromHome) + "step 800\n" + GetParam().leaveForHome + "step 500");
    EXPECT_EQ(screen(), UiConstant::PANEL_HOME);
    EXPECT_EQ(litTab(), UiConstant::EVENT_UIBOTTOM_SHOW_HOME);
    // The battle tab must still respond after all this.
    play("tap btn_battle\n wait PanelBattle");
}

}  // namespace
}  // namespace talvek

/*
 * Checks that an open page still tells the truth after the connection has broken or a new day has
 * begun. Two tables describe the pages as data: the steps that lead there, a tap that changes
 * something, and what the account needs beforehand. The Pages and DailyPages fixtures play such an
 * entry, disturb the game, and write down what the screen shows. Then they restart, walk to the
 * page again and compare, so the expected text comes from a fresh login and not from the table.
 * Two tests at the end cover cases that do not fit the tables.
 */
#include <algorithm>
#include <regex>
#include <sstream>

#include "sandbox/arena.h"
#include "sandbox/reinforcements.h"
#include "stage/button.h"
#include "stage/stage.h"
#include "talvek/core/display/control/list_panel.h"
#include "talvek/login/login_module.h"
#include "talvek/msg/inpour.h"
#include "talvek/ui/ui_main.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

// A page, and a tap there that asks the server for something. Some have none.
struct Page {
    // Becomes part of the test's name through the generators at the end of the file, so it has to
    // be unique within its table and may hold only letters, digits and underscores.
    std::string name;
    std::string road;      // steps from the home screen
    std::string tap = {};  // steps; the last one sends the request
    // Where the login leads after that, if not back to this page, or if the road to it is another one by
    // then.
    std::string roadAfterwards = {};
    // The account that the Pages test plays as. DailyPages does not read this field, so an entry
    // of the daily table has no effect by setting it.
    std::string player = "practice";
    // Changes the account or the player before the game starts, to reach a state that the steps
    // alone would not give. It may be left empty; both fixtures test for that before they call it.
    std::function<void(tests::GameTest&)> prepare = {};
    bool pays = false;  // what is lost then is the credit for a payment, and the next login tells of it
    bool countsLogins = false;  // its new day comes with a login
};

// GoogleTest finds this by argument lookup and prints the name of the page in its messages instead
// of the raw bytes of the struct.
void PrintTo(const Page& page, std::ostream* out) {
    *out << page.name;
}

// Roads are plain strings of steps, one to a line, and are joined with a line break between them.
// Each one starts from the home screen. They are initialised from top to bottom, so a road has to
// stand below those it is built from.
const std::string inTheArena = "tap btn_crown\ntap arenaBtn\nstep 600";
const std::string amongFriends = "tap btn_friends\nstep 400";
const std::string atTheLastBlood = "tap btn_crown\ntap lastBloodBtn\nstep 500";
// Fights one wave and waits until the button for the next one is back. Rewards, replay and report
// need such a wave behind them. The pages built on this road set roadAfterwards to the shorter
// atTheLastBlood, as the wave has been fought by then and must not be fought again.
const std::string afterAWave =
    atTheLastBlood + "\ntap btn_begin_fight\ntap btn_next\ntap start_btn\nyes\nwait btn_begin_fight 10000";
const std::string inTheOffice = "tap btnOfficialRank\nstep 500";
const std::string onThePowerRanking = "tap btn_crown\ntap CombatPowerRankBtn\nstep 1000";
const std::string atTheOpenBoss =
    "tap btn_crown\ntap BossBtn\nstep 500\ntap BossListItem:\"Close after\"\nstep 1000";

// Returns a reference into the account's memory, so what a prepare function writes through it is
// what the server side works with from then on.
sandbox::ArenaMemory& arenaOf(tests::GameTest& test) {
    return test.account().memory<sandbox::ArenaMemory>();
}

// Roads to pages from which several requests are sent.
const std::string library = "tap PanelHome.btnHeroSkill\nstep 500\ntap BtnArtOfWarBookRoom\nstep 600",
                  heroBook = "tap PanelHome.CardLarge:\"42\"\ntap gear.artofwar_mouse\nstep 500",
                  equipmentBag = "tap PanelHome.btnEquipment\nstep 600",
                  heroEquipment = "tap PanelHome.CardLarge:\"42\"\ntap gear.helmet_mouse\nstep 400",
                  stages = "tap btn_battle\nstep 400\ntap BattleListItem:\"The Salt Road\"\nstep 600",
                  reinforcements = stages + "\ntap BattleSubListItem#1\nstep 400",
                  heroStage =
                      "tap btn_battle\ntap btnHero\nstep 400\ntap BattleListItem:\"The Bear of Ba\"\n"
                      "step 600\ntap BattleSubListItem#3\nstep 400",
                  sweep = "tap btn_battle\ntap btnHero\ntap sweepAwayMc\nstep 400",
                  lotusLadysStars =
                      "tap PanelHome.btnStrengthen\ntap before_mc.card_mouse\nstep 500\n"
                      "scroll ListPage HeroDevelopRow:\"Feng Yulian\"\n"
                      "tap HeroDevelopRow:\"Feng Yulian\"\nstep 300",
                  heroGuards = "tap PanelHome.CardLarge:\"42\"\ntap tabs.mouse2\nstep 300",
                  advisorSkills = "tap PanelHome.btnHeroSkill\nstep 500\ntap mouse1\nstep 500",
                  items = "tap PanelHome.btnCardsBag\nstep 800\ntap tabs.mouse3\nstep 600",
                  takingApart = "tap PanelHome.btnFragments\nstep 800\ntap BtnDecompositionCard\nstep 800",
                  loginRewards = "tap PanelHome.btnCelebration\nstep 600\ntap btn_login_bonus\nstep 600";

// Enters the friendship in the list of the player's own account and nowhere else. The server must
// already know a player with this tag, since the result of the search is used directly.
void befriendLord(tests::GameTest& test) {
    const std::string lord = test.server().findPlayerByGamerTag("LORD26")->info().id;
    test.account().memory<sandbox::Friendships>().playerIds.push_back(lord);
}

// Gives the player the level and the points for a promotion. The entry for the highest promotion
// calls this too and then raises the rank by one, which brings the player a step closer to the
// top.
void deservePromotion(tests::GameTest& test) {
    test.player().level = 50;
    test.player().pvpPoint = 100'000;
}

// The pages of each feature, in the order of their files. Each feature has its own block.
// clang-format off
std::vector<Page> allPages() {
    // Short entries list name, road, tap, roadAfterwards, player and prepare by position, so an
    // unused field before a used one needs a filler: hero_star passes "" for roadAfterwards to get
    // to "master". Where the road ends in an open dialog, the tap is just "yes". In
    // arena_bought_attack, for example, five attacks are already used up, the road goes as far as
    // the question about the cost, "yes" sends the request, and the way back leads to the arena
    // without that question.
    return {
        // ---- arena
        {"pvp_hub", "tap btn_crown\nstep 600", "tap arenaBtn"},
        {"arena_enemies", inTheArena, "tap btn_refresh\nwait PanelCommonConfirm\nyes"},
        {"arena_attack", inTheArena, "tap ArenaMapItem#2.playerMc\ntap btn_start_fight\nstep 1500"},
        {.name = "arena_bought_attack",
         .road = inTheArena + "\ntap ArenaMapItem#2.playerMc\ntap btn_start_fight\ndialog This will cost you",
         .tap = "yes", .roadAfterwards = inTheArena,
         .prepare = [](auto& test) { arenaOf(test).counts->attackTimes = 5; }},
        {.name = "arena_revenge", .road = inTheArena + "\ntap btn_report\nstep 600", .tap = "tap btn_back_attack",
         .prepare = [](auto& test) { arenaOf(test).lastRaidTime = 1; }},
        {.name = "arena_rewards", .road = inTheArena + "\ntap btn_bonus\nstep 600", .tap = "tap BonusItem#1",
         .prepare = [](auto& test) { arenaOf(test).counts->attackWinTimes = 5; }},
        {"arena_ranks", inTheArena + "\ntap btn_prestige_rank\nstep 600", "tap RankingRow#1.small_card"},

        // ---- bag of items
        {"items_purse", items, "tap ItemCardItem:\"Heavy Purse\""},
        {"items_use_all", items + "\ntap ItemCardItem:\"Mountain Tea\"\nstep 600", "tap BtnUseAllItem", items},
        {"items_chest", items, "tap ItemCardItem:\"Wooden Chest\""},
        {"items_page", items + "\ntap ItemCardItem:\"Silver Chest\".small_card_mouse\nstep 600", "tap btn_confirm_use"},
        {"items_last_one", items + "\ntap ItemCardItem:\"Golden Chest\".small_card_mouse\nstep 600", "tap btn_confirm_use", items},
        {"bag_sale", "tap PanelHome.btnCardsBag\nstep 800", "tap ListPage.BtnSell\nstep 600\ntap BtnAllSell\ndialog Would you sell\nyes"},
        {"bag_picked_sale", "tap PanelHome.btnCardsBag\nstep 800\ntap ListPage.BtnSell\nstep 600\ntap BtnAutoSell\nstep 800", "tap HeroListItem#2\ntap PickerPage.btn_confirm\ndialog Would you sell\nyes"},

        // ---- bonuses
        {"bonus_goal", "tap PanelHome.btnReward\nstep 600", "tap BonusItem:\"Reach level 5\""},
        {"bonus_all_goals", "tap PanelHome.btnReward\nstep 600", "tap BtnReceiveAllBonus"},
        {"bonus_gift", "tap PanelHome.btnReward\ntap PanelBonus.mouse1\nstep 600", "tap BonusItem#1"},
        {"bonus_letter", "tap PanelHome.btnReward\ntap PanelBonus.mouse2\nstep 600\ntap MailItem:\"Welcome\"\nstep 600", "tap getBonusBtn", "tap PanelHome.btnReward\ntap PanelBonus.mouse2\nstep 600"},
        {"bonus_burned_letter", "tap PanelHome.btnReward\ntap PanelBonus.mouse2\nstep 600\ntap BtnDestroyMail\nstep 600", "tap MailItem:\"quartermaster\"\ntap PanelMail.btn_confirm\nyes", "tap PanelHome.btnReward\ntap PanelBonus.mouse2\nstep 600"},
        {"bonus_inviter", "tap PanelHome.btnReward\ntap PanelBonus.mouse3\nstep 600\ntap BtnEnterInvitationCode\nstep 600", "type txt_code PLAY03\ntap btnConfrim", "tap PanelHome.btnReward\ntap PanelBonus.mouse3\nstep 600"},
        {"bonus_gift_code", "tap btn_system\nstep 500\ntap btn_exchange_code\ntype codeTxt WELCOME", "tap SystemExchangeCode.btn_confirm"},

        // ---- celebrations
        {"celebrations_goals", "tap PanelHome.btnCelebration\nstep 600\ntap btn_inpour_sum\nstep 600", "tap BtnReceiveAllBonus"},
        {"celebrations_login_day", loginRewards, "tap LoginBonusItem:\"2 days\""},
        {"celebrations_festival", loginRewards, "tap LoginBonusItem:\"Festival Reward\""},
        {"celebrations_preview", loginRewards + "\ntap LoginBonusItem:\"2 days\"\nstep 5000\ntap LoginBonusItem:\"2 days\"\nwait LoginBonusView"},
        {"celebrations_top_up", "tap PanelHome.btnCelebration\nstep 600\ntap btn_inpour_activity\nstep 600"},
        {"celebrations_spending", "tap PanelHome.btnCelebration\nstep 600\ntap btn_spend_activity\nstep 600"},
        {"celebrations_events", "tap PanelHome.btnCelebration\nstep 600\ntap btn_activity_info\nstep 600"},

        // ---- books
        {"books_practice", "tap PanelHome.btnHeroSkill\nstep 500", "tap firstLevel"},
        {"books_practice_series", "tap PanelHome.btnHeroSkill\nstep 500", "tap btn_all_pratice"},
        {"books_wearer", library + "\ntap ArtOfWarBookItem#2\nstep 500\ntap btn_dress_book\nstep 500", "tap ArtOfWarChangeHeroItem#1", library},
        {"books_of_a_hero", heroBook + "\ntap btn_change\nstep 600", "tap ArtOfWarBookItem#2", heroBook},
        {"books_level_up", library + "\ntap ArtOfWarBookItem#2\nstep 500\ntap btn_lvup_book\ntap auto_select_card_btn\nstep 300", "tap confirm_btn", library},
        {"books_crazy_level_up", library + "\ntap ArtOfWarBookItem#2\nstep 500\ntap btn_lvup_book\ntap btn_crazy\nwait PanelCommonConfirm", "yes", library},
        {"books_fuse", library + "\ntap ArtOfWarBookItem#6\nstep 500\ntap btn_artofwar_book_compose\ntap partner.mouse_mc\nstep 500\ntap ArtOfWarBookItem#1\nstep 300", "tap btn_compose", library, "master"},
        {"books_decompose", library + "\ntap ArtOfWarBookItem#2\nstep 500\ntap btn_artofwar_book_decompose\nwait PanelCommonConfirm", "yes", library},
        {"books_sale", library + "\ntap ArtOfWarBookRoom.BtnSell\nwait PanelCommonConfirm\ntap BtnAutoSell\nstep 800\ntap ArtOfWarBookSellItem#1\ntap PickerPage.btn_confirm\nwait PanelCommonConfirm", "yes", library},
        {"books_exchange", library + "\ntap btn_artofwar_book_exchange\nstep 600\ntap ArtOfWarLetterExchangeItem:\"Waste Paper\"\nwait PanelCommonConfirm", "yes", library},

        // ---- campaign
        {"campaign_chapters", "tap btn_battle\nstep 400\ntap btnHero\nstep 400"},
        {"campaign_drops", stages + "\ntap BattleSubListItem#1.boss_card\nstep 400"},
        {"campaign_formation", reinforcements + "\ntap FriendHeroItem#1\nstep 400\ndrag team_0 team_4"},
        {"campaign_reinforcements", reinforcements, "tap btnRefresh"},
        {.name = "campaign_paid_reinforcements", .road = reinforcements + "\ntap btnRefresh\ndialog Refreshing costs",
         .tap = "yes", .roadAfterwards = reinforcements,
         .prepare = [](auto& test) { test.player().refreshReinforcementsTime = 1; }},
        {.name = "campaign_try", .road = heroStage + "\ntap FriendHeroItem#1\nstep 400\ntap start_btn\ndialog Money spent",
         .tap = "yes", .roadAfterwards = heroStage,
         .prepare = [](auto& test) { test.player().heroChapterList.at(0)->instanceList.at(0)->countUsed = 2; }},
        {"campaign_sweep_stages", sweep + "\ntap BattleSweepAwayListItem:\"0/2\"\nstep 400"},
        {"campaign_sweep", sweep + "\ntap BattleSweepAwayListItem:\"0/2\"\ntap BattleSweepAwaySubListItem#1\nstep 400\ntap BtnBack\nstep 400\ntap BtnBattleSweepAll", "tap btn_start_battle_sweep_away", sweep + "\ntap BtnBattleSweepAll"},

        // ---- equipment
        {"equipment_strengthen", equipmentBag + "\ntap EquipListItem#1\nstep 300", "tap btn_strength_equip", equipmentBag},
        {"equipment_wearer", equipmentBag + "\ntap tabs.mouse3\nstep 600\nscroll EquipBagListPanel EquipListItem:\"+3\"\ntap EquipListItem:\"+3\"\nstep 300\ntap actions.btn_dress_equip\nstep 400", "tap EquipChangeHeroItem#1", equipmentBag},
        {"equipment_of_a_hero", heroEquipment + "\ntap helmet_item.btn_change\nstep 600", "tap EquipListItem:\"Border Fur Cap\"", heroEquipment},
        {"equipment_taken_off", heroEquipment + "\ntap helmet_item.card_mouse\nstep 600\ntap EquipListItem#1\nwait PanelCommonConfirm", "tap PanelCommonConfirm.BtnOffEquip", heroEquipment},
        {"equipment_sale", equipmentBag + "\ntap EquipBagListPanel.btn_sell\nstep 600\ntap EquipUpgradeMaterialItem#1\ntap PickerPage.btn_confirm\nwait PanelCommonConfirm", "yes", equipmentBag},
        {"equipment_sale_before_a_fight", heroEquipment + "\ntap hero_team_list.btn_back\ntap teamInfo.btn_back\n" + stages + "\ntap BattleSubListItem#1\nwait PanelCommonConfirm\ntap PanelCommonConfirm.BtnSell\nstep 600\ntap EquipUpgradeMaterialItem#1\ntap PickerPage.btn_confirm\nstep 500", "yes", stages, "practice", [](auto& test) { while (test.player().equips.size() < 40) test.addEquip("helmet01"); }},
        {"equipment_tempering", equipmentBag + "\ntap tabs.mouse3\nstep 600\nscroll EquipBagListPanel EquipListItem:\"+3\"\ntap EquipListItem:\"+3\"\nstep 300\ntap btn_upgrade_equip\ntap open_box.mouse_mc\nstep 400\ntap EquipScrollItem#1", "tap btn_open", equipmentBag},
        {"equipment_tempering_feed", equipmentBag + "\ntap tabs.mouse1\nstep 600\ntap EquipListItem:\"Horned Helmet\"\nstep 300\ntap btn_upgrade_equip\ntap btn_auto_select_card", "tap btn_feed", equipmentBag},
        {"equipment_breakthrough", equipmentBag + "\ntap tabs.mouse2\nstep 600\ntap EquipListItem:\"Scale Armor\"\nstep 300\ntap btn_breakthrough", "tap btn_open", equipmentBag},
        {"equipment_breakthrough_feed", equipmentBag + "\ntap tabs.mouse2\nstep 600\ntap EquipListItem:\"Scale Armor\"\nstep 300\ntap btn_breakthrough\ntap btn_auto_select_card", "tap btn_feed", equipmentBag, "practice", [](auto& test) { test.player().equips["scales"]->breakOpen = true; }},

        // ---- formations
        {.name = "formations", .road = "tap PanelHome.battleArrayMc\nstep 900",
         .tap = "tap BasalticMouse\ndialog Opening consumes\nyes",
         .prepare = [](auto& test) { test.player().level = 42; }},

        // ---- friends
        {.name = "friends_gift", .road = amongFriends + "\ntap FriendInfoListItem#1\nstep 400",
         .tap = "tap btn_send_energy", .prepare = &befriendLord},
        {.name = "friends_collect", .road = amongFriends + "\ntap FriendInfoListItem#1\nstep 400",
         .tap = "tap btn_get_energy", .prepare = &befriendLord},
        {.name = "friends_delete", .road = amongFriends + "\ntap FriendInfoListItem#1\nstep 400",
         .tap = "tap btn_delete_to_friend\nyes", .roadAfterwards = amongFriends, .prepare = &befriendLord},
        {.name = "friends_comparison", .road = amongFriends + "\ntap FriendInfoListItem#1\nstep 400",
         .tap = "tap btn_friend_pk", .prepare = &befriendLord},
        {"friends_applicants", amongFriends + "\ntap BtnAddFriend\nstep 400", "tap FriendApplyListItem#1.btn_comfirm"},
        {"friends_refusal", amongFriends + "\ntap BtnAddFriend\nstep 400", "tap FriendApplyListItem#1.btn_cancel"},
        {.name = "friends_stranger", .road = amongFriends + "\ntap BtnAddFriend\nstep 400\ntype inputTxtField lord26\ntap btnAdd\nwait FriendInfo\nstep 400",
         .tap = "tap btn_add_to_friend", .roadAfterwards = amongFriends + "\ntap BtnAddFriend\ntype inputTxtField lord26"},
        // What was typed stays, and its buttons stay on.
        {.name = "friends_signature", .road = amongFriends + "\ntap BtnMyInfo\nstep 400\ntype signTxt Onward",
         .tap = "tap MyInfo.btnConfirm"},

        // ---- fragments
        {"fragments_compose", "tap PanelHome.btnFragments\nstep 800", "tap FragmentItem#2\nstep 600\nyes"},
        {"fragments_compose_all", "tap PanelHome.btnFragments\nstep 800", "tap FragmentItem:\"85\"\nstep 600\ntap BtnFragmentAll"},
        {"fragments_apart_hero", takingApart, "tap DecomposeCardItem#1\nstep 600\nyes"},
        {"fragments_apart_scroll", takingApart + "\ntap tabs.mouse1\nstep 600", "tap DecomposeEquipScrollItem#1\nstep 600\nyes"},
        {"fragments_apart_all_scrolls", takingApart + "\ntap tabs.mouse1\nstep 600", "tap DecomposeEquipScrollItem#1\nstep 600\ntap BtnDecompositionAllCard"},

        // ---- heroes
        {"hero_handbook", "tap btn_system\ntap btn_hand_book\nstep 500\ntap mouse1\nstep 500\ntap card_2\nstep 500"},
        {"hero_level_up", "tap PanelHome.btnLevelup\ntap hero_info.card_mouse\nstep 500\ntap HeroListItem#1", "tap auto_select_card_btn\nstep 300\ntap confirm_btn"},
        {"hero_level_up_cards", "tap PanelHome.btnLevelup\ntap hero_info.card_mouse\nstep 500\ntap HeroListItem#1\ntap swallow.mouse_mc\nstep 600\ntap HeroListItem#1"},
        {"hero_evolution_choice", "tap PanelHome.btnUpgrade\ntap before_mc.card_mouse\nstep 500"},
        {.name = "hero_evolution", .road = "tap PanelHome.btnUpgrade\ntap before_mc.card_mouse\nstep 500\ntap HeroDevelopRow:\"Shen Beilu\"\nstep 300",
         .tap = "tap confirm_btn", .roadAfterwards = "tap PanelHome.btnUpgrade",
         .prepare = [](auto& test) { test.hero("h2").lvCurr = 40; }},
        {"hero_star_choice", "tap PanelHome.btnStrengthen\ntap before_mc.card_mouse\nstep 500"},
        {"hero_star", lotusLadysStars, "tap confirm_btn", "", "master"},
        {.name = "hero_beyond_stars", .road = lotusLadysStars, .tap = "tap confirm_btn", .player = "master",
         .prepare = [](auto& test) {
             // Lifts the heroes whose data id begins with "wu07" to strengthen level 6. Road, tap
             // and player are the same as for hero_star, so this level alone makes the difference
             // between the two pages.
             for (auto& hero : test.player().allheros) if (hero->dataId.starts_with("wu07")) hero->strengthenLv = 6;
         }},
        {"hero_joins", "tap PanelHome.slot1\nstep 300\ntap btn_change_hero\nstep 600", "tap HeroInSlotItem#4", "tap PanelHome.\"18\"\nstep 300"},
        {"hero_leaves", "tap PanelHome.posCard0\nstep 300\ntap btn_hero_not_battle\nwait PanelCommonConfirm", "yes", "tap PanelHome.slot0\nstep 300"},
        {"hero_guard_place", heroGuards, "tap bodyguard_hero1.mouseMc\nwait PanelCommonConfirm\nyes"},
        {"hero_guard", heroGuards + "\ntap bodyguard_hero0.mouseMc\nstep 400", "tap HeroListItem#1\nwait PanelCommonConfirm\nyes", heroGuards},
        {"hero_guard_equipment", heroGuards + "\ntap bodyguard_hero1.mouseMc\ndialog Will you open\nyes\nexpect bodyguard_hero1 Tap to select\ntap bodyguard_hero1.mouseMc\nstep 400\ntap HeroListItem#1\nyes\ntap bodyguard_hero1.EquipMouseMc\nstep 400", "tap EquipListItem#1\ndialog Physical ATK\nyes", heroGuards},
        {"hero_exchange", "step 500", "drag PanelHome.posCard0 PanelHome.posCard2"},
        {"hero_advisor_skill", advisorSkills, "tap btn_leader_skill_cash"},
        {"hero_advisor_skill_learned", advisorSkills + "\ntap btn_leader_skill_free\nstep 500\ntap hero.card_mouse\nstep 500\ntap HeroListItem#1\nstep 800\ntap btn_leader_skill_confirm\nstep 400", "tap chooser.row2", advisorSkills, "master"},
        {"hero_advisor_skill_active", advisorSkills + "\ntap hero.card_mouse\nstep 500\ntap HeroListItem#1\nstep 800", "tap hero.slot1", advisorSkills, "master"},

        // ---- last blood
        {.name = "last_blood_wave", .road = atTheLastBlood,
         .tap = "tap btn_begin_fight\nwait PanelCommonConfirm\nyes", .prepare = [](auto& test) { test.player().lbWaveLeft = 0; }},
        {"last_blood_morale", atTheLastBlood + "\ntap btn_begin_fight\nstep 500", "tap btn_morale_up"},
        {"last_blood_formation", atTheLastBlood + "\ntap btn_begin_fight\ntap btn_next\nwait start_btn\nstep 400\ndrag team_0 team_5"},
        {.name = "last_blood_rewards", .road = afterAWave + "\ntap btn_reward\nstep 400",
         .tap = "tap BonusItem:\"Blooded\"", .roadAfterwards = atTheLastBlood + "\ntap btn_reward"},
        {.name = "last_blood_all_rewards", .road = afterAWave + "\ntap btn_reward\nstep 400",
         .tap = "tap \"Claim all\"", .roadAfterwards = atTheLastBlood + "\ntap btn_reward"},
        {.name = "last_blood_replay", .road = afterAWave + "\ntap btn_report\nstep 600",
         .tap = "tap LastBBattleReportItem#1", .roadAfterwards = atTheLastBlood + "\ntap btn_report"},
        {"last_blood_ranking", atTheLastBlood + "\ntap btn_rank\nstep 600", "tap RankingRow#1.small_card"},

        // ---- mall
        {"mall_draw", "tap btn_mall\ntap lotteryBtn\nstep 300", "tap cash_shu_lottery.one_times_btn"},
        {"mall_ten_draws", "tap btn_mall\ntap lotteryBtn\nstep 300", "tap cash_shu_lottery.ten_times_btn"},
        {"mall_loyalty_draw", "tap btn_mall\ntap lotteryBtn\nstep 300", "tap loyalty_lottery.one_times_btn"},
        {"mall_goods", "tap btn_mall\ntap randomShopBtn\nstep 300", "tap item1.buy"},
        {"mall_free_prayer", "tap btn_mall\ntap randomShopBtn\nstep 300", "tap free_refresh_btn"},
        {"mall_paid_prayer", "tap btn_mall\ntap randomShopBtn\nstep 300", "tap now_refresh_btn"},
        {"mall_store_room", "tap btn_mall\ntap storeBtn\nstep 500", "tap item_1"},
        {"mall_store_stamina", "tap btn_mall\ntap storeBtn\nstep 500", "tap item_0\nstep 600\nyes"},
        {"mall_rank_gift", "tap btn_mall\ntap vipBtn\nstep 500", "tap VIPLevelItem:\"Earl\".item"},
        {"mall_nobility_gift", "tap btn_mall\ntap vipBtn\nstep 500\ntap PanelVIP.mouse1\nstep 500", "tap VIPShopItem#1"},
        {"mall_exchange", "tap btn_mall\ntap exchangeBtn\nstep 600\ntap ListPage.mouse2\nstep 600\ntap ExchangeShopItem:\"green pills\"\nstep 300", "tap btn_exchange"},
        {"mall_exchange_all", "tap btn_mall\ntap exchangeBtn\nstep 600\ntap ListPage.mouse2\nstep 600\ntap ExchangeShopItem:\"green pills\"\nstep 300", "tap btn_exchange_all"},
        {.name = "mall_gold", .road = "tap btn_mall\ntap inpourBtn\nstep 500", .tap = "tap InpourUIItem#1\nstep 600\nyes", .pays = true},
        {.name = "mall_month_card", .road = "tap btn_mall\ntap inpourBtn\nstep 500\ntap InpourMonthCardItem\nstep 500",
         .tap = "tap buy_btn\nstep 600\nyes", .pays = true},

        // ---- office
        {"office_salary", inTheOffice, "tap btn_receive"},
        {"office_patrol", inTheOffice, "tap btn_free_parade"},
        {"office_paid_patrol", inTheOffice, "tap btn_parade"},
        {.name = "office_promotion", .road = inTheOffice + "\ntap btn_promotion\nstep 300",
         .tap = "tap OfficialRankPromotion.btn_promotion", .prepare = &deservePromotion},
        {.name = "office_highest_promotion", .road = inTheOffice + "\ntap btn_promotion\nstep 300",
         .tap = "tap OfficialRankPromotion.btn_promotion", .roadAfterwards = inTheOffice,
         .prepare = [](auto& test) { deservePromotion(test), ++test.player().rank; }},

        // ---- power ranking
        {"power_submission", onThePowerRanking, "tap BtnSubmitCombatPower"},
        {"power_like", onThePowerRanking, "tap FightRankingItem#2.praise_mouse"},
        {"power_rank_rewards", onThePowerRanking + "\ntap btn_view_reward\nstep 400"},
        {"power_team", onThePowerRanking, "tap FightRankingItem#1.small_card"},

        // ---- world boss
        {"boss_list", "tap btn_crown\ntap BossBtn\nstep 500"},
        {"boss_attack", atTheOpenBoss, "tap btn_money_begin_fight"},
        {.name = "boss_rewards", .road = atTheOpenBoss + "\ntap btn_money_begin_fight\nstep 1100\ntap btn_reward\nstep 400",
         .tap = "tap BonusItem:\"First to the fray\"", .roadAfterwards = atTheOpenBoss + "\ntap btn_reward"},
        {"boss_rank_rewards", atTheOpenBoss + "\ntap btn_reward\nstep 400\ntap btn_view_reward\nstep 400"},
        {"boss_order_of_battle", atTheOpenBoss + "\ntap btn_tactical\nstep 500\ndrag team_0 team_5"},
        {.name = "boss_replay", .road = atTheOpenBoss + "\ntap btn_money_begin_fight\nstep 1100\ntap btn_report\nstep 400",
         .tap = "tap BossBattleReportItem#1", .roadAfterwards = atTheOpenBoss + "\ntap btn_report"},
        {"boss_ranking", atTheOpenBoss + "\ntap btn_rank\nstep 1200", "tap RankingRow#1.small_card"},
    };
}

// Pages with something that begins anew each day. The tap uses it up, and is answered.
std::vector<Page> dailyPages() {
    // Names may recur from the other table, because they belong to another test suite. The taps
    // differ in purpose, though: here the answer must arrive and be dealt with, so several go on
    // to the dialog that follows and close it. For office that means waiting for the dialog with
    // 8000 and saying yes, where the entry in the other table stops after the tap on btn_receive.
    return {
        {.name = "boss_rewards", .road = atTheOpenBoss + "\ntap btn_money_begin_fight\nstep 1100\ntap btn_reward\nstep 400",
         .tap = "tap BonusItem:\"First to the fray\"\ndialog Reward\nyes", .roadAfterwards = atTheOpenBoss + "\ntap btn_reward"},
        {"campaign_drops", stages + "\ntap BattleSubListItem#1.boss_card\nstep 400",
         "tap begin_battle_btn\nstep 400\ntap FriendHeroItem#1\ntap start_btn\nwait PanelFightResult 240000\nstep 6000\ntap PanelFightResult\nstep 600\ntap btn_cancel\nstep 600\ntap BattleSubListItem#1.boss_card"},
        {.name = "celebrations_login_day", .road = loginRewards, .tap = "tap LoginBonusItem:\"2 days\"", .countsLogins = true},
        {.name = "celebrations_preview", .road = loginRewards,
         .tap = "tap LoginBonusItem:\"2 days\"\nstep 5000\ntap LoginBonusItem:\"2 days\"\nwait LoginBonusView", .roadAfterwards = loginRewards,
         .countsLogins = true},
        {.name = "friends_gifts", .road = amongFriends + "\ntap FriendInfoListItem#1\nstep 400",
         .tap = "tap btn_send_energy\nstep 2000\ntap btn_get_energy", .prepare = &befriendLord},
        {.name = "last_blood_rewards", .road = afterAWave + "\ntap btn_reward\nstep 400",
         .tap = "tap BonusItem:\"Blooded\"\ndialog Reward\nyes", .roadAfterwards = atTheLastBlood + "\ntap btn_reward"},
        {"mall_entrance", "tap btn_mall\nstep 600", "tap randomShopBtn\nstep 300\ntap free_refresh_btn\nstep 600\ntap return_btn"},
        {"mall_prayers", "tap btn_mall\ntap randomShopBtn\nstep 300", "tap now_refresh_btn"},
        {"mall_store_stamina", "tap btn_mall\ntap storeBtn\nstep 500", "tap item_0\nstep 600\nyes"},
        {"mall_nobility_gift", "tap btn_mall\ntap vipBtn\nstep 500\ntap PanelVIP.mouse1\nstep 500", "tap VIPShopItem#1"},
        {"mall_month_card", "tap btn_mall\ntap inpourBtn\nstep 500\ntap InpourMonthCardItem\nstep 500", "tap buy_btn\nstep 600\nyes\ndialog successful\nyes"},
        {"office", inTheOffice, "tap btn_receive\ndialog 8000\nyes"},
    };
}
// clang-format on

// What the player sees and can do: each text, and each button that is on or off. Countdowns go on meanwhile.
void describe(const stage::Node& node, std::ostream& out) {
    // Replaces times with a fixed text, since two looks are taken at different moments. Both
    // "12:04:59" and "3:07" become "0:00". The hours are part of the match, so a countdown that
    // falls from "1:00:00" to "59:59" between two looks makes no difference either. It is static
    // because this function calls itself for each child and the expression need not be built again
    // each time.
    static const std::regex countdown(R"((\d+:)?\d\d?:\d\d)");
    // A node that is hidden or fully transparent is left out together with everything beneath it,
    // as the player cannot see it.
    if (!node.visible() || node.alpha() <= 0) return;
    if (const auto text = node.shownText(); !text.empty())
        out << std::regex_replace(text, countdown, "0:00") << "\n";
    // The state is written as well as the text, so that a button that has wrongly stayed on shows
    // up as a difference even when its label is the same.
    if (const auto button = dynamic_cast<const stage::Button*>(&node))
        out << node.name() << (button->enabled() ? " is on" : " is off") << "\n";
    // Children are written in their order, so two screens with the same texts in a different order
    // are not equal.
    for (const auto& child : node.children()) describe(*child, out);
}

// Gathers the lists beneath a node, a parent before its children, and goes on into a list that it
// has found. This fixed order matters: places() and moveLists() match lists by nothing but their
// index. Visibility is not tested here, so hidden lists are counted too.
void addLists(const stage::NodePointer& node, std::vector<std::shared_ptr<ListPanel>>& lists) {
    if (auto list = std::dynamic_pointer_cast<ListPanel>(node)) lists.push_back(std::move(list));
    for (const auto& child : node->children()) addLists(child, lists);
}

// Holds what the tests of both tables share: finding and moving lists, writing down the screen,
// and holding back the answer that tells of a payment.
struct Pages : tests::GameTest, testing::WithParamInterface<Page> {
    // Where each list stands: its page, and how far that is scrolled.
    using Places = std::vector<std::pair<int, double>>;

    // Searches anew on each call, because pages may have opened or closed since the last one. The
    // pointers are shared, so the lists found stay alive while the caller works with them.
    std::vector<std::shared_ptr<ListPanel>> lists() {
        std::vector<std::shared_ptr<ListPanel>> found;
        addLists(UIMain::instance().shared_from_this(), found);
        return found;
    }
    Places places() {
        Places found;
        for (const auto& list : lists()) found.emplace_back(list->pageIndex(), list->y());
        return found;
    }
    // Puts the lists back to places taken earlier, or moves them to new ones. The same lists must
    // be there as when the places were taken: with more lists than places, at() throws, and a list
    // that has come or gone in the middle would shift all that follow. The page and the offset are
    // set first and showList() is called after them, so that the list is shown from its new place.
    void moveLists(const Places& places) {
        for (std::size_t index = 0; const auto& list : lists()) {
            const auto& [page, y] = places.at(index++);
            list->setPageIndex(page);
            list->setY(y);
            list->showList();
        }
        driver().step(500);
    }

    // Gives the whole screen as text, for comparison with another look. It lets the game run on
    // first, so calling it is not without effect: time passes, and answers that are under way can
    // arrive.
    std::string look() {
        driver().step(2500);  // numbers count up, effects end
        std::ostringstream out;
        // The name of the panel comes first, so that two panels that happen to show the same texts
        // still differ.
        out << UIMain::instance().currentPanel() << "\n";
        describe(stage::World::current().get<stage::Stage>().root(), out);
        return out.str();
    }

    // The store is paid once the order has been answered.
    void holdCredit() {
        // Wraps the interceptor that is in place and hands each request on to it, so whatever it
        // does goes on working. The old one is copied into the lambda before the assignment
        // replaces it. The lambda is mutable because it changes its own isPaid, and it keeps a
        // pointer to this fixture, so it must not be called after the fixture is gone.
        server().interceptRequest = [this, intercept = server().interceptRequest, isPaid = false](
                                        auto& session, const NetMessage& request) mutable {
            const bool isReport = dynamic_cast<const CGoogleplayUncompletePurchase*>(&request);
            // Holds the answers from the first report of a purchase on. The order itself is no
            // report, so it passes and is answered. At the first report exchange() returns false
            // and sets the flag, and the answers are held before the report is handed on. At a
            // second one it returns true, and nothing is held anew. Other requests do not reach
            // exchange() at all and leave the flag alone.
            if (isReport && !std::exchange(isPaid, true)) holdAnswers();
            return intercept(session, request);
        };
    }
};

// After an idle cut the player finds everything as he has left it. Then the server does what the tap asks
// for, but its answer is lost with the line.
TEST_P(Pages, SayWhatIsSoAfterALostAnswer) {
    const Page& page = GetParam();
    playAs(page.player);
    // Comes after playAs(), so that it changes the account that is going to play, and before
    // start(), so that the game finds the change when it begins.
    if (page.prepare) page.prepare(*this);
    start();
    play(page.road);
    // Taken right after the road, because the steps of the tap were written for lists that stand
    // like this.
    const Places tops = places();
    Places further = tops;
    // Moves each list away from where it opens, from page 0 and offset 0 to page 1 and offset -60.
    // A list that was built anew during the login would stand at its beginning and give itself
    // away.
    for (auto& [number, y] : further) ++number, y -= 60;
    moveLists(further);  // as far as there is more to see
    const std::string before = look();
    // Read back instead of reusing further, because a list with too little in it does not go as
    // far as it was told to.
    const Places left = places();
    // No tap has been made yet, so nothing the player asked for is lost with this cut. Both the
    // texts and the places of the lists must survive the login that follows.
    cutLink();
    LoginModule::instance().connectServer();
    EXPECT_EQ(before, look()) << "a login without a lost answer has changed the page";
    EXPECT_EQ(left, places()) << "a login has moved a list";
    // A page without a tap has no answer to lose, so the idle cut is all there is to test.
    if (page.tap.empty()) return;
    // The tap may name a row by its number, such as ArtOfWarBookItem#2, so the lists go back to
    // where the road left them.
    moveLists(tops);

    // Must come before the tap, or the answer could get through. For a payment the answer to the
    // order has to arrive, as the store is paid only after it; there the holding begins with the
    // report.
    page.pays ? holdCredit() : holdAnswers();
    const std::size_t received = server().received.size();
    play(page.tap);
    // Makes sure that the tap has really sent something. If a button had been off, there would be
    // no lost answer, and the comparison at the end would hold without having tested anything.
    ASSERT_GT(server().received.size(), received);
    cutLink();
    // The game has to notice the broken line and say so. Confirming that message leads to the new
    // login.
    play("dialog Unstable network!\nyes");
    // The credit was given although its answer was lost, so this login has to tell the player of
    // it.
    if (page.pays) play("dialog Recharge successful!\nyes");
    // An open dialog would be part of the look and is not there after the restart, so it must be
    // gone first.
    play("gone PanelCommonConfirm");
    // What the player sees after the second login, on whatever page that has led to. It is kept as
    // text, because the restart below takes the panels away.
    const std::string seen = look();

    restart();  // a panel that is kept could say the same old thing again
    play(page.roadAfterwards.empty() ? page.road : page.roadAfterwards);
    // The page after the lost answer must say the same as one that was built from the server's
    // state alone.
    EXPECT_EQ(seen, look());
}

// The page stays open until the next morning.
struct DailyPages : Pages {
    // Uses up what the page offers for the day, lets the night pass with the page open, and
    // compares it with a fresh one. With isLineDead the connection is cut before the night and
    // comes back after it, so the game is not connected when the day begins and has to learn of it
    // from the login. Otherwise the line holds throughout and no login takes place until the
    // restart.
    void passNight(bool isLineDead) {
        const Page& page = GetParam();
        if (page.prepare) page.prepare(*this);
        start();
        // The last step leaves time for the answer. Unlike in the Pages test, the answer to the
        // tap is meant to arrive before the line is cut.
        play(page.road + "\n" + page.tap + "\nstep 3000");
        if (isLineDead) cutLink();
        // The night passes in two legs, first to 0 and then on to 5, so both the change of date
        // and the early morning lie behind the open page.
        passUntil(0);
        passUntil(5);
        // Connects only now. A login before the second leg would put the game back on the line
        // before the night is over.
        if (isLineDead) LoginModule::instance().connectServer();
        driver().step(500);
        const std::string seen = look();

        restart();
        play(page.roadAfterwards.empty() ? page.road : page.roadAfterwards);
        // The restarted game logs in during the new day, so its page shows what the morning should
        // look like.
        EXPECT_EQ(seen, look());
    }
};

TEST_P(DailyPages, SayWhatIsSoInTheMorning) {
    // These pages count logins. With the line alive the night brings none, while the restart
    // brings one, so the two looks would rightly differ. The test with the dead line does include
    // them, because there the game logs in before the first look.
    if (GetParam().countsLogins) GTEST_SKIP();
    passNight(false);
}

TEST_P(DailyPages, SayWhatIsSoAfterADayThatBeganOnADeadLine) {
    passNight(true);
}

struct PageTest : tests::GameTest {};

// Watches a single counter, the free advisor skill, across the beginning of a day. It is used up
// at 4 and has to be back by 5, with the line cut in between, so the page can only learn of the
// change through the login.
TEST_F(PageTest, ADayThatBeganOnADeadLineIsAskedForAfterTheLogin) {
    start();
    passUntil(4);
    play("tap PanelHome.btnHeroSkill\nstep 500\ntap mouse1\nstep 500");
    // The full counter is read from the page, so the test does not depend on how many tries a day
    // has.
    const std::string fresh = driver().text("times_num");
    play("tap btn_leader_skill_free\nstep 2000");
    // Shows that a try was really spent. Otherwise the last comparison would hold even if the
    // counter were never renewed.
    ASSERT_NE(driver().text("times_num"), fresh);
    cutLink();
    passUntil(5);
    LoginModule::instance().connectServer();
    driver().step(500);
    // The page was not left or opened again in the meantime; the text has to change on the open
    // page.
    EXPECT_EQ(driver().text("times_num"), fresh);
}

TEST_F(PageTest, AVisitBeginsAnewAfterOneThatEndedAtTheCover) {
    // In each visit, page holds the steps to a page, further the steps that open a choice on it,
    // and choice the path of a node that is there only while the choice is open.
    const struct {
        std::string player, page, further, choice;
    } visits[] = {
        {"practice", equipmentBag,
         "tap tabs.mouse3\nstep 600\nscroll EquipBagListPanel EquipListItem:\"+3\"\n"
         "tap EquipListItem:\"+3\"\nstep 300\ntap actions.btn_dress_equip",
         "PanelEquip.chooser"},
        {"master", advisorSkills,
         "tap btn_leader_skill_free\nstep 500\ntap hero.card_mouse\nstep 500\ntap HeroListItem#1\nstep 800\n"
         "tap btn_leader_skill_confirm",
         "PanelLeaderSkill.chooser.row2"},
        {"practice", inTheArena, "tap ArenaMapItem#2.playerMc", "ArenaBattle.btn_start_fight"},
    };
    start();
    // The visits follow each other in one running game and change players from practice to master
    // and back, so panels kept from an earlier visit are part of what is tested.
    for (const auto& visit : visits) {
        logInAs(visit.player);
        // The wait at the end proves that the choice was open before the player left. Without it
        // the check for its absence could pass because the choice had never opened.
        play(visit.page + "\n" + visit.further + "\nwait " + visit.choice);
        logInAgain();
        // Walks to the page again without the further steps. If the panel had kept its state
        // across the login, the choice would still be standing there.
        play(visit.page + "\nabsent " + visit.choice);
    }
}

// Turns the table into tests, one for each entry, named after the page. A new entry in allPages()
// needs no other change.
INSTANTIATE_TEST_SUITE_P(, Pages, testing::ValuesIn(allPages()),
                         [](const auto& page) { return page.param.name; });
// DailyPages derives from Pages but is a suite of its own. It runs the tests declared with
// TEST_P(DailyPages, ...) and does not take over the one declared for Pages, so the daily table
// never goes through the test of the lost answer.
INSTANTIATE_TEST_SUITE_P(, DailyPages, testing::ValuesIn(dailyPages()),
                         [](const auto& page) { return page.param.name; });

}  // namespace
}  // namespace talvek

/*
 * Compares a hand-written table of messages and modules with what the modules say they hear. The
 * table is turned into a map from number to module; each number that a module reports is checked
 * against the map and taken out of it. What is left at the end is a message that nobody listens
 * for. So a message fails if it is heard by the wrong module, by two modules or by none, and also
 * if the table doesn't know it.
 */
#include <gtest/gtest.h>

#include "talvek/game/modules.h"
#include "talvek/msg/message_type.h"
#include "tests/support/shell_world.h"

namespace talvek {
namespace {

// Who has to hear what the server sends. Left out on purpose: records, which only come inside messages, and
// answers to requests that nobody sends.
struct MessageRoute {
    // Compared with the module's own name letter by letter. A view is enough, as the names below
    // are literals that outlive it.
    std::string_view module;
    // A number belongs in one row alone, since the map in the test keeps one module for a number.
    std::vector<int32_t> numbers;
};
using M = MessageType;
// The order of rows and numbers has no meaning for the test. A new message needs an entry in the
// row of its module, and the sum checked in the test grows by one. C_CLIENT_ERROR_MSG is an
// exception among the rows, as it goes out and isn't heard; it stands here so that its record is
// looked up with the rest.
const MessageRoute routes[] = {
    {"DebugModule", {M::C_CLIENT_ERROR_MSG}},
    {"FrameworkModule", {M::S_FRAMEWORK_PING}},
    {"GmModule", {M::S_GM_COMMAND_RESULT}},
    {"LoginModule", {M::S_LOGIN_RESPONSE, M::S_LOGIN_DISCONNET, M::S_FORCE_RE_LOGIN}},
    {"UserModule", {M::S_USER_CREASTE_RESPONSE}},
    {"SkillModule", {M::S_SKILL_LEVEL_UP_CODE, M::S_SKILL_LEVEL_UP_RESPONSE}},
    {"HeroDetailModule",
     {M::S_HERO_CHANGE_HERO_RESPONSE, M::S_HERO_CANCEL_HERO_BATTLE_RESPONSE, M::S_HERO_GUARD_ADD_RESPONSE,
      M::S_HERO_GUARD_OPEN_RESPONSE, M::S_HERO_GUARD_SET_EQUIP_RESPONSE}},
    {"HomeModule", {M::S_HERO_EXCHANGE_HERO_RESPONSE}},
    {"SystemModule", {M::S_SYSTEM_BIND_ACCOUNT_RESPONSE, M::S_SYSTEM_COMMON_CONFIRM}},
    {"BattleSweepModule", {M::S_BATTLE_SWEEP_CHAPTER_RESPONSE}},
    {"BattleArrayModule",
     {M::S_BATTLE_ARRAY_CHANGE_RESPONSE, M::S_BATTLE_ARRAY_REFRESH_RESPONSE,
      M::S_BATTLE_ARRAY_UPDATE_RESPONSE}},
    {"FightModule",
     {M::S_BATTLE_START, M::S_BATTLE_SEQUENCE, M::S_BATTLE_UNLOCK_INSTANCE,
      M::S_BUY_ACTIVITY_INSTANCE_TIMES_RESPONSE}},
    {"TacticalModule",
     {M::S_TACTICAL_CODE, M::S_TACTICAL_REINFORCEMENT_RESPONSE, M::S_REFRESH_REINFORCEMENT_RESPONSE,
      M::S_REFRESH_CASH_RESPONSE, M::S_USE_CASH_REFRESH_RESPONSE}},
    {"HeroAgainStrengthenModule", {M::S_HERO_STRENGTHEN_RESPONSE_MSG}},
    {"HeroDevelopModule", {M::S_HERO_DEVELOP_CODE}},
    {"HeroLevelUpModule", {M::S_HERO_ADD_EXP_REPONSE}},
    {"HeroQualityUpModule", {M::S_HERO_QUALITY_UP_RESPONSE}},
    {"HeroStrengthenModule", {M::S_HERO_STRENGTHEN_RESPONSE}},
    {"LeaderSkillModule",
     {M::S_LEADER_SKILL_TRAINING_RESPONSE, M::S_LEADER_SKILL_CONFIRM_LEARN_RESPONSE,
      M::S_LEADER_SKILL_SHIFTING_RESPONSE, M::S_LEADER_SKILL_USER_DATA_RESPONSE}},
    {"EquipModule",
     {M::S_EQUIP_STRENGTHEN_RESPONSE, M::S_EQUIP_UPGRADE_OPEN_RESPONSE, M::S_EQUIP_UPGRADE_EXP_RESPONSE,
      M::S_EQUIP_CODE, M::S_EQUIP_CHANGE_RESPONSE, M::S_EQUIP_SELL_CARD_RESPONSE, M::S_EQUIP_MOVE_RESPONSE,
      M::S_EQUIP_TEMPER_RESPONSE, M::S_OPEN_TEMPER_EQUIP_RESPONSE}},
    {"CardsBagModule", {M::S_HERO_SELL_CARD_RESPONSE}},
    {"DecomposeModule",
     {M::S_DECOMPOSE_CARD_RESPONSE, M::S_DECOMPOSE_CODE, M::S_DECOMPOSE_EQUIPSCROLL_RESPONSE}},
    {"FragmentsModule",
     {M::S_FRAGMENTS_COMPOSE_CODE, M::S_FRAGMENT_COMPOSE_RESPONSE, M::S_ALL_FRAGMENTS_COMPOSE_RESPONSE}},
    {"ItemModule", {M::S_ITEM_USE_RESPONSE}},
    {"ExchangeModule", {M::S_EXCHANGE_RESPONSE}},
    {"GiftKeyModule", {M::S_GIFTKEY_USE_REPONSE, M::S_GIFTKEY_USE_CODE}},
    {"InpourModule",
     {M::S_INPOUR_RESPONSE, M::S_INPOUR_ERROR, M::S_CASH_TRANSACTION_ACTIVITY, M::S_INPOUR_BILL_INFO}},
    {"LotteryModule", {M::S_LOTTERY_RESPONSE, M::S_LOTTERY_ERROR_CODE}},
    {"RandomShopModule", {M::S_SHOP_ERROR, M::S_SHOP_RESET_RESPONSE, M::S_SHOP_BUY_RESPONSE}},
    {"StoreModule", {M::S_STORE_BUY_RESPONSE, M::S_STORE_BUY_ERROR}},
    {"VIPModule", {M::S_VIP_BUY_LEVEL_REWARD_RESPONSE, M::S_RESET_VIP_LEVEL}},
    {"BonusModule",
     {M::S_BONUS_RESPONSE, M::S_BONUS_ERROR, M::S_PREMIUM_RESPONSE, M::S_PREMIUM_ERROR, M::S_PREMIUM_NOTIFY,
      M::S_PREMIUM_PUSH}},
    {"CumulativeLoginRewardModule", {M::S_CUMULATIVE_GET_LOGIN_REWARD_RESPONSE}},
    {"InpourBonusModule", {M::S_INPOUR_BONUS_RESPONSE, M::S_INPOUR_BONUS_ERROR}},
    {"InviteModule",
     {M::S_INVITE_LOAD_RESPONSE, M::S_INVITE_RECEIVE_REWARD_RESPONSE, M::S_INVITE_SUBMIT_INVITER_RESPONSE}},
    {"MailModule", {M::S_MAIL_NEW, M::S_MAIL_GET_ATTACHMENTS_RESPONSE, M::S_MAIL_DELETE_RESPONSE}},
    {"ArenaModule",
     {M::S_ARENA_FIGHT_RESULT, M::S_ARENA_FIGHT_RECORD, M::S_ARENA_SHOW_MAIN_PAGE_RESPONSE,
      M::S_ARENA_REFRESH_ENEMY, M::S_ARENA_REVENGE, M::S_ARENA_GET_DAILY_REWARD,
      M::S_ARENA_GET_FIGHT_RECORD_LIST, M::S_ARENA_GET_RANK_LIST, M::S_ARENA_GET_USER_DETAIL,
      M::S_ARENA_BUY_ATTACK}},
    {"FightRankingModule",
     {M::S_FIGHT_RANKING_LIKE_SOMEBODY_RESPONSE, M::S_FIGHT_RANKING_UPLOAD_FIGHTING_NUMBER_RESPONSE,
      M::S_FIGHT_RANKING_SHOW_LIST_RESPONSE, M::S_FIGHT_RANKING_SHOW_USER_DETAIL_RESPONSE}},
    {"RankModule", {M::S_RANK_PROMOTE_RESPONSE, M::S_RANK_GAIN_SALARY_RESPONSE, M::S_RANK_PATROL_RESPONSE}},
    {"BossModule",
     {M::S_BOSS_MAIN_PAGE_DATA_RESPONSE, M::S_BOSS_SINGLE_EVENT_DATA_RESPONSE, M::S_BOSS_FIGHT_RESULT,
      M::S_BOSS_RECORD_LIST_RESPONSE, M::S_BOSS_FIGHT_RECORD, M::S_BOSS_GET_DAILY_REWARD_RESPONSE,
      M::S_BOSS_WEEKLY_RANKING_LIST_RESPONSE, M::S_BOSS_USER_DETAIL_IN_WEEKLY_RANKING}},
    {"LastBloodModule",
     {M::S_LAST_BLOOD_MORALE_UP_RESPONSE, M::S_LAST_BLOOD_SAVE_MORALE_REPONSE,
      M::S_LAST_BLOOD_BUY_BUFF_RESPONSE, M::S_LAST_BLOOD_APPLY_RESPONSE, M::S_LAST_BLOOD_GET_RECORD_RESPONSE,
      M::S_LAST_BLOOD_FIGHT_RESULT_RESPONSE, M::S_LAST_BLOOD_GET_REWARD_RESPONSE,
      M::S_LAST_BLOOD_MORALE_DATA_RESPONSE, M::S_LAST_BLOOD_BASIC_DATA_RESPONSE,
      M::S_LAST_BLOOD_RANK_LIST_RESPONSE, M::S_LAST_BLOOD_RECORD_LIST_RESPONSE,
      M::S_LAST_BLOOD_SHOW_USER_DETAIL_RESPONSE, M::S_LAST_BLOOD_GET_ALL_REWARD_RESPONSE,
      M::S_LAST_BLOOD_BUY_TIME_RESPONSE}},
    {"TempleBloodModule",
     {M::S_TEMPLE_BEGIN_FIGHT_RESPONSE_MSG, M::S_USER_GET_REWARD_RESPONSE, M::S_BUY_BATTLE_TIME_RESPONSE,
      M::S_INIT_TEMPLE_PANEL_RESPONSE}},
    {"ArtOfWarModule",
     {M::S_ARTOFWAR_MAKE_RESPONSE, M::S_EXCHANGE_ARTBOOK_RESPONSE, M::S_UP_LEVEL_ARTOFWAR_RESPONSE,
      M::S_EQUIP_ARTOFWAR_BOOK_RESPONSE, M::S_SELL_ARTOFWAR_BOOK_RESPONSE, M::S_SINGLE_MAKE_RESPONSE,
      M::S_CRAZY_LEVEL_UP_RESPONSE, M::S_BOOK_FUSE_RESPONSE, M::S_ARTOFWAR_DECOMPOSE_RESPONSE,
      M::S_ARTOFWAR_DECOMPOSE_CODE}},
    {"FriendsModule",
     {M::S_FRIEND_LIST_RESPONE, M::S_FRIEND_CODE, M::S_FRIEND_INFO_LOAD_REPONSE,
      M::S_FRIENDS_ENERGY_SEND_OUT_RESPONSE, M::S_FRIENDS_ENERGY_GET_RESPONSE, M::S_FRIENDS_ENERGY_RECEIVE,
      M::S_FRIENDS_PK_RESPONSE, M::S_FRIENDS_PK_NOTIFY}},
};

TEST(Routes, EachMessageReachesTheModuleThatItIsMeantFor) {
    // Has a name so that it lives until the modules have been asked below.
    const tests::ShellWorld shell;
    // Sorted by number, so the failures at the end come out in that order too.
    std::map<std::int32_t, std::string_view> meantFor;
    for (const auto& route : routes) {
        for (const auto number : route.numbers) {
            // Records are looked up by their number as text. A number without a record is reported
            // but still goes into the map, so the comparison below covers it as well.
            EXPECT_TRUE(RecordClass::find(std::to_string(number))) << number << " is no message";
            meantFor[number] = route.module;
        }
    }
    // A number in two rows is stored once, under the later row, and the sum falls short: 148
    // entries with one of them repeated give 147.
    EXPECT_EQ(meantFor.size(), 148u);
    for (const auto& module : modulesInOrder()) {
        for (const auto number : module.instance().messageNumbers()) {
            // The brackets add an empty name for an unknown number, so a module that hears
            // something outside the table fails here instead of being passed over.
            EXPECT_EQ(meantFor[number], module.name) << number;
            // Taken out at once, so that a second module with the same number finds an empty name
            // and fails too. If the wrong module comes first, both fail: the wrong one against the
            // right name, the right one against the empty one.
            meantFor.erase(number);
        }
    }
    meantFor.erase(M::C_CLIENT_ERROR_MSG);  // the client only sends it
    // Expected, but reported by no module. If MailModule stopped listing S_MAIL_NEW, for instance,
    // that entry would survive the loop and be named here.
    for (const auto& [number, module] : meantFor) ADD_FAILURE() << module << " doesn't hear " << number;
}

}  // namespace
}  // namespace talvek

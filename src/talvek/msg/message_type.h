/*
 * Fixes the protocol's numbers as compile-time int32_t constants, grouped by feature, with no
 * state and no functions. A message struct such as SPing hands its constant to the NetMessage
 * constructor and repeats the number as text in TALVEK_RECORD, there "1000001"; the constant and
 * the text are written separately, so they have to be kept equal by hand. Plain records such as
 * SUserInfo give the text alone. Two constants with the same value would compile here without
 * complaint, so a new number must be checked against its whole group.
 */
#pragma once

#include <cstdint>

namespace talvek {

// The number of every message and record that travels between client and game server. It is also the class's
// name on the wire (its decimal text), the key by which a message finds its module and the key by which an
// answer ends the wait of its request.
//
// K MMM nnn: K is 1 for messages, 2 for records nested in messages, 3 for results of the server's own; MMM is
// the feature; nnn counts within both. C_ comes from the client, S_ from the server. The server knows the
// same table, so odd spellings and numbers out of their row (1018003, 2011005, 2013007) stay.
struct MessageType {
    // Zero has no leading K digit, so it cannot equal a number built by the scheme; the smallest
    // of those here is 1000001.
    static constexpr int32_t DEFAULT = 0;

    // 000: server ping
    static constexpr int32_t S_FRAMEWORK_PING = 1000001;

    // 001: login, and the player, hero, chapter, instance and equipment records of the login answer
    static constexpr int32_t C_LOGIN = 1001001;
    // Worked split of 1001002: divided by 1000000 it gives K = 1, the next three digits give
    // feature 001, and the remainder by 1000 gives nnn = 2.
    static constexpr int32_t S_LOGIN_RESPONSE = 1001002;
    static constexpr int32_t S_LOGIN_DISCONNET = 1001003;
    // Records start their own count, so 2001001 and C_LOGIN's 1001001 differ in K alone. A key
    // that dropped K would mix them up. SUserInfo carries this number as the text "2001001" and
    // derives from Record, so it passes no constant to a constructor.
    static constexpr int32_t S_LOGIN_USER_INFO = 2001001;
    static constexpr int32_t S_LOGIN_HERO_INFO = 2001002;
    static constexpr int32_t S_LOGIN_INSTANCE_GROUP_INFO = 2001003;
    static constexpr int32_t S_LOGIN_INSTANCE_INFO = 2001004;
    static constexpr int32_t S_LOGIN_EQUIP_INFO = 2001005;

    // 002: campaign battle and its battle records
    static constexpr int32_t C_BATTLE_NEW = 1002001;
    static constexpr int32_t S_BATTLE_START = 1002002;
    // The count steps from 1002002 to 1002004. Values are written out one by one and not derived
    // from their position, so adding or removing a line leaves the others as they are.
    static constexpr int32_t S_BATTLE_SEQUENCE = 1002004;
    static constexpr int32_t S_BATTLE_UNLOCK_INSTANCE = 1002005;
    // The request is even and its answer odd here, while login has an odd request and an even
    // answer. Whether a number is odd or even therefore says nothing about its direction; only the
    // prefix of the name does.
    static constexpr int32_t C_BUY_ACTIVITY_INSTANCE_TIMES_REQUEST = 1002006;
    static constexpr int32_t S_BUY_ACTIVITY_INSTANCE_TIMES_RESPONSE = 1002007;
    static constexpr int32_t S_BATTLE_RESULT_INFO = 2002001;
    static constexpr int32_t S_BATTLE_REWARD_INFO = 2002002;
    static constexpr int32_t S_BATTLE_EFFECT = 2002003;
    static constexpr int32_t S_BATTLE_BUFF_EFFECT = 2002004;
    static constexpr int32_t S_BATTLE_LEADER_SKILL_INFO = 2002005;

    // 003: heroes: level-up, quality-up, strengthening, lineup, card sale, bodyguards, exchange
    static constexpr int32_t C_HERO_ADD_EXP = 1003001;
    // Takes the place right after C_HERO_ADD_EXP, so adding one to that request's number gives
    // this code and not S_HERO_ADD_EXP_REPONSE, which is 1003005.
    static constexpr int32_t S_HERO_DEVELOP_CODE = 1003002;
    static constexpr int32_t S_HERO_CHANGE = 1003003;
    static constexpr int32_t S_HERO_REMOVE = 1003004;
    static constexpr int32_t S_HERO_ADD_EXP_REPONSE = 1003005;
    // From here to 1003023 each request is even and its answer is the next number, for example
    // 1003006 and 1003007.
    static constexpr int32_t C_HERO_QUALITY_UP_REQUEST = 1003006;
    static constexpr int32_t S_HERO_QUALITY_UP_RESPONSE = 1003007;
    // Easily confused with C_HERO_STRENGTHEN_REQUEST_MSG, 1042001, of the high strengthening
    // feature. Both are int32_t, so the wrong one compiles and sends the message under another
    // feature's number.
    static constexpr int32_t C_HERO_STRENGTHEN_REQUEST = 1003008;
    static constexpr int32_t S_HERO_STRENGTHEN_RESPONSE = 1003009;
    // Differs from C_HERO_EXCHANGE_HERO, 1003022, by two letters, and S_HERO_CHANGE, 1003003, is a
    // third number that does not belong to this pair by its place.
    static constexpr int32_t C_HERO_CHANGE_HERO = 1003010;
    static constexpr int32_t S_HERO_CHANGE_HERO_RESPONSE = 1003011;
    static constexpr int32_t C_HERO_CANCEL_HERO_BATTLE = 1003012;
    static constexpr int32_t S_HERO_CANCEL_HERO_BATTLE_RESPONSE = 1003013;
    static constexpr int32_t C_HERO_SELL_CARD = 1003014;
    static constexpr int32_t S_HERO_SELL_CARD_RESPONSE = 1003015;
    static constexpr int32_t C_HERO_GUARD_ADD_REQUEST = 1003016;
    static constexpr int32_t S_HERO_GUARD_ADD_RESPONSE = 1003017;
    static constexpr int32_t C_HERO_GUARD_OPEN_REQUEST = 1003018;
    static constexpr int32_t S_HERO_GUARD_OPEN_RESPONSE = 1003019;
    static constexpr int32_t C_HERO_GUARD_SET_EQUIP_REQUEST = 1003020;
    static constexpr int32_t S_HERO_GUARD_SET_EQUIP_RESPONSE = 1003021;
    static constexpr int32_t C_HERO_EXCHANGE_HERO = 1003022;
    static constexpr int32_t S_HERO_EXCHANGE_HERO_RESPONSE = 1003023;

    // 004: equipment
    static constexpr int32_t C_EQUIP_STRENGTHEN_REQUEST = 1004001;
    static constexpr int32_t S_EQUIP_STRENGTHEN_RESPONSE = 1004002;
    static constexpr int32_t C_EQUIP_UPGRADE_OPEN_REQUEST = 1004003;
    static constexpr int32_t S_EQUIP_UPGRADE_OPEN_RESPONSE = 1004004;
    static constexpr int32_t C_EQUIP_UPGRADE_EXP_REQUEST = 1004005;
    static constexpr int32_t S_EQUIP_UPGRADE_EXP_RESPONSE = 1004006;
    // Stands between two pairs and shifts the count by one: equipment requests are odd up to
    // 1004005 and even from 1004008 on, with the answer still one higher.
    static constexpr int32_t S_EQUIP_CODE = 1004007;
    static constexpr int32_t C_EQUIP_CHANGE_REQUEST = 1004008;
    static constexpr int32_t S_EQUIP_CHANGE_RESPONSE = 1004009;
    static constexpr int32_t C_EQUIP_SELL_CARD = 1004010;
    static constexpr int32_t S_EQUIP_SELL_CARD_RESPONSE = 1004011;
    static constexpr int32_t C_EQUIP_MOVE_REQUEST = 1004012;
    static constexpr int32_t S_EQUIP_MOVE_RESPONSE = 1004013;
    static constexpr int32_t C_EQUIP_TEMPER_REQUEST = 1004014;
    static constexpr int32_t S_EQUIP_TEMPER_RESPONSE = 1004015;
    static constexpr int32_t C_OPEN_TEMPER_EQUIP_REQUEST = 1004016;
    static constexpr int32_t S_OPEN_TEMPER_EQUIP_RESPONSE = 1004017;

    // 005: skill level-up
    static constexpr int32_t C_SKILL_LEVEL_UP_REQUEST = 1005001;
    // The code comes before the response in this feature, so the response is the request plus two:
    // 1005001, then 1005003. A caller that waits for the response alone is not woken by this
    // number, since the two are separate keys.
    static constexpr int32_t S_SKILL_LEVEL_UP_CODE = 1005002;
    static constexpr int32_t S_SKILL_LEVEL_UP_RESPONSE = 1005003;

    // 007: hero fragments
    static constexpr int32_t C_FRAGMENTS_COMPOSE_REQUEST = 1007001;
    // The same order as for skills: request 1007001, code 1007002, response 1007003. The request
    // for all fragments has its response directly after it, at 1007005, and no code of its own
    // between them.
    static constexpr int32_t S_FRAGMENTS_COMPOSE_CODE = 1007002;
    static constexpr int32_t S_FRAGMENT_COMPOSE_RESPONSE = 1007003;
    static constexpr int32_t C_ALL_FRAGMENTS_COMPOSE_REQUEST = 1007004;
    static constexpr int32_t S_ALL_FRAGMENTS_COMPOSE_RESPONSE = 1007005;

    // 008: lottery
    static constexpr int32_t C_LOTTERY_REQUEST = 1008001;
    // Here the response comes first and the error code second, the reverse of skills and
    // fragments. The order of the two has to be looked up for each feature.
    static constexpr int32_t S_LOTTERY_RESPONSE = 1008002;
    static constexpr int32_t S_LOTTERY_ERROR_CODE = 1008003;
    static constexpr int32_t S_LOTTERY_REWARD_INFO = 2008001;

    // 009: mystery shop
    static constexpr int32_t C_SHOP_RESET_REQUEST = 1009001;
    // Sits between the reset request and its response, so a reset is answered at plus two (1009001
    // and 1009003) but a purchase at plus one (1009004 and 1009005).
    static constexpr int32_t S_SHOP_ERROR = 1009002;
    static constexpr int32_t S_SHOP_RESET_RESPONSE = 1009003;
    static constexpr int32_t C_SHOP_BUY_REQUEST = 1009004;
    static constexpr int32_t S_SHOP_BUY_RESPONSE = 1009005;
    // SShopSlotInfo is the record with the text "2009001": one slot of the shop, not the details
    // of a reset. It is nested in the dataList of SUserRansomShopInfo, where a null pointer marks
    // an empty slot.
    static constexpr int32_t S_SHOP_RESET_INFO = 2009001;
    static constexpr int32_t S_SHOP_BUY_INFO = 2009002;
    // Carried by SUserRansomShopInfo as "2009003". SUserInfo creates one by default, so
    // randomShopData is not null in a freshly built player.
    static constexpr int32_t S_SHOP_USER_DATA = 2009003;

    // 010: tactics and reinforcements
    static constexpr int32_t C_TACTICAL_REQUEST = 1010001;
    // No constant named S_TACTICAL_RESPONSE exists in this group; the number after
    // C_TACTICAL_REQUEST is this code.
    static constexpr int32_t S_TACTICAL_CODE = 1010002;
    static constexpr int32_t C_TACTICAL_REINFORCEMENT_REQUEST = 1010003;
    static constexpr int32_t S_TACTICAL_REINFORCEMENT_RESPONSE = 1010004;
    static constexpr int32_t C_REFRESH_REINFORCEMENT_REQUEST = 1010005;
    static constexpr int32_t S_REFRESH_REINFORCEMENT_RESPONSE = 1010006;
    // Not the answer to C_USE_CASH_REFRESH_REQUEST in the numbering: that pair is 1010008 and
    // 1010009. This one follows the refresh pair 1010005 and 1010006, and the two names are easy
    // to swap.
    static constexpr int32_t S_REFRESH_CASH_RESPONSE = 1010007;
    static constexpr int32_t C_USE_CASH_REFRESH_REQUEST = 1010008;
    static constexpr int32_t S_USE_CASH_REFRESH_RESPONSE = 1010009;
    static constexpr int32_t S_REINFORCEMENT_INFO = 2010001;

    // 011: recharge
    static constexpr int32_t C_INPOUR_REQUEST = 1011001;
    static constexpr int32_t S_INPOUR_RESPONSE = 1011002;
    static constexpr int32_t S_INPOUR_ERROR = 1011003;
    static constexpr int32_t C_UNIONPAY_RESULT = 1011004;
    static constexpr int32_t S_CASH_TRANSACTION_ACTIVITY = 1011006;
    // The record count of this feature begins at 004, so 1011004 and 2011004 both end in the same
    // six digits and K alone separates them. SInpourInfo uses this number as its text and hangs
    // from SUserInfo's inpourData, which is null until it is filled.
    static constexpr int32_t S_INPOUR_INFO = 2011004;
    static constexpr int32_t S_INPOUR_BILL_INFO = 2011005;

    // 012: client error report
    static constexpr int32_t C_CLIENT_ERROR_MSG = 1012001;

    // 013: bonus centre
    static constexpr int32_t C_BONUS_REQUEST = 1013001;
    static constexpr int32_t S_BONUS_RESPONSE = 1013002;
    static constexpr int32_t S_BONUS_ERROR = 1013003;
    // K is 2, yet SBonusLoginInfo derives from NetMessage and passes this constant to its
    // constructor, while SUserInfo also holds it as bonusData. A leading 2 therefore does not
    // prove that a type is a plain Record. The count also runs on from the messages, from 1013003
    // to 2013004.
    static constexpr int32_t S_BONUS_LOGIN_INFO = 2013004;
    static constexpr int32_t S_BONUS_CARD_INFO = 2013005;
    // A record with the C_ prefix: direction and kind are independent, and the client's side has
    // nested records too.
    static constexpr int32_t C_BONUS_REQUEST_INFO = 2013006;
    // Named as a request but numbered with K = 2, so code that sorts numbers by dividing by
    // 1000000 puts it with the records.
    static constexpr int32_t C_BONUS_REVIEW_REQUEST = 2013007;

    // 014: friends and friendly fights
    static constexpr int32_t C_FRIEND_ADD_REQUEST = 1014001;
    static constexpr int32_t C_FRIEND_REMOVE_REQUEST = 1014002;
    static constexpr int32_t C_FRIEND_APPLY_AGREE_REQUEST = 1014003;
    static constexpr int32_t C_FRIEND_APPLY_REFUSE_REQUEST = 1014004;
    static constexpr int32_t C_FRIEND_LIST_REQUEST = 1014005;
    // Five client requests, 1014001 to 1014005, come before the first server number. Only the list
    // request has a response named after it here; for adding, removing, agreeing and refusing, the
    // nearest server constant is the general S_FRIEND_CODE.
    static constexpr int32_t S_FRIEND_LIST_RESPONE = 1014006;
    static constexpr int32_t S_FRIEND_CODE = 1014007;
    static constexpr int32_t C_FRIEND_SIGN_CHANGE = 1014008;
    static constexpr int32_t C_FRIEND_INFO_LOAD_REQUEST = 1014009;
    static constexpr int32_t S_FRIEND_INFO_LOAD_REPONSE = 1014010;
    static constexpr int32_t C_FRIENDS_ENERGY_SEND_OUT = 1014011;
    static constexpr int32_t S_FRIENDS_ENERGY_SEND_OUT_RESPONSE = 1014012;
    static constexpr int32_t C_FRIENDS_ENERGY_GET = 1014013;
    static constexpr int32_t S_FRIENDS_ENERGY_GET_RESPONSE = 1014014;
    // Has no client constant to match it and fills an odd place, so the friendly fight pair after
    // it starts with an even request, 1014016.
    static constexpr int32_t S_FRIENDS_ENERGY_RECEIVE = 1014015;
    static constexpr int32_t C_FRIENDS_PK_REQUEST = 1014016;
    static constexpr int32_t S_FRIENDS_PK_RESPONSE = 1014017;
    // Has no request of its own in the table, so a receiver must be ready for it without having
    // asked, unlike S_FRIENDS_PK_RESPONSE just before it.
    static constexpr int32_t S_FRIENDS_PK_NOTIFY = 1014018;
    static constexpr int32_t S_FRIEND_INFO = 2014001;
    static constexpr int32_t S_FRIENDS_PK_INFO = 2014002;

    // 015: last blood
    static constexpr int32_t C_LAST_BLOOD_MORALE_UP = 1015001;
    static constexpr int32_t S_LAST_BLOOD_MORALE_UP_RESPONSE = 1015002;
    static constexpr int32_t C_LAST_BLOOD_SAVE_MORALE = 1015003;
    static constexpr int32_t S_LAST_BLOOD_SAVE_MORALE_REPONSE = 1015004;
    static constexpr int32_t C_LAST_BLOOD_BUY_BUFF = 1015005;
    static constexpr int32_t S_LAST_BLOOD_BUY_BUFF_RESPONSE = 1015006;
    static constexpr int32_t C_LAST_BLOOD_APPLY_FIGHT = 1015007;
    static constexpr int32_t S_LAST_BLOOD_APPLY_RESPONSE = 1015008;
    static constexpr int32_t C_LAST_BLOOD_GET_RECORD = 1015009;
    static constexpr int32_t S_LAST_BLOOD_GET_RECORD_RESPONSE = 1015010;
    // An even number with no C_ partner at 1015011. In this feature client numbers are odd and
    // server numbers even throughout, and the steps here and from 1015018 to 1015021 keep that
    // pattern.
    static constexpr int32_t S_LAST_BLOOD_FIGHT_RESULT_RESPONSE = 1015012;
    static constexpr int32_t C_LAST_BLOOD_GET_REWARD = 1015013;
    static constexpr int32_t S_LAST_BLOOD_GET_REWARD_RESPONSE = 1015014;
    static constexpr int32_t C_LAST_BLOOD_REQUEST_MORALE_DATA = 1015015;
    static constexpr int32_t S_LAST_BLOOD_MORALE_DATA_RESPONSE = 1015016;
    static constexpr int32_t C_LAST_BLOOD_REQUEST_BASIC_DATA = 1015017;
    static constexpr int32_t S_LAST_BLOOD_BASIC_DATA_RESPONSE = 1015018;
    static constexpr int32_t C_LAST_BLOOD_REQUEST_RANK_LIST = 1015021;
    static constexpr int32_t S_LAST_BLOOD_RANK_LIST_RESPONSE = 1015022;
    static constexpr int32_t C_LAST_BLOOD_REQUEST_RECORD_LIST = 1015023;
    static constexpr int32_t S_LAST_BLOOD_RECORD_LIST_RESPONSE = 1015024;
    static constexpr int32_t C_LAST_BLOOD_SHOW_USER_DETAIL = 1015025;
    // SUserDetailBase inherits NetMessage's constructors instead of fixing a number, which lets a
    // derived answer pass in its own, such as this one or S_ARENA_GET_USER_DETAIL.
    static constexpr int32_t S_LAST_BLOOD_SHOW_USER_DETAIL_RESPONSE = 1015026;
    static constexpr int32_t C_LAST_BLOOD_GET_ALL_REWARD = 1015027;
    static constexpr int32_t S_LAST_BLOOD_GET_ALL_REWARD_RESPONSE = 1015028;
    static constexpr int32_t C_LAST_BLOOD_BUY_TIME_REQUEST = 1015029;
    static constexpr int32_t S_LAST_BLOOD_BUY_TIME_RESPONSE = 1015030;
    static constexpr int32_t S_LAST_BLOOD_FIGHT_RESULT_INFO = 2015001;
    static constexpr int32_t S_LAST_BLOOD_RANK_INFO = 2015002;

    // 016: store
    static constexpr int32_t C_STORE_BUY_REQUEST = 1016001;
    static constexpr int32_t S_STORE_BUY_RESPONSE = 1016002;
    static constexpr int32_t S_STORE_BUY_ERROR = 1016003;
    // Like the bonus centre's login record, SStoreInfo is a NetMessage with a K of 2: it passes
    // this constant up and is also nested in SUserInfo as storeData.
    static constexpr int32_t S_STORE_INFO = 2016001;

    // 017: player creation, and the player reward record
    static constexpr int32_t C_USER_CREASTE_REQUEST = 1017001;
    static constexpr int32_t S_USER_CREASTE_RESPONSE = 1017002;
    static constexpr int32_t S_USER_REWARD_INFO = 2017001;

    // 018: items
    static constexpr int32_t C_ITEM_USE_REQUEST = 1018001;
    static constexpr int32_t S_ITEM_USE_RESPONSE = 1018002;
    // The only name ending in INFO with K = 1; S_USER_REWARD_INFO above, for one, is 2017001.
    // Neither the ending nor the digit can be inferred from the other.
    static constexpr int32_t S_ITEM_REWARD_CARD_INFO = 1018003;

    // 019: tutorial guide steps
    static constexpr int32_t C_GUIDE_STEP_REQUEST = 1019001;

    // 020: system: account binding, forced re-login, server notices
    static constexpr int32_t C_SYSTEM_BIND_ACCOUNT_REQUEST = 1020001;
    static constexpr int32_t S_SYSTEM_BIND_ACCOUNT_RESPONSE = 1020002;
    static constexpr int32_t C_SYSTEM_BIND_ACCOUNT_MODIFY_COMFIRM = 1020003;
    // Follows C_SYSTEM_BIND_ACCOUNT_MODIFY_COMFIRM directly without being its answer by name.
    // Taking "request plus one" as a rule would pair that confirmation, 1020003, with a forced
    // re-login.
    static constexpr int32_t S_FORCE_RE_LOGIN = 1020004;
    static constexpr int32_t S_SYSTEM_COMMON_CONFIRM = 1020005;

    // 022: premium rewards
    static constexpr int32_t C_PREMIUM_REQUEST = 1022001;
    static constexpr int32_t S_PREMIUM_RESPONSE = 1022002;
    static constexpr int32_t S_PREMIUM_ERROR = 1022003;
    static constexpr int32_t S_PREMIUM_NOTIFY = 1022004;
    static constexpr int32_t S_PREMIUM_PUSH = 1022005;
    // SPremiumLoginInfo derives from Record, unlike its counterpart in the bonus centre, so it has
    // only the text "2022001" and no constructor that takes this constant. The two must be changed
    // together.
    static constexpr int32_t S_PREMIUM_LOGIN_INFO = 2022001;
    static constexpr int32_t S_PREMIUM_INFO = 2022002;

    // 023: exchange shop
    static constexpr int32_t C_EXCHANGE_REQUEST = 1023001;
    static constexpr int32_t S_EXCHANGE_RESPONSE = 1023002;

    // 024: fighting-power ranking
    static constexpr int32_t C_FIGHT_RANKING_LIKE_SOMEBODY = 1024001;
    static constexpr int32_t S_FIGHT_RANKING_LIKE_SOMEBODY_RESPONSE = 1024002;
    // The count jumps from 1024002 to 1024007; the pairs after the jump still have an odd request
    // and an even answer.
    static constexpr int32_t C_FIGHT_RANKING_UPLOAD_FIGHTING_NUMBER = 1024007;
    static constexpr int32_t S_FIGHT_RANKING_UPLOAD_FIGHTING_NUMBER_RESPONSE = 1024008;
    static constexpr int32_t C_FIGHT_RANKING_SHOW_LIST_REQUEST = 1024009;
    static constexpr int32_t S_FIGHT_RANKING_SHOW_LIST_RESPONSE = 1024010;
    static constexpr int32_t C_FIGHT_RANKING_SHOW_USER_DETAIL = 1024011;
    static constexpr int32_t S_FIGHT_RANKING_SHOW_USER_DETAIL_RESPONSE = 1024012;
    static constexpr int32_t S_FIGHT_RANKING_USER_INFO = 2024001;

    // 025: mail
    static constexpr int32_t C_MAIL_LIST_REQUEST = 1025001;
    static constexpr int32_t S_MAIL_NEW = 1025002;
    static constexpr int32_t C_MAIL_GET_ATTACHMENTS = 1025003;
    static constexpr int32_t S_MAIL_GET_ATTACHMENTS_RESPONSE = 1025004;
    static constexpr int32_t C_MAIL_READ = 1025005;
    // C_MAIL_READ before it has no server constant named after it, so the next number is another
    // client request. Deleting does have one, at 1025007.
    static constexpr int32_t C_MAIL_DELETE = 1025006;
    static constexpr int32_t S_MAIL_DELETE_RESPONSE = 1025007;
    static constexpr int32_t S_MAIL_INFO = 2025001;
    static constexpr int32_t S_MAIL_ATTACHMENT_INFO = 2025002;

    // 026: gift keys
    static constexpr int32_t C_GIFTKEY_USE_REQUEST = 1026001;
    static constexpr int32_t S_GIFTKEY_USE_REPONSE = 1026002;
    static constexpr int32_t S_GIFTKEY_USE_CODE = 1026003;

    // 027: official rank
    static constexpr int32_t C_RANK_PROMOTE_REQUEST = 1027001;
    static constexpr int32_t S_RANK_PROMOTE_RESPONSE = 1027002;
    static constexpr int32_t C_RANK_GAIN_SALARY_REQUEST = 1027003;
    static constexpr int32_t S_RANK_GAIN_SALARY_RESPONSE = 1027004;
    static constexpr int32_t C_RANK_PATROL_REQUEST = 1027005;
    static constexpr int32_t S_RANK_PATROL_RESPONSE = 1027006;

    // 028: invitations
    static constexpr int32_t C_INVITE_LOAD_REQUEST = 1028001;
    static constexpr int32_t S_INVITE_LOAD_RESPONSE = 1028002;
    static constexpr int32_t C_INVITE_RECEIVE_REWARD_REQUEST = 1028003;
    static constexpr int32_t S_INVITE_RECEIVE_REWARD_RESPONSE = 1028004;
    static constexpr int32_t C_INVITE_SUBMIT_INVITER_REQUEST = 1028005;
    static constexpr int32_t S_INVITE_SUBMIT_INVITER_RESPONSE = 1028006;

    // 029: GM commands
    static constexpr int32_t C_GM_COMMAND = 1029001;
    static constexpr int32_t S_GM_COMMAND_RESULT = 1029002;

    // 030: art of war
    static constexpr int32_t C_ARTOFWAR_MAKE_REQUEST = 1030001;
    static constexpr int32_t S_ARTOFWAR_MAKE_RESPONSE = 1030002;
    // Belongs to the art of war and not to the exchange shop, whose request is C_EXCHANGE_REQUEST,
    // 1023001. Several names in this group leave out the feature, so the MMM digits are the surer
    // guide.
    static constexpr int32_t C_EXCHANGE_ARTBOOK_REQUEST = 1030003;
    static constexpr int32_t S_EXCHANGE_ARTBOOK_RESPONSE = 1030004;
    static constexpr int32_t C_BUY_GIRD_REQUEST = 1030005;
    static constexpr int32_t S_BUY_GIRD_RESPONSE = 1030006;
    static constexpr int32_t C_UP_LEVEL_ARTOFWAR_REQUEST = 1030007;
    static constexpr int32_t S_UP_LEVEL_ARTOFWAR_RESPONSE = 1030008;
    static constexpr int32_t C_EQUIP_ARTOFWAR_BOOK_REQUEST = 1030009;
    static constexpr int32_t S_EQUIP_ARTOFWAR_BOOK_RESPONSE = 1030010;
    static constexpr int32_t C_SHOW_ALL_ARTOFWAR_BOOKS_REQUEST = 1030011;
    static constexpr int32_t S_SHOW_ALL_ARTOFWAR_BOOKS_RESPONSE = 1030012;
    static constexpr int32_t C_SELL_ARTOFWAR_BOOK_REQUEST = 1030013;
    static constexpr int32_t S_SELL_ARTOFWAR_BOOK_RESPONSE = 1030014;
    static constexpr int32_t C_SINGLE_MAKE_REQUEST = 1030015;
    static constexpr int32_t S_SINGLE_MAKE_RESPONSE = 1030016;
    static constexpr int32_t C_CRAZY_LEVEL_UP_REQUEST = 1030017;
    static constexpr int32_t S_CRAZY_LEVEL_UP_RESPONSE = 1030018;
    static constexpr int32_t C_BOOK_FUSE_REQUEST = 1030019;
    static constexpr int32_t S_BOOK_FUSE_RESPONSE = 1030020;
    static constexpr int32_t C_ARTOFWAR_DECOMPOSE_REQUEST = 1030021;
    static constexpr int32_t S_ARTOFWAR_DECOMPOSE_RESPONSE = 1030022;
    // The one number outside the pairs of this group, which run from 1030001 to 1030022 with odd
    // requests and even answers. S_DECOMPOSE_CODE, 1033003, is a different number for the separate
    // decomposition feature.
    static constexpr int32_t S_ARTOFWAR_DECOMPOSE_CODE = 1030023;
    // SUserArtOfWarBook carries this as "2030001" and appears in two places: in SUserInfo, keyed
    // by a text, and in SUserDetailBase, by lineup slot. A change to the number or its fields
    // reaches both.
    static constexpr int32_t S_USER_ART_OF_WAR_BOOK = 2030001;
    static constexpr int32_t S_USER_ART_OF_WAR_DATA = 2030002;
    static constexpr int32_t S_USER_SINGLE_MAKE = 2030003;

    // 031: arena
    static constexpr int32_t C_ARENA_BEGIN_FIGHT = 1031001;
    static constexpr int32_t S_ARENA_FIGHT_RESULT = 1031002;
    static constexpr int32_t C_ARENA_GET_FIGHT_RECORD = 1031003;
    static constexpr int32_t S_ARENA_FIGHT_RECORD = 1031004;
    static constexpr int32_t C_ARENA_SHOW_MAIN_PAGE = 1031005;
    static constexpr int32_t S_ARENA_SHOW_MAIN_PAGE_RESPONSE = 1031006;
    static constexpr int32_t C_ARENA_REFRESH_ENEMY = 1031007;
    // From here on many arena pairs share one name and differ only in the first letter, C_ or S_.
    // A slip compiles, because both are plain integers.
    static constexpr int32_t S_ARENA_REFRESH_ENEMY = 1031008;
    static constexpr int32_t C_ARENA_REVENGE = 1031009;
    static constexpr int32_t S_ARENA_REVENGE = 1031010;
    static constexpr int32_t C_ARENA_GET_DAILY_REWARD = 1031011;
    static constexpr int32_t S_ARENA_GET_DAILY_REWARD = 1031012;
    // Has no S_ constant of the same name. It takes one number instead of two, so later arena
    // requests are even and their answers odd, for example 1031014 and 1031015.
    static constexpr int32_t C_ARENA_GET_ALL_DAILY_REWARD = 1031013;
    static constexpr int32_t C_ARENA_GET_FIGHT_RECORD_LIST = 1031014;
    static constexpr int32_t S_ARENA_GET_FIGHT_RECORD_LIST = 1031015;
    static constexpr int32_t C_ARENA_GET_RANK_LIST = 1031016;
    static constexpr int32_t S_ARENA_GET_RANK_LIST = 1031017;
    static constexpr int32_t C_ARENA_GET_USER_DETAIL = 1031018;
    static constexpr int32_t S_ARENA_GET_USER_DETAIL = 1031019;
    static constexpr int32_t C_ARENA_BUY_ATTACK = 1031020;
    static constexpr int32_t S_ARENA_BUY_ATTACK = 1031021;
    static constexpr int32_t S_ARENA_FIGHT_INFO = 2031001;
    static constexpr int32_t S_ARENA_USER_SUMMARY_INFO = 2031002;
    static constexpr int32_t S_ARENA_USER_STATISTIC_INFO = 2031003;
    static constexpr int32_t S_ARENA_DAILY_REWARD_INFO = 2031004;
    static constexpr int32_t S_ARENA_RANK_LIST_INFO = 2031005;
    // K = 3 gives this a number of its own beside S_ARENA_FIGHT_RESULT, 1031002, although the
    // names differ only in the prefix.
    static constexpr int32_t SYS_ARENA_FIGHT_RESULT = 3031001;

    // 032: VIP
    static constexpr int32_t C_VIP_BUY_LEVEL_REWARD_REQUEST = 1032001;
    static constexpr int32_t S_VIP_BUY_LEVEL_REWARD_RESPONSE = 1032002;
    static constexpr int32_t S_RESET_VIP_LEVEL = 1032003;

    // 033: decomposition
    static constexpr int32_t C_DECOMPOSE_CARD_REQUEST = 1033001;
    static constexpr int32_t S_DECOMPOSE_CARD_RESPONSE = 1033002;
    static constexpr int32_t S_DECOMPOSE_CODE = 1033003;
    static constexpr int32_t C_DECOMPOSE_EQUIPSCROLL_REQUEST = 1033004;
    static constexpr int32_t S_DECOMPOSE_EQUIPSCROLL_RESPONSE = 1033005;
    static constexpr int32_t S_DECOMPOSE_REWARD_INFO = 2033001;

    // 034: App Store purchases (other editions)
    static constexpr int32_t C_APPSTORE_TRANSACTION_COMPLETE = 1034001;
    static constexpr int32_t C_APPSTORE_ADVERTISING_ACTIVITY = 1034002;
    static constexpr int32_t C_APPSTORE_PUSH_NOTIFICATION_TOKEN = 1034003;

    // 035: formations
    static constexpr int32_t C_BATTLE_ARRAY_CHANGE = 1035001;
    static constexpr int32_t S_BATTLE_ARRAY_CHANGE_RESPONSE = 1035002;
    // This and the update response after it have no request named after them; only the change at
    // 1035001 does.
    static constexpr int32_t S_BATTLE_ARRAY_REFRESH_RESPONSE = 1035003;
    static constexpr int32_t S_BATTLE_ARRAY_UPDATE_RESPONSE = 1035004;
    // SBattleArrayInfo holds this as "2035001". SUserInfo keeps a list of them in battleArrayData,
    // where a formation not yet opened is a null pointer, so readers must test each entry.
    static constexpr int32_t S_BATTLE_ARRAY_INFO = 2035001;

    // 036: recharge bonus
    static constexpr int32_t C_INPOUR_BONUS_REQUEST = 1036001;
    static constexpr int32_t S_INPOUR_BONUS_RESPONSE = 1036002;
    static constexpr int32_t S_INPOUR_BONUS_ERROR = 1036003;
    // Unlike the bonus centre, where the records run on from the messages, the records of this
    // feature start again at 001.
    static constexpr int32_t C_INPOUR_BONUS_REQUEST_INFO = 2036001;
    static constexpr int32_t S_INPOUR_BONUS_CARD_INFO = 2036002;

    // 037: Google Play purchases
    static constexpr int32_t C_INPOUR_GOOGLEPLAY_UNCOMPLETE_PURCHASE = 1037001;
    static constexpr int32_t C_INPOUR_GOOGLEPLAY_PURCHASE_INFO = 2037001;

    // 038: sweep
    static constexpr int32_t C_BATTLE_SWEEP_CHAPTER_REQUEST = 1038001;
    static constexpr int32_t S_BATTLE_SWEEP_CHAPTER_RESPONSE = 1038002;
    static constexpr int32_t C_BATTLE_SWEEP_INSTANCE_SELECT = 1038003;
    static constexpr int32_t C_BATTLE_SWEEP_PANEL_ITEM_SELECT = 1038004;
    // The text of SUserBattleSweepOptionData. SUserInfo's sweepData starts as a null pointer, so
    // the options may be absent.
    static constexpr int32_t S_BATTLE_SWEEP_INFO = 2038001;

    // 039: leader skills
    static constexpr int32_t C_LEADER_SKILL_TRAINING = 1039001;
    static constexpr int32_t S_LEADER_SKILL_TRAINING_RESPONSE = 1039002;
    static constexpr int32_t C_LEADER_SKILL_CONFIRM_LEARN = 1039003;
    static constexpr int32_t S_LEADER_SKILL_CONFIRM_LEARN_RESPONSE = 1039004;
    static constexpr int32_t C_LEADER_SKILL_SHIFTING = 1039005;
    static constexpr int32_t S_LEADER_SKILL_SHIFTING_RESPONSE = 1039006;
    static constexpr int32_t C_LEADER_SKILL_USER_DATA_REQUEST = 1039007;
    static constexpr int32_t S_LEADER_SKILL_USER_DATA_RESPONSE = 1039008;

    // 040: world boss
    static constexpr int32_t C_BOSS_MAIN_PAGE_DATA_REQUEST = 1040001;
    static constexpr int32_t S_BOSS_MAIN_PAGE_DATA_RESPONSE = 1040002;
    static constexpr int32_t C_BOSS_SINGLE_EVENT_DATA_REQUEST = 1040003;
    static constexpr int32_t S_BOSS_SINGLE_EVENT_DATA_RESPONSE = 1040004;
    static constexpr int32_t C_BOSS_APPLY_TO_FIGHT = 1040005;
    static constexpr int32_t S_BOSS_FIGHT_RESULT = 1040006;
    static constexpr int32_t C_BOSS_GET_RECORD_LIST = 1040007;
    static constexpr int32_t S_BOSS_RECORD_LIST_RESPONSE = 1040008;
    static constexpr int32_t C_BOSS_GET_FIGHT_RECORD = 1040009;
    static constexpr int32_t S_BOSS_FIGHT_RECORD = 1040010;
    static constexpr int32_t C_BOSS_GET_DAILY_REWARD = 1040011;
    static constexpr int32_t S_BOSS_GET_DAILY_REWARD_RESPONSE = 1040012;
    static constexpr int32_t C_BOSS_GET_WEEKLY_RANKING_LIST = 1040013;
    static constexpr int32_t S_BOSS_WEEKLY_RANKING_LIST_RESPONSE = 1040014;
    static constexpr int32_t C_BOSS_GET_USER_DETAIL_IN_WEEKLY_RANKING = 1040015;
    static constexpr int32_t S_BOSS_USER_DETAIL_IN_WEEKLY_RANKING = 1040016;
    static constexpr int32_t S_BOSS_FIGHT_INFO = 2040001;
    static constexpr int32_t S_BOSS_DAILY_REWARD_INFO = 2040002;
    static constexpr int32_t S_BOSS_MAIN_PAGE_INFO = 2040003;
    static constexpr int32_t S_BOSS_SINGLE_RANK_INFO = 2040004;
    static constexpr int32_t S_BOSS_WEEKLY_RANK_INFO = 2040005;

    // 041: cumulative login reward
    static constexpr int32_t C_CUMULATIVE_GET_LOGIN_REWARD_REQUEST = 1041001;
    static constexpr int32_t S_CUMULATIVE_GET_LOGIN_REWARD_RESPONSE = 1041002;

    // 042: high strengthening
    static constexpr int32_t C_HERO_STRENGTHEN_REQUEST_MSG = 1042001;
    static constexpr int32_t S_HERO_STRENGTHEN_RESPONSE_MSG = 1042002;

    // 043: temple
    static constexpr int32_t C_TEMPLE_BEGIN_FIGHT_REQUEST_MSG = 1043001;
    static constexpr int32_t S_TEMPLE_BEGIN_FIGHT_RESPONSE_MSG = 1043002;
    static constexpr int32_t C_USER_GET_REWARD_REQUEST = 1043003;
    static constexpr int32_t S_USER_GET_REWARD_RESPONSE = 1043004;
    // The temple's own change of formation. C_BATTLE_ARRAY_CHANGE, 1035001, has nearly the same
    // words in another order and belongs to the formations feature.
    static constexpr int32_t C_CHANGE_BATTLE_ARRAY_REQUEST = 1043005;
    static constexpr int32_t S_CHANGE_BATTLE_ARRAY_RESPONSE = 1043006;
    static constexpr int32_t C_BUY_BATTLE_TIME_REQUEST = 1043007;
    static constexpr int32_t S_BUY_BATTLE_TIME_RESPONSE = 1043008;
    static constexpr int32_t C_INIT_TEMPLE_PANEL_REQUEST = 1043009;
    static constexpr int32_t S_INIT_TEMPLE_PANEL_RESPONSE = 1043010;
    // Steps over 1043011 and has no request named after it, while the numbers up to 1043010 form
    // pairs of an odd request and an even answer.
    static constexpr int32_t S_TEMPLE_FIGHT_RECORD = 1043012;
    static constexpr int32_t S_USER_TEMPLE_INTO = 2043001;
    // The largest number in the table. Seven digits stay far below the int32_t limit of
    // 2147483647, so the scheme leaves ample room for further features and kinds.
    static constexpr int32_t SYS_TEMPLE_BLOOD_RESULT = 3043001;
};

}  // namespace talvek

#pragma once

#include <cstdint>

#include "talvek/core/core_constant.h"

namespace talvek {

// The codes, keys and switches that the whole client shares. Most are fixed, and the game server and the
// design data use the same ones; `run()` holds the few that are only known once the client runs.
struct Constant : CoreConstant {
    // Grades of heroes, equipment and other cards. Each name is also the key of the colour's own name.
    static constexpr int32_t COLOR_WHITE = 1;
    static constexpr int32_t COLOR_GREEN = 2;
    static constexpr int32_t COLOR_BLUE = 3;
    static constexpr int32_t COLOR_PURPLE = 4;
    static constexpr int32_t COLOR_ORANGE = 5;
    static constexpr int32_t COLOR_RED = 6;

    // Sizes of a card's icon, and the picture that stands in for a small one that is missing.
    static constexpr int32_t ICON_COMMON = 0;
    static constexpr int32_t ICON_SMALL = 1;
    static constexpr int32_t ICON_MEDIUM = 2;
    static constexpr int32_t ICON_LARGE = 3;
    static constexpr const char* ICON_SMALL_DEFALUT = "hdefault";

    // Kinds of animation in a battle.
    static constexpr int32_t ANIMATION_TYPE_CAST = 1;
    static constexpr int32_t ANIMATION_TYPE_CAST_EFFECT = 2;
    static constexpr int32_t ANIMATION_TYPE_SKILL_EFFECT = 3;
    static constexpr int32_t ANIMATION_TYPE_HIT = 4;
    static constexpr int32_t ANIMATION_TYPE_HIT_EFFECT = 5;

    // What players and the files of content/ call a kingdom: wei, shu, wu, han, and "qun" for heroes of none.
    static constexpr int32_t ALLIANCE_NONE = 0;  // "qun"
    static constexpr int32_t ALLIANCE_WEI = 1;
    static constexpr int32_t ALLIANCE_SHU = 2;
    static constexpr int32_t ALLIANCE_WU = 3;
    static constexpr int32_t ALLIANCE_HAN = 4;
    static constexpr int32_t ALLIANCE_ALL = 5;  // for filters and conditions

    // Professions of hero cards.
    static constexpr int32_t PROFESSION_ALL = 0;  // for filters
    static constexpr int32_t PROFESSION_TANK = 1;
    static constexpr int32_t PROFESSION_RANGER = 2;
    static constexpr int32_t PROFESSION_MAGE = 3;
    static constexpr int32_t PROFESSION_HEALER = 4;
    static constexpr int32_t PROFESSION_ARCHER = 5;

    // Formations. Each name is also the key of the formation's displayed name.
    static constexpr int32_t BATTLE_ARRAY_DEFAULT = 0;
    static constexpr int32_t BATTLE_ARRAY_BASALTIC = 1;
    static constexpr int32_t BATTLE_ARRAY_WHITE_TIGER = 2;
    static constexpr int32_t BATTLE_ARRAY_SUZAKU = 3;
    static constexpr int32_t BATTLE_ARRAY_DRAGON = 4;

    // Slots of the lineup, and the heroes that other players lend.
    static constexpr int32_t BATTLE_SLOTS_AMOUNT = 5;
    static constexpr int32_t HERO_ROLE_LEFT_ASSISTANT2 = 0;
    static constexpr int32_t HERO_ROLE_LEFT_ASSISTANT = 1;
    static constexpr int32_t HERO_ROLE_LEADER = 2;
    static constexpr int32_t HERO_ROLE_RIGHT_ASSISTANT = 3;
    static constexpr int32_t HERO_ROLE_RIGHT_ASSISTANT2 = 4;
    static constexpr int32_t HERO_ROLE_FRIEND_LEADER = 10;  // a friend's leader who joins as reinforcement
    static constexpr int32_t REINFORCEMENT_TYPE_NONFRIEND = 0;
    static constexpr int32_t REINFORCEMENT_TYPE_FRIEND = 1;

    // Kinds of goods in the exchange shop.
    static constexpr int32_t EXCHANG_TYPE_HERO = 0;
    static constexpr int32_t EXCHANG_TYPE_EQUIP = 1;
    static constexpr int32_t EXCHANG_TYPE_MATERIAL = 3;
    static constexpr int32_t EXCHANG_TYPE_OTHER = 4;

    // Kinds of cards, bag entries and rewards. A reward may also be a currency, so the two ranges never meet.
    static constexpr int32_t CARD_TYPE_HERO = 1;
    static constexpr int32_t CARD_TYPE_JEWELRY = 2;
    static constexpr int32_t CARD_TYPE_EQUIP = 3;
    static constexpr int32_t CARD_TYPE_ITEM = 4;
    static constexpr int32_t CARD_TYPE_EQUIP_SCROLL = 5;
    static constexpr int32_t CARD_TYPE_TREASURE_BOX = 6;
    static constexpr int32_t CARD_TYPE_SKILL_LVUP_MATERIAL = 7;
    static constexpr int32_t CARD_TYPE_RECOVERY_ITEM = 8;
    static constexpr int32_t CARD_TYPE_SKILL = 9;
    static constexpr int32_t CARD_TYPE_HERO_FRAGMENTS = 10;
    static constexpr int32_t CARD_TYPE_ARTOFWAR_BOOK = 11;
    static constexpr int32_t CARD_TYPE_ITEM_HERO_MATERIALS = 40;
    static constexpr int32_t CARD_TYPE_EQUIP_SCROLL_FRAGMENTS = 50;
    // Each of these is a card of its own, with a uuid. Everything else is only counted.
    static constexpr bool comesAsCards(int32_t type) {
        return type == CARD_TYPE_HERO || type == CARD_TYPE_EQUIP || type == CARD_TYPE_ARTOFWAR_BOOK;
    }

    // Currencies. Each name is also the key of the currency's displayed name.
    static constexpr int32_t CURRENCY_TYPE_MONEY = 100;
    static constexpr int32_t CURRENCY_TYPE_CASH = 101;  // bought with money
    static constexpr int32_t CURRENCY_TYPE_PVP_POINT = 102;
    static constexpr int32_t CURRENCY_TYPE_ENERGY = 103;
    static constexpr int32_t CURRENCY_TYPE_LOYALTY = 104;

    // Attributes: the keys of every attribute table of heroes, equipment, bodyguards, books and ranks.
    static constexpr int32_t PROP_HP = 1;
    static constexpr int32_t PROP_ATTACK_PHYSICAL = 2;
    static constexpr int32_t PROP_ATTACK_MAGICAL = 3;
    static constexpr int32_t PROP_ARMOR_PHYSICAL = 4;
    static constexpr int32_t PROP_ARMOR_MAGICAL = 5;
    static constexpr int32_t PROP_IMMUNITY_PHYSICAL = 6;
    static constexpr int32_t PROP_IMMUNITY_MAGICAL = 7;
    static constexpr int32_t PROP_DODGE_RATE = 8;
    static constexpr int32_t PROP_HIT_RATE = 9;
    static constexpr int32_t PROP_CRITICAL_RATE = 10;
    static constexpr int32_t PROP_ANTI_CRITICAL_RATE = 11;
    static constexpr int32_t PROP_CRITICAL_DAMAGE = 12;
    static constexpr int32_t PROP_SP_POWER_INIT = 13;
    static constexpr int32_t PROP_SP_POWER_ON_HIT = 14;
    static constexpr int32_t PROP_SP_POWER_ON_CRIT = 15;
    static constexpr int32_t PROP_COMMANDING_PT = 16;
    static constexpr int32_t PROP_PVP_ARENA_AGILITY = 17;
    static constexpr int32_t PROP_ANTI_CRITICAL_DAMAGE = 18;
    static constexpr int32_t PROP_CS_PROBABILITY = 19;

    // Card draws.
    static constexpr int32_t LOTTERY_CONSUME_TYPE_LOYALTY = 1;
    static constexpr int32_t LOTTERY_CONSUME_TYPE_CASH_SHU_WU = 2;
    static constexpr int32_t LOTTERY_CONSUME_TYPE_CASH_WEI_QUNXIONG = 3;
    static constexpr int32_t LOTTERY_LIBRARY_TYPE_RANDOM = 1;
    static constexpr int32_t LOTTERY_LIBRARY_TYPE_FIXED = 2;
    static constexpr int32_t LOTTERY_TYPE_HERO = 1;
    static constexpr int32_t LOTTERY_TYPE_Item = 2;
    static constexpr int32_t LOTTERY_TYPE_EQUIP = 3;

    // Tutorials: the keys of the player's progress and of the tutorial's data. S are the side tutorials.
    static constexpr const char* GUIDE_STEP_01 = "step_n01";
    static constexpr const char* GUIDE_STEP_02 = "step_n02";
    static constexpr const char* GUIDE_STEP_03 = "step_n03";
    static constexpr const char* GUIDE_STEP_04 = "step_n04";
    static constexpr const char* GUIDE_STEP_05 = "step_n05";
    static constexpr const char* GUIDE_STEP_06 = "step_n06";
    static constexpr const char* GUIDE_STEP_07 = "step_n07";
    static constexpr const char* GUIDE_STEP_08 = "step_n08";
    static constexpr const char* GUIDE_STEP_09 = "step_n09";
    static constexpr const char* GUIDE_STEP_10 = "step_n10";
    static constexpr const char* GUIDE_STEP_11 = "step_n11";
    static constexpr const char* GUIDE_STEP_12 = "step_n12";
    static constexpr const char* GUIDE_STEP_13 = "step_n13";
    static constexpr const char* GUIDE_STEP_14 = "step_n14";
    static constexpr const char* GUIDE_STEP_S01 = "step_s01";
    static constexpr const char* GUIDE_STEP_S02 = "step_s02";
    static constexpr const char* GUIDE_STEP_S03 = "step_s03";
    static constexpr const char* GUIDE_STEP_S04 = "step_s04";
    static constexpr const char* GUIDE_STEP_S05 = "step_s05";
    static constexpr const char* GUIDE_STEP_S06 = "step_s06";

    // Why the player's cash changed. Analytics reports a decrease as spending on this label.
    static constexpr const char* CHANGE_CASH_TYPE_ADDREWARD = "AddReward";
    static constexpr const char* CHANGE_CASH_TYPE_CONSUME = "Consume";
    static constexpr const char* CHANGE_CASH_TYPE_BONUS = "Bonus";
    static constexpr const char* CHANGE_CASH_TYPE_BUYATTACK = "BuyAttack";
    static constexpr const char* CHANGE_CASH_TYPE_BUYBUFF = "BuyBuff";
    static constexpr const char* CHANGE_CASH_TYPE_SHOPBUY = "ShopBuy";
    static constexpr const char* CHANGE_CASH_TYPE_INPOURBONUS = "InpourBonus";
    static constexpr const char* CHANGE_CASH_TYPE_INPOUR = "Inpour";
    static constexpr const char* CHANGE_CASH_TYPE_BONUSPREMIUM = "BonusPremium";
    static constexpr const char* CHANGE_CASH_TYPE_REFRESHENEMY = "RefreshEnemy";
    static constexpr const char* CHANGE_CASH_TYPE_SHOPRESET = "ShopReset";
    static constexpr const char* CHANGE_CASH_TYPE_STOREBUY = "StoreBuy";
    static constexpr const char* CHANGE_CASH_TYPE_OPENGUARD = "OpenGuard";
    static constexpr const char* CHANGE_CASH_TYPE_EXCHANGE_SHOP = "ExchangeShop";
    static constexpr const char* CHANGE_CASH_TYPE_ARTOFWAR_EXCHANGE = "ArtOfWarExchange";
    static constexpr const char* CHANGE_CASH_TYPE_ARTOFWAR_FUSE = "ArtOfWarFuse";
    static constexpr const char* CHANGE_CASH_TYPE_HERO_AGAINSTRENGTHEN = "HeroAgainStrengthen";
    static constexpr const char* CHANGE_CASH_TYPE_BUYLASTBLOOD = "BuyLastBlood";
    static constexpr const char* CHANGE_CASH_TYPE_ARTOFWARMAKE = "ArtOfWarMake";
    static constexpr const char* CHANGE_CASH_TYPE_BATTLEARRAYCHANGE = "BattleArrayChange";
    static constexpr const char* CHANGE_CASH_TYPE_BUYVIP = "BuyVip";
    static constexpr const char* CHANGE_CASH_TYPE_GIFTKEY = "GiftKey";
    static constexpr const char* CHANGE_CASH_TYPE_LOTTERY = "Lottery";
    static constexpr const char* CHANGE_CASH_TYPE_RANKCASHPATROL = "RankCashPatrol";
    static constexpr const char* CHANGE_CASH_TYPE_REFRESHREINFORCEMENT = "RefreshReinforcement";
    static constexpr const char* CHANGE_CASH_TYPE_USERITEM = "UserItem";
    static constexpr const char* CHANGE_CASH_TYPE_BUYACTIVITYTIME = "BuyActivityTime";
    static constexpr const char* CHANGE_CASH_TYPE_ARTOFWARSINGLEMAKE = "ArtOfWarSingleMake";
    static constexpr const char* CHANGE_CASH_TYPE_SWEEP_INSTANCE = "SweepInstance";
    static constexpr const char* CHANGE_CASH_TYPE_BOOK_FUSE = "FuseBook";
    static constexpr const char* CHANGE_CASH_TYPE_LEADER_SKILL_TRAINING = "LeaderSkillTraining";
    static constexpr const char* CHANGE_CASH_TYPE_BOSS_APPLY_FIGHT = "BossApplyFight";
    static constexpr const char* TEMPLE_BUY_TIME = "TempleBuyTime";

    // Keys of the properties file. Passwords live in the keyring under the name "loginPw"; a file that still
    // holds one is old, and it moves there.
    static constexpr const char* PROPERTIES_KEY_LOGIN_ID = "loginId";
    static constexpr const char* PROPERTIES_KEY_LOGIN_PW = "loginPw";
    static constexpr const char* PROPERTIES_KEY_LOGIN_DEVICEID = "loginDeviceId";
    static constexpr const char* PROPERTIES_KEY_NEXT_LOCAL_NOTIFY_FIRE_TIME = "nextLocalNotifyFireTime";
    static constexpr const char* PROPERTIES_KEY_QUALITY = "gameQuality";
    static constexpr const char* PROPERTIES_KEY_TOLD_OF_FORGETTING = "toldOfForgetting";
    static constexpr const char* LAST_LOGIN_SERVER_ID = "lastLoginServerId";
    static constexpr const char* LAST_LOGIN_ZONE_ID = "lastLoginZoneId";
    static constexpr const char* CODE_VERSION = "codeVersion";

    // A server's type and state in the server list.
    static constexpr const char* TYPE_NEW = "new";
    static constexpr const char* TYPE_RECOMMEND = "recommend";
    static constexpr const char* STATUS_GOOD = "good";
    static constexpr const char* STATUS_CROWD = "crowd";
    static constexpr const char* STATUS_BUSY = "busy";
    static constexpr const char* STATUS_MAINTAIN = "maintain";

    // Ways to pay.
    static constexpr const char* INPOUR_TYPE_GOOGLEPLAY = "ma_googleplay";
    static constexpr const char* INPOUR_TYPE_MYCARD = "ma_mycard";
    static constexpr const char* PAY_CHANNEL_ALIPAY = "alipay";
    static constexpr const char* PAY_CHANNEL_UNIONPAY = "unionpay";

    // The channel through which this edition is distributed.
    static constexpr const char* CLIENT_PLATFORM_GOOGLEPLAY_EN = "googleplay_en";
};

}  // namespace talvek

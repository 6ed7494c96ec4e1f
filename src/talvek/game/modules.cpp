#include "talvek/game/modules.h"

#include <algorithm>
#include <array>

#include "talvek/activity/celebration_entrance_module.h"
#include "talvek/artofwar/art_of_war_module.h"
#include "talvek/battle/battle_list_module.h"
#include "talvek/battle/fight_module.h"
#include "talvek/battlearray/battle_array_module.h"
#include "talvek/bonus/bonus_module.h"
#include "talvek/bonus/cumulative_login_reward_module.h"
#include "talvek/cardsbag/cards_bag_module.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/not_built.h"
#include "talvek/debug/debug_module.h"
#include "talvek/equip/equip_module.h"
#include "talvek/fragments/fragments_module.h"
#include "talvek/friend/friends_module.h"
#include "talvek/game/framework_module.h"
#include "talvek/game/main_module.h"
#include "talvek/gm/gm_module.h"
#include "talvek/hero/hero_detail_module.h"
#include "talvek/hero/hero_level_up_module.h"
#include "talvek/hero/hero_quality_up_module.h"
#include "talvek/hero/hero_strengthen_module.h"
#include "talvek/home/home_module.h"
#include "talvek/inpour/inpour_module.h"
#include "talvek/intro/game_intro_module.h"
#include "talvek/item/item_module.h"
#include "talvek/login/login_module.h"
#include "talvek/lottery/lottery_module.h"
#include "talvek/mall/mall_entrance_module.h"
#include "talvek/pvp/arena/arena_module.h"
#include "talvek/pvp/lastblood/last_blood_module.h"
#include "talvek/pvp/pvp_entrance_module.h"
#include "talvek/pvp/ranking/fight_ranking_module.h"
#include "talvek/randomShop/random_shop_module.h"
#include "talvek/rank/rank_module.h"
#include "talvek/skill/leader_skill_module.h"
#include "talvek/skill/skill_module.h"
#include "talvek/store/store_module.h"
#include "talvek/system/system_module.h"
#include "talvek/tactical/tactical_module.h"
#include "talvek/user/user_module.h"

namespace talvek {
namespace {

template <class Own>
Module* built() {
    return &Own::instance();
}

constexpr Feature inOrder[] = {
    {"LoginModule", built<LoginModule>},
    {"MainModule", built<MainModule>},
    {"BattleListModule", built<BattleListModule>},
    {"HomeModule", built<HomeModule>},
    {"FightModule", built<FightModule>},
    {"HeroLevelUpModule", built<HeroLevelUpModule>},
    {"FragmentsModule", built<FragmentsModule>},
    {"ConfirmModule", built<ConfirmModule>},
    {"RandomShopModule", built<RandomShopModule>},
    {"HeroQualityUpModule", built<HeroQualityUpModule>},
    {"HeroStrengthenModule", built<HeroStrengthenModule>},
    {"HeroDetailModule", built<HeroDetailModule>},
    {"HeroDevelopModule", []() -> Module* { return notBuilt("HeroDevelopModule"); }},
    {"TacticalModule", built<TacticalModule>},
    {"CardsBagModule", built<CardsBagModule>},
    {"MallEntranceModule", built<MallEntranceModule>},
    {"InpourModule", built<InpourModule>},
    {"BonusModule", built<BonusModule>},
    {"EquipModule", built<EquipModule>},
    {"LotteryModule", built<LotteryModule>},
    {"StoreModule", built<StoreModule>},
    {"FriendsModule", built<FriendsModule>},
    {"LastBloodModule", built<LastBloodModule>},
    {"UserModule", built<UserModule>},
    {"SystemModule", built<SystemModule>},
    {"ItemModule", built<ItemModule>},
    {"HandBookModule", []() -> Module* { return notBuilt("HandBookModule"); }},
    {"ExchangeModule", []() -> Module* { return notBuilt("ExchangeModule"); }},
    {"PVPEntranceModule", built<PVPEntranceModule>},
    {"FightRankingModule", built<FightRankingModule>},
    {"GiftKeyModule", []() -> Module* { return notBuilt("GiftKeyModule"); }},
    {"MailModule", []() -> Module* { return notBuilt("MailModule"); }},
    {"MonthCardModule", []() -> Module* { return notBuilt("MonthCardModule"); }},
    {"RankModule", built<RankModule>},
    {"CelebrationEntranceModule", built<CelebrationEntranceModule>},
    {"InviteModule", []() -> Module* { return notBuilt("InviteModule"); }},
    {"GmModule", built<GmModule>},
    {"GameIntroModule", built<GameIntroModule>},
    {"ArtOfWarModule", built<ArtOfWarModule>},
    {"ArenaModule", built<ArenaModule>},
    {"VIPModule", []() -> Module* { return notBuilt("VIPModule"); }},
    {"DecomposeModule", []() -> Module* { return notBuilt("DecomposeModule"); }},
    {"BattleArrayModule", built<BattleArrayModule>},
    {"InpourBonusModule", []() -> Module* { return notBuilt("InpourBonusModule"); }},
    {"BattleSweepModule", []() -> Module* { return notBuilt("BattleSweepModule"); }},
    {"LeaderSkillModule", built<LeaderSkillModule>},
    {"CumulativeLoginRewardModule", built<CumulativeLoginRewardModule>},
    {"HeroAgainStrengthenModule", []() -> Module* { return notBuilt("HeroAgainStrengthenModule"); }},
    {"BossModule", []() -> Module* { return notBuilt("BossModule"); }},
    {"LegendBoxModule", []() -> Module* { return notBuilt("LegendBoxModule"); }},
    {"TempleBloodModule", []() -> Module* { return notBuilt("TempleBloodModule"); }},
};

constexpr Feature quiet[] = {
    {"DebugModule", built<DebugModule>},
    {"FrameworkModule", built<FrameworkModule>},
    {"SkillModule", built<SkillModule>},
};

}  // namespace

std::span<const Feature> features() {
    return inOrder;
}

std::span<const Feature> quietModules() {
    return quiet;
}

Module* findModule(std::string_view name) {
    for (const auto group : {features(), quietModules()}) {
        const auto found = std::ranges::find(group, name, &Feature::name);
        if (found != group.end()) return found->module();
    }
    return nullptr;
}

}  // namespace talvek

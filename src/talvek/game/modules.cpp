/*
 * Builds the list of all registered module classes in a fixed order, which decides who receives a
 * shared event. Names in the local table come first, in the table's order, and the rest follow by
 * name. The function sorts a copy of the registry, so the registry itself keeps its order. Only
 * registered classes are sorted: a name in the table without such a class adds nothing to the
 * result.
 */
#include "talvek/game/modules.h"

#include <algorithm>

namespace talvek {

// To let a module win an event, its name must stand below its rivals. If MainModule and HomeModule
// listed the same event, HomeModule would get it, since it stands at index 3 and MainModule at
// index 1. A module left out of the table wins over all that are in it, so leaving one out is also
// a choice.
std::vector<ModuleClass> modulesInOrder() {
    // A module that shares no event with another needn't stand here; it comes last.
    static constexpr std::string_view order[] = {"LoginModule",
                                                 "MainModule",
                                                 "BattleListModule",
                                                 "HomeModule",
                                                 "FightModule",
                                                 "HeroLevelUpModule",
                                                 "FragmentsModule",
                                                 "ConfirmModule",
                                                 "RandomShopModule",
                                                 "HeroQualityUpModule",
                                                 "HeroStrengthenModule",
                                                 "HeroDetailModule",
                                                 "HeroDevelopModule",
                                                 "TacticalModule",
                                                 "CardsBagModule",
                                                 "MallEntranceModule",
                                                 "InpourModule",
                                                 "BonusModule",
                                                 "EquipModule",
                                                 "LotteryModule",
                                                 "StoreModule",
                                                 "FriendsModule",
                                                 "LastBloodModule",
                                                 "UserModule",
                                                 "SystemModule",
                                                 "ItemModule",
                                                 "HandBookModule",
                                                 "ExchangeModule",
                                                 "PVPEntranceModule",
                                                 "FightRankingModule",
                                                 "GiftKeyModule",
                                                 "MailModule",
                                                 "MonthCardModule",
                                                 "RankModule",
                                                 "CelebrationEntranceModule",
                                                 "InviteModule",
                                                 "GmModule",
                                                 "GameIntroModule",
                                                 "ArtOfWarModule",
                                                 "ArenaModule",
                                                 "VIPModule",
                                                 "DecomposeModule",
                                                 "BattleArrayModule",
                                                 "InpourBonusModule",
                                                 "BattleSweepModule",
                                                 "LeaderSkillModule",
                                                 "CumulativeLoginRewardModule",
                                                 "HeroAgainStrengthenModule",
                                                 "BossModule",
                                                 "LegendBoxModule",
                                                 "TempleBloodModule"};
    std::vector<ModuleClass> modules(ModuleClass::all().begin(), ModuleClass::all().end());
    std::ranges::sort(modules, {}, [](const ModuleClass& module) {
        // The key is a position in the table, then the name. A name that isn't found yields the
        // table's end, which is greater than any position in it, and so sorts last. All such
        // modules tie on the first part. The name breaks the tie, because this sort doesn't
        // promise to keep equal elements in their order. If a name stood in the table twice, only
        // its first place would count.
        return std::pair(std::ranges::find(order, module.name), module.name);
    });
    return modules;
}

}  // namespace talvek

#include "talvek/cardsbag/cards_bag_module.h"

#include <algorithm>
#include <tuple>

#include "talvek/core/util/collation.h"
#include "talvek/core/util/not_built.h"
#include "talvek/hero/hero_order.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/user/user.h"

namespace talvek {

TALVEK_MODULE(CardsBagModule)

void CardsBagModule::setSellPanelOpenedByOtherModule(const std::string&) {
    notBuilt("CardsBagModule.setSellPanelOpenedByOtherModule");
}

void CardsBagModule::onUIClickSellHero() {
    notBuilt("CardsBagModule.onUIClickSellHero");
}

void CardsBagModule::onHomeCardsBagBtnClicked() {
    notBuilt("CardsBagModule.onHomeCardsBagBtnClicked");
}

std::vector<HeroUiData> CardsBagModule::getHeroUiDataList() const {
    const User& user = User::instance();
    std::vector<HeroUiData> heroes;
    for (const auto& [id, hero] : user.heros()) {
        if (!hero->readDesignData()) continue;
        heroes.push_back(hero->readHeroUiData());
        heroes.back().heroInSlot = user.readHeroSlotIndex(id);
    }
    const auto rank = [](const HeroUiData& hero) {
        return std::tuple(lineupListPlace(hero.heroInSlot), -hero.quality, -hero.lvCurr, -hero.strengthenLv);
    };
    std::ranges::stable_sort(heroes, [&](const HeroUiData& one, const HeroUiData& other) {
        return rank(one) != rank(other) ? rank(one) < rank(other)
                                        : compareTexts(one.dataId, other.dataId) < 0;
    });
    return heroes;
}

}  // namespace talvek

#include "talvek/hero/hero_level_up_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(HeroLevelUpModule)

void HeroLevelUpModule::setPanelOpenedByOtherModule(const std::string&) {
    notBuilt("HeroLevelUpModule.setPanelOpenedByOtherModule");
}

void HeroLevelUpModule::showPanelHeroSelect() {
    notBuilt("HeroLevelUpModule.showPanelHeroSelect");
}

}  // namespace talvek

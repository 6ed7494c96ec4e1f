#include "talvek/hero/hero_detail_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(HeroDetailModule)

void HeroDetailModule::showInSlotHeroDetail(std::int32_t) {
    notBuilt("HeroDetailModule.showInSlotHeroDetail");
}

void HeroDetailModule::showHeroDetail(PreviousPanel, const HeroUiData&) {
    notBuilt("HeroDetailModule.showHeroDetail");
}

}  // namespace talvek

#include "talvek/hero/hero_detail_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

HeroDetailModule& HeroDetailModule::instance() {
    return stage::World::current().get<HeroDetailModule>();
}

void HeroDetailModule::showInSlotHeroDetail(std::int32_t) {
    notBuilt("HeroDetailModule.showInSlotHeroDetail");
}

}  // namespace talvek

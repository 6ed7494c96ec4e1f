#include "talvek/guide/guide_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

GuideModule& GuideModule::instance() {
    return stage::World::current().get<GuideModule>();
}

void GuideModule::checkGuideStep() {
    notBuilt("GuideModule.checkGuideStep");
}

void GuideModule::showGuideStep01() {
    notBuilt("GuideModule.showGuideStep01");
}

}  // namespace talvek

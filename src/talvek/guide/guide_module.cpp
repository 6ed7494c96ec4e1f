#include "talvek/guide/guide_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(GuideModule)

void GuideModule::checkGuideStep() {
    notBuilt("GuideModule.checkGuideStep");
}

void GuideModule::showGuideStep01() {
    notBuilt("GuideModule.showGuideStep01");
}

}  // namespace talvek

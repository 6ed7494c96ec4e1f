#include "talvek/pvp/temple/temple_blood_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(TempleBloodModule)

void TempleBloodModule::initRequest() {
    notBuilt("TempleBloodModule.initRequest");
}

void TempleBloodModule::showTeamPanel(const std::string&) {
    notBuilt("TempleBloodModule.showTeamPanel");
}

}  // namespace talvek

#include "talvek/pvp/temple/temple_blood_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(TempleBloodModule)

void TempleBloodModule::showTemplePanel() {
    notBuilt("TempleBloodModule.showTemplePanel");
}

void TempleBloodModule::sendTempleTacticalRequest(const std::vector<std::string>&) {
    notBuilt("TempleBloodModule.sendTempleTacticalRequest");
}

std::shared_ptr<SHeroInfo> TempleBloodModule::readTeamRecord(int) const {
    notBuilt("TempleBloodModule.readTeamRecord");
    return nullptr;
}

void TempleBloodModule::initRequest() {
    notBuilt("TempleBloodModule.initRequest");
}

void TempleBloodModule::showTeamPanel(const std::string&) {
    notBuilt("TempleBloodModule.showTeamPanel");
}

}  // namespace talvek

#include "talvek/artofwar/art_of_war_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(ArtOfWarModule)

void ArtOfWarModule::onUIClickSellBtn() {
    notBuilt("ArtOfWarModule.onUIClickSellBtn");
}

void ArtOfWarModule::onUIClickArtOfWarBut() {
    notBuilt("ArtOfWarModule.onUIClickArtOfWarBut");
}

void ArtOfWarModule::showArtofWarPanel() {
    notBuilt("ArtOfWarModule.showArtofWarPanel");
}

void ArtOfWarModule::showArtOfWarInSlotDetail(const std::shared_ptr<ArtOfWarUiData>&, std::int32_t) {
    notBuilt("ArtOfWarModule.showArtOfWarInSlotDetail");
}

void ArtOfWarModule::refreshUserHave() {
    notBuilt("ArtOfWarModule.refreshUserHave");
}

}  // namespace talvek

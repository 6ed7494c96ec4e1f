#include "talvek/cardsbag/cards_bag_module.h"

#include "talvek/core/util/not_built.h"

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

}  // namespace talvek

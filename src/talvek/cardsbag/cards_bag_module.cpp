#include "talvek/cardsbag/cards_bag_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

CardsBagModule& CardsBagModule::instance() {
    return stage::World::current().get<CardsBagModule>();
}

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

#include "talvek/equip/equip_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(EquipModule)

void EquipModule::setSellPanelOpenedByOtherModule(const std::string&) {
    notBuilt("EquipModule.setSellPanelOpenedByOtherModule");
}

void EquipModule::showInSlotEquipDetail(std::int32_t) {
    notBuilt("EquipModule.showInSlotEquipDetail");
}

void EquipModule::showSellList() {
    notBuilt("EquipModule.showSellList");
}

void EquipModule::showEquipBagList() {
    notBuilt("EquipModule.showEquipBagList");
}

}  // namespace talvek

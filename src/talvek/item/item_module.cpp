#include "talvek/item/item_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

ItemModule& ItemModule::instance() {
    return stage::World::current().get<ItemModule>();
}

void ItemModule::itemUse(const ShareCardData&, int) {
    notBuilt("ItemModule.itemUse");
}

}  // namespace talvek

#include "talvek/item/item_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(ItemModule)

void ItemModule::itemUse(const ShareCardData&, int) {
    notBuilt("ItemModule.itemUse");
}

}  // namespace talvek

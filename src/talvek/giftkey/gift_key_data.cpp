/*
 * Finds a gift key's design data by the id that an answer names.
 */
#include "talvek/giftkey/gift_key_data.h"

#include "talvek/core/util/look_up.h"

namespace talvek {

std::shared_ptr<const GiftKeyData> GiftKeyManager::readGiftKeyData(const std::string& id) const {
    return lookUp(mapDesignData, id);
}

}  // namespace talvek

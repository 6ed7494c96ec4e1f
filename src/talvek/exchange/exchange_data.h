#pragma once

#include "talvek/monster/monster_data.h"

// The offers of the exchange shop: fixed things for one fixed reward, as often as they last.
namespace talvek {

struct ExchangeData : DesignData {
    std::string name;
    std::vector<std::shared_ptr<RewardData>> materials;  // `amountMax` of each, for one exchange
    std::shared_ptr<RewardData> reward;
    std::int32_t type = 0;  // its tab: heroes, equipment, materials, other things
    TALVEK_RECORD(ExchangeData, DesignData, "talvek.exchange.ExchangeData", name, materials, reward, type)
};

struct ExchangeManager : DataManager<ExchangeManager, ExchangeData> {
    std::shared_ptr<const ExchangeData> readExchangeData(std::string_view dataId) const {
        return readDesignData(dataId);
    }

    TALVEK_RECORD(ExchangeManager, DataManager, "talvek.exchange.ExchangeManager")
};

}  // namespace talvek

#pragma once

#include "talvek/core/data/data_manager.h"

namespace talvek {

struct ShareCardData;

// A hero card in the handbook; its id is the hero's design id.
struct HandBookData : DesignData {
    std::string cardDescription;
    std::string outputDescription;  // where it can be found
    int32_t order = 0;              // within its kingdom, from 0
    TALVEK_RECORD(HandBookData, DesignData, "talvek.handbook.HandBookData", cardDescription,
                  outputDescription, order)
};

// The catalogue of all hero cards, by kingdom. Those of Wei stand in `mapDesignData`.
struct HandBookManager : DataManager<HandBookManager, HandBookData> {
    using Kingdom = std::map<std::string, std::shared_ptr<HandBookData>>;
    Kingdom mapShuHandBook;
    Kingdom mapWuHandBook;
    Kingdom mapNoneHandBook;

    // A kingdom's cards in their order, and whether the player has ever had them.
    std::vector<ShareCardData> getHeroHandBook(int32_t alliance) const;
    std::shared_ptr<const HandBookData> getOneHeroHandBook(const std::string& heroDataId) const;
    bool containsDataId(const std::string& heroDataId) const;

    TALVEK_RECORD(HandBookManager, DataManager, "talvek.handbook.HandBookManager", mapShuHandBook,
                  mapWuHandBook, mapNoneHandBook)

  private:
    std::vector<std::string> readHeroIds(int32_t alliance) const;
};

}  // namespace talvek

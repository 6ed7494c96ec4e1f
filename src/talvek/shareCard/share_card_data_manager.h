#pragma once

#include <cstdint>
#include <string>

namespace talvek {

struct ShareCardData;

// Turns the id of something in the design data into a card: the goods of a shop, what a draw or a synthesis
// has brought.
class ShareCardDataManager {
  public:
    static ShareCardDataManager& instance();

    // Rewards of every type carry a level, but items, fragments and currencies have none to show.
    static bool hasLevels(int32_t type);

    // Fills the card by a card type of Constant. Of an id that isn't known, and of a type without design
    // data, the card shows what it has shown before.
    void initShareCardData(ShareCardData& cardData, const std::string& id, int32_t type, int32_t level = -1,
                           int32_t count = 0) const;
};

}  // namespace talvek

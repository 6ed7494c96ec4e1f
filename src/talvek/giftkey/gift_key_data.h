#pragma once

#include "talvek/monster/monster_data.h"

// Promotional codes, and what each kind of them gives.
namespace talvek {

struct GiftKeyData : DesignData {
    std::vector<std::shared_ptr<RewardData>> rewards;  // in the order of the answer's lines
    std::int32_t rechargeAmount = 0;                   // counts as gold that was bought
    // Only the server reads these.
    std::vector<std::string> codeList;
    std::string codeFilename;
    std::int32_t surchargeValue = 0;
    std::string rechargeTitle;
    std::string rechargeDescription;
    TALVEK_RECORD(GiftKeyData, DesignData, "talvek.giftkey.GiftKeyData", rewards, codeList,
                  nullable(codeFilename), rechargeAmount, surchargeValue, rechargeTitle, rechargeDescription)
};

struct GiftKeyManager : DataManager<GiftKeyManager, GiftKeyData> {
    std::shared_ptr<const GiftKeyData> readGiftKeyData(const std::string& id) const;

    TALVEK_RECORD(GiftKeyManager, DataManager, "talvek.giftkey.GiftKeyManager")
};

}  // namespace talvek

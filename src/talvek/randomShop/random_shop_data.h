#pragma once

#include "talvek/core/data/data_manager.h"
#include "talvek/core/random_box.h"

// The mystery shop: the server draws a few goods out of libraries, and the player can have them drawn again.
namespace talvek {

struct RewardData;

// A good for one currency: of several prices the first above 0 counts.
struct ShopData : DesignData {
    enum ConsumeType : int32_t { CASH = 1, MONEY = 2, LOYALTY = 3 };
    int32_t type = 1;  // a card type of Constant; the id is the design id of the thing sold
    int32_t level = 0;
    int32_t amount = 0;
    int32_t priceMoney = 0;
    int32_t priceLoyalty = 0;
    int32_t priceCash = 0;

    int32_t readConsumeType() const;
    int32_t readConsumeValue() const;
    RewardData readPrice() const;  // both, as an amount of a currency

    TALVEK_RECORD(ShopData, DesignData, "talvek.randomShop.ShopData", type, level, amount, priceMoney,
                  priceLoyalty, priceCash)
};

struct ShopLibrary : DesignData {
    std::shared_ptr<RandomBox> dataList;  // of ShopData
    TALVEK_RECORD(ShopLibrary, DesignData, "talvek.randomShop.ShopLibrary", dataList)
};

// How often the goods may be drawn anew.
struct RandomRule : Record {
    int32_t period = 0;  // minutes between free refreshes
    std::vector<std::string> newUserLibraryList;
    int32_t uiSlotAmount = 3;
    int32_t maxFreeResetTimes = 2;  // a day
    int32_t maxCashResetTimes = 2;
    std::map<std::string, int32_t> periodResetConsume;  // gold for the day's first paid refresh, the second …
    TALVEK_RECORD(RandomRule, Record, "talvek.randomShop.RandomRule", period, newUserLibraryList,
                  uiSlotAmount, maxFreeResetTimes, maxCashResetTimes, periodResetConsume)
};

// Only the server reads these.
struct UserLevelReference : Record {
    int32_t minLevel = 0;
    int32_t maxLevel = 0;
    std::vector<std::string> freeLibraryList;
    std::vector<std::string> cashLibraryList;
    TALVEK_RECORD(UserLevelReference, Record, "talvek.randomShop.UserLevelReference", minLevel, maxLevel,
                  freeLibraryList, cashLibraryList)
};

struct RandomShopManager : DataManager<RandomShopManager, ShopLibrary> {
    std::map<std::string, std::shared_ptr<UserLevelReference>> userLevelToLibrary;
    std::map<std::string, std::shared_ptr<RandomRule>> randomRule;  // one

    std::shared_ptr<const RandomRule> readRule() const;
    int32_t readMaxFreeResetTimes() const;
    int32_t readMaxCashResetTimes(int32_t vipLevel) const;
    int32_t readMaxResetTimes() const;
    int32_t readResetConsume(int32_t ordinal) const;
    std::shared_ptr<const ShopLibrary> readShopLibrary(std::string_view id) const {
        return readDesignData(id);
    }
    std::shared_ptr<const ShopData> readShopData(std::string_view libraryId, std::string_view goodsId) const;

    TALVEK_RECORD(RandomShopManager, DataManager, "talvek.randomShop.RandomShopManager", userLevelToLibrary,
                  randomRule)
};

}  // namespace talvek

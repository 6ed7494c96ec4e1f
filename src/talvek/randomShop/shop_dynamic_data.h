#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

namespace talvek {

struct SShopSlotInfo;
struct SUserRansomShopInfo;

// A good that is on offer.
struct ShopSlotData {
    std::string libraryId;
    std::string goodsId;
    bool purchased = false;
    std::int32_t uiPos = 0;

    void initByMsg(const SShopSlotInfo& info);
};

// The player's mystery shop.
struct ShopDynamicData {
    bool newUser = true;
    std::int32_t shopFreeResetTimes = 0;  // left today
    std::int32_t shopCashResetTimes = 0;
    double lastFreeResetTime = 0;
    double lastCashResetTime = 0;
    std::vector<std::shared_ptr<ShopSlotData>> dataList;  // by place on the screen; null where all is sold

    void init(std::int32_t vipLevel);  // a new day
    void initByMsg(const SUserRansomShopInfo& info);
};

}  // namespace talvek

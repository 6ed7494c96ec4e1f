#pragma once

#include "talvek/core/display/display_base.h"
#include "talvek/ui/mall/exchange_shop_data.h"

namespace talvek {

// One offer of the exchange shop: the reward, the first six things that it costs, and buttons to take it once
// or as often as they last. What the player is short of is marked red.
class ExchangeShopDetail : public DisplayBase {
  public:
    ExchangeShopDetail();

    void initData(const ExchangeShopData& offer);
    const std::string& exchangeId() const { return exchangeId_; }

  private:
    void arrangeMaterials(std::size_t count);
    void showMaterial(std::size_t slot, const ShareCardData& material);
    void showCurrency(std::string_view row, const ShareCardData& price);

    std::string exchangeId_;
};

}  // namespace talvek

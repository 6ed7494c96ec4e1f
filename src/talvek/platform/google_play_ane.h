#pragma once

#include <memory>
#include <string>
#include <vector>

#include "stage/callback.h"

namespace stage {
class Extension;
}

namespace talvek {

// The billing of the shop, where the device has it. It keeps every purchase open until `consume`, and reports
// it again at the next start, so that nothing paid is ever lost.
class GooglePlayAne : public stage::Listener {
  public:
    static constexpr const char* EXTENSION_ID = "com.talvek.ane.googleplay";

    static GooglePlayAne& instance();

    stage::Callback<void(const std::string& purchaseInfo)> onUncompletePurchase;

    void init(const std::string& key, const std::vector<std::string>& productIdList);
    // Nothing happens before the first `init`.
    void pay(const std::string& productId, const std::string& productDesc);
    void consume(const std::string& orderId);
    void backGame();

  private:
    void onStatus(const std::string& code, const std::string& level);

    std::shared_ptr<stage::Extension> context_;
};

}  // namespace talvek

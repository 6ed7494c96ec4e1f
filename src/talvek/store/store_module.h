#pragma once

#include <string>

#include "talvek/core/system/module.h"
#include "talvek/ui/mall/store_ui_data.h"

namespace talvek {

struct SStoreBuyError;
struct SStoreBuyResponse;
struct StoreUIEvent;

// The store, where players buy energy and larger bags, on its screen or from a dialog that has stopped them.
// It checks its own rules and shows every outcome itself.
class StoreModule : public Module {
  public:
    static constexpr const char* TYPE_ENERGY = "energy";
    static constexpr const char* TYPE_HERO = "hero";
    static constexpr const char* TYPE_EQUIP = "equip";
    static constexpr const char* TYPE_ARTOFWAR_BOOK = "artofwar";

    static StoreModule& instance();
    StoreModule();

    void showStorePanel();
    void refreshByReconnect();

    StoreUIData readOffer(const std::string& type);
    void buyRequest(const std::string& type);

  private:
    void onItemClicked(const StoreUIEvent& event);
    void buyEnergy(std::int32_t price);
    void pay(std::int32_t requestType, std::int32_t price);
    void onStoreBuyResponse(const SStoreBuyResponse& answer);
    void onStoreBuyError(const SStoreBuyError& error);
};

}  // namespace talvek

#pragma once

#include <string>

#include "stage/callback.h"

namespace talvek {

// The id that the device itself gives out, where it has one. A guest is known to the server by it.
class DeviceUDIDManager : public stage::Listener {
  public:
    static constexpr const char* EXTENSION_ID = "talvek.iosdevice";

    static DeviceUDIDManager& instance();

    // The code proves to the server that the id is the device's own; it may be empty. Neither may be logged.
    // Without such a service nothing comes.
    using Received = stage::Callback<void(const std::string& udid, const std::string& verifyCode)>;
    void requestDeviceUDID(Received callback);

  private:
    void onStatus(const std::string& code, const std::string& level);

    Received received_;
};

}  // namespace talvek

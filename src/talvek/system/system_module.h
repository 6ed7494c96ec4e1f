#pragma once

#include <optional>
#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

struct AccountRegisterEvent;
struct SSystemBindAccountResponse;
struct SSystemCommonConfirm;
struct SystemSettingsEvent;

// The system tab: settings, manual, news, other games and the way to the handbook. It binds a player's game
// to an e-mail account, and shows the notices that the server pushes.
class SystemModule : public Module {
  public:
    static SystemModule& instance();
    SystemModule();

    void init();  // after each login
    void showPanel();
    void showAccountPanel();
    void showAccountBound(const std::string& account);

  private:
    struct Credentials {
        std::optional<std::string> account, password;
    };
    struct Binding {
        std::string email, typedPassword, digest;
        std::optional<Credentials> replaced = {};  // from the server's first yes on
    };

    void onMusic(const SystemSettingsEvent& event);
    void onSound(const SystemSettingsEvent& event);
    void onQuality(const SystemSettingsEvent& event);
    void onNotice(const SSystemCommonConfirm& notice);

    void onBind(const AccountRegisterEvent& event);
    template <class Request>
    void sendBinding();
    void onBindResponse(const SSystemBindAccountResponse& answer);
    void takeAccountOver();
    void putAccountBack(const Credentials& old);
    void endBinding() { binding_.reset(); }

    std::optional<Binding> binding_;  // only while the server is being asked
};

}  // namespace talvek

#pragma once

#include <optional>
#include <string>

namespace talvek {

// Who has played on this device: the account with its password, and the id that stands for the device of
// somebody who has none. Login, cover and settings ask it.
class AccountManager {
  public:
    static AccountManager& instance();

    // None is something else than an empty one.
    std::optional<std::string> accountId() const;
    std::optional<std::string> password() const;
    // Without a password, the one that is remembered is forgotten.
    void remember(const std::string& accountId, const std::optional<std::string>& password);
    bool keepsPasswords() const;  // beyond the end of the game
    void forgetPassword();
    void forgetAccount();  // with its password

    std::optional<std::string> localDeviceId() const;
    void setDeviceId(const std::string& deviceId);
};

}  // namespace talvek

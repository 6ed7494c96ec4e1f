#pragma once

#include <optional>
#include <string>

namespace talvek {

// Who has played on this device: the account with its password or, for somebody without an account, the id of
// the device. Login, cover and settings ask it.
class AccountManager {
  public:
    static AccountManager& instance();

    // No account is something else than one with an empty name.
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

/*
 * Remembers the account id and the device id in the settings, and the password in the credential
 * store under an entry that contains the account's name. Looking up a password also searches two
 * former places and moves what it finds to the account's entry. That entry is derived from the
 * stored id, so the id must still be there when a password is read or removed, and several methods
 * order their steps by this.
 */
#include "talvek/login/account_manager.h"

#include "stage/world.h"
#include "talvek/core/util/properties.h"
#include "talvek/game/constant.h"
#include "talvek/login/credential_store.h"

namespace talvek {
namespace {

CredentialStore& secrets() {
    return stage::World::current().get<CredentialStore>();
}

std::optional<std::string> stored(const char* key) {
    const Value value = Properties::instance().getProperty(key);
    // Null means that the key was never set. An empty text counts as a value, which keeps a guest
    // apart from nobody.
    if (value.isNull()) return std::nullopt;
    return value.text();
}

// Players with other storage folders, or in other windows, may share the keyring.
std::string entryOf(const std::string& account) {
    return std::string(Constant::PROPERTIES_KEY_LOGIN_PW) + " " + account;
}

void removeOldPassword() {
    auto& properties = Properties::instance();
    // Without this test, the settings would be written out even when there is nothing to remove.
    if (properties.data.contains(Constant::PROPERTIES_KEY_LOGIN_PW)) {
        properties.removeProperty(Constant::PROPERTIES_KEY_LOGIN_PW, Properties::Flush::now);
    }
}

}  // namespace

AccountManager& AccountManager::instance() {
    return stage::World::current().get<AccountManager>();
}

std::optional<std::string> AccountManager::accountId() const {
    return stored(Constant::PROPERTIES_KEY_LOGIN_ID);
}

// Older versions kept the password in the settings file, later ones in the keyring under one name for
// everybody. It moves to its account.
std::optional<std::string> AccountManager::password() const {
    const auto account = accountId();
    if (!account) return std::nullopt;
    const std::string entry = entryOf(*account);
    if (const auto secret = secrets().read(entry)) return secret;
    if (const auto old = stored(Constant::PROPERTIES_KEY_LOGIN_PW)) {
        // Written to the new place before it is removed from the old one, so an interruption in
        // between leaves two copies rather than none.
        secrets().write(entry, *old);
        removeOldPassword();
        return old;
    }
    if (account->empty()) return std::nullopt;  // a guest has none
    const auto old = secrets().read(Constant::PROPERTIES_KEY_LOGIN_PW);
    if (old) {
        secrets().write(entry, *old);
        secrets().remove(Constant::PROPERTIES_KEY_LOGIN_PW);
    }
    return old;
}

void AccountManager::remember(const std::string& accountId, const std::optional<std::string>& password) {
    // Read before the id is overwritten, since the former account's entry can't be found without
    // it.
    const auto before = this->accountId();
    if (before && before != accountId) secrets().remove(entryOf(*before));
    Properties::instance().setProperty(Constant::PROPERTIES_KEY_LOGIN_ID, accountId, Properties::Flush::now);
    if (password) {
        secrets().write(entryOf(accountId), *password);
        removeOldPassword();
    } else {
        // The new id is already stored, so this clears the entry of the new account.
        forgetPassword();
    }
}

bool AccountManager::keepsPasswords() const {
    return secrets().outlivesTheGame();
}

void AccountManager::forgetPassword() {
    if (const auto account = accountId()) secrets().remove(entryOf(*account));
    secrets().remove(Constant::PROPERTIES_KEY_LOGIN_PW);  // or it would be taken for his
    removeOldPassword();
}

void AccountManager::forgetAccount() {
    // The password goes first, because its entry is found through the id that is removed next.
    forgetPassword();
    Properties::instance().removeProperty(Constant::PROPERTIES_KEY_LOGIN_ID, Properties::Flush::now);
}

std::optional<std::string> AccountManager::localDeviceId() const {
    return stored(Constant::PROPERTIES_KEY_LOGIN_DEVICEID);
}

void AccountManager::setDeviceId(const std::string& deviceId) {
    Properties::instance().setProperty(Constant::PROPERTIES_KEY_LOGIN_DEVICEID, deviceId,
                                       Properties::Flush::now);
}

}  // namespace talvek

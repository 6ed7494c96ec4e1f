/*
 * Keeps passwords by name, either in a map in memory or in the device's keyring through libsecret.
 * Keyring turns to the keyring first and falls back on the map of its base class when a call
 * fails, so a password may lie in either place. The keyring calls are synchronous and hold up the
 * caller until they are done.
 */
#include "talvek/login/credential_store.h"

#include <memory>

#include <libsecret/secret.h>

#include "stage/log.h"

namespace talvek {

std::optional<std::string> CredentialStore::read(const std::string& name) const {
    const auto found = secrets_.find(name);
    if (found == secrets_.end()) return std::nullopt;
    return found->second;
}

void CredentialStore::write(const std::string& name, const std::string& secret) {
    secrets_[name] = secret;
}

void CredentialStore::remove(const std::string& name) {
    secrets_.erase(name);
}

namespace {

const SecretSchema schema{
    "talvek.Password",
    SECRET_SCHEMA_NONE,
    {{"name", SECRET_SCHEMA_ATTRIBUTE_STRING}, {nullptr, {}}},
    0,
    nullptr,
    nullptr,
    nullptr,
    nullptr,
    nullptr,
    nullptr,
    nullptr,
};

// Takes the error of a call. True when the call has succeeded.
bool succeeded(GError* error) {
    if (!error) return true;
    stage::log(stage::LogLevel::info, std::string("The keyring can't be used: ") + error->message);
    g_error_free(error);
    return false;
}

}  // namespace

std::optional<std::string> Keyring::read(const std::string& name) const {
    GError* error = nullptr;
    const std::unique_ptr<gchar, void (*)(gchar*)> secret(
        secret_password_lookup_sync(&schema, nullptr, &error, "name", name.c_str(), nullptr),
        secret_password_free);
    // A missing entry gives null without an error. The map is asked then too, because an earlier
    // write may have failed and left the password there.
    if (succeeded(error) && secret) return secret.get();
    return CredentialStore::read(name);
}

void Keyring::write(const std::string& name, const std::string& secret) {
    GError* error = nullptr;
    secret_password_store_sync(&schema, SECRET_COLLECTION_DEFAULT, "Talvek", secret.c_str(), nullptr, &error,
                               "name", name.c_str(), nullptr);
    if (succeeded(error)) {
        // Drops the copy that a failed write may have left, or read could later bring back an
        // outdated password.
        CredentialStore::remove(name);
    } else {
        CredentialStore::write(name, secret);
    }
}

void Keyring::remove(const std::string& name) {
    GError* error = nullptr;
    secret_password_clear_sync(&schema, nullptr, &error, "name", name.c_str(), nullptr);
    // Called to log and free the error. The map is cleared whatever the keyring says.
    succeeded(error);
    CredentialStore::remove(name);
}

bool Keyring::outlivesTheGame() const {
    GError* error = nullptr;
    // Whether the call goes through is all that counts: finding nothing is no error, and
    // secret_password_free accepts null.
    secret_password_free(secret_password_lookup_sync(&schema, nullptr, &error, "name", "", nullptr));
    return succeeded(error);
}

}  // namespace talvek

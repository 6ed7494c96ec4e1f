#include "sandbox/account.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>

#include "stage/digest.h"
#include "stage/random.h"

namespace sandbox {

TALVEK_DESCRIBE(Memories)
SANDBOX_RECORD(Account)
SANDBOX_RECORD(Accounts)

namespace {

constexpr size_t saltLength = 16;
constexpr int rounds = 10'000;

std::string hash(std::string_view password, std::string_view salt) {
    std::array<std::uint8_t, 32> key;
    PKCS5_PBKDF2_HMAC(password.data(), static_cast<int>(password.size()),
                      reinterpret_cast<const unsigned char*>(salt.data()), static_cast<int>(salt.size()),
                      rounds, EVP_sha256(), key.size(), key.data());
    return std::string(salt) + stage::hexadecimal(key);
}

template <class Member>
std::shared_ptr<Account> find(const std::vector<std::shared_ptr<Account>>& all, std::string_view value,
                              Member member) {
    const auto found = std::ranges::find_if(
        all, [&](const auto& account) { return !value.empty() && member(*account) == value; });
    return found == all.end() ? nullptr : *found;
}

}  // namespace

void Account::setPassword(std::string_view digest) {
    passwordHash = hash(digest, stage::hexadecimal(stage::Random::secureBytes(saltLength / 2)));
}

bool Account::hasPassword(std::string_view digest) const {
    if (passwordHash.size() <= saltLength) return false;
    const auto expected = hash(digest, std::string_view(passwordHash).substr(0, saltLength));
    return expected.size() == passwordHash.size() &&
           CRYPTO_memcmp(expected.data(), passwordHash.data(), expected.size()) == 0;
}

std::shared_ptr<Account> Accounts::findByName(std::string_view name) const {
    return find(all, name, [](const Account& account) { return account.name; });
}

std::shared_ptr<Account> Accounts::findByDevice(std::string_view deviceId) const {
    return find(all, deviceId, [](const Account& account) { return account.deviceId; });
}

std::shared_ptr<Account> Accounts::findByNickname(std::string_view nickname) const {
    return find(all, nickname,
                [](const Account& account) { return account.user ? account.user->nickname : std::string(); });
}

std::shared_ptr<Account> Accounts::findByGamerTag(std::string_view gamerTag) const {
    return find(all, gamerTag,
                [](const Account& account) { return account.user ? account.user->gamerTag : std::string(); });
}

}  // namespace sandbox

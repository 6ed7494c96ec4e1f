/*
 * Checks which password each account gets when several players share one keyring. Every action
 * runs in a world of its own, opened on the player's storage folder, so nothing passes from one
 * action to the next except through that folder and the keyring. The folder tells which account
 * was last used; the keyring holds the passwords, under a name that includes the account.
 */
#include "talvek/login/account_manager.h"

#include "talvek/login/credential_store.h"
#include "tests/support/test_world.h"

namespace talvek {
namespace {

// Players who share a device and its keyring, each with a storage folder of his own.
struct AccountManagerTest : testing::Test {
    ~AccountManagerTest() override { std::filesystem::remove_all(folder); }

    template <class Action>
    auto in(const char* storage, const Action& action) {
        // Building a new world each time works like a restart of the game. The shared keyring has
        // to be put in before the account manager is asked for.
        stage::World world({{}, folder / storage});
        world.put(keyring);
        return action(AccountManager::instance());
    }
    std::string passwordIn(const char* storage) {
        return in(storage, [](auto& accounts) { return accounts.password().value_or("none"); });
    }
    void remember(const char* storage, const char* account, const std::optional<std::string>& password) {
        in(storage, [&](auto& accounts) { accounts.remember(account, password); });
    }

    const std::filesystem::path folder = tests::freshFolder();
    const std::shared_ptr<CredentialStore> keyring = std::make_shared<CredentialStore>();
};

TEST_F(AccountManagerTest, EachPlayerHasHisOwnPassword) {
    remember("brother", "brother@example.com", "his");
    remember("sister", "sister@example.com", "hers");
    EXPECT_EQ(passwordIn("brother"), "his");
    in("sister", [](auto& accounts) { accounts.forgetPassword(); });
    EXPECT_EQ(passwordIn("sister"), "none");
    EXPECT_EQ(passwordIn("brother"), "his");
}

TEST_F(AccountManagerTest, WhoeverPlaysUnderAnotherNameLeavesNoPasswordBehind) {
    remember("brother", "brother@example.com", "his");
    remember("brother", "lord@example.com", "new");
    // Reads the keyring directly, because the manager now answers for the new account and couldn't
    // show a leftover.
    EXPECT_FALSE(keyring->read("loginPw brother@example.com"));
    EXPECT_EQ(passwordIn("brother"), "new");
}

TEST_F(AccountManagerTest, APasswordFromBeforeMovesToItsAccount) {
    // An empty account name stands for a player who has none.
    remember("guest", "", std::nullopt);
    remember("brother", "brother@example.com", std::nullopt);
    remember("sister", "sister@example.com", std::nullopt);
    // This entry names no account. It goes to the first storage with a known account that asks for
    // a password.
    keyring->write("loginPw", "old");
    // These two have no account to move the password to, so they must neither get it nor use it up
    // for the brother.
    for (const char* storage : {"empty", "guest"}) EXPECT_EQ(passwordIn(storage), "none");
    // The first reading moves the entry to his account, and the second shows that it can be found
    // there.
    for (int time = 0; time < 2; ++time) EXPECT_EQ(passwordIn("brother"), "old");
    EXPECT_EQ(passwordIn("sister"), "none");
    keyring->write("loginPw", "old");
    // Forgetting has to drop the entry without an account too; otherwise her next reading would
    // take it over and undo the logout.
    in("sister", [](auto& accounts) { accounts.forgetPassword(); });
    EXPECT_EQ(passwordIn("sister"), "none") << "she has logged out";
}

}  // namespace
}  // namespace talvek

#pragma once

#include "talvek/core/record.h"
#include "talvek/msg/player_state.h"

namespace sandbox {

// Who may log in, and the player behind it. What the client knows of the player is `user`, which goes out
// whole at login; whatever else a feature has to remember stands in a record of its own.
struct Account : talvek::Record {
    std::string name;          // an e-mail address; none for a player who only has a device
    std::string passwordHash;  // of the digest that stands for the password on the line
    std::string deviceId;
    bool isGameMaster = false;
    std::shared_ptr<talvek::SUserInfo> user;  // none before the player is created
    std::map<std::string, std::shared_ptr<talvek::Record>> memories;

    // The feature's own record, made at its first use. Its class needs a RecordRegistration in the feature's
    // file, so that it is found again in the file of players.
    template <class Memory>
    Memory& memory() {
        auto& place = memories[std::string(Memory::classDescription().alias)];
        if (!std::dynamic_pointer_cast<Memory>(place)) place = std::make_shared<Memory>();
        return static_cast<Memory&>(*place);
    }

    void setPassword(std::string_view digest);
    bool hasPassword(std::string_view digest) const;

    TALVEK_RECORD(Account, talvek::Record, "sandbox.Account", name, passwordHash, deviceId, isGameMaster,
                  user, memories)
};

// Everybody the server knows, kept in one file.
struct Accounts : talvek::Record {
    std::vector<std::shared_ptr<Account>> all;

    // Null when there is none.
    std::shared_ptr<Account> findByName(std::string_view name) const;
    std::shared_ptr<Account> findByDevice(std::string_view deviceId) const;
    std::shared_ptr<Account> findByNickname(std::string_view nickname) const;
    std::shared_ptr<Account> findByGamerTag(std::string_view gamerTag) const;

    TALVEK_RECORD(Accounts, talvek::Record, "sandbox.Accounts", all)
};

}  // namespace sandbox

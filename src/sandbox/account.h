#pragma once

#include "talvek/core/record.h"
#include "talvek/msg/player_state.h"

namespace sandbox {

// Records in which features remember what the client's messages have no place for.
struct Memories : talvek::Record {
    std::map<std::string, std::shared_ptr<talvek::Record>> memories;

    // The feature's own record, made at its first use. Its class has an alias such as "sandbox.Mailbox", and
    // a SANDBOX_RECORD in the feature's file, so that it is found again in the file of players.
    template <class Memory>
    Memory& memory() {
        auto& place = memories[std::string(Memory::classDescription().alias)];
        if (!std::dynamic_pointer_cast<Memory>(place)) place = std::make_shared<Memory>();
        return static_cast<Memory&>(*place);
    }

    TALVEK_RECORD(Memories, talvek::Record, "", memories)
};

// Who may log in, and the player behind it. What the client knows of the player is `user`, which goes out
// whole at login; whatever else a feature has to remember stands in a record of its own.
struct Account : Memories {
    std::string name;          // an e-mail address; empty for a player who only has a device
    std::string passwordHash;  // of the digest that stands for the password on the line
    std::string deviceId;
    bool isGameMaster = false;
    bool isLord = false;                      // played by the server; nobody can log in to it
    std::shared_ptr<talvek::SUserInfo> user;  // null before the player is created
    double day = 0;                           // until when the player's days have begun, a `dayAndHour`
    double energyCountedUntil = 0;

    void setPassword(std::string_view digest);
    bool hasPassword(std::string_view digest) const;

    TALVEK_RECORD(Account, Memories, "sandbox.Account", name, passwordHash, deviceId, isGameMaster, isLord,
                  user, day, energyCountedUntil)
};

// Everybody the server knows, and what it remembers for all of them, kept in one file.
struct Accounts : Memories {
    std::vector<std::shared_ptr<Account>> all;
    double clockOffset = 0;
    double day = 0;  // the same for the server
    std::int32_t cardsMade = 0;

    // Null for an unknown name.
    std::shared_ptr<Account> findByName(std::string_view name) const;
    std::shared_ptr<Account> findByDevice(std::string_view deviceId) const;
    std::shared_ptr<Account> findByNickname(std::string_view nickname) const;
    std::shared_ptr<Account> findByGamerTag(std::string_view gamerTag) const;

    TALVEK_RECORD(Accounts, Memories, "sandbox.Accounts", all, clockOffset, day, cardsMade)
};

}  // namespace sandbox

// Stands in one source file for each record of the sandbox's own, outside any anonymous namespace.
#define SANDBOX_RECORD(Class) \
    TALVEK_DESCRIBE(Class)    \
    static const ::talvek::RecordRegistration registrationOf##Class(&Class::classDescription);

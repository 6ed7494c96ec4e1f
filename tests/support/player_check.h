#pragma once

#include <string>
#include <vector>

#include <nlohmann/json_fwd.hpp>

#include "sandbox/account.h"

namespace tests {

// Where the client's `User`, written back into a login record, differs from the account's: a line for each,
// such as "allheros.h2.lvCurr: the client has 5, the server 6". Members that are excused aren't looked at.
std::vector<std::string> playerDifferences(sandbox::Account& account,
                                           const std::vector<std::string>& excused = {});

// A feature's own part in that comparison, in a file of its own in tests/support/checks/. It gets both
// players as JSON, and adds what its module and its handlers keep beside them, or erases what may differ.
//
//     const tests::PlayerCheck arena([](auto& client, auto& server, sandbox::Account& account) {
//         client["arenaPoint"] = User::instance().arenaPoint();
//         server["arenaPoint"] = account.memory<ArenaMemory>().points;
//     });
struct PlayerCheck {
    using Amend = void (*)(nlohmann::json& client, nlohmann::json& server, sandbox::Account& account);
    explicit PlayerCheck(Amend amend);
};

}  // namespace tests

#include <nlohmann/json.hpp>

#include "tests/support/player_check.h"

namespace {

using namespace talvek;

const tests::PlayerCheck mallCheck([](nlohmann::json& client, nlohmann::json& server, sandbox::Account&) {
    for (auto* side : {&client, &server}) {
        // No message between two logins names the activity that has begun.
        (*side)["inpourData"]["currentInpourActivityID"] = (*side)["inpourData"]["currentConsumeActivityID"] =
            "";
    }
});

}  // namespace

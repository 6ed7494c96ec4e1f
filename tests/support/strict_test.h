#pragma once

#include <string>
#include <vector>

#include <gtest/gtest.h>

#include "stage/callback.h"
#include "stage/log.h"

namespace sandbox {
class GameServer;
}
namespace stage {
class Driver;
}

namespace tests {

// What holds for every test that plays the whole client, so that none has to repeat it. The client has no
// complaint: no error or warning in the log, and no event that nobody hears. And at the end its player is the
// same as the server's.
class StrictTest : public testing::Test, public stage::Listener {
  public:
    // The test fails unless a complaint contains this text; all that do are excused.
    void expectComplaint(std::string text) { expected_.push_back(std::move(text)); }
    // For a test that has forged or lost answers: this member of the login record ("money", "allheros.h2")
    // need not agree. Without a name, nothing needs to agree.
    void playerMayDiffer(std::string member = {}) { mayDiffer_.push_back(std::move(member)); }

    // In the current world.
    void watchForComplaints();
    void checkComplaints();
    // Does nothing unless the client's player is logged in there.
    void checkPlayer(sandbox::GameServer& server, stage::Driver& driver);
    // Where the two differ now, they may differ at the next check, too.
    void excuseGifts(sandbox::GameServer& server);

  private:
    void onLog(stage::LogLevel level, std::string_view line);
    void onUnheard(const std::string& event);

    std::vector<std::string> complaints_, expected_, mayDiffer_, gifts_;
};

}  // namespace tests

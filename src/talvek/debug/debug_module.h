#pragma once

#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

// Tells the game server of every error that the client meets, so that its makers hear of it. One that only
// repeats the last is left out, and so are those that come while there is no connection.
class DebugModule : public Module {
  public:
    static DebugModule& instance();
    DebugModule();

    void sendClientErrorMsg(const std::string& message, const std::string& stackTrace);

  private:
    std::string lastMessage_, lastStackTrace_;
};

}  // namespace talvek

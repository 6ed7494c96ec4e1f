#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "stage/event_loop.h"

namespace sandbox {

// Serves the files of one folder over HTTP, as the game's resource server does: versions, design data, clips,
// fonts. It lives in the event loop of the current world and talks to this machine only.
class ResourceServer {
  public:
    explicit ResourceServer(const std::filesystem::path& folder, std::uint16_t port = 0);  // 0: any free one
    ~ResourceServer();

    std::uint16_t port() const;

    // The paths that clients have asked for, oldest first.
    const std::vector<std::string>& requestedPaths() const;

    // Makes the server fail or dawdle, to see how a client copes.
    struct FaultInjection {
        std::set<std::string> failing;  // the beginnings of the paths that fail; "" stands for all paths
        enum class Failure { error, cut, silence } failure = Failure::error;
        double delay = 0;  // of each answer, in milliseconds of real time
    };
    FaultInjection& faults() const;

  private:
    struct Acceptor;
    const std::shared_ptr<stage::EventLoop> loop_;
    std::shared_ptr<Acceptor> acceptor_;
};

}  // namespace sandbox

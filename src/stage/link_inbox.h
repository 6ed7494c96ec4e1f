#pragma once

#include <filesystem>
#include <memory>
#include <string>

namespace stage {

// A link starts the program anew, even while the game runs. The second program then leaves the link here for
// the first one, whose stage raises `on::invoke`, and ends.
class LinkInbox {
  public:
    // Where another game listens already, or the place can't be used, nothing arrives.
    explicit LinkInbox(const std::filesystem::path& place);
    ~LinkInbox();

    // True when a game is there that will find the link.
    static bool handOver(const std::filesystem::path& place, const std::string& link);

  private:
    struct Receiver;
    static void receive(const std::shared_ptr<Receiver>& receiver);

    std::shared_ptr<Receiver> receiver_;
};

}  // namespace stage

#pragma once

#include <filesystem>
#include <map>
#include <optional>
#include <string>

#include "sandbox/kept_file.h"
#include "stage/extension.h"

namespace sandbox {

// A shop's billing that takes no money. Like a real one it keeps each purchase open, also over a restart,
// until the game has used it up, and reports the open ones each time the game connects to it. Several windows
// of the game may share its file.
class PracticeStore : public stage::Extension, public stage::Listener {
  public:
    explicit PracticeStore(const std::filesystem::path& file);
    ~PracticeStore() override;
    std::string call(std::string_view function, const std::vector<Argument>& arguments) override;

    // For trying out failures.
    bool isRefusing = false;
    double delay = 0;  // milliseconds until a purchase is paid
    void repeat();     // reports all open purchases again

    // What the game is told of each, by its order.
    const std::map<std::string, std::string>& open() const { return open_; }

  private:
    void paid(const std::string& productId, const std::string& payload);
    void save();
    bool bringUpToDate();
    void read();
    void tellOfTrouble();

    KeptFile file_;
    bool isPlayerThere_ = false;
    std::string troubleRead_;  // by the player
    std::map<std::string, std::string> open_;
    // What this window has yet to write: a new order, or nothing for one that is used up.
    std::map<std::string, std::optional<std::string>> unsaved_;
};

// Takes what the statistics would be told, and keeps nothing of it.
class PracticeAnalytics : public stage::Extension {
  public:
    std::string call(std::string_view, const std::vector<Argument>&) override { return {}; }
};

// Gives the device an id, which nobody vouches for.
class PracticeIdentity : public stage::Extension {
  public:
    explicit PracticeIdentity(std::string id) : id_(std::move(id)) {}
    std::string call(std::string_view function, const std::vector<Argument>& arguments) override;

  private:
    const std::string id_;
};

// Puts them into the current world, as the device of the client that is about to start.
PracticeStore& addPracticeDevice(const std::filesystem::path& purchases);

}  // namespace sandbox

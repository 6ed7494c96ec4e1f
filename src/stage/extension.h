#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "stage/callback.h"

namespace stage {

// A service that a device offers to its programs beside what every device has: billing, analytics, a sound
// player of its own. The game names a function and hands over arguments; news comes as a code and a text.
class Extension : public std::enable_shared_from_this<Extension> {
  public:
    using Argument = std::variant<bool, int, double, std::string, std::vector<std::string>>;

    virtual ~Extension() = default;
    virtual std::string call(std::string_view function, const std::vector<Argument>& arguments) = 0;

    Callback<void(const std::string& code, const std::string& level)> onStatus;

  protected:
    // News reaches the game between two frames, never from inside a call.
    void notify(std::string code, std::string level);
};

// The extensions of the device that the client runs on, by id. A desktop has none, so whoever asks must be
// able to do without; the program of another device adds them at its start, and a test those it pretends to
// have.
class Extensions {
  public:
    void add(const std::string& id, std::shared_ptr<Extension> extension) {
        byId_[id] = std::move(extension);
    }
    // Null where the device doesn't offer it.
    std::shared_ptr<Extension> find(const std::string& id) const {
        const auto found = byId_.find(id);
        return found == byId_.end() ? nullptr : found->second;
    }

  private:
    std::map<std::string, std::shared_ptr<Extension>> byId_;
};

}  // namespace stage

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "talvek/core/display/display_event.h"
#include "talvek/ui/tactical/tactical_friend_ui_data.h"

namespace talvek {

struct TacticalFriendEvent : DisplayEvent {
    TacticalFriendEvent(std::string name, std::shared_ptr<TacticalFriendUiData> data)
        : DisplayEvent(std::move(name)), data(std::move(data)) {}

    std::shared_ptr<TacticalFriendUiData> data;
};

// The player leaves a team panel, forwards or back, with the team as he has arranged it.
struct PanelTacticalEvent : DisplayEvent {
    PanelTacticalEvent(std::string name, std::vector<std::string> heros)
        : DisplayEvent(std::move(name)), heros(std::move(heros)) {}

    std::vector<std::string> heros;  // uuids by battle position; empty for a free one
};

}  // namespace talvek

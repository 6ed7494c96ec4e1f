#pragma once

#include "sandbox/player.h"
#include "talvek/battle/instance_data.h"
#include "talvek/msg/battle.h"

namespace sandbox {

// A stage of a campaign that the player may enter now, and how far he has come with it.
struct OpenStage {
    // Nothing for a stage that doesn't exist, isn't reached, needs a higher level or is out of its time. A
    // battle that has begun in time may go on after it.
    enum class Battle { begins, goesOn };
    static std::optional<OpenStage> find(Player& player, std::int32_t type, const std::string& chapterId,
                                         const std::string& instId, Battle battle = Battle::begins);

    std::int32_t triesLeft() const;
    std::int32_t purchasesLeft(const Player& player) const;

    std::shared_ptr<const talvek::InstanceData> design;
    std::shared_ptr<talvek::SInstanceInfo> progress;  // the player's own record
};

std::vector<std::shared_ptr<talvek::SInstanceGroupInfo>>& chaptersOf(talvek::SUserInfo& player,
                                                                     std::int32_t type);

// Opens the stages that wait for this one, and returns what the client has to be told of it.
std::vector<talvek::SUnlockInst> openStagesAfter(Player& player, std::int32_t type,
                                                 const std::string& instId);

// The start of each event chapter's current or next opening.
std::map<std::string, double> eventOpenings(const GameServer& server);

}  // namespace sandbox

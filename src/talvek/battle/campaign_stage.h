#pragma once

#include "talvek/battle/instance_data.h"

namespace talvek {

class Instance;

// A stage of one of the three campaigns, as the player has chosen it. The value is passed along: from the
// list through the formation to the battle.
struct CampaignStage {
    std::int32_t instType = InstanceManager::INSTANCE_TYPE_NORMAL;
    std::string chapterId, instId;

    bool isNone() const { return instId.empty(); }  // the formation of another feature
    bool hasClosed() const;                         // an event's, whose time is over
    bool operator==(const CampaignStage&) const = default;

    // Null when there is no such chapter or stage.
    std::shared_ptr<const InstanceGroupBaseData> readChapter() const;
    std::shared_ptr<const InstanceData> readDesign() const;
    // How far the player has come with it.
    std::shared_ptr<Instance> readProgress() const;

    std::string title() const;                                          // "chapter/stage", by their names
    std::string levelName() const { return chapterId + "_" + instId; }  // for the statistics
};

}  // namespace talvek

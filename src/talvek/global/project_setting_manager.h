#pragma once

#include "talvek/core/data/data_manager.h"

namespace talvek {

// Switches by which the operators close parts of the game.
struct ProjectSettingManager : SingletonManager<ProjectSettingManager> {
    bool monthCardDisable = false;
    bool legendBoxDisable = false;
    bool giftKeyDisable = false;
    bool FirstInpourDisable = false;  // a first purchase counts like any other
    bool handbookDisable = false;
    bool reviewRewardDisable = false;
    bool moreGameEnabled = false;
    bool mycardDisable = false;
    bool guideDisable = false;
    bool activityInfoDisable = false;
    TALVEK_RECORD(ProjectSettingManager, SingletonManager, "talvek.global.ProjectSettingManager",
                  monthCardDisable, legendBoxDisable, giftKeyDisable, FirstInpourDisable, handbookDisable,
                  reviewRewardDisable, moreGameEnabled, mycardDisable, guideDisable, activityInfoDisable)
};

}  // namespace talvek

#pragma once

#include "talvek/ui/battle/battle_list_ui_data.h"

// The rows of the campaign's lists and of the sweep's, from the design data and the player's progress. Types
// are those of `InstanceManager`.
namespace talvek {

// The chapters that the player has reached, the latest first. Events come as they close and open: one that is
// open and comes again within a day has two rows, one that is further off has none.
ChapterRows createInstanceList(std::int32_t type);
// The stages that the player has reached in a chapter; nothing for a chapter that he hasn't reached.
std::optional<StageList> createInstanceList2(std::int32_t type, const std::string& chapterId);

// The same without the first chapters that the player's level doesn't allow, and with only the stages of five
// stars.
ChapterRows createSweepInstanceList(std::int32_t type);
std::optional<StageList> createSweepInstanceList2(std::int32_t type, const std::string& chapterId);

}  // namespace talvek

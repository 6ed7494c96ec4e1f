/*
 * Finds an event's entry in the main page reply by walking its list.
 */
#include "talvek/msg/boss.h"

#include <algorithm>

namespace talvek {

// Unused in this edition.
std::shared_ptr<SBossMainPageInfo> SBossMainPageDataResp::readInfo(const std::string& eventId) const {
    // Null entries are passed over; of duplicates the first wins.
    auto found = std::ranges::find_if(bossEntries,
                                      [&](const auto& entry) { return entry && entry->eventId == eventId; });
    return found == bossEntries.end() ? nullptr : *found;
}

}  // namespace talvek

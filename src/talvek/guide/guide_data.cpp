/*
 * Finds the words for one step of a guide, first by guide and step, then by the player's alliance.
 */
#include "talvek/guide/guide_data.h"

#include "talvek/core/util/look_up.h"

namespace talvek {

std::shared_ptr<const GuideNPCInfoData> GuideManager::readGuideNpcInfo(std::string_view guideId, int32_t step,
                                                                       int32_t alliance) const {
    const auto guide = readGuideData(guideId);
    // Step 1 is index 0.
    const auto stepData = guide ? lookUp(guide->stepData, step - 1) : nullptr;
    if (!stepData) return nullptr;
    const auto& lines = stepData->npcInfoList;
    // A single line serves every alliance, whatever its kingdom says; only three are searched by
    // kingdom.
    if (lines.size() == 1) return lines.front();
    if (lines.size() != 3) return nullptr;
    const auto found =
        std::ranges::find_if(lines, [&](const auto& line) { return line && line->kingdom == alliance; });
    return found == lines.end() ? nullptr : *found;
}

}  // namespace talvek

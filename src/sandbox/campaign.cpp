/*
 * Decides which campaign stages a player may enter, and keeps a progress record for each one
 * opened to him. A record in the player's chapter lists is what marks a stage as reached:
 * OpenStage::find accepts a stage that has one, and creates it itself only for stages open from
 * the start. The others get theirs from openStagesAfter, once the stage they wait for is passed
 * in. Event chapters are also bound to their schedule, through eventOpenings.
 */
#include "sandbox/campaign.h"

#include <algorithm>

#include "sandbox/game_server.h"
#include "talvek/activity/activity_data.h"
#include "talvek/core/util/look_up.h"
#include "talvek/vip/vip_data.h"

namespace sandbox {

using namespace talvek;

namespace {

template <class Entry>
std::shared_ptr<Entry> entryOf(const std::vector<std::shared_ptr<Entry>>& list, const std::string& dataId) {
    const auto found =
        std::ranges::find_if(list, [&](const auto& entry) { return entry && entry->dataId == dataId; });
    return found == list.end() ? nullptr : *found;
}

// Returns the record that is already there, so opening a stage twice neither duplicates it nor
// resets its rank and counts.
std::shared_ptr<SInstanceInfo> addProgress(SUserInfo& player, int32_t type, const std::string& chapterId,
                                           const std::string& instId) {
    auto chapter = entryOf(chaptersOf(player, type), chapterId);
    if (!chapter) chapter = chaptersOf(player, type).emplace_back(std::make_shared<SInstanceGroupInfo>());
    chapter->dataId = chapterId;
    if (auto known = entryOf(chapter->instanceList, instId)) return known;
    auto progress = chapter->instanceList.emplace_back(std::make_shared<SInstanceInfo>());
    progress->groupDataId = chapterId;
    progress->dataId = instId;
    return progress;
}

}  // namespace

std::vector<std::shared_ptr<SInstanceGroupInfo>>& chaptersOf(SUserInfo& player, int32_t type) {
    if (type == InstanceManager::INSTANCE_TYPE_HERO) return player.heroChapterList;
    return type == InstanceManager::INSTANCE_TYPE_ACTIVITY ? player.activityChapterList
                                                           : player.allChapterList;
}

std::optional<OpenStage> OpenStage::find(Player& player, int32_t type, const std::string& chapterId,
                                         const std::string& instId, Battle battle) {
    const auto chapter = InstanceManager::instance().readInstanceGroupData(chapterId, type);
    const auto design = chapter ? chapter->readInstanceData(instId) : nullptr;
    if (!design || player.info().level < chapter->conditionUserLv) return std::nullopt;
    // Only a battle's start is tied to the schedule; a running one still needs the chapter, the
    // stage and the level.
    if (type == InstanceManager::INSTANCE_TYPE_ACTIVITY && battle == Battle::begins) {
        const auto openings = eventOpenings(player.server());
        // A chapter without a schedule or a next start is missing here and stays closed.
        const auto* start = findIn(openings, chapterId);
        if (!start || *start > player.server().clock.now()) return std::nullopt;
    }
    const auto reached = entryOf(chaptersOf(player.info(), type), chapterId);
    if (auto progress = reached ? entryOf(reached->instanceList, instId) : nullptr)
        return OpenStage{design, progress};

    // Without a record, a stage passes only if its chapter has no condition and lists it among
    // those unlocked at first.
    const auto first = chapter->readAllUnlockedInstData();
    if (!chapter->conditionInstanceID.empty() ||
        std::ranges::find(first, instId, &InstanceData::id) == first.end())
        return std::nullopt;
    return OpenStage{design, addProgress(player.info(), type, chapterId, instId)};
}

int32_t OpenStage::triesLeft() const {
    // With 3 tries by design, 1 bought and 2 used, 2 are left.
    return design->maxCount + progress->userBuyActivityTime - progress->countUsed;
}

int32_t OpenStage::purchasesLeft(const Player& player) const {
    const int32_t left = design->maxBuyActivityTime - progress->userBuyActivityTime;
    // The first entry whose stages include this one decides; later matches add nothing.
    for (const auto& [stages, more] : player.vipAllowance().instanceTime) {
        if (std::ranges::count(VipManager::instance().readInstanceIDS(stages), design->id) > 0)
            return left + more;
    }
    return left;
}

std::vector<SUnlockInst> openStagesAfter(Player& player, int32_t type, const std::string& instId) {
    std::vector<SUnlockInst> opened;
    if (type == InstanceManager::INSTANCE_TYPE_ACTIVITY) return opened;
    const auto& campaigns = InstanceManager::instance();
    const bool isHero = type == InstanceManager::INSTANCE_TYPE_HERO;
    for (const auto& [chapterId, chapter] : isHero ? campaigns.mapHeroInstGroup : campaigns.mapDesignData) {
        for (const auto& next : chapter->instanceList) {
            // A stage without a condition of its own waits for the chapter's, so one victory can
            // open stages in several chapters.
            const bool isFirst = next->conditionInstanceID.empty();
            if ((isFirst ? chapter->conditionInstanceID : next->conditionInstanceID) != instId) continue;
            addProgress(player.info(), type, chapterId, next->id);
            SUnlockInst& notice = opened.emplace_back();
            notice.chapterDataId = chapterId;
            notice.instDataId = next->id;
            notice.instType = type;
        }
    }
    return opened;
}

std::map<std::string, double> eventOpenings(const GameServer& server) {
    std::map<std::string, double> openings;
    for (const auto& [id, chapter] : ActivityManager::instance().mapDesignData) {
        const auto& schedule = chapter->conditionTime;
        if (!schedule) continue;
        // Searching from one duration back also finds an opening that is still running: at 12:30
        // with a duration of 60, the search from 11:30 finds one that began at 12:00.
        const double earliest = server.clock.now() - schedule->duration * ServerClock::minute;
        if (const auto start = schedule->readNextFireTime(earliest)) openings[id] = *start;
    }
    return openings;
}

}  // namespace sandbox

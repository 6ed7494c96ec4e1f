/*
 * Turns design data and the player's progress into the rows that the chapter and stage lists show.
 * Chapter lists come from readChapterRows, which gathers the unlocked chapters, then the reached
 * ones, turns each into zero to two rows and sorts them. Stage lists come from
 * createInstanceList2, which merges the chapter's unlocked stages with those in the player's
 * progress. The sweep's functions filter these same results. Rows are built anew at each call, so
 * a change in progress shows only when the list is asked for again.
 */
#include "talvek/battle/campaign_lists.h"

#include <algorithm>
#include <cmath>

#include "talvek/activity/activity_data.h"
#include "talvek/battle/instance.h"
#include "talvek/core/util/collation.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero_data.h"
#include "talvek/user/user.h"

namespace talvek {

namespace {

using ChapterRow = BattleListItemUiData;

constexpr double eventHorizon = Constant::MILLISECOND_PER_DAY;
constexpr int32_t starsForSweep = 5;

// Takes a row with the common fields filled in and gives back none, one or two timed copies of it.
// An event that closes in 2 hours and starts again in 20 gives a TYPE_TIME_TO_CLOSE row with
// 7,200,000 ms and a TYPE_TIME_TO_OPEN row with 72,000,000 ms.
ChapterRows readEventRows(const ActivityInstanceGroupData& chapter, ChapterRow row) {
    auto& events = ActivityManager::instance();
    constexpr double minute = Constant::MILLISECOND_PER_MINUTE;
    const double now = std::floor(Utility::getServerTime() / minute) * minute;  // schedules know no seconds
    const auto next = chapter.conditionTime ? chapter.conditionTime->readNextFireTime(now) : std::nullopt;
    const bool isOpen = events.isActivityOpen(chapter.id);
    if (!isOpen && (!next || *next - now > eventHorizon)) return {};
    // The locked row keeps the TYPE_NO_OPEN that the caller has set and gets no time. As the
    // horizon is checked before, a locked event that is further off stays hidden too.
    if (row.conditionUserLv > User::instance().level) return {std::make_shared<ChapterRow>(row)};

    ChapterRows rows;
    const auto add = [&](ChapterRow timed, ChapterRow::Type type, double time) {
        timed.remainType = type;
        timed.remainTime = static_cast<std::int64_t>(time - now);
        rows.push_back(std::make_shared<ChapterRow>(std::move(timed)));
    };
    if (isOpen) {
        // Strictly less than a day: a repeat exactly 24 hours away adds no second row, while a
        // closed event exactly that far away is still let through above.
        if (next && *next - now < eventHorizon) {
            ChapterRow again;
            again.dataId = row.dataId;
            again.itemName = row.itemName;
            again.place = row.place;
            add(again, ChapterRow::TYPE_TIME_TO_OPEN, *next);
        }
        // After the repeat in the vector, but the sorting in readChapterRows puts the open row
        // ahead.
        add(row, ChapterRow::TYPE_TIME_TO_CLOSE, events.readCloseTime(chapter.id));
    } else if (const auto opening = events.readOpenTime(chapter.id);
               opening && *opening >= now && *opening - now <= eventHorizon) {
        add(row, ChapterRow::TYPE_TIME_TO_OPEN, *opening);
    }
    return rows;
}

ChapterRows readMultiInstanceGroupUiData(const InstanceGroupBaseData& chapter, int32_t type) {
    const User& user = User::instance();
    ChapterRow row;
    row.dataId = chapter.id;
    row.itemName = chapter.name;
    // The chapter borrows the place of its first unlocked stage; without one the field keeps its
    // default.
    if (const auto first = chapter.readAllUnlockedInstData(); !first.empty() && first.front())
        row.place = first.front()->levelResource;
    row.sortId = chapter.sortId;
    row.isHero = type == InstanceManager::INSTANCE_TYPE_HERO;
    row.isHeroSpecial = chapter.isSpecial;
    if (!chapter.checkCondition(user.level)) {
        row.remainType = ChapterRow::TYPE_NO_OPEN;
        row.conditionUserLv = chapter.conditionUserLv;
    } else {
        // Final for the normal and hero campaigns. For an event that isn't locked, readEventRows
        // writes a timed type over it.
        row.remainType = user.checkChapterAccompleted(chapter.id, type) ? ChapterRow::TYPE_PASS
                                                                        : ChapterRow::TYPE_NEW_OPEN;
    }
    if (const auto* event = dynamic_cast<const ActivityInstanceGroupData*>(&chapter))
        return readEventRows(*event, std::move(row));
    return {std::make_shared<ChapterRow>(std::move(row))};
}

// Open events, coming ones, locked ones; the soonest first.
bool isEventBefore(const std::shared_ptr<ChapterRow>& one, const std::shared_ptr<ChapterRow>& other) {
    // False sorts before true, so the group outweighs the time: an event open for 3 more hours has
    // (false, false, 10800000, …) and precedes one that opens in 1 hour with (false, true,
    // 3600000, …).
    const auto key = [](const ChapterRow& row) {
        return std::tuple(row.remainType == ChapterRow::TYPE_NO_OPEN,
                          row.remainType != ChapterRow::TYPE_TIME_TO_CLOSE, row.remainTime, row.sortId);
    };
    if (key(*one) != key(*other)) return key(*one) < key(*other);
    return compareTexts(one->itemName, other->itemName) < 0;
}

enum class LockedFirstChapters { listed, leftOut };

ChapterRows readChapterRows(int32_t type, LockedFirstChapters locked) {
    const User& user = User::instance();
    ChapterRows rows;
    const auto add = [&](const InstanceGroupBaseData& chapter) {
        // The check is made once per chapter, before its rows are added, so both rows of a
        // repeating event get in although they share an id.
        if (std::ranges::find(rows, chapter.id, &ChapterRow::dataId) == rows.end())
            std::ranges::move(readMultiInstanceGroupUiData(chapter, type), std::back_inserter(rows));
    };
    for (const auto& chapter : InstanceManager::instance().readAllUnlockedGroupData(type)) {
        // The level is tested for this source only. A chapter in the player's own progress is
        // added by the next loop whatever its condition says, for the sweep too.
        if (locked == LockedFirstChapters::listed || chapter->checkCondition(user.level)) add(*chapter);
    }
    for (const auto& reached : user.readChapterList(type)) {
        if (const auto chapter = reached->getDesignData()) add(*chapter);
    }
    if (type == InstanceManager::INSTANCE_TYPE_ACTIVITY) {
        std::ranges::stable_sort(rows, isEventBefore);
    } else {
        // The highest sortId comes first; equal ones stay in the order in which they were
        // gathered.
        std::ranges::stable_sort(rows, std::greater(), &ChapterRow::sortId);
    }
    return rows;
}

std::shared_ptr<BattleSubListItemUiData> readInstanceUiData(const InstanceData& design,
                                                            const InstanceGroupBaseData& chapter,
                                                            int32_t type) {
    User& user = User::instance();
    const auto progress = user.readInstance(chapter.id, design.id, type);
    auto row = std::make_shared<BattleSubListItemUiData>();
    row->dataId = design.id;
    row->parentDataId = chapter.id;
    row->itemName = design.name;
    row->place = design.levelResource;
    row->energy = design.energyRequired;
    row->energyEnough = user.energy() >= design.energyRequired;
    row->remainAmount = progress->getCountRemining();
    row->rank = progress->rank;
    row->isPass = progress->rank > 0;
    if (const auto boss = HeroManager::instance().readHeroData(design.bossID))
        row->bossCardData = boss->readShareCardData();
    row->isHeroSpecial = chapter.isSpecial;
    row->isHero = type == InstanceManager::INSTANCE_TYPE_HERO;
    row->isEvent = type == InstanceManager::INSTANCE_TYPE_ACTIVITY;
    if (row->isHero || row->isEvent) {
        // The purchases still open: with 2 by design, 3 more for the VIP level and 1 already made,
        // 2 + 3 - 1 = 4. FightModule::sendNewBattleMsg weighs the same three numbers before it
        // offers a try.
        row->canBuyAmount = design.maxBuyActivityTime + progress->getInstAddTime(user.vipLevel) -
                            progress->userBuyActivityTimes;
        row->buyTimesNeedCash = design.activityTimeCost;
    }
    return row;
}

}  // namespace

ChapterRows createInstanceList(int32_t type) {
    return readChapterRows(type, LockedFirstChapters::listed);
}

ChapterRows createSweepInstanceList(int32_t type) {
    return readChapterRows(type, LockedFirstChapters::leftOut);
}

std::optional<StageList> createInstanceList2(int32_t type, const std::string& chapterId) {
    User& user = User::instance();
    const auto chapter = InstanceManager::instance().readInstanceGroupData(chapterId, type);
    const auto& chapters = user.readChapterList(type);
    const auto reached = std::ranges::find(chapters, chapterId, &InstanceGroup::dataId);
    // A chapter without a conditionInstanceID needs no progress to be opened, so it passes even
    // when the player's list lacks it.
    if (!chapter || (reached == chapters.end() && !chapter->conditionInstanceID.empty())) {
        Utility::debugStatic("BattleListModule", "The chapter " + chapterId + " is unknown or not reached");
        return std::nullopt;
    }

    auto designs = chapter->readAllUnlockedInstData();
    if (reached != chapters.end()) {
        for (const auto& progress : (*reached)->instanceList) {
            const auto design = progress->getDesignData();
            // The lambda reads design only when it is called, which the condition below does after
            // its null check.
            const auto isListed = [&](const auto& listed) { return listed->id == design->id; };
            if (design && !design->conditionInstanceID.empty() && std::ranges::none_of(designs, isListed))
                designs.push_back(design);
        }
    }
    StageList stages{chapter->name, {}};
    for (const auto& design : designs) stages.list.push_back(readInstanceUiData(*design, *chapter, type));
    // Stages were gathered from the first onward, so unlocked A and B with C from the progress are
    // shown as C, B, A.
    std::ranges::reverse(stages.list);
    return stages;
}

std::optional<StageList> createSweepInstanceList2(int32_t type, const std::string& chapterId) {
    auto stages = createInstanceList2(type, chapterId);
    if (!stages) return stages;
    // Unplayed stages have another rank and go as well. A chapter without a five-star stage gives
    // an empty list, not nullopt, which stands for a chapter that can't be shown.
    std::erase_if(stages->list, [](const auto& row) { return row->rank != starsForSweep; });
    return stages;
}

}  // namespace talvek

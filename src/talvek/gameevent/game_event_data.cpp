/*
 * Turns the design data of timed events into what the activity list shows: which events concern
 * the player's zone, in what order, and with which time text. The manager filters and sorts, while
 * each event judges its own zone and dates. Dates stay text and are parsed on each read, then
 * compared with the device's clock, so no open or closed state is stored that could grow stale.
 */
#include "talvek/gameevent/game_event_data.h"

#include <algorithm>
#include <cmath>

#include "stage/clock.h"
#include "stage/world.h"
#include "talvek/core/util/collation.h"
#include "talvek/core/util/properties.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/activity/activity_reward_ui_data.h"

namespace talvek {
namespace {

double deviceTime() {
    return stage::World::current().get<stage::Clock>().wallTime();
}

std::string countdownText(double milliseconds) {
    const auto& texts = StringTable::inst();
    // Rounded up, so that 90 seconds show as 2 minutes and the last second still as 1. A time
    // already past counts as 0.
    const auto minutes =
        std::int64_t(std::ceil(std::max(milliseconds, 0.0) / Constant::MILLISECOND_PER_MINUTE));
    const auto hours = minutes / 60, days = hours / 24;
    std::string time;
    const auto add = [&](std::int64_t count, std::string_view unit) {
        time = joinWords({time, std::to_string(count), texts.getStr(unit)});
    };
    // The totals are tested, not the remainders, so smaller units stay even at zero: 1440 minutes
    // give 1 day, 0 hours and 0 minutes.
    if (days > 0) add(days, StringTable::UI_DAY_TXT);
    if (hours > 0) add(hours % 24, StringTable::UI_HOUR_TXT);
    add(minutes % 60, StringTable::UI_MINUTE_TXT);
    return texts.getStr(StringTable::GAME_EVENT_TIME_TO_CLOSE, {{"[$time]", time}});
}

std::string startText(const std::string& beginTime) {
    // Cuts the seconds off: "2014-06-01 10:00:00" becomes "2014-06-01 10:00". A text without a
    // colon leaves the time empty.
    const auto lastColon = beginTime.rfind(':');
    const std::string time = lastColon == std::string::npos ? "" : beginTime.substr(0, lastColon);
    return StringTable::inst().getStr(StringTable::GAME_EVENT_TIME_TO_OPEN, {{"[$time]", time}});
}

}  // namespace

double GameEventData::readBeginTimeNumber() const {
    return Utility::stringToDateTime(beginTime);
}

double GameEventData::readEndTimeNumber() const {
    return Utility::stringToDateTime(endTime);
}

bool GameEventData::isOpen() const {
    return readBeginTimeNumber() <= deviceTime();
}

bool GameEventData::isLocalServerId() const {
    if (serverId.empty()) return false;
    // Takes an unsigned char because std::tolower is undefined for negative values other than EOF.
    const auto lowerCase = [](unsigned char letter) { return std::tolower(letter); };
    // Only the first entry is tried, in upper or lower case. Below, a zone must match a whole
    // entry, so zone 1 isn't found in "12".
    if (std::ranges::equal(serverId.front(), std::string_view("all"), {}, lowerCase)) return true;
    const int32_t zone = Properties::instance().getProperty(Constant::LAST_LOGIN_ZONE_ID).integer();
    return std::ranges::count(serverId, std::to_string(zone)) > 0;
}

ActivityInfoUiData GameEventData::readUiData() const {
    ActivityInfoUiData row;
    row.activityName = name;
    row.activityType = type;
    row.activityDis = description;
    row.activityIsOpen = isOpen();
    // An event to come shows its start, a begun one the time left. If its end is no date, the time
    // text stays as it was made.
    if (!row.activityIsOpen) {
        row.activityOpenTime = startText(beginTime);
    } else if (const double end = readEndTimeNumber(); !std::isnan(end)) {
        row.activityOpenTime = countdownText(end - deviceTime());
    }
    for (const auto& reward : clientReward) {
        if (reward) row.rewardAry.push_back(reward->readShareCardData());
    }
    return row;
}

std::vector<std::shared_ptr<const GameEventData>> GameEventManager::readOpenGameEventDatas() const {
    std::vector<std::shared_ptr<const GameEventData>> events;
    for (const auto& [id, event] : mapDesignData) {
        // A comparison with NaN is false, so an event whose end is no date stays in the list.
        if (!event || !event->isLocalServerId() || event->readEndTimeNumber() < deviceTime()) continue;
        events.push_back(event);
    }
    std::ranges::sort(events, [](const auto& one, const auto& other) {
        return one->index != other->index ? one->index < other->index : compareTexts(one->id, other->id) < 0;
    });
    // Must follow the sort, whose order it keeps within both groups: if index 1 is yet to begin
    // and 2 and 3 are running, the result is 2, 3, 1.
    std::ranges::stable_partition(events, &GameEventData::isOpen);
    return events;
}

int32_t GameEventManager::readOpeningGameEventDataAmount() const {
    return int32_t(std::ranges::count_if(readOpenGameEventDatas(), &GameEventData::isOpen));
}

}  // namespace talvek

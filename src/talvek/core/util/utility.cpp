/*
 * Gathers the helpers that the client shares: logging, the server's clock, dates, version lists
 * and small sums. They keep no state of their own; what must last, such as the `ServerClock`, lies
 * in the current world. `setServerTime` records how the device's clock stands to the server's,
 * `getServerTime` works from that record, and `checkDayTimePoint` builds on it in turn. Before the
 * first `setServerTime` the offset is not a number, and that passes through to the results.
 * Versions are read from a list in two steps, `resolveResList` and then `resolveLatestVersion`,
 * and compared by `isLocalVersionOld`.
 */
#include "talvek/core/util/utility.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <cstdio>
#include <limits>
#include <map>

#include "stage/errors.h"
#include "stage/files.h"
#include "stage/http.h"
#include "stage/log.h"
#include "stage/node.h"
#include "stage/random.h"
#include "stage/world.h"
#include "talvek/core/core_constant.h"

namespace talvek {
namespace {

constexpr double notANumber = std::numeric_limits<double>::quiet_NaN();

struct ServerClock {
    double offset = notANumber;  // how far the device is ahead of the server
    double lead = 0;             // how far it was ahead, at that moment, of a clock that nobody can set
};

stage::Clock& deviceClock() {
    return stage::World::current().get<stage::Clock>();
}

// Keeps empty parts: "a=" gives "a" and "", and an empty text gives one empty part.
std::vector<std::string> split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    for (std::size_t start = 0, end = 0; end != std::string_view::npos; start = end + 1) {
        end = text.find(separator, start);
        parts.emplace_back(text.substr(start, end - start));
    }
    return parts;
}

// Reads the digits at the start, so "12b" gives 12; a text without any, or with too large a
// number, gives 0.
int toNumber(const std::string& text) {
    int number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number;
}

}  // namespace

void Utility::debugStatic(std::string_view className, std::string_view message) {
    if (!CoreConstant::run().DEVELOPMENT_MODE) return;
    stage::log(stage::LogLevel::debug, std::string(className) + ": " + std::string(message));
}

void Utility::warnStatic(std::string_view className, std::string_view message) {
    stage::log(stage::LogLevel::warning, std::string(className) + ": " + std::string(message));
}

void Utility::report(std::string_view className, std::string_view message) {
    stage::World::current().get<stage::Errors>().report(std::string(className) + ": " + std::string(message));
    // In development mode this returns, so the code behind a call of `error` must be able to go on
    // after the failure.
    if (!CoreConstant::run().DEVELOPMENT_MODE) throw stage::Reported();
}

void Utility::setServerTime(double time) {
    const double device = deviceClock().wallTime();
    stage::World::current().get<ServerClock>() = {device - time, device - deviceClock().milliseconds()};
}

// Say that at login the device shows 5000, the server 2000 and the steady clock 1000: `offset` is
// 3000 and `lead` 4000. Ten seconds later, with the device set an hour ahead, `jump` is 3600000
// and the result 12000, as if nobody had touched the clock.
double Utility::getServerTime() {
    const auto& [offset, lead] = stage::World::current().get<ServerClock>();
    const double device = deviceClock().wallTime();
    const double jump = device - deviceClock().milliseconds() - lead;  // when the player has set the clock
    // Up to a second of difference is let pass as drift between the two clocks; only more counts
    // as a changed clock.
    return device - offset - (std::abs(jump) > 1000 ? jump : 0);
}

// Finds the latest moment at or before now with that time of day and asks whether it lies after
// `lastTime`. For 5:00, asked at 3:00 on the 10th, that is 5:00 on the 9th, so a `lastTime` of
// 4:00 on the 9th gives true.
bool Utility::checkDayTimePoint(double lastTime, int hour, int minute, int second) {
    const double now = getServerTime();
    if (std::isnan(now)) return false;
    // The server's day: the device's own date may be wrong.
    stage::CalendarTime moment = deviceClock().calendar(now);
    moment.hour = hour;
    moment.minute = minute;
    moment.second = second;
    moment.millisecond = 0;
    // On the first of a month this makes the day 0, which the clock has to take as the last day of
    // the month before.
    if (deviceClock().wallTime(moment) > now) --moment.day;
    const double time = deviceClock().wallTime(moment);
    return lastTime < time && time < now;
}

double Utility::stringToDateTime(const std::string& dateString) {
    stage::CalendarTime date;
    char separators[2] = {};
    const int parts =
        std::sscanf(dateString.c_str(), "%4d%c%2d%c%2d %2d:%2d:%2d", &date.year, &separators[0], &date.month,
                    &separators[1], &date.day, &date.hour, &date.minute, &date.second);
    const auto separates = [](char character) { return character == '-' || character == '/'; };
    // Five parts are a whole date, so the time may be missing. Comparisons with not a number are
    // false, so a `TimeWindow` made from a bad date contains no moment.
    if (parts < 5 || !separates(separators[0]) || !separates(separators[1])) return notANumber;
    if (date.month < 1 || date.month > 12 || date.day < 1 || date.day > 31) return notANumber;
    return deviceClock().wallTime(date);
}

// Unused in this edition.
std::optional<std::filesystem::path> Utility::loadFile(const std::string& fileName) {
    return stage::Files().locate(fileName);
}

std::vector<std::string> Utility::resolveResList(std::string_view file) {
    std::vector<std::string> lines;
    while (!file.empty()) {
        const std::size_t end = std::min(file.find_first_of("\r\n"), file.size());
        // The "\n" of a "\r\n" is met as an empty line of its own and dropped here. A '#' makes a
        // comment only as the first character.
        if (end > 0 && file.front() != '#') lines.emplace_back(file.substr(0, end));
        // The last line may lack a line break; then there is nothing to skip beyond its end.
        file.remove_prefix(std::min(end + 1, file.size()));
    }
    return lines;
}

// A line such as "android=1.1" is for one channel, and a line without '=' is the general version;
// of several for the same, the last counts. With "1.0" and "android=1.1", "android" gets 1.1 and
// other channels 1.0. Without a fitting line there is no version.
std::optional<std::string> Utility::resolveLatestVersion(const std::vector<std::string>& list,
                                                         const std::string& platform) {
    std::map<std::string, std::string> versions;
    std::optional<std::string> general;
    for (const std::string& line : list) {
        const auto parts = split(line, '=');
        if (parts.size() > 1) {
            versions[parts[0]] = parts[1];
        } else {
            general = line;
        }
    }
    const auto own = versions.find(platform);
    return !platform.empty() && own != versions.end() ? own->second : general;
}

bool Utility::isLocalVersionOld(const std::optional<std::string>& local,
                                const std::optional<std::string>& server, char separator) {
    if (!local || !server) return false;
    auto localParts = split(*local, separator);
    auto serverParts = split(*server, separator);
    const std::size_t count = std::max(localParts.size(), serverParts.size());
    // Fills up the shorter version with empty parts, which count as 0, so "1.2" and "1.2.0" are
    // equal.
    localParts.resize(count);
    serverParts.resize(count);
    // The first part that differs decides, as a number and not as text: "1.9" is older than
    // "1.10".
    const auto [ours, theirs] = std::mismatch(
        localParts.begin(), localParts.end(), serverParts.begin(),
        [](const std::string& one, const std::string& other) { return toNumber(one) == toNumber(other); });
    return ours != localParts.end() && toNumber(*ours) < toNumber(*theirs);
}

// The url must not have a query yet, since "?" is added here. A random number makes a new address
// for each call; the version id lets caches keep an answer until the version changes.
std::string Utility::createURLRequestNoCache(const std::string& url, Freshness freshness) {
    const bool isRandom = freshness == Freshness::always;
    const std::string address =
        url + "?" +
        (isRandom ? std::to_string(stage::World::current().get<stage::Random>().real())
                  : stage::nameInAddress(CoreConstant::run().VERSION_ID));
    debugStatic("Utility", address);
    return address;
}

double Utility::calculateScaleFactor(double width, double height, double designWidth, double designHeight) {
    // The smaller ratio wins, so that nothing is cut off: 1280 by 1440 gives 2 and 1.5 for the
    // default design, and so 1.5.
    return std::min(width / designWidth, height / designHeight);
}

int Utility::randomInt(int min, int max) {
    return static_cast<int>(stage::World::current().get<stage::Random>().integer(min, max));
}

// Counts by the first byte of each UTF-8 character: 1 for ASCII, 2 for any other, however many
// bytes follow. Two Chinese characters and "ab" make 6.
int Utility::getStringLength(std::string_view text) {
    int length = 0;
    for (const char character : text) {
        const auto byte = static_cast<unsigned char>(character);
        if (byte < 0x80) length += 1;
        if (byte >= 0xC0) length += 2;  // begins a character; the bytes below go on with it
    }
    return length;
}

std::string Utility::trim(std::string_view text) {
    constexpr std::string_view white = " \t\r\n\f\v";
    const std::size_t start = text.find_first_not_of(white);
    if (start == std::string_view::npos) return {};
    // `start` has found a character that isn't white, so the search from the end finds one, too.
    return std::string(text.substr(start, text.find_last_not_of(white) - start + 1));
}

bool Utility::isAndroid() {
    return stage::World::current().settings.profile == stage::WorldSettings::Profile::android;
}

// Each line has the depth, three dashes per level and the name, as in "1---name" for a direct
// child. A null node gets a line as well and ends its branch.
std::string Utility::printAllChildren(const stage::Node* node, int depth) {
    std::string text = std::to_string(depth);
    for (int level = 0; level < depth; ++level) text += "---";
    text += (node ? node->name() : "!!! NULL !!!") + "\r\n";
    if (!node) return text;
    for (const auto& child : node->children()) text += printAllChildren(child.get(), depth + 1);
    return text;
}

}  // namespace talvek

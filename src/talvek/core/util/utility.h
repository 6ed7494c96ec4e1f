#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "stage/class_name.h"
#include "stage/clock.h"

namespace stage {
class Node;
}

namespace talvek {

// What the whole client shares: the development log, the server's clock, versions, and small sums.
class Utility {
  public:
    // What may well happen: a refusal, a late answer, a lost link. Development mode only. Never pass secrets.
    template <class Object>
    static void debug(const Object& instance, std::string_view message) {
        debugStatic(stage::className(typeid(instance)), message);
    }
    static void debugStatic(std::string_view className, std::string_view message);

    // What no healthy server, player or link causes: a message that can't be read, a data file that lacks
    // what another names, missing art. Always in the log, and a complaint in played tests. Never pass
    // secrets.
    template <class Object>
    static void warn(const Object& instance, std::string_view message) {
        warnStatic(stage::className(typeid(instance)), message);
    }
    static void warnStatic(std::string_view className, std::string_view message);

    // Reports a failure; then, except in development mode, ends the handler that met it.
    template <class Object>
    static void error(const Object& instance, std::string_view message) {
        report(stage::className(typeid(instance)), message);
    }

    // The server's time, which runs on with the device's clock. Not a number until the first login.
    static void setServerTime(double time);
    static double getServerTime();

    // Whether that time of day has come since `lastTime`: what a player may do once a day is free again.
    static bool checkDayTimePoint(double lastTime, int hour, int minute = 0, int second = 0);
    // "2014-06-01 10:00:00" in the device's time zone; not a number for what is no date.
    static double stringToDateTime(const std::string& dateString);

    // Downloaded files stand in for installed ones.
    static std::optional<std::filesystem::path> loadFile(const std::string& fileName);
    // The lines of a list file without comments and empty lines.
    static std::vector<std::string> resolveResList(std::string_view file);
    // The version for a channel, or the general one when the channel has none.
    static std::optional<std::string> resolveLatestVersion(const std::vector<std::string>& list,
                                                           const std::string& platform = {});
    // A missing version is not old.
    static bool isLocalVersionOld(const std::optional<std::string>& local,
                                  const std::optional<std::string>& server, char separator = '.');

    enum class Freshness { ofThisVersion, always };
    // An address that no cache on the way answers in the server's place.
    static std::string createURLRequestNoCache(const std::string& url,
                                               Freshness freshness = Freshness::ofThisVersion);

    // What makes the design area fit into that size.
    static double calculateScaleFactor(double width, double height, double designWidth = 640,
                                       double designHeight = 960);
    static int randomInt(int min, int max);  // both included
    // The length in bytes of GB2312, as names are measured: Chinese characters count 2.
    static int getStringLength(std::string_view text);
    static std::string trim(std::string_view text);
    static bool isAndroid();

    // The branch below a node, a line each.
    static std::string printAllChildren(const stage::Node* node, int depth = 0);

  private:
    static void report(std::string_view className, std::string_view message);
};

}  // namespace talvek

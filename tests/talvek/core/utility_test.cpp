/*
 * Tests the general helpers for lists, versions, time and small sums. The fixture fixes the time
 * zone and moves the clock by hand, so the results that depend on time don't vary with the machine
 * or the hour.
 */
#include "talvek/core/util/utility.h"

#include <cmath>

#include "stage/world.h"

namespace talvek {
namespace {

using testing::ElementsAre;

struct UtilityTest : testing::Test {
    stage::World world;
    stage::Clock& clock = world.get<stage::Clock>();
    UtilityTest() {
        clock.step(0);
        clock.setTimeZone("Asia/Shanghai");
    }
    double time(const std::string& date) { return Utility::stringToDateTime(date); }
};

TEST_F(UtilityTest, ReadsListsAndVersions) {
    // Empty lines and lines that begin with # are left out. Both kinds of line end are understood,
    // and a leading space is kept.
    EXPECT_THAT(Utility::resolveResList("a\r\n#b\r\n\r\n c\n#"), ElementsAre("a", " c"));
    const std::vector<std::string> versions{"1.0.1", "1.0.2", "googleplay_en=1.1.0=x"};
    // An entry with a name in front counts for that name alone; a name without an entry gets the
    // latest plain version.
    EXPECT_EQ(Utility::resolveLatestVersion(versions, "googleplay_en"), "1.1.0");
    EXPECT_EQ(Utility::resolveLatestVersion(versions, "other"), "1.0.2");
    EXPECT_EQ(Utility::resolveLatestVersion(versions), "1.0.2");
    EXPECT_EQ(Utility::resolveLatestVersion({}), std::nullopt);
}

TEST_F(UtilityTest, ComparesVersionsByTheirNumbers) {
    // Parts are compared as numbers, so 1.9 is older than 1.10, and a missing part counts as 0.
    // Without one of the two versions the local one isn't called old.
    const struct {
        std::optional<std::string> local, server;
        bool isOld;
    } cases[] = {
        {"1.2", "1.2.0", false},    {"1.2", "1.2.1", true}, {"1.3", "1.2.9", false},
        {"1.9", "1.10", true},      {"x.1", "0.1", false},  {std::nullopt, "1", false},
        {"1", std::nullopt, false},
    };
    for (const auto& [local, server, isOld] : cases) {
        EXPECT_EQ(Utility::isLocalVersionOld(local, server), isOld)
            << local.value_or("-") << server.value_or("-");
    }
}

TEST_F(UtilityTest, KeepsTheServersTime) {
    EXPECT_TRUE(std::isnan(Utility::getServerTime()));
    Utility::setServerTime(5000);
    clock.step(1000);
    EXPECT_EQ(Utility::getServerTime(), 6000);
    // The server's time goes on from the time that has elapsed since it was set, so moving the
    // wall clock back an hour doesn't change it.
    clock.setWallTime(clock.wallTime() - 3'600'000);  // the player sets the device's clock
    EXPECT_NEAR(Utility::getServerTime(), 6000, 0.01);
}

TEST_F(UtilityTest, KnowsWhetherADailyMomentHasPassedSince) {
    // Read in the fixture's zone, eight hours ahead of UTC, so this is 02:00 UTC.
    EXPECT_EQ(time("2014-06-01 10:00:00"), 1401588000000);
    EXPECT_EQ(time("2014/6/1"), 1401552000000);
    EXPECT_TRUE(std::isnan(time("soon")));
    EXPECT_TRUE(std::isnan(time("2014-13-01")));
    EXPECT_FALSE(Utility::checkDayTimePoint(0, 5)) << "before the first login";
    // The daily moment is five o'clock. At 04:00 on 2 June the latest one was 05:00 on 1 June: a
    // login at 04:59:59 lies before it, one at 05:00:01 after it. At 05:00:00 sharp the new moment
    // doesn't count yet.
    const struct {
        std::string now, last;
        bool hasPassed;
    } cases[] = {
        {"2014-06-02 04:00:00", "2014-06-01 04:59:59", true},
        {"2014-06-02 04:00:00", "2014-06-01 05:00:01", false},
        {"2014-06-02 05:00:01", "2014-06-02 04:00:00", true},
        {"2014-06-02 05:00:00", "2014-06-02 04:00:00", false},
        {"2014-06-01 04:00:00", "2014-05-31 04:00:00", true},
    };
    for (const auto& [now, last, hasPassed] : cases) {
        clock.setWallTime(time(now));
        Utility::setServerTime(time(now));
        EXPECT_EQ(Utility::checkDayTimePoint(time(last), 5), hasPassed) << now << " after " << last;
    }
}

TEST_F(UtilityTest, DoesSmallSums) {
    // Both results are the smaller of width / 640 and height / 960: here 1.125 against 1.33, below
    // 1.2 against 1.07.
    EXPECT_DOUBLE_EQ(Utility::calculateScaleFactor(720, 1280), 1.125);
    EXPECT_DOUBLE_EQ(Utility::calculateScaleFactor(768, 1024), 1024 / 960.0);
    EXPECT_EQ(Utility::randomInt(3, 3), 3);
    EXPECT_EQ(Utility::getStringLength("abc"), 3);
    // The two Chinese characters count double and the final "a" once: 2 + 2 + 1.
    EXPECT_EQ(Utility::getStringLength("\u5173\u7fbda"), 5);
    EXPECT_EQ(Utility::trim(" \ta b\r\n"), "a b");
    EXPECT_EQ(Utility::trim("  "), "");
}

}  // namespace
}  // namespace talvek

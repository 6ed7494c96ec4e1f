/*
 * Checks the purchase records of the player and the choice of the open activity against a clock
 * that stands still. Purchases go in as server answers, in which a month card carries the time of
 * its purchase and a gold pack carries zero. Activities are loaded from JSON written in the test,
 * so each case states its own dates and zones.
 */
#include "talvek/msg/inpour.h"

#include <gmock/gmock.h>

#include "talvek/inpour/inpour_data.h"
#include "tests/support/small_game.h"

namespace talvek {
namespace {

struct InpourTest : testing::Test, tests::SmallGame {
    double at(int month, int day, int hour) {
        return world.get<stage::Clock>().wallTime({.year = 2024, .month = month, .day = day, .hour = hour});
    }
};

// It is noon of 15 May.
TEST_F(InpourTest, AMonthCardLastsThirtyMidnights) {
    // What counts is midnights, not full days. A card bought at 23:00 on 14 May is 1 day old after
    // thirteen hours. One from 13:00 on 15 April has reached 30 and is overdue, although its
    // thirtieth full day ends an hour from now. Zero means that no card was bought and gives -1.
    const struct {
        double bought;
        int32_t daysPassed;
        bool isOverdue;
    } cases[] = {
        {0, -1, true},
        {at(5, 15, 1), 0, false},
        {at(5, 14, 23), 1, false},
        {at(4, 16, 13), 29, false},
        {at(4, 15, 13), 30, true},
        {at(5, 18, 13), -3, true},  // by another clock
    };
    for (const auto& expected : cases) {
        user.inpourData.lastMonthlyInpourTime = expected.bought;
        EXPECT_EQ(user.inpourData.monthCardPassday(), expected.daysPassed) << expected.bought;
        EXPECT_EQ(user.inpourData.monthCardOverdue(), expected.isOverdue) << expected.bought;
    }
}

TEST_F(InpourTest, TheTotalOfAllPurchasesStopsAtTheLargestNumber) {
    SInpourResponse credit;
    credit.cash = INT32_MAX;
    // Buys two gold packs and two month cards at the largest price, so both the sum of one kind
    // and the sum of the two kinds would overflow if they weren't capped.
    for (const double monthCardTime : {0, 0, 1, 1}) {
        credit.monthlyInpourTime = monthCardTime;
        user.inpourData.addInpourCash(credit);
    }
    EXPECT_EQ(user.inpourData.addTotalInpourCash(), INT32_MAX);
}

TEST_F(InpourTest, OnlyGoldPacksEndTheFirstPurchase) {
    EXPECT_FALSE(user.inpourData.firstInpour());  // not known yet
    const auto info = player();
    // An empty record means that nothing has been bought, unlike no record at all, for which the
    // first answer was false.
    info->inpourData = std::make_shared<SInpourInfo>();
    logIn(*info);
    SInpourResponse credit;
    credit.cash = 300;
    credit.extra = 50;
    credit.monthlyInpourTime = at(5, 15, 11);
    user.inpourData.addInpourCash(credit);
    EXPECT_TRUE(user.inpourData.firstInpour());
    credit.monthlyInpourTime = 0;
    user.inpourData.addInpourCash(credit);
    EXPECT_FALSE(user.inpourData.firstInpour());
    // The two payments of 300 count, the month card's included; the extra 50 is a gift and stays
    // out.
    EXPECT_EQ(user.inpourData.addTotalInpourCash(), 600);
}

TEST_F(InpourTest, OfSeveralOpenActivitiesTheEarliestCounts) {
    // Durations are in minutes. At noon, a is open until 13:00 and b until 12:01, and b began
    // earlier. The end itself is excluded, so c with its 180 minutes from 9:00 is over. d belongs
    // to zone 3, and the date of e can't be read.
    tests::loadDesignData(R"json([ { "class": "talvek.inpour.InpourManager", "inpourActivity": {
        "a": { "id": "a", "startDate": "2024-05-15", "startTime": "11:00", "duration": 120 },
        "b": { "id": "b", "startDate": "2024-05-15", "startTime": "10:00", "duration": 121 },
        "c": { "id": "c", "startDate": "2024-05-15", "startTime": "9:00", "duration": 180 },
        "d": { "id": "d", "startDate": "2024-05-15", "startTime": "8:00", "duration": 999,
               "allZone": false, "zoneList": [3] },
        "e": { "id": "e", "startDate": "soon", "duration": 999 } } } ])json");
    EXPECT_EQ(InpourManager::instance().getOpenedInpourActivity()->id, "b");  // c closes at this moment
    EXPECT_FALSE(InpourManager::instance().getOpenedConsumeActivity());
}

TEST_F(InpourTest, AnActivityForSomeZonesIsOpenOnlyInThose) {
    const struct {
        std::string zones;
        bool isOpen;  // in zone 0
    } cases[] = {{R"(, "zoneList": [3, 0])", true},
                 {R"(, "zoneList": [3])", false},
                 {R"(, "zoneList": [])", false},
                 {"", false},
                 {R"(, "zoneList": null)", true}};
    // With allZone off, a missing or empty list closes the activity everywhere, but an explicit
    // null opens it.
    for (const auto& [zones, isOpen] : cases) {
        const std::string json = R"([ { "class": "talvek.inpour.InpourManager", "inpourActivity": { "a": {
            "startDate": "2024-05-15", "startTime": "8:00", "duration": 999, "allZone": false)" +
                                 zones + "} } } ]";
        tests::loadDesignData(json.c_str());
        EXPECT_EQ(InpourManager::instance().getOpenedInpourActivity() != nullptr, isOpen) << zones;
    }
}

}  // namespace
}  // namespace talvek

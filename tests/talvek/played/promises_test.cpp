#include "tests/support/promises.h"

#include <gmock/gmock.h>

#include "tests/support/game_test.h"

namespace talvek {
namespace {

struct PromisesTest : tests::GameTest {};

// The practice player has one of everything; the master goes beyond the stars.
TEST_F(PromisesTest, WhatAPageSaysIsWhatThenHappens) {
    player().level = 42;
    player().pvpPoint = 1500;
    player().heroMaterials["pill_purple"] = 5;
    addHero("wei01_04");
    start();
    auto kept = tests::keepPromises(driver());
    logInAs("master");
    kept.merge(tests::keepPromises(driver()));
    EXPECT_EQ(kept.size(), 33U) << testing::PrintToString(kept);
}

}  // namespace
}  // namespace talvek

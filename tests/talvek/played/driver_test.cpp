/*
 * Tries out the step language of stage::Driver on a real SingleSelectListPanel in a small UiWorld.
 * The fixture fills the list with twenty towns and plays scripts of steps against it. Two results
 * are compared: the answer text from the driver, which is empty when no step failed, and the town
 * numbers that the panel's confirm callback gathers in picked.
 */
#include <sstream>

#include "stage/text_field.h"
#include "talvek/ui/share/single_select_list_panel.h"
#include "tests/support/ui_world.h"

namespace talvek {
namespace {

struct Town : Record {
    explicit Town(int number) : number(number) {}
    int number;
};

struct TownRow : ListItemOf<Town> {
    TownRow() : ListItemOf("ExampleRow") { setName("Row"); }
    void initData(Town& town) override {
        child<stage::TextField>("txtName").setText("Town no. " + std::to_string(town.number));
    }
};

struct DriverTest : testing::Test, stage::Listener {
    DriverTest() {
        const auto towns = std::make_shared<std::vector<std::shared_ptr<Town>>>();
        // Counts down, so that the place of a row differs from its number: Row#1 is town 20 and
        // Row#2 is town 19.
        for (int number = 20; number > 0; --number) towns->push_back(std::make_shared<Town>(number));
        const auto list = ui.add<SingleSelectListPanel>("SingleSelectListPanel");
        list->setName("List");
        list->registerConfirmCallback({this, &DriverTest::pick});
        list->initData({.data = towns, .dispClazz = &rowsOf<TownRow>});
        list->show();
        ui.driver.step(1000);
    }
    // The cast holds because the constructor fills the list with nothing but Town records.
    void pick(const std::shared_ptr<Record>& town) { picked.push_back(static_cast<Town&>(*town).number); }
    std::string play(const std::string& steps) {
        std::istringstream lines(steps);
        std::ostringstream answers;
        ui.driver.play(lines, answers, stage::Driver::OnFailure::stop);
        return answers.str();
    }

    tests::UiWorld ui;
    std::vector<int> picked;
};

TEST_F(DriverTest, FindsRowsByPlaceAndByText) {
    // "Town no. 1" must find town 1, though rows such as "Town no. 19" stand before it and contain
    // the same words; Row:"no. 18" shows that part of a text is enough there.
    EXPECT_EQ(play(R"(tap List.Row#2
                      expect Row:"no. 18".txtName Town no. 18
                      tap Row:"no. 18"
                      scroll List "Town no. 1"
                      tap "Town no. 1"
                      scroll List Row:"Town no. 20"
                      tap Row#1)"),
              "");
    EXPECT_THAT(picked, testing::ElementsAre(19, 18, 1, 20));
}

TEST_F(DriverTest, FailsWhereAPlayerWould) {
    // The steps are played one by one, since a script stops at its first failure. The first row
    // holds town 20, so expecting "no. 19" there must fail.
    for (const char* step :
         {"tap Row#30", "tap \"Town no. 2\"#9", "tap Row:\"no. 3\"", "absent Row", "gone Row 100",
          "wait \"Village\" 100", "expect Row#1 no. 19", "scroll List \"Village\"", "tap 5", "jump"}) {
        EXPECT_THAT(play(step), testing::StartsWith("failed")) << step;
    }
    // A tap that fails must not have reached the list either.
    EXPECT_THAT(picked, testing::IsEmpty());
}

}  // namespace
}  // namespace talvek

#include "talvek/core/data/record_json.h"

#include <limits>

namespace talvek {
namespace {

struct Prize : Record {
    int32_t amount = 1;
    TALVEK_RECORD(Prize, Record, "test.Prize", amount)
};

const RecordRegistration prize{&Prize::classDescription};

struct Chest : Record {
    std::string id;
    double weight = 0;
    bool locked = true;
    std::optional<std::string> label = "old";
    std::vector<std::shared_ptr<Prize>> prizes;
    std::vector<bool> nails;
    std::map<std::string, std::vector<int32_t>> marks;
    Value content;
    TALVEK_RECORD(Chest, Record, "test.Chest", id, weight, locked, label, prizes, nails, marks, content)
};

TEST(RecordJson, KeepsEverythingAndLeavesOutDefaults) {
    Chest chest;
    chest.id = "Truhe \"ü\"";
    chest.weight = 3e9;
    chest.label = std::nullopt;
    chest.prizes = {std::make_shared<Prize>(), nullptr};
    chest.nails = {true, false};
    chest.marks["5"] = {1, std::numeric_limits<int32_t>::min()};
    auto prize = std::make_shared<Prize>();
    prize->amount = 9;
    chest.content = Value::Map{{"prize", prize}, {"sum", 0.5}};

    const std::string json = writeJson(chest);
    EXPECT_THAT(json, testing::Not(testing::HasSubstr("locked")));
    Chest read;
    EXPECT_THAT(readJson(json, read), testing::IsEmpty());
    EXPECT_TRUE(sameContent(read, chest)) << json;
}

TEST(RecordJson, TellsWhatDoesNotFitAndReadsTheRest) {
    Chest chest;
    const auto problems = readJson(R"({
        // people may explain what they write
        "id": 5, "wieght": 2, "prizes": [{"amount": "much"}, {"class": "test.Chest"}], "weight": 4
    })",
                                   chest);
    EXPECT_THAT(problems,
                testing::ElementsAre("id: this value doesn't fit", "wieght: there is no such member",
                                     "prizes.0.amount: this value doesn't fit",
                                     "prizes.1: there is no such class here"));
    EXPECT_EQ(chest.weight, 4);

    EXPECT_THAT(readJson("{\"id\": ", chest), testing::SizeIs(1));
}

}  // namespace
}  // namespace talvek

/*
 * Checks that records survive the way from JSON and back, and that bad JSON is refused with the
 * place of the mistake. The first test reads a sword that uses many kinds of members, the second
 * expects a JsonError for each row of its table.
 */
#include "talvek/core/data/record_json.h"

#include <nlohmann/json.hpp>

#include "tests/talvek/core/sample_records.h"

namespace talvek {
namespace {

using Json = nlohmann::ordered_json;
using testing::HasSubstr;

TEST(RecordJson, LeavesOutWhatIsUsualAndComesBackTheSame) {
    const auto sword = recordFromJson<LongSword>(Json::parse(R"({
        "id": "s1", "strength": 2000000000, "marks": {"a": 1, "b": 0.5},
        "spares": [null, {"id": "s2"}, {"class": "LongSword", "twoHanded": true}],
        "name": "", "nicks": [true, false], "owners": [["a"], []], "songs": {"12": ["x"]},
        "secret": {"any": [1, {"class": "Sword", "strength": 3}]}, "runes": [1, 255], "forged": 1e12
    })"));
    EXPECT_EQ(sword->strength, 2'000'000'000);
    EXPECT_EQ(sword->spares[1]->id, "s2");
    // The JSON gives s2 neither class nor strength: it becomes a Sword, the kind that spares
    // holds, with the usual strength of 1.
    EXPECT_EQ(sword->spares[1]->strength, 1);
    EXPECT_EQ(sword->spares[2]->get("twoHanded"), true);
    EXPECT_EQ(sword->secret.map().at("any").list()[1].record<Sword>()->strength, 3);
    EXPECT_EQ(sword->forged.milliseconds, 1e12);
    // No type is named on the way back, so the written JSON itself has to tell that this is a
    // LongSword.
    EXPECT_TRUE(sameContent(*recordFromJson(toJson(*sword)), *sword));
}

TEST(RecordJson, NamesThePlaceOfAMistake) {
    // The error is a part of the message, with the path first. A null counts as an entry, so the
    // bad record is spares[1]. 3000000000 is whole but beyond 2147483647, the largest 32-bit
    // integer, and is refused like 1.5.
    const struct {
        std::string json;
        std::string error;
    } cases[] = {
        {R"({"strenght": 1})", "strenght: Sword has no such member"},
        {R"({"strength": "1"})", "strength: a value of another kind"},
        {R"({"strength": 1.5})", "strength: no whole number"},
        {R"({"strength": 3000000000})", "strength: no whole number"},
        {R"({"spares": [null, {"marks": {"a": "b"}}]})", "spares[1].marks"},
        {R"({"spares": [{"class": "Spoon"}]})", "spares[0]: no record class is called \"Spoon\""},
        {R"({"spares": [{"class": "Greeting"}]})", "spares[0]: no Sword"},
        {R"([])", "the top: no record"},
    };
    for (const auto& [json, expected] : cases) {
        try {
            recordFromJson<Sword>(Json::parse(json));
            // Reached only when nothing was thrown. An exception of another type is not caught
            // here and fails the test.
            ADD_FAILURE() << json << " was accepted";
        } catch (const JsonError& error) {
            EXPECT_THAT(error.what(), HasSubstr(expected)) << json;
        }
    }
}

}  // namespace
}  // namespace talvek

/*
 * Tests AmfWriter and AmfReader against bytes written out by hand in the AMF3 format. Payloads are
 * given as readable descriptions, hex pairs with quoted text between them, which bytes() turns
 * into data and hex() makes comparable. The first tests go both ways with what our writer
 * produces; the later ones feed the reader forms that other writers use, references between
 * objects, and payloads that have to be refused.
 */
#include <limits>

#include "talvek/core/data/amf_reader.h"
#include "talvek/core/data/amf_writer.h"
#include "tests/support/bytes.h"
#include "tests/talvek/core/sample_records.h"

namespace talvek {
namespace {

using testing::HasSubstr;

using tests::bytes;
using tests::hex;

Value read(const std::string& description) {
    const ByteArray payload = bytes(description);
    return AmfReader(payload).read();
}

// A record of another class comes back as null; throwing here makes the test fail instead of
// following a null pointer.
template <class R>
std::shared_ptr<R> readRecord(const std::string& description) {
    auto record = read(description).record<R>();
    if (!record) throw std::runtime_error("another class");
    return record;
}

TEST(Amf, WritesAndReadsTheBytesOfTheFormat) {
    // Copies of this value share one map, so in a list the second is written as a reference: the
    // list is object 0, the map object 1, and 1 * 2 gives the 02. Two separate empty maps are both
    // written out.
    const Value shared(Value::Map{});
    // Whole numbers carry seven bits in each of the first three bytes, with the top bit set while
    // more follow: 128 is 81 00. They have 29 bits with the sign, so 268435455 is the largest, and
    // one more is written as a double.
    const struct {
        Value value;
        std::string bytes;
    } cases[] = {
        {Value(), "01"},
        {false, "02"},
        {true, "03"},
        {0, "04 00"},
        {127, "04 7F"},
        {128, "04 81 00"},
        {16384, "04 81 80 00"},
        {2097152, "04 80 C0 80 00"},
        {268435455, "04 BF FF FF FF"},
        {-1, "04 FF FF FF FF"},
        {-268435456, "04 C0 80 80 00"},
        {268435456, "05 41 B0 00 00 00 00 00 00"},
        {1.5, "05 3F F8 00 00 00 00 00 00"},
        {"", "06 01"},
        {"h\xC3\xA9", "06 07 68 C3 A9"},
        {Date{1.5}, "08 01 3F F8 00 00 00 00 00 00"},
        {ByteArray{1, 2}, "0C 05 01 02"},
        {Value::List{"a", "a", Value()}, "09 07 01 06 03 61 06 00 01"},
        {Value::Map{{"a", 1}}, "0A 0B 01 03 61 04 01 01"},
        {Value::List{Value::Map{}, Value::Map{}}, "09 05 01 0A 0B 01 01 0A 01 01"},
        {Value::List{shared, shared}, "09 05 01 0A 0B 01 01 0A 02"},
    };
    for (const auto& [value, expected] : cases) {
        EXPECT_EQ(hex(AmfWriter::write(value)), expected);
        EXPECT_EQ(read(expected), value) << expected;
    }
}

TEST(Amf, WritesARecordUnderItsAliasWithItsMembersByName) {
    Sword sword;
    sword.strength = 2;
    sword.marks["x"] = 0;
    const auto spare = std::make_shared<Sword>();
    spare->id = "x";
    sword.spares = {spare, nullptr, spare};
    // 43 announces four listed members. An empty id is written as null. The spare is object 2,
    // after the sword and its list, so its second mention is 0A 04. In the marks, 0A 05 reuses the
    // second class, the next 0A is text 5, the "x" seen before, and its value is a double even
    // when it is 0.
    const std::string expected =
        "0A 43 0B 'Sword' 05 'id' 11 'strength' 0D 'spares' 0B 'marks' "
        "01 04 02 "
        "09 07 01 "
        "0A 01 06 03 'x' 04 01 09 01 01 0A 0B 01 01 "
        "01 "
        "0A 04 "
        "0A 05 0A 05 00 00 00 00 00 00 00 00 01";
    EXPECT_EQ(hex(AmfWriter::write(sword)), hex(bytes(expected)));

    const auto copy = readRecord<Sword>(expected);
    EXPECT_TRUE(sameContent(*copy, sword));
    // Compares pointers: the spare listed twice must come back as one object.
    EXPECT_EQ(copy->spares[0], copy->spares[2]);
}

TEST(Amf, CarriesEveryKindOfMember) {
    LongSword sword;
    sword.id = "s1";
    // Beyond the 29-bit range, so it travels as a double and has to return as a whole number.
    sword.strength = 2'000'000'000;
    sword.name = "";
    sword.nicks = {true, false, true};
    sword.owners = {{"a", ""}, {}};
    sword.songs = {{"12", {"a"}}, {"low", {}}};
    sword.secret = Value::List{1, "b", std::make_shared<Sword>()};
    sword.runes = {1, 2, 3};
    sword.forged = {1e12};
    const Value copy = AmfReader(AmfWriter::write(sword)).read();
    ASSERT_TRUE(copy.record<LongSword>());
    EXPECT_TRUE(sameContent(*copy.record(), sword));
}

// Values are fitted to the type of the member: infinity becomes the largest int32, while null and
// text become 0. A list read into a map gets its positions as keys, "0" and "1". An unknown class
// is read as a plain map, and a member the record doesn't have is read past and dropped.
TEST(Amf, ReadsWhatOtherWritersMakeOfTheSameMembers) {
    // Each line is one member of a LongSword in a form that our own writer doesn't use.
    const struct {
        std::string member;
        std::string bytes;
        Value value;
    } cases[] = {
        {"strength", "05 40 00 00 00 00 00 00 00", 2},
        {"strength", "05 7F F0 00 00 00 00 00 00", std::numeric_limits<int32_t>::max()},
        {"strength", "01", 0},
        {"strength", "06 03 'x'", 0},
        {"id", "01", ""},
        {"marks", "09 05 03 'a' 04 01 01 04 02 04 03", Value::Map{{"0", 2}, {"1", 3}, {"a", 1}}},
        {"marks", "11 05 00 04 07 04 01 06 03 'b' 04 02", Value::Map{{"7", 1}, {"b", 2}}},
        {"marks", "0A 13 01 03 'a' 04 01", Value::Map{{"a", 1}}},
        {"owners", "09 01 03 '1' 09 03 01 06 03 'a' 01", Value::List{Value::List{}, Value::List{"a"}}},
        {"owners", "10 03 00 01 09 03 01 06 03 'a'", Value::List(1, Value::List{"a"})},
        {"secret", "0D 05 00 FF FF FF FF 00 00 00 02", Value::List{-1, 2}},
        {"secret", "0E 03 00 FF FF FF FF", Value::List{4294967295.0}},
        {"secret", "0F 03 01 3F F8 00 00 00 00 00 00", Value::List{1.5}},
        {"secret", "0B 07 '<a>'", "<a>"},
        {"secret", "0A 13 0F 'Unknown' 03 'a' 04 01", Value::Map{{"a", 1}}},
        {"colour", "09 03 01 0A 0B 01 01", Value()},
    };
    for (const auto& [member, content, value] : cases) {
        // The length of the name doubled plus one marks a text written out in place: "strength"
        // has 8 letters, which gives 11 in hex. One byte is enough for names shorter than 64.
        const std::string name =
            hex({static_cast<std::uint8_t>(member.size() * 2 + 1)}) + " '" + member + "' ";
        // Once as a listed member, once as an added one; what follows must still be understood.
        const std::string last = "13 'twoHanded' ";
        // 23 stands for two listed members, whose values follow the names; 0B for none listed and
        // the rest added as pairs of name and value, ended by 01.
        const auto listed = readRecord<LongSword>("0A 23 13 'LongSword' " + name + last + content + " 03");
        const auto added = readRecord<LongSword>("0A 0B 13 'LongSword' " + name + content + last + "03 01");
        EXPECT_EQ(listed->get(member), value) << member << ": " << content;
        EXPECT_EQ(added->get(member), value) << member << ": " << content;
        EXPECT_TRUE(listed->twoHanded && added->twoHanded) << member << ": " << content;
    }
}

TEST(Amf, AListMayBeReferredToFromMembersOfOtherTypes) {
    // The sword is object 0, the outer list 1 and the inner list 2. So 09 02 makes `secret` the
    // whole outer list, and 09 04 is the inner one wherever it appears.
    const auto sword = readRecord<LongSword>(
        "0A 43 13 'LongSword' 0D 'owners' 0D 'secret' 0B 'songs' 0B 'nicks' "
        "09 05 01 09 03 01 06 03 'a' 09 04 "  // the inner list twice
        "09 02 "
        "09 01 03 'k' 09 04 01 "
        "09 04");
    const Value inner = Value::List{"a"};
    EXPECT_EQ(sword->get("owners"), Value(Value::List{inner, inner}));
    EXPECT_EQ(sword->secret, Value(Value::List{inner, inner}));
    EXPECT_EQ(sword->get("songs"), Value(Value::Map{{"k", inner}}));
    // The same inner list read as flags: the text "a" counts as false.
    EXPECT_EQ(sword->nicks, std::vector<bool>{false});
}

TEST(Amf, RefusesWhatIsWrong) {
    std::string deep;
    for (int level = 0; level < 200; ++level) deep += "09 03 01 ";
    // Every list holds the one before it.
    std::string chained = "09 83 11 01 09 01 01 ";
    // Nothing here is nested in the bytes. The depth comes from references alone, so a reader that
    // counted only open brackets would miss it. The header 83 11 is 401, a list of 200 entries.
    for (int level = 1; level < 200; ++level) {
        // The outer list is object 0 and the first inner one object 1, so the list made before
        // this one has the number `level`. From level 64 on the reference takes two bytes: 128
        // becomes 81 00.
        const int reference = level * 2;
        const std::string number = reference < 128 ? hex({static_cast<std::uint8_t>(reference)})
                                                   : hex({static_cast<std::uint8_t>(0x80 | reference >> 7),
                                                          static_cast<std::uint8_t>(reference & 127)});
        chained += "09 03 01 09 " + number + " ";
    }
    const struct {
        std::string bytes;
        std::string reason;
    } cases[] = {
        {"", "ends too early"},
        {"12", "no value begins with 18"},
        {"06 07 'ab'", "ends too early"},
        {"06 02", "refers to no text"},
        {"09 04", "refers to nothing"},
        {"0A 05", "refers to no class"},
        {"09 FF FF FF FF 01", "more entries than bytes"},
        {"0A FF FF FF F3 01", "more entries than bytes"},
        {"0A 07 03 'a' 01", "a format of its own"},
        {deep + "01", "nested too deeply"},
        {chained, "nested too deeply"},
    };
    for (const auto& [payload, reason] : cases) {
        try {
            read(payload);
            ADD_FAILURE() << payload.substr(0, 50) << " was accepted";
        } catch (const AmfError& error) {
            // Only an AmfError is caught; an exception of another type fails the test.
            EXPECT_THAT(error.what(), HasSubstr(reason)) << payload.substr(0, 50);
        }
    }
}

TEST(Amf, APayloadGetsNoMoreMemoryThanItDeserves) {
    // One long text, then a list that repeats it.
    std::string repeated = "09 C0 01 01 06 C0 01 '" + std::string(4096, 'x') + "'";
    // Each repetition costs two bytes but stands for 4096 letters. Some 12 kilobytes of payload
    // would grow to 16 megabytes if every mention were copied.
    for (int index = 1; index < 4096; ++index) repeated += " 06 00";
    EXPECT_THROW(read(repeated), AmfError);
}

TEST(Amf, AnArrayThatIsKeyedByIdsIsAMap) {
    EXPECT_EQ(read("09 01 0D '100001' 04 07 01"), Value(Value::Map{{"100001", 7}}));
    // This key is the largest 64-bit number, where a size computed as key plus one would wrap to
    // 0.
    EXPECT_EQ(read("09 01 29 '18446744073709551615' 04 07 01").map().size(), 1);
    // A small key is taken as a position, and the place before it is filled with null.
    EXPECT_EQ(read("09 01 03 '1' 04 07 01"), Value(Value::List{nullptr, 7}));
}

TEST(Amf, AReferenceToAnEnclosingObjectCostsOnlyItself) {
    const auto sword =
        readRecord<Sword>("0A 33 0B 'Sword' 0B 'owner' 0D 'spares' 11 'strength' 0A 00 09 03 01 0A 00 04 05");
    EXPECT_THAT(sword->spares, testing::ElementsAre(nullptr));
    EXPECT_EQ(sword->strength, 5);
}

}  // namespace
}  // namespace talvek

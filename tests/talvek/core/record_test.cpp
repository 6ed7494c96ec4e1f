/*
 * Checks records that are reached by name: a class by its alias, members through set and get, and
 * the number that a message carries.
 */
#include "tests/talvek/core/sample_records.h"

namespace talvek {
namespace {

TEST(Record, IsCreatedByItsAliasAndReachedByTheNamesOfItsMembers) {
    const RecordClass* found = RecordClass::find("LongSword");
    ASSERT_TRUE(found);
    const auto sword = std::dynamic_pointer_cast<LongSword>(found->create());
    ASSERT_TRUE(sword);

    EXPECT_TRUE(sword->set("strength", 7.0));
    // False because of the greeting, and yet the list is taken over, with null in the greeting's
    // place. A false does not mean that nothing has changed.
    EXPECT_FALSE(sword->set("spares", Value::List{Value(), sword, std::make_shared<Greeting>()}));
    EXPECT_TRUE(sword->set("nicks", Value::List{true, false}));
    EXPECT_FALSE(sword->set("twoHanded", "yes"));
    EXPECT_FALSE(sword->set("colour", 1));

    EXPECT_EQ(sword->strength, 7);
    ASSERT_EQ(sword->spares.size(), 3);
    EXPECT_EQ(sword->spares[1], sword);
    EXPECT_EQ(sword->spares[2], nullptr) << "a greeting is no sword";
    EXPECT_EQ(sword->get("nicks"), Value(Value::List{true, false}));
    EXPECT_TRUE(sword->get("name").isNull());
    // The sword holds a shared pointer to itself here and would never be freed otherwise.
    sword->spares.clear();
}

TEST(Record, OfAMessageCarriesItsNumberAsId) {
    const Greeting greeting;
    EXPECT_EQ(greeting.get("id").text(), "1999001");
    EXPECT_EQ(greeting.get("msgNum").integer(), 1999001);
    EXPECT_EQ(greeting.toString(), "[1999001] talvek.Greeting");
}

}  // namespace
}  // namespace talvek

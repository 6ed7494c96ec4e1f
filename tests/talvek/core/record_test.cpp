#include "talvek/core/record.h"

#include "talvek/core/net/net_message.h"

namespace talvek {
namespace {

struct Sword : Record {
    std::string id;
    int32_t strength = 1;
    std::vector<std::shared_ptr<Sword>> spares;
    std::map<std::string, double> marks;
    TALVEK_RECORD(Sword, Record, "test.Sword", nullable(id), strength, spares, marks)
};

struct LongSword : Sword {
    bool twoHanded = false;
    std::optional<std::string> name;
    std::vector<bool> nicks;
    TALVEK_RECORD(LongSword, Sword, "test.LongSword", twoHanded, name, nicks)
};

struct Greeting : NetMessage {
    Greeting() : NetMessage(1999001) {}
    TALVEK_RECORD(Greeting, NetMessage, "1999001")
};

const RecordRegistration registrations[] = {RecordRegistration(&Sword::classDescription),
                                            RecordRegistration(&LongSword::classDescription),
                                            RecordRegistration(&Greeting::classDescription)};

TEST(Record, IsCreatedByItsAliasAndReachedByTheNamesOfItsMembers) {
    const RecordClass* found = RecordClass::find("test.LongSword");
    ASSERT_TRUE(found);
    const auto sword = std::dynamic_pointer_cast<LongSword>(found->create());
    ASSERT_TRUE(sword);

    EXPECT_TRUE(sword->set("strength", 7.0));
    EXPECT_TRUE(sword->set("spares", Value::List{Value(), sword, std::make_shared<Greeting>()}));
    EXPECT_TRUE(sword->set("nicks", Value::List{true, false}));
    EXPECT_FALSE(sword->set("twoHanded", "yes"));
    EXPECT_FALSE(sword->set("colour", 1));

    EXPECT_EQ(sword->strength, 7);
    ASSERT_EQ(sword->spares.size(), 3);
    EXPECT_EQ(sword->spares[1], sword);
    EXPECT_EQ(sword->spares[2], nullptr) << "a greeting is no sword";
    EXPECT_EQ(sword->get("nicks"), Value(Value::List{true, false}));
    EXPECT_TRUE(sword->get("name").isNull());
    sword->spares.clear();
}

TEST(Record, OfAMessageCarriesItsNumberAsId) {
    const Greeting greeting;
    EXPECT_EQ(greeting.get("id").text(), "1999001");
    EXPECT_EQ(greeting.get("msgNum").integer(), 1999001);
    EXPECT_EQ(greeting.toString(), "[1999001] Greeting");
}

}  // namespace
}  // namespace talvek

#include "talvek/msg/catalogue.h"

#include "stage/world.h"

namespace talvek {
namespace {

// The server builds its own copy of these classes, so a message that bears the number of another would reach
// the wrong handler there, or none.
TEST(Catalogue, EveryMessageBearsItsOwnNumber) {
    stage::World world;
    int classes = 0;
    for (const RecordClass* description : RecordClass::all()) {
        if (description->alias.size() != 7 || description->alias.starts_with("1999")) continue;  // of a test
        classes++;
        const auto record = description->create();
        const auto* message = dynamic_cast<const NetMessage*>(record.get());
        if (!message || message->msgNum == 0) continue;  // 0: the number comes with the message
        EXPECT_EQ(std::to_string(message->msgNum), description->alias) << description->name;
    }
    EXPECT_EQ(classes, 332);
}

}  // namespace
}  // namespace talvek

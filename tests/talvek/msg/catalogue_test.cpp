#include <fstream>
#include <set>
#include <sstream>

#include <gmock/gmock.h>

#include "stage/world.h"
#include "talvek/core/data/amf_reader.h"
#include "talvek/core/data/amf_writer.h"
#include "talvek/msg/login.h"
#include "tests/support/filled_record.h"

namespace talvek {
namespace {

TEST(Catalogue, EveryClassComesThroughTheWireUnchanged) {
    const stage::World world;
    for (const RecordClass* recordClass : RecordClass::all()) {
        SCOPED_TRACE(recordClass->name);
        const auto sent = filledRecord(*recordClass);
        const ByteArray bytes = AmfWriter::write(*sent);
        const auto received = AmfReader(bytes).read().record();
        ASSERT_TRUE(received);
        EXPECT_TRUE(sameContent(*sent, *received));
    }
}

// Client and practice server share the records, so no played test can tell that a name has changed and that
// other servers no longer understand this client.
TEST(Catalogue, EveryNameIsOneThatOtherServersKnow) {
    std::set<std::string> known, own;  // "2001002" and "2001002 lvCurr"
    std::ifstream list(TALVEK_STEPS "/../talvek/msg/wire_names.txt");
    for (std::string line, alias, member; std::getline(list, line);) {
        std::istringstream words(line);
        words >> alias;
        known.insert(alias);
        while (words >> member) known.insert(alias + " " + member);
    }
    for (const RecordClass* recordClass : RecordClass::allOfTheGame()) {
        const std::string alias(recordClass->alias);
        own.insert(alias);
        for (const auto* member : recordClass->allMembers())
            own.insert(alias + " " + std::string(member->name));
    }
    std::vector<std::string> lost, added;
    std::ranges::set_difference(known, own, std::back_inserter(lost));
    std::ranges::set_difference(own, known, std::back_inserter(added));
    EXPECT_THAT(lost, testing::IsEmpty()) << "Other servers still say so. For another name in the code, "
                                             "TALVEK_RECORD has named(member, \"name\").";
    EXPECT_THAT(added, testing::IsEmpty())
        << "Other servers will have to say the same. This adds it to the list:\n"
           "tools/build records && build/dev/tools/records --names >tests/talvek/msg/wire_names.txt";
}

// A message that bears the number of another would reach the wrong handler on the server, or none.
TEST(Catalogue, EveryMessageBearsItsOwnNumber) {
    const stage::World world;
    for (const RecordClass* recordClass : RecordClass::all()) {
        const auto record = recordClass->create();
        const auto* message = dynamic_cast<const NetMessage*>(record.get());
        if (!message) continue;
        // The number of an answer may come with it. A request without one would go out as message 0.
        if (message->msgNum == 0 && !std::string_view(recordClass->name).starts_with('C')) continue;
        EXPECT_EQ(std::to_string(message->msgNum), recordClass->alias) << recordClass->name;
    }
}

TEST(Catalogue, ChangedDesignDataComesAsAForcedLoginUnderItsOwnName) {
    const RecordClass* found = RecordClass::find("talvek.premium.SEditorDataModify");
    EXPECT_EQ(found, &SForceReLogin::classDescription());
}

}  // namespace
}  // namespace talvek

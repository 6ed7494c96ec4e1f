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

/*
 * Describes the sample records and hands their class descriptions to registration objects that
 * live as long as the test program.
 */
#include "tests/talvek/core/sample_records.h"

namespace talvek {

TALVEK_DESCRIBE(Sword)
TALVEK_DESCRIBE(LongSword)
TALVEK_DESCRIBE(Greeting)

const RecordRegistration registrations[] = {RecordRegistration(&Sword::classDescription),
                                            RecordRegistration(&LongSword::classDescription),
                                            RecordRegistration(&Greeting::classDescription)};

}  // namespace talvek

#include "tests/talvek/core/sample_records.h"

namespace talvek {

const RecordRegistration registrations[] = {RecordRegistration(&Sword::classDescription),
                                            RecordRegistration(&LongSword::classDescription),
                                            RecordRegistration(&Greeting::classDescription)};

}  // namespace talvek

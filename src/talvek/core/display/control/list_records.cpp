/*
 * Finds a record by identity, so an equal copy is not among them.
 */
#include "talvek/core/display/control/list_records.h"

namespace talvek {

int ListRecords::indexOf(const Record& record) const {
    for (int index = 0; index < size(); ++index) {
        if ((*this)[index].get() == &record) return index;
    }
    return -1;
}

}  // namespace talvek

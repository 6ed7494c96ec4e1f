#pragma once

#include <memory>

#include "talvek/core/record.h"

namespace talvek {

// A record of that class in which no two members hold the same, nested records, lists and maps included. What
// is swapped, lost or cut on its way shows.
std::shared_ptr<Record> filledRecord(const RecordClass& recordClass);

}  // namespace talvek

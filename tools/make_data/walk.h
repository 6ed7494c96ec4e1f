#pragma once

#include <functional>
#include <string>

#include "talvek/core/record.h"

namespace make_data {

// Every record within one, itself included, with the way to it: "HeroManager.mapDesignData.wei01_05".
using Visit = std::function<void(talvek::Record& record, const std::string& path)>;
void forEachRecord(const std::shared_ptr<talvek::Record>& record, const std::string& path,
                   const Visit& visit);

}  // namespace make_data

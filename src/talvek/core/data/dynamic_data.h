#pragma once

#include <string>

namespace talvek {

// Something that a player owns, such as one hero card. What all cards of its kind have in common stands in
// the design record that `dataId` names.
struct DynamicData {
    virtual ~DynamicData() = default;

    std::string id;  // its own, a uuid as a rule
    std::string dataId;
};

}  // namespace talvek

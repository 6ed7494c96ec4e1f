#pragma once

#include "talvek/core/data/design_data.h"

namespace talvek {

struct RandomData : Record {
    int32_t weight = 1;
    Value data;  // a reward, as a rule
    TALVEK_RECORD(RandomData, Record, "talvek.core.RandomData", weight, data)
};

// A pool of which some entries are drawn, the heavier ones more often: the content of a treasure box, the
// drops of a battle.
struct RandomBox : DesignData {
    std::vector<std::shared_ptr<RandomData>> dataList;

    // What that many different entries hold; nothing when the box has fewer. The box keeps the order in which
    // they were drawn.
    std::vector<Value> random(int32_t count);
    int32_t size() const { return static_cast<int32_t>(dataList.size()); }
    void insert(Value value, int32_t weight);

    TALVEK_RECORD(RandomBox, DesignData, "talvek.core.RandomBox", dataList)
};

}  // namespace talvek

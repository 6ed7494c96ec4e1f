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

// What a box holds of one class, in its order. A missing box holds nothing.
template <class R>
std::vector<std::shared_ptr<R>> contentsOf(const std::shared_ptr<RandomBox>& box) {
    std::vector<std::shared_ptr<R>> contents;
    if (!box) return contents;
    for (const auto& entry : box->dataList) {
        if (auto record = entry ? entry->data.record<R>() : nullptr) contents.push_back(std::move(record));
    }
    return contents;
}

// Null when nothing in the box has that id.
template <class R>
std::shared_ptr<R> findInBox(const std::shared_ptr<RandomBox>& box, std::string_view id) {
    for (auto& record : contentsOf<R>(box)) {
        if (record->id == id) return record;
    }
    return nullptr;
}

}  // namespace talvek

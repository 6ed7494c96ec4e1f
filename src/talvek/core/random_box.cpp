/*
 * Draws different entries from a weighted pool by giving each a random score and sorting the whole
 * pool by it.
 */
#include "talvek/core/random_box.h"

#include <algorithm>

#include "stage/random.h"
#include "stage/world.h"
#include "talvek/core/util/utility.h"

namespace talvek {

std::vector<Value> RandomBox::random(int32_t count) {
    // Nulls go first, so that the count is checked against real entries and each weight below can
    // be read.
    std::erase(dataList, nullptr);
    if (count <= 0 || count > size()) {
        Utility::warn(*this, "Can't draw " + std::to_string(count) + " of " + std::to_string(size()));
        return {};
    }
    auto& dice = stage::World::current().get<stage::Random>();
    std::vector<std::pair<double, std::shared_ptr<RandomData>>> drawn;
    // Rolls of 0.8 and 0.5 for weights 1 and 3 score 0.8 and 1.5, which puts the second entry in
    // front.
    for (const auto& entry : dataList) drawn.emplace_back(dice.real() * entry->weight, entry);
    std::ranges::stable_sort(drawn, std::greater(), &std::pair<double, std::shared_ptr<RandomData>>::first);
    std::ranges::transform(drawn, dataList.begin(), [](const auto& entry) { return entry.second; });

    std::vector<Value> result;
    for (int32_t index = 0; index < count; ++index) result.push_back(dataList[index]->data);
    return result;
}

void RandomBox::insert(Value value, int32_t weight) {
    auto entry = std::make_shared<RandomData>();
    entry->data = std::move(value);
    entry->weight = weight;
    dataList.push_back(std::move(entry));
}

}  // namespace talvek

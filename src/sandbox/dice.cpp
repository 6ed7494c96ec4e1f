#include "sandbox/dice.h"

#include <algorithm>

namespace sandbox {

std::int32_t Dice::between(std::int32_t least, std::int32_t most) {
    return least >= most ? most : static_cast<std::int32_t>(integer(least, most));
}

std::int32_t Dice::weighted(const std::vector<double>& weights) {
    double total = 0;
    for (const double weight : weights) total += std::max(weight, 0.0);
    double left = real() * total;
    std::int32_t drawn = -1;
    for (size_t index = 0; index < weights.size() && left >= 0; ++index) {
        if (weights[index] <= 0) continue;
        drawn = static_cast<std::int32_t>(index);
        left -= weights[index];
    }
    return drawn;
}

std::vector<talvek::Value> Dice::draw(const talvek::RandomBox& box, std::int32_t count) {
    std::vector<double> weights;
    for (const auto& entry : box.dataList) weights.push_back(entry ? entry->weight : 0);
    std::vector<talvek::Value> drawn;
    while (std::ssize(drawn) < count) {
        const std::int32_t index = weighted(weights);
        if (index < 0) break;
        weights[static_cast<size_t>(index)] = 0;
        drawn.push_back(box.dataList[static_cast<size_t>(index)]->data);
    }
    return drawn;
}

}  // namespace sandbox

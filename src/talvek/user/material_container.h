#pragma once

#include <cstdint>
#include <map>
#include <string>

namespace talvek {

// A bag of things that are only counted: materials, scrolls, fragments, items. The player has seven of them.
// No count is ever below 0.
struct MaterialContainer {
    std::map<std::string, std::int32_t> materials;  // by design id

    std::int32_t addMaterial(const std::string& dataId, std::int32_t addAmount);  // gives the new count
    bool useMaterial(const std::string& dataId, std::int32_t amount);  // false, and untouched, without enough
    bool checkMaterial(const std::string& materialId, std::int32_t amount) const;
    bool checkMaterials(const std::map<std::string, std::int32_t>& userMaterials) const;
    // Takes over the counts that the server names.
    void updateMaterials(const std::map<std::string, std::int32_t>& counts);
    std::int32_t getAmount(const std::string& dataId) const;
    std::int32_t getMaterialAmount() const;  // of different things

    // The item to offer when energy runs out: the smallest. Empty without one.
    std::string readUserEnergyItems() const;
    std::int32_t readUserEnergyCardValue() const;  // what all of them together would give
};

}  // namespace talvek

#pragma once

#include "talvek/item/item_data.h"

namespace talvek {

// Fragments make a whole: a hero (type 10) or an equipment scroll (type 50), whose pictures they borrow.
struct FragmentsData : ItemData {
    std::string fragmentId;    // the hero or the scroll
    int32_t amount = 0;        // how many fragments make one
    int32_t commonAmount = 0;  // how many of them may be universal fragments

    std::string readProductName() const;  // of the hero or the scroll
    std::string readFragmentIcon() const;
    std::string readFragmentCommonIcon() const;

    TALVEK_RECORD(FragmentsData, ItemData, "talvek.fragments.FragmentsData", fragmentId, amount, commonAmount)

  private:
    std::string readTargetIcon(int32_t key) const;
};

// Hero fragments stand in `mapDesignData`.
struct FragmentsManager : DataManager<FragmentsManager, FragmentsData> {
    std::map<std::string, std::shared_ptr<FragmentsData>> mapEquipScrollFragments;
    std::string heroCommonFragmentId;  // the universal fragments
    std::string equipScrollCommonFragmentId;
    std::string heroFragmentsLastName;  // what turns a hero's name into that of its fragment
    std::string equipScrollFragmentsLastName;

    std::shared_ptr<const FragmentsData> readHeroFragmentsData(std::string_view fragmentId) const {
        return readDesignData(fragmentId);
    }
    std::shared_ptr<const FragmentsData> readEquipScrollFragmentsData(const std::string& fragmentId) const;
    std::shared_ptr<const FragmentsData> readFragmentsData(const std::string& fragmentId) const;

    TALVEK_RECORD(FragmentsManager, DataManager, "talvek.fragments.FragmentsManager", mapEquipScrollFragments,
                  heroCommonFragmentId, equipScrollCommonFragmentId, heroFragmentsLastName,
                  equipScrollFragmentsLastName)
};

}  // namespace talvek

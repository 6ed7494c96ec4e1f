#pragma once

#include "talvek/game/property_values.h"
#include "talvek/monster/monster_data.h"

// Books of the art of war. A book strengthens the hero of its lineup slot; the one in the centre may carry a
// team property that strengthens all, the more books share it, the more.
namespace talvek {

struct ArtOfWarLetterExchangeUiData;
class UserArtOfWarBook;

struct AddHeroPropertyData : DesignData {
    std::map<std::string, PropertyValues> heroMapEffect;  // the bonuses under key 2 are added to the hero
    TALVEK_RECORD(AddHeroPropertyData, DesignData, "talvek.artofwar.AddHeroPropertyData", heroMapEffect)
};

struct ArtOfWarLevelData : DesignData {
    int32_t maxExperience = 0;  // of all levels up to this one
    std::shared_ptr<AddHeroPropertyData> addHeroInfo;
    TALVEK_RECORD(ArtOfWarLevelData, DesignData, "talvek.artofwar.ArtOfWarLevelData", maxExperience,
                  addHeroInfo)
};

struct AddTeamPropertyData : DesignData {
    std::vector<std::string> redomBoxIDs;  // from which a new book's team properties are drawn
    TALVEK_RECORD(AddTeamPropertyData, DesignData, "talvek.artofwar.AddTeamPropertyData", redomBoxIDs)
};

// One possible team property.
struct AddPropertyBasicValue : DesignData {
    std::string propertyID;
    double basicValue = 0;
    std::string name;
    std::string discribe;
    int32_t iconIndex = 0;
    std::string iconValue;
    TALVEK_RECORD(AddPropertyBasicValue, DesignData, "talvek.artofwar.AddPropertyBasicValue", propertyID,
                  basicValue, name, discribe, iconIndex, iconValue)
};

struct AddTeamProRandomBox : DesignData {
    std::shared_ptr<RandomBox> randomProperty;

    std::shared_ptr<AddPropertyBasicValue> getAddPropertyBasicValue(std::string_view dataId) const;

    TALVEK_RECORD(AddTeamProRandomBox, DesignData, "talvek.artofwar.AddTeamProRandomBox", randomProperty)
};

struct ArtOfWarFuseBookData : Record {
    int32_t cunsumeBookLevel = 3;
    int32_t cunsumeBookNumber = 1;
    std::shared_ptr<RewardData> newBoookData;
    TALVEK_RECORD(ArtOfWarFuseBookData, Record, "talvek.artofwar.ArtOfWarFuseBookData", cunsumeBookLevel,
                  cunsumeBookNumber, newBoookData)
};

// Which books a book can be fused with, and at what price. Without an id it can't be fused.
struct ArtOfWarFuseData : DesignData {
    std::vector<std::shared_ptr<RewardData>> fuseConsumeData;
    std::map<std::string, std::shared_ptr<ArtOfWarFuseBookData>> fuseNeedBookIds;
    TALVEK_RECORD(ArtOfWarFuseData, DesignData, "talvek.artofwar.ArtOfWarFuseData", fuseConsumeData,
                  fuseNeedBookIds)
};

struct ArtOfWarData : DesignData {
    enum Practice : int32_t {
        PRACTICE_READING = 1,
        PRACTICE_DUELING = 2,
        PRACTICE_VISITING = 3,
        PRACTICE_SEEKING = 4,
        PRACTICE_THEGOD = 5,
    };
    enum Type : int32_t { TYPE_PROPERTY = 1, TYPE_EXPERIENCE = 2 };

    std::string artOfWarName;
    std::string describe;
    int32_t quality = 0;
    int32_t type = TYPE_PROPERTY;
    int32_t sellPrice = 0;
    int32_t initLevel = 0;
    int32_t initExperience = 0;
    bool canDecompose = false;
    std::map<std::string, std::string> mapIcon;  // 0 the large picture, 1 the small icon
    std::map<std::string, std::shared_ptr<ArtOfWarLevelData>> levelInfo;
    std::shared_ptr<AddTeamPropertyData> addTeamInfo = std::make_shared<AddTeamPropertyData>();
    std::shared_ptr<ArtOfWarFuseData> bookFuseData = std::make_shared<ArtOfWarFuseData>();

    int32_t getMaxLevel() const;
    std::string readIcon(int32_t key) const;
    std::shared_ptr<const ArtOfWarLevelData> readLevel(int32_t level) const;

    // Books swallow other books by rules that the client shows and the practice server keeps.
    static constexpr std::size_t SWALLOW_CARD_NUM = 6;    // at most, at once
    static constexpr int32_t BEST_LOW_QUALITY = 3;        // that is swallowed or sold without a choice
    int32_t expAtEndOf(int32_t level) const;              // in all, from the first level on
    int32_t levelWith(int64_t exp, int32_t level) const;  // that a book of this level reaches

    TALVEK_RECORD(ArtOfWarData, DesignData, "talvek.artofwar.ArtOfWarData", artOfWarName, describe, quality,
                  type, sellPrice, initLevel, initExperience, canDecompose, mapIcon, levelInfo, addTeamInfo,
                  bookFuseData)
};

// A way to practise, which wins books.
struct ArtOfWarMakeData : DesignData {
    int32_t costCash = 0;
    int32_t costMoney = 0;
    int32_t costEnergy = 0;
    int32_t nextWeight = 0;
    int32_t totalWeight = 0;
    std::vector<std::string> productionIds;
    TALVEK_RECORD(ArtOfWarMakeData, DesignData, "talvek.artofwar.ArtOfWarMakeData", costCash, costMoney,
                  costEnergy, nextWeight, totalWeight, productionIds)
};

struct ArtOfWarProductionData : DesignData {
    std::shared_ptr<RandomBox> basicRewards;  // of RewardData

    std::shared_ptr<RewardData> readRewardData(std::string_view id) const;

    TALVEK_RECORD(ArtOfWarProductionData, DesignData, "talvek.artofwar.ArtOfWarProductionData", basicRewards)
};

// Letters, which are left of a book taken apart, for something else.
struct ArtOfWarExchangeData : DesignData {
    std::string name;
    std::string describe;
    std::vector<std::shared_ptr<RewardData>> materials;
    std::shared_ptr<RewardData> reward;

    ArtOfWarLetterExchangeUiData getuiExchangeData() const;

    TALVEK_RECORD(ArtOfWarExchangeData, DesignData, "talvek.artofwar.ArtOfWarExchangeData", name, describe,
                  materials, reward)
};

struct ArtOfWarOptions : Record {
    int32_t decomposeLevelLimit = 0;  // books are taken apart only below this level
    int32_t decomposeAmountMin = 0;
    int32_t decomposeAmountMax = 0;
    TALVEK_RECORD(ArtOfWarOptions, Record, "talvek.artofwar.ArtOfWarOptions", decomposeLevelLimit,
                  decomposeAmountMin, decomposeAmountMax)
};

struct ArtOfWarManager : DataManager<ArtOfWarManager, ArtOfWarData> {
    std::string exchangeArtOfWarBookMaterial;  // the letters
    int32_t singleMakeTimes = 20;
    int32_t needLevel = 20;  // the player's level from which there are books
    int32_t openFuseUserLevel = 10;
    int32_t openFuseBookLevel = 10;
    std::map<std::string, std::shared_ptr<ArtOfWarMakeData>> artOfWarMake;
    std::map<std::string, std::shared_ptr<ArtOfWarProductionData>> artOfWarProduction;
    std::map<std::string, std::shared_ptr<ArtOfWarExchangeData>> exchangeData;
    std::map<std::string, std::shared_ptr<AddTeamProRandomBox>> redomProperty;
    std::map<std::string, int32_t> multiple;  // how often a team property counts, by the books that share it
    std::shared_ptr<ArtOfWarOptions> options = std::make_shared<ArtOfWarOptions>();

    std::shared_ptr<const ArtOfWarData> readArtOfWarData(std::string_view id) const {
        return readDesignData(id);
    }
    std::shared_ptr<const ArtOfWarProductionData> readProductionData(const std::string& id) const;
    std::shared_ptr<const AddTeamProRandomBox> readRandomBoxData(const std::string& id) const;
    std::shared_ptr<const ArtOfWarExchangeData> readExchangeData(const std::string& id) const;
    // Null when there is no such design.
    std::shared_ptr<UserArtOfWarBook> createNewBook(const std::string& dataId, const std::string& uuid,
                                                    int32_t level, int32_t experience) const;

    TALVEK_RECORD(ArtOfWarManager, DataManager, "talvek.artofwar.ArtOfWarManager",
                  exchangeArtOfWarBookMaterial, singleMakeTimes, needLevel, openFuseUserLevel,
                  openFuseBookLevel, artOfWarMake, artOfWarProduction, exchangeData, redomProperty, multiple,
                  options)
};

}  // namespace talvek

/*
 * Answers questions about the design tables of the books: which row belongs to an id or level,
 * what level some experience reaches, and what an exchange costs this player. The level methods
 * build on each other, from the row of a level to its experience total to the level reached. Only
 * the exchange reads the user, to compare the price with what is owned.
 */
#include "talvek/artofwar/art_of_war_data.h"

#include <charconv>

#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/ui/artofwar/art_of_war_letter_exchange_ui_data.h"
#include "talvek/user/user.h"

namespace talvek {

std::shared_ptr<AddPropertyBasicValue> AddTeamProRandomBox::getAddPropertyBasicValue(
    std::string_view dataId) const {
    std::shared_ptr<AddPropertyBasicValue> found;
    // Runs through the whole box, so the last of several equal ids wins; null when none matches.
    for (auto& value : contentsOf<AddPropertyBasicValue>(randomProperty)) {
        if (value->id == dataId) found = value;
    }
    return found;
}

int32_t ArtOfWarData::getMaxLevel() const {
    int32_t highest = 0;
    // The keys are text, which sorts "10" before "9", so the last entry needn't be the highest
    // level. An empty table gives 0.
    for (const auto& [key, info] : levelInfo) {
        int32_t level = 0;
        std::from_chars(key.data(), key.data() + key.size(), level);
        highest = std::max(highest, level);
    }
    return highest;
}

std::string ArtOfWarData::readIcon(int32_t key) const {
    return lookUp(mapIcon, key);
}

std::shared_ptr<const ArtOfWarLevelData> ArtOfWarData::readLevel(int32_t level) const {
    return lookUp(levelInfo, level);
}

int32_t ArtOfWarData::expAtEndOf(int32_t level) const {
    const auto row = readLevel(level);
    return row ? row->maxExperience : 0;
}

// Totals count from the first level: if levels 1 and 2 end at 100 and 300, a book of level 1 with
// 250 reaches level 2, and with exactly 300 level 3, if there is one. A level without a row ends
// at 0 and is passed at once.
int32_t ArtOfWarData::levelWith(int64_t exp, int32_t level) const {
    const int32_t last = getMaxLevel();
    while (level < last && exp >= expAtEndOf(level)) ++level;
    return level;
}

std::shared_ptr<RewardData> ArtOfWarProductionData::readRewardData(std::string_view id) const {
    return findInBox<RewardData>(basicRewards, id);
}

ArtOfWarLetterExchangeUiData ArtOfWarExchangeData::getuiExchangeData() const {
    const User& user = User::instance();
    ArtOfWarLetterExchangeUiData data;
    data.id = id;
    data.name = name;
    data.description = describe;
    // Each kind of price has one place in the result, so a later material of the same kind
    // replaces an earlier one. Kinds that don't occur keep their defaults.
    for (const auto& material : materials) {
        if (!material) continue;
        const int32_t needed = material->amountMax;
        if (material->type == Constant::CARD_TYPE_ITEM) {
            data.ConditionMax = needed;
            data.CompleteCondition = user.readAmount(material->type, material->rewardID);
        } else if (material->type == Constant::CURRENCY_TYPE_MONEY) {
            data.needMoney = needed;
            data.moneyIsEnough = needed <= user.money();
        } else if (material->type == Constant::CURRENCY_TYPE_CASH) {
            data.needCash = needed;
            data.cashIsEnough = needed <= user.cash();
        }
    }
    if (reward) {
        data.rewardType = reward->type;
        data.cardUiData = reward->readShareCardData();
    }
    return data;
}

std::shared_ptr<const ArtOfWarProductionData> ArtOfWarManager::readProductionData(
    const std::string& id) const {
    return lookUp(artOfWarProduction, id);
}

std::shared_ptr<const AddTeamProRandomBox> ArtOfWarManager::readRandomBoxData(const std::string& id) const {
    return lookUp(redomProperty, id);
}

std::shared_ptr<const ArtOfWarExchangeData> ArtOfWarManager::readExchangeData(const std::string& id) const {
    return lookUp(exchangeData, id);
}

}  // namespace talvek

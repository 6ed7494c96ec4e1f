#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero.h"
#include "talvek/user/user.h"

// What the player could do for a hero now. The server decides; this only says what is offered.
namespace talvek {
namespace {

constexpr int32_t anyStrengthenLv = std::numeric_limits<int32_t>::max();

}  // namespace

bool Hero::canStrengthen() const {
    const auto design = readDesignData();
    if (!design || strengthenLv >= design->strengthLvMax) return false;
    const auto strategy =
        HeroManager::instance().readStrengthenStrategy(design->strengthenStrategyId, strengthenLv + 1);
    return strategy && lvCurr >= strategy->conditionLv && design->qualityInit >= strategy->conditionQuality &&
           checkStrengthenMaterials();
}

bool Hero::canHighStrengthen() const {
    const auto design = readDesignData();
    if (!design) return false;
    const auto& manager = HeroManager::instance();
    const auto& table = lookUp(manager.heroStrengthenData, design->heroHighStrengthenId);
    return table && lookUp(table->strengthenLevelData, highStrengthenLv + 1) &&
           design->qualityInit == Constant::COLOR_ORANGE && strengthenLv >= design->strengthLvMax &&
           highStrengthenLv < manager.highStrengthenMaxLevel && checkHighStrengthenMaterials();
}

bool Hero::canQualityUp() const {
    const auto design = readDesignData();
    if (!design || !design->qualityUpData) return false;
    const auto& rule = *design->qualityUpData;
    return HeroManager::instance().readHeroData(rule.newCardID) && lvCurr >= rule.lvRequirement &&
           strengthenLv >= rule.strengthenLvRequirement && checkQualityUpMaterials();
}

bool Hero::canOpenHighStrengthenBut() const {
    const auto design = readDesignData();
    return design && !design->heroHighStrengthenId.empty() && strengthenLv == design->strengthLvMax;
}

int32_t Hero::countMaterialCards(const std::string& heroDataId, int32_t leastStrengthenLv,
                                 int32_t mostStrengthenLv) const {
    const User& user = User::instance();
    const auto cards = user.readHeroByDataId(heroDataId);
    return static_cast<int32_t>(std::ranges::count_if(cards, [&](const auto& card) {
        return card->strengthenLv >= leastStrengthenLv && card->strengthenLv <= mostStrengthenLv &&
               card->id != id && !user.checkHeroInAllSlot(card->id);
    }));
}

bool Hero::checkStrengthenMaterials() const {
    const auto design = readDesignData();
    if (!design) return false;
    std::map<std::string, int32_t> fromBag;
    for (const auto& line : lookUp(design->strengthenMaterials, strengthenLv + 1)) {
        if (!line) continue;
        if (line->materialType == Constant::CARD_TYPE_ITEM_HERO_MATERIALS) {
            fromBag[line->materialId] += line->materialAmount;
        } else if (line->materialType == Constant::CARD_TYPE_HERO &&
                   countMaterialCards(line->materialId, line->herosStrengthenLv, line->herosStrengthenLv) <
                       line->materialAmount) {
            return false;
        }
    }
    return User::instance().heroMaterials.checkMaterials(fromBag);
}

bool Hero::checkQualityUpMaterials() const {
    const auto design = readDesignData();
    if (!design || !design->qualityUpData) return false;
    return std::ranges::all_of(design->qualityUpData->resList, [this](const auto& line) {
        if (!line || line->materialAmount == 0 || line->materialId.empty()) return true;
        if (line->materialType == Constant::CARD_TYPE_ITEM_HERO_MATERIALS) {
            return User::instance().heroMaterials.checkMaterial(line->materialId, line->materialAmount);
        }
        return line->materialType != Constant::CARD_TYPE_HERO ||
               countMaterialCards(line->materialId, line->herosStrengthenLv, anyStrengthenLv) >=
                   line->materialAmount;
    });
}

bool Hero::checkHighStrengthenMaterials() const {
    const auto design = readDesignData();
    const auto& tables = HeroManager::instance().heroStrengthenData;
    const auto table = design ? lookUp(tables, design->heroHighStrengthenId) : nullptr;
    const auto next = table ? lookUp(table->strengthenLevelData, highStrengthenLv + 1) : nullptr;
    return !next || std::ranges::all_of(next->consumeItem, [](const auto& cost) {
        return !cost || User::instance().readUsableAmount(cost->type, cost->rewardID) >= cost->amountMax;
    });
}

int32_t Hero::readStrengthenAmount() const {
    const auto offers = [this](const auto& guard) {
        return guard && guard->strengthenLv < strengthenLv && guard->canStrengthen();
    };
    return canStrengthen() + canHighStrengthen() +
           static_cast<int32_t>(std::ranges::count_if(guards, offers));
}

int32_t Hero::readQualityUpAmount() const {
    const auto design = readDesignData();
    const auto offers = [&](const auto& guard) {
        const auto guardDesign = guard ? guard->readDesignData() : nullptr;
        return guardDesign && design && guardDesign->qualityInit < design->qualityInit &&
               guard->canQualityUp();
    };
    return canQualityUp() + static_cast<int32_t>(std::ranges::count_if(guards, offers));
}

}  // namespace talvek

/*
 * Answers which hero cards a kingdom's handbook shows and whether a hero has a card at all. A list
 * starts from the ids in one kingdom's map, sorted by the cards' order, and is filled in with the
 * heroes' design data and the player's own record. Questions about a single hero go through all
 * four maps instead.
 */
#include "talvek/handbook/handbook_data.h"

#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero_data.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/user/user.h"

namespace talvek {

std::vector<std::string> HandBookManager::readHeroIds(int32_t alliance) const {
    const Kingdom* kingdom = alliance == Constant::ALLIANCE_NONE  ? &mapNoneHandBook
                             : alliance == Constant::ALLIANCE_WEI ? &mapDesignData
                             : alliance == Constant::ALLIANCE_SHU ? &mapShuHandBook
                             : alliance == Constant::ALLIANCE_WU  ? &mapWuHandBook
                                                                  : nullptr;
    if (!kingdom) {
        Utility::warn(*this, "No kingdom " + std::to_string(alliance));
        return {};
    }
    // The map does the sorting. Orders must differ within a kingdom, since a second card with the
    // same order replaces the first.
    std::map<int32_t, std::string> ordered;
    for (const auto& [id, card] : *kingdom) {
        // A negative order keeps a card out of the list, though getOneHeroHandBook still finds it.
        if (card && card->order >= 0) ordered[card->order] = id;
    }
    std::vector<std::string> ids;
    for (auto& [order, id] : ordered) ids.push_back(std::move(id));
    return ids;
}

std::vector<ShareCardData> HandBookManager::getHeroHandBook(int32_t alliance) const {
    std::vector<ShareCardData> cards;
    for (const std::string& id : readHeroIds(alliance)) {
        const auto hero = HeroManager::instance().readHeroData(id);
        // A card without hero data is left out, so the result can be shorter than the list of ids.
        if (!hero) continue;
        ShareCardData& card = cards.emplace_back();
        card.id = card.dataId = id;
        card.color = HeroManager::instance().readColor(hero->qualityInit);
        card.level = 0;
        card.commonResID = hero->readIcon(0);
        card.profession = hero->profession;
        card.isExist = std::ranges::count(User::instance().handBookHero, id) > 0;
    }
    return cards;
}

std::shared_ptr<const HandBookData> HandBookManager::getOneHeroHandBook(const std::string& heroDataId) const {
    for (const auto* kingdom : {&mapDesignData, &mapWuHandBook, &mapNoneHandBook, &mapShuHandBook}) {
        if (const auto& card = lookUp(*kingdom, heroDataId)) return card;
    }
    return nullptr;
}

bool HandBookManager::containsDataId(const std::string& heroDataId) const {
    return getOneHeroHandBook(heroDataId) != nullptr;
}

}  // namespace talvek

/*
 * Books what the player wins and pays, and counts what he owns. Each operation branches on the
 * type: cards are handled one by one, currencies go through their own change methods, and whatever
 * is left goes to the bag that findBag names. addReward unpacks an answer of the server into calls
 * of addRewardData, consume is the counterpart for costs, and readUsableAmount sets what is owned
 * against what sits in slots. A type that has no place is logged and changes nothing.
 */
#include "talvek/core/util/look_up.h"
#include "talvek/equip/equip.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero.h"
#include "talvek/msg/records.h"
#include "talvek/user/user.h"

// Rewards and costs. The type says where a thing lives: cards have uuids of their own, materials and items
// are counted in bags, and the rest are currencies.
namespace talvek {
namespace {

template <class Own>
int32_t countDesign(const std::vector<std::shared_ptr<Own>>& slots, std::string_view designId) {
    // Empty slots are null and don't count.
    return static_cast<int32_t>(
        std::ranges::count_if(slots, [&](const auto& own) { return own && own->dataId == designId; }));
}

}  // namespace

// Several types can share one bag. Null means that the type isn't kept in a bag, as with cards and
// currencies, so callers handle those first and check the result.
MaterialContainer* User::findBag(int32_t type) {
    switch (type) {
        case Constant::CARD_TYPE_ITEM:
        case Constant::CARD_TYPE_SKILL:
            return &items_;
        case Constant::CARD_TYPE_EQUIP_SCROLL:
            return &equipScrollsMaterials;
        case Constant::CARD_TYPE_TREASURE_BOX:
        case Constant::CARD_TYPE_RECOVERY_ITEM:
            return &usableItems;
        case Constant::CARD_TYPE_SKILL_LVUP_MATERIAL:
            return &skillMaterials;
        case Constant::CARD_TYPE_HERO_FRAGMENTS:
            return &heroFragments;
        case Constant::CARD_TYPE_ITEM_HERO_MATERIALS:
            return &heroMaterials;
        case Constant::CARD_TYPE_EQUIP_SCROLL_FRAGMENTS:
            return &equipScrollFragments;
        default:
            return nullptr;
    }
}

// The count matters for currencies and bags only. A hero, a piece of equipment or a book is one
// card for each call, under the given uuid, so several cards need several calls.
void User::addRewardData(const RewardData& reward, int32_t count, const std::string& uuid,
                         const SUserRewardInfo* rewardInfo) {
    switch (reward.type) {
        case Constant::CARD_TYPE_HERO:
            return addHeroReward(reward, uuid);
        case Constant::CARD_TYPE_EQUIP:
            return addEquip(EquipManager::instance().createNewEquip(reward.rewardID, uuid));
        case Constant::CARD_TYPE_ARTOFWAR_BOOK:
            return addBookReward(reward, uuid, rewardInfo);
        case Constant::CURRENCY_TYPE_MONEY:
            changeMoney(count);
            return;
        case Constant::CURRENCY_TYPE_CASH:
            changeCash(count, Constant::CHANGE_CASH_TYPE_ADDREWARD);
            return;
        case Constant::CURRENCY_TYPE_PVP_POINT:
            changePvpPoint(count);
            return;
        case Constant::CURRENCY_TYPE_ENERGY:
            return changeEnergy(count);
        case Constant::CURRENCY_TYPE_LOYALTY:
            changeLoyalty(count);
            return;
        default:
            break;
    }
    // Skills share a bag with items when they are paid or counted, but they can't be won: here the
    // type is turned away and ends in the warning.
    MaterialContainer* bag = reward.type == Constant::CARD_TYPE_SKILL ? nullptr : findBag(reward.type);
    if (bag) {
        bag->addMaterial(reward.rewardID, count);
    } else {
        Utility::warn(*this, "Nobody can own a reward of type " + std::to_string(reward.type));
    }
}

void User::addHeroReward(const RewardData& reward, const std::string& uuid) {
    const auto design = HeroManager::instance().readHeroData(reward.rewardID);
    // Without its design a hero has no starting values, so nothing is added.
    if (!design) return Utility::warn(*this, "No hero " + reward.rewardID);
    auto hero = std::make_shared<Hero>();
    hero->id = uuid;
    hero->dataId = reward.rewardID;
    hero->strengthenLv = design->strengthenLv;
    // A reward of level 10 gives a hero of level 10; level 1 or below means that the design's own
    // starting level holds.
    hero->lvCurr = reward.level > 1 ? reward.level : design->lvInit;
    // No answer tells a won card's slots, and without them it couldn't learn until the next login.
    if (design->cardType != HeroData::CARDTYPE_EXP && design->cardType != HeroData::CARDTYPE_MONEY) {
        const auto& slots = LeaderSkillManager::instance().mapQualityToAmount;
        // The clamp keeps the number of slots within 0 to 3: an entry of 5 gives three slots, and
        // -1 gives none instead of turning into a huge unsigned size.
        hero->leaderSkillList.resize(std::size_t(std::clamp(lookUp(slots, design->qualityInit), 0, 3)));
    }
    // The attributes are rebuilt once level, strengthening and slots are set, and before the hero
    // joins the others. After the move the pointer is empty, so the hand book gets its id from the
    // reward.
    hero->rebuildAttribute();
    addHero(std::move(hero));
    addHandBookHero(reward.rewardID);
}

void User::addBookReward(const RewardData& reward, const std::string& uuid,
                         const SUserRewardInfo* rewardInfo) {
    const auto& manager = ArtOfWarManager::instance();
    const auto design = manager.readArtOfWarData(reward.rewardID);
    if (!design) return Utility::warn(*this, "No book " + reward.rewardID);
    // A level begins where the one below is complete.
    const auto below = reward.level > design->initLevel ? design->readLevel(reward.level - 1) : nullptr;
    // A book won at level 3 whose design begins at level 1 starts with the maxExperience of level
    // 2. At the initial level, or when the level below isn't found, initExperience is used.
    const int32_t experience = below ? below->maxExperience : design->initExperience;
    auto book = manager.createNewBook(reward.rewardID, uuid, reward.level, experience);
    // The answer lists these properties by the uuid of the book. Without an answer the book keeps
    // what createNewBook gave it.
    if (rewardInfo) book->teamProperties = lookUp(rewardInfo->bookTeamProperties, uuid);
    addArtOfWarBook(std::move(book));
}

void User::addRewardDataList(const RewardData& reward, int32_t count, const std::vector<std::string>& uuids) {
    for (const std::string& uuid : uuids) addRewardData(reward, count, uuid);
}

// A null answer and a reward that can't be resolved both end in a warning, with nothing added.
void User::addReward(const SRewardInfo* info) {
    const auto reward = info ? info->getRewardData() : nullptr;
    if (!reward) return Utility::warn(*this, "Unknown reward " + (info ? info->rewardDataId : std::string()));
    // Three uuids of a card type become three calls with a count of 1. Everything else, and a card
    // without a list, is one call with the whole count and the single rewardUUID.
    if (Constant::comesAsCards(reward->type) && !info->uidList.empty()) {
        addRewardDataList(*reward, 1, info->uidList);
    } else {
        addRewardData(*reward, info->count, info->rewardUUID);
    }
}

// True means that the cost was taken. For cards the caller chooses which ones go: the listed uuids
// are removed, and their number isn't compared with the amount.
bool User::consume(const std::vector<std::string>& removeUuids, const RewardData& material, int32_t times,
                   const std::string& reason) {
    // Times below 1 count as one, so an amountMax of 5 costs 5 even for 0 times. The product is
    // made in 64 bits: 3 times 1,000,000,000 would overflow an int32_t and is cut to 2,147,483,647
    // instead.
    const std::int64_t product = std::int64_t{material.amountMax} * (times > 0 ? times : 1);
    const auto amount =
        static_cast<int32_t>(std::min<std::int64_t>(product, std::numeric_limits<int32_t>::max()));
    // An amount of -5 would be negated below and give the player 5 instead of taking them.
    if (amount < 0) return false;
    switch (material.type) {
        case Constant::CARD_TYPE_HERO:
            for (const std::string& uuid : removeUuids) removeHero(uuid);
            return true;
        case Constant::CARD_TYPE_EQUIP:
            for (const std::string& uuid : removeUuids) removeEquip(uuid);
            return true;
        case Constant::CARD_TYPE_ARTOFWAR_BOOK:
            for (const std::string& uuid : removeUuids) removeBooks(uuid);
            return true;
        case Constant::CURRENCY_TYPE_MONEY:
            return changeMoney(-amount);
        case Constant::CURRENCY_TYPE_CASH:
            return changeCash(-amount, reason);
        case Constant::CURRENCY_TYPE_PVP_POINT:
            return changePvpPoint(-amount);
        case Constant::CURRENCY_TYPE_ENERGY:
            // The result is true even if there was less energy than the cost, unlike the other
            // currencies, which pass on the answer of their change method.
            changeEnergy(-amount);  // takes what there is
            return true;
        case Constant::CURRENCY_TYPE_LOYALTY:
            return changeLoyalty(-amount);
        default:
            break;
    }
    MaterialContainer* bag = findBag(material.type);
    if (!bag) Utility::warn(*this, "Nobody can pay with type " + std::to_string(material.type));
    // For a bag, useMaterial decides whether the cost could be paid; a type without a bag is never
    // paid.
    return bag && bag->useMaterial(material.rewardID, amount);
}

// Cards in slots are included here; readUsableAmount takes them off.
int32_t User::readAmount(int32_t type, const std::string& designId) const {
    switch (type) {
        case Constant::CARD_TYPE_HERO:
            return static_cast<int32_t>(readHeroByDataId(designId).size());
        case Constant::CARD_TYPE_EQUIP:
            return static_cast<int32_t>(readEquipByDataId(designId).size());
        case Constant::CARD_TYPE_ARTOFWAR_BOOK:
            return static_cast<int32_t>(readArtOfWarByDataId(designId).size());
        case Constant::CURRENCY_TYPE_MONEY:
            return money_;
        case Constant::CURRENCY_TYPE_CASH:
            return cash_;
        case Constant::CURRENCY_TYPE_PVP_POINT:
            return pvpPoint_;
        case Constant::CURRENCY_TYPE_ENERGY:
            return energy_;
        case Constant::CURRENCY_TYPE_LOYALTY:
            return loyalty_;
        default:
            break;
    }
    const MaterialContainer* bag = findBag(type);
    return bag ? bag->getAmount(designId) : 0;
}

int32_t User::readAmountInSlots(int32_t type, std::string_view designId) const {
    switch (type) {
        case Constant::CARD_TYPE_HERO:
            return countDesign(heroSlots, designId);
        case Constant::CARD_TYPE_ARTOFWAR_BOOK:
            return countDesign(userBookInfos, designId);
        case Constant::CARD_TYPE_EQUIP:
            // Equipment sits in groups, and a group counts once if at least one of its pieces has
            // this design.
            return static_cast<int32_t>(std::ranges::count_if(equipSlots, [&](const auto& group) {
                return group && std::ranges::any_of(group->pieces(), [&](const auto& equip) {
                           return equip && equip->dataId == designId;
                       });
            }));
        default:
            return 0;
    }
}

// Five cards of a design with two of them in slots leave three. Bags and currencies have no slots,
// so for them this equals readAmount.
int32_t User::readUsableAmount(int32_t type, const std::string& designId) const {
    return readAmount(type, designId) - readAmountInSlots(type, designId);
}

}  // namespace talvek

/*
 * Works out what a war book is worth from the little it stores: the id of its design, a level,
 * experience and the team properties drawn for it. Names, prices and effects are read from the
 * design data at each call, so a book whose design is unknown yields empty values rather than
 * failing. Besides the hero bonuses of a single book there is the bonus of a lineup: findLeader
 * picks the centre book, getSameCount counts the books that share its properties, and
 * getTeamPropertyValue multiplies the values accordingly.
 */
#include "talvek/artofwar/user_art_of_war_book.h"

#include "talvek/core/util/bounded.h"
#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_data.h"
#include "talvek/msg/player_state.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/artofwar/art_of_war_ui_data.h"
#include "talvek/user/user.h"

namespace talvek {
namespace {

// The book in the lineup's centre, if it has something for all.
std::shared_ptr<UserArtOfWarBook> findLeader(const LineupBooks& books) {
    // It is the design that must name random boxes. Whether anything was drawn for this copy isn't
    // asked, so a leader may still have no team property to give.
    const auto& centre = lookUp(books, Constant::HERO_ROLE_LEADER);
    const auto design = centre ? centre->readDesignData() : nullptr;
    return design && design->addTeamInfo && !design->addTeamInfo->redomBoxIDs.empty() ? centre : nullptr;
}

PropertyValues readBasicValues(const UserArtOfWarBook& leader) {
    PropertyValues values;
    // Keyed by property: if two boxes gave the same one, the value read last stands.
    for (const auto& value : leader.readTeamProperties()) values[value->propertyID] = value->basicValue;
    return values;
}

}  // namespace

// Replaces all the stored fields with the server's. Negative experience becomes 0, and the level
// passes through boundedCount.
void UserArtOfWarBook::initMsgBookInfo(const SUserArtOfWarBook& info) {
    id = info.id;
    dataId = info.dataId;
    experience = std::max(info.experience, 0);
    level = boundedCount(info.level);
    teamProperties = info.teamProperties;
}

// Level and experience start where the design says. It gets neither an id nor team properties.
std::shared_ptr<UserArtOfWarBook> UserArtOfWarBook::createUserArtOfWarBook(const ArtOfWarData& design) {
    auto book = std::make_shared<UserArtOfWarBook>();
    book->dataId = design.id;
    book->level = design.initLevel;
    book->experience = design.initExperience;
    return book;
}

std::shared_ptr<const ArtOfWarData> UserArtOfWarBook::readDesignData() const {
    return ArtOfWarManager::instance().readArtOfWarData(dataId);
}

// Returns a reference, so the empty result is a static that outlives the call. Design, level and
// hero info may each be missing; in any of these cases the book gives nothing.
const PropertyValues& UserArtOfWarBook::readHeroBonuses() const {
    static const PropertyValues none;
    constexpr int32_t kindThatHeroesGet = 2;
    const auto design = readDesignData();
    const auto atLevel = design ? design->readLevel(level) : nullptr;
    return atLevel && atLevel->addHeroInfo ? lookUp(atLevel->addHeroInfo->heroMapEffect, kindThatHeroesGet)
                                           : none;
}

// Follows the order of the box ids. A box or value that the design data doesn't know is skipped,
// so three drawn properties may yield only two entries.
std::vector<std::shared_ptr<const AddPropertyBasicValue>> UserArtOfWarBook::readTeamProperties() const {
    std::vector<std::shared_ptr<const AddPropertyBasicValue>> values;
    for (const auto& [boxId, valueId] : teamProperties) {
        const auto box = ArtOfWarManager::instance().readRandomBoxData(boxId);
        if (auto value = box ? box->getAddPropertyBasicValue(valueId) : nullptr) values.push_back(value);
    }
    return values;
}

int32_t UserArtOfWarBook::getBookIndex(const LineupBooks& books) const {
    // Compares ids, not pointers, so another object for the same book is found too. Empty slots
    // are passed over but still count as places: a book behind one empty slot has the index 1.
    const auto found = std::ranges::find_if(books, [&](const auto& book) { return book && book->id == id; });
    return found == books.end() ? -1 : static_cast<int32_t>(found - books.begin());
}

bool UserArtOfWarBook::canShowFuseBut(const User& user, int32_t bookLevel, const ArtOfWarFuseData* fuse) {
    const auto& manager = ArtOfWarManager::instance();
    // The player and the book must each have reached their level, and fuse data with an empty id
    // counts as none.
    return user.level >= manager.openFuseUserLevel && bookLevel >= manager.openFuseBookLevel && fuse &&
           !fuse->id.empty();
}

ArtOfWarUiData UserArtOfWarBook::readArtOfWarUiData() const {
    using C = Constant;
    ArtOfWarUiData data;
    const auto design = readDesignData();
    // Without a design the data stays blank, even the id.
    if (!design) return data;
    const User& user = User::instance();
    data.id = id;
    data.dataId = design->id;
    data.name = design->artOfWarName;
    data.description = design->describe;
    data.lvMax = design->getMaxLevel();
    data.lvCurr = level;
    data.quality = design->quality;
    data.color = HeroManager::instance().readColor(design->quality);
    data.smallResID = design->readIcon(1);
    data.commonResID = design->readIcon(0);
    data.priceSell = design->sellPrice;
    data.swallowExp = experience;

    // Experience counts on through all levels; screens show the current one's part.
    const auto below = design->readLevel(level - 1);
    // The base is the experience at which the current level began: the maximum of the level below,
    // or the design's starting value at the first level. If level 1 ends at 100 and level 2 at
    // 250, a level 2 book with 130 shows 30 of 150.
    const int32_t base = level == design->initLevel || !below ? design->initExperience : below->maxExperience;
    const auto atLevel = design->readLevel(level);
    data.bookCurrExp = experience - base;
    data.bookMaxExp = atLevel ? atLevel->maxExperience - base : 0;

    // These five are shown as whole numbers; the rates after them keep their fractions.
    data.hp = toInteger(readEffect(C::PROP_HP));
    data.physicalAttack = toInteger(readEffect(C::PROP_ATTACK_PHYSICAL));
    data.magicalAttack = toInteger(readEffect(C::PROP_ATTACK_MAGICAL));
    data.physicalArmor = toInteger(readEffect(C::PROP_ARMOR_PHYSICAL));
    data.magicalArmor = toInteger(readEffect(C::PROP_ARMOR_MAGICAL));
    data.immunityPhysical = readEffect(C::PROP_IMMUNITY_PHYSICAL);
    data.immunityMagical = readEffect(C::PROP_IMMUNITY_MAGICAL);
    data.dodgeRate = readEffect(C::PROP_DODGE_RATE);
    data.hitRate = readEffect(C::PROP_HIT_RATE);
    data.criticalRate = readEffect(C::PROP_CRITICAL_RATE);
    data.antiCriticalRate = readEffect(C::PROP_ANTI_CRITICAL_RATE);
    data.criticalDamage = readEffect(C::PROP_CRITICAL_DAMAGE);

    data.teamAddProp = !teamProperties.empty();
    // There is room for one team property, so with several of them the last one read is shown.
    for (const auto& value : readTeamProperties()) {
        data.teamAddPropName = value->name;
        data.teamAddPropDescription = value->discribe;
        data.teamAddPropCardResId = value->iconValue;
    }

    data.artOfWarInSlot = getBookIndex(user.userBookInfos);
    // Books and heroes share the slot numbers, so the book's index finds the hero who wears it.
    // With the index -1 no hero is found and the name stays empty.
    if (const auto& hero = lookUp(user.heroSlots, data.artOfWarInSlot)) {
        if (const auto heroDesign = hero->readDesignData()) data.artOfWarInSlotHeroName = heroDesign->name;
    }
    for (const auto& place : user.readBookInAllSlot(id)) data.battleArray.push_back(place.battleArray);
    data.isCompose = canShowFuseBut(user, level, design->bookFuseData.get());
    const auto& options = ArtOfWarManager::instance().options;
    // The limit itself is excluded: if it is 5, a level 4 book can be decomposed and a level 5
    // book can't.
    data.canDecompose = design->canDecompose && options && level < options->decomposeLevelLimit;
    return data;
}

ShareCardData UserArtOfWarBook::readShareCardData() const {
    ShareCardData card;
    // One card stands for one book; confirmSale counts upwards from this when it merges equal
    // ones.
    card.amount = 1;
    card.level = level;
    card.type = Constant::CARD_TYPE_ARTOFWAR_BOOK;
    if (const auto design = readDesignData()) {
        card.color = HeroManager::instance().readColor(design->quality);
        card.smallResID = design->readIcon(1);
        card.name = design->artOfWarName;
    }
    // Covers a book without a design as well as a design without a small icon.
    if (card.smallResID.empty()) card.smallResID = Constant::ICON_SMALL_DEFALUT;
    return card;
}

// The leader stands among the books and so counts itself: alone in having a property, it gives 1.
std::map<std::string, int32_t> getSameCount(const LineupBooks& books) {
    std::map<std::string, int32_t> counts;
    const auto leader = findLeader(books);
    if (!leader) return counts;
    const PropertyValues basicValues = readBasicValues(*leader);
    for (const auto& book : books) {
        if (!book) continue;
        for (const auto& value : book->readTeamProperties()) {
            const auto* basicValue = findIn(basicValues, value->propertyID);
            // The property and its basic value must both agree. If the leader and two others have
            // a value of 5 and a fourth book has 3 for the same property, the count is 3. The
            // exact comparison works because the values come straight from the design data.
            if (basicValue && *basicValue == value->basicValue) ++counts[value->propertyID];
        }
    }
    return counts;
}

PropertyValues getTeamPropertyValue(const LineupBooks& books) {
    const auto leader = findLeader(books);
    if (!leader) return {};
    PropertyValues bonus = readBasicValues(*leader);
    const auto counts = getSameCount(books);
    for (auto& [property, value] : bonus) {
        // The count picks the factor: a basic value of 5 shared by three books becomes 10 if the
        // table holds 2 for three.
        value *= lookUp(ArtOfWarManager::instance().multiple, lookUp(counts, property));
    }
    return bonus;
}

std::shared_ptr<UserArtOfWarBook> ArtOfWarManager::createNewBook(const std::string& dataId,
                                                                 const std::string& uuid, int32_t level,
                                                                 int32_t experience) const {
    // Refused at once, since without a design the book would show and give nothing. The caller has
    // to expect null.
    if (!readArtOfWarData(dataId)) {
        Utility::warn(*this, "No book " + dataId);
        return nullptr;
    }
    auto book = std::make_shared<UserArtOfWarBook>();
    book->id = uuid;
    book->dataId = dataId;
    book->level = level;
    book->experience = experience;
    return book;
}

}  // namespace talvek

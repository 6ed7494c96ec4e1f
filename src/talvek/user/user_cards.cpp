/*
 * Holds the player's heroes, equipment and books by id and tells where each one stands: in the
 * current slots, in the formations of battleArrayData or in the tactical slots. The current slots
 * hold objects, with null for a free place, while formations and tactical slots hold ids, with an
 * empty string for a free place. Guards are read through their master, so their look-ups depend on
 * guardMasters_, which keepHero extends and readAllGuards rebuilds. Limits for commanding and bags
 * come from the user data and are 0 without it.
 */
#include "talvek/battlearray/battle_array_data.h"
#include "talvek/core/util/look_up.h"
#include "talvek/equip/equip.h"
#include "talvek/game/constant.h"
#include "talvek/handbook/handbook_data.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/lineup.h"
#include "talvek/tactical/reinforcement_data.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/user/user.h"
#include "talvek/user/user_data.h"
#include "talvek/user/user_notices.h"

// The player's cards, and where they stand.
namespace talvek {
namespace {

// Goes through the whole map, since its key is the card's own id and several cards can share a
// design. The result follows the order of those ids.
template <class Own>
std::vector<std::shared_ptr<Own>> withDesign(const std::map<std::string, std::shared_ptr<Own>>& all,
                                             std::string_view designId) {
    std::vector<std::shared_ptr<Own>> found;
    for (const auto& [id, own] : all) {
        if (own->dataId == designId) found.push_back(own);
    }
    return found;
}

template <class Own>
int32_t indexOf(const std::vector<std::shared_ptr<Own>>& slots, std::string_view id) {
    const auto found = std::ranges::find_if(slots, [&](const auto& own) { return own && own->id == id; });
    // Null slots are passed over but still counted: in null, A, B the index of B is 2. An empty id
    // gives -1.
    return id.empty() || found == slots.end() ? -1 : static_cast<int32_t>(found - slots.begin());
}

// Empty strings mark free places, so an empty id must not count as listed.
bool lists(const std::vector<std::string>& ids, const std::string& id) {
    return !id.empty() && std::ranges::count(ids, id) > 0;
}

}  // namespace

std::shared_ptr<Hero> User::readHero(const std::string& heroId) const {
    return lookUp(heros_, heroId);
}

std::vector<std::shared_ptr<Hero>> User::readHeroByDataId(std::string_view heroDataId) const {
    return withDesign(heros_, heroDataId);
}

std::vector<std::shared_ptr<Hero>> User::readAllHeros() const {
    std::vector<std::shared_ptr<Hero>> all;
    for (const auto& [id, hero] : heros_) all.push_back(hero);
    return all;
}

// Only a hero that was really taken in is announced; keepHero alone adds without a notice.
void User::addHero(const std::shared_ptr<Hero>& hero) {
    if (keepHero(hero)) stage::World::current().get<UserNotices>().heroGained(*hero);
}

// Refuses null, an empty id and an id already held, so a hero that is there is not replaced.
bool User::keepHero(const std::shared_ptr<Hero>& hero) {
    if (!hero || hero->id.empty() || heros_.contains(hero->id)) {
        Utility::debug(*this, "Not added: " + (hero ? hero->id : std::string("no hero")));
        return false;
    }
    heros_[hero->id] = hero;
    // Records the guards the hero has at this moment; those assigned later enter the map through
    // readAllGuards.
    for (const auto& guard : hero->guards) {
        if (guard) guardMasters_[guard->id] = hero->id;
    }
    return true;
}

bool User::checkHeroIsGuard(const std::string& heroId) const {
    return !readMasterIdByGuardId(heroId).empty();
}

std::string User::readMasterIdByGuardId(const std::string& heroId) const {
    return lookUp(guardMasters_, heroId);
}

std::shared_ptr<Hero> User::readMasterByGuardId(const std::string& heroId) const {
    return readHero(readMasterIdByGuardId(heroId));
}

std::shared_ptr<Hero> User::readGuard(const std::string& heroId, const std::string& masterId) const {
    const auto master = readHero(masterId);
    return master ? master->readGuardById(heroId) : nullptr;
}

// A guard is fetched from its master's own guards, not from heros_.
std::shared_ptr<Hero> User::readHeroOrGuard(const std::string& heroId) const {
    return checkHeroIsGuard(heroId) ? readGuard(heroId, readMasterIdByGuardId(heroId)) : readHero(heroId);
}

// More than a read: the map of masters is emptied and filled again, so guards that have left a
// master drop out of it.
std::vector<std::shared_ptr<Hero>> User::readAllGuards() {
    std::vector<std::shared_ptr<Hero>> all;
    guardMasters_.clear();
    for (const auto& [id, hero] : heros_) {
        for (const auto& guard : hero->guards) {
            if (!guard) continue;
            all.push_back(guard);
            guardMasters_[guard->id] = id;
        }
    }
    return all;
}

std::vector<HeroUiData> User::readAllGuardsUiData() {
    std::vector<HeroUiData> all;
    for (const auto& guard : readAllGuards()) all.push_back(guard->readHeroUiData());
    return all;
}

void User::addHandBookHero(const std::string& heroDataId) {
    if (HandBookManager::instance().containsDataId(heroDataId) && !lists(handBookHero, heroDataId)) {
        handBookHero.push_back(heroDataId);
    }
}

std::shared_ptr<Equip> User::readEquip(const std::string& equipId) const {
    return lookUp(equips, equipId);
}

std::vector<std::shared_ptr<Equip>> User::readEquipByDataId(std::string_view equipDataId) const {
    return withDesign(equips, equipDataId);
}

void User::addEquip(std::shared_ptr<Equip> equip) {
    // A piece with a known id replaces the old one. std::move is only a cast, so the id is still
    // readable when the key is looked up.
    if (equip) equips[equip->id] = std::move(equip);
}

std::shared_ptr<UserArtOfWarBook> User::readArtOfWarBook(const std::string& bookId) const {
    return lookUp(userArtOfWarBooks, bookId);
}

LineupBooks User::readArtOfWarByDataId(std::string_view bookDataId) const {
    return withDesign(userArtOfWarBooks, bookDataId);
}

LineupBooks User::readArtOfWarByIdAndLevel(std::string_view bookDataId, int32_t leastLevel,
                                           std::string_view mainBookId) const {
    LineupBooks books = readArtOfWarByDataId(bookDataId);
    // Leaves the books that may be used up beside the main one: with a least level of 3, books of
    // level 2 go, and so do the main book and those that already have a slot.
    std::erase_if(books, [&](const auto& book) {
        return book->level < leastLevel || book->id == mainBookId || checkBookInAllSlot(book->id);
    });
    return books;
}

void User::addArtOfWarBook(std::shared_ptr<UserArtOfWarBook> book) {
    if (!book) return Utility::debug(*this, "No book added");
    // A book whose id is known keeps its old entry, unlike equipment.
    userArtOfWarBooks.try_emplace(book->id, book);
}

int32_t User::highMakeType() const {
    // Searches from the back, and the distance to rend is the position counted from 1: with only
    // entries 0 and 2 true the result is 3. With none true it is 0, which is raised to 1.
    const auto highest = std::find(artOfWarMakes.rbegin(), artOfWarMakes.rend(), true);
    return std::max(1, static_cast<int32_t>(artOfWarMakes.rend() - highest));
}

int32_t User::readHeroSlotIndex(std::string_view heroId) const {
    return indexOf(heroSlots, heroId);
}

bool User::checkHeroInAllSlot(const std::string& heroId) const {
    // Without any formations the current slots answer instead.
    if (battleArrayData.empty()) return checkHeroInSlot(heroId);
    for (int32_t type = 0; type < static_cast<int32_t>(battleArrayData.size()); ++type) {
        if (checkHeroInBattleArray(type, heroId)) return true;
    }
    return false;
}

bool User::checkHeroInBattleArray(int32_t type, const std::string& heroId) const {
    const auto& formation = lookUp(battleArrayData, type);
    return formation && lists(formation->heroSlots, heroId);
}

bool User::checkEquipInSlot(std::string_view equipId) const {
    return std::ranges::any_of(equipSlots, [&](const auto& group) {
        return group && std::ranges::any_of(group->pieces(),
                                            [&](const auto& equip) { return equip && equip->id == equipId; });
    });
}

// Looks only at the formations, so with none the answer is false even for a piece in equipSlots.
bool User::checkEquipInAllSlot(const std::string& equipId) const {
    return std::ranges::any_of(battleArrayData, [&](const auto& formation) {
        return formation && std::ranges::any_of(formation->equipSlots,
                                                [&](const auto& worn) { return lists(worn, equipId); });
    });
}

// Gives at most one place per formation, as formation index and slot index: slot 1 of formation 0
// and slot 0 of formation 2 give {0, 1} and {2, 0}.
std::vector<User::BookPlace> User::readBookInAllSlot(const std::string& bookId) const {
    std::vector<BookPlace> places;
    for (std::size_t type = 0; type < battleArrayData.size(); ++type) {
        // An empty id would match the first free slot.
        if (!battleArrayData[type] || bookId.empty()) continue;
        const auto& slots = battleArrayData[type]->artOfWarBookSlots;
        const auto found = std::ranges::find(slots, bookId);
        if (found == slots.end()) continue;
        places.push_back({static_cast<int32_t>(type), static_cast<int32_t>(found - slots.begin())});
    }
    return places;
}

int32_t User::readBookBattleIndex(std::string_view bookId) const {
    return indexOf(userBookInfos, bookId);
}

// Index of the last formation that is set: for A, null, B, null it is 2, and -1 when there is
// none.
int32_t User::readBattleArrayMaxValue() const {
    const auto highest = std::find_if(battleArrayData.rbegin(), battleArrayData.rend(),
                                      [](const auto& formation) { return !!formation; });
    return static_cast<int32_t>(battleArrayData.rend() - highest) - 1;
}

int32_t User::readFightingNumber() const {
    return Lineup::of(*this).fightingNumber();
}

int32_t User::commanding() const {
    const auto rules = userData();
    return rules ? rules->commandingPoints(level, rankData().get()) : 0;
}

int32_t User::getInSlotCommanding() const {
    int32_t sum = 0;
    for (const auto& hero : heroSlots) sum += hero ? hero->commanding : 0;
    return sum;
}

// An id whose hero is no longer held adds nothing to the sum.
int32_t User::getBattleArrayInSlotCommanding(int32_t type) const {
    int32_t sum = 0;
    if (const auto& formation = lookUp(battleArrayData, type)) {
        for (const std::string& heroId : formation->heroSlots) {
            const auto hero = readHero(heroId);
            sum += hero ? hero->commanding : 0;
        }
    }
    return sum;
}

// True means that the new value would exceed the limit. If a hero goes from 5 to 8 in slots that
// sum to 18, the change of 3 makes 21, too much for a limit of 20. A hero without a place gives
// false.
bool User::checkChangeHeroCommanding(const std::string& oldHeroId, int32_t newCommanding) const {
    if (!checkHeroInAllSlot(oldHeroId)) return false;
    const auto hero = readHero(oldHeroId);
    const int32_t change = newCommanding - (hero ? hero->commanding : 0);
    if (battleArrayData.empty()) return getInSlotCommanding() + change > commanding();
    for (int32_t type = 0; type < static_cast<int32_t>(battleArrayData.size()); ++type) {
        // Only formations with this hero are affected, and one over the limit is enough.
        if (checkHeroInBattleArray(type, oldHeroId) &&
            getBattleArrayInSlotCommanding(type) + change > commanding()) {
            return true;
        }
    }
    return false;
}

void User::setTacticalSlots(std::vector<std::string> heroIds) {
    // The number of places never shrinks: 3 ids for 5 places leave two empty ones at the end.
    heroIds.resize(std::max(heroIds.size(), tacticalSlots_.size()));
    tacticalSlots_ = std::move(heroIds);
}

void User::refreshTacticalSlots(Reinforcement reinforcement) {
    // Comes before the filling below, so that the places cleared here can take heroes of the
    // line-up.
    if (reinforcement == Reinforcement::keep) {
        for (std::string& heroId : tacticalSlots_) {
            if (!checkHeroInSlot(heroId) && !ReinforcementManger::instance().readHero(heroId)) heroId.clear();
        }
    }
    // Heroes already listed keep their place, the others take the first free one, and those that
    // find none are left out.
    for (const auto& hero : heroSlots) {
        if (!hero || lists(tacticalSlots_, hero->id)) continue;
        const auto free = std::ranges::find(tacticalSlots_, std::string());
        if (free != tacticalSlots_.end()) *free = hero->id;
    }
}

// An id that belongs to no held hero counts as the present reinforcement and is replaced first.
// Otherwise the remembered place is taken if it is still empty, then the first free one. With no
// place left nothing changes.
void User::setTacticalReinforcement(const std::string& heroId) {
    auto place = std::ranges::find_if(
        tacticalSlots_, [this](const std::string& other) { return !other.empty() && !readHero(other); });
    if (place == tacticalSlots_.end()) {
        const auto* kept = findIn(tacticalSlots_, reinforcementIndex_);
        place = kept && kept->empty() ? tacticalSlots_.begin() + reinforcementIndex_
                                      : std::ranges::find(tacticalSlots_, std::string());
    }
    if (place != tacticalSlots_.end()) *place = heroId;
}

void User::removeTacticalReinforcement(const std::string& heroId) {
    const auto place = heroId.empty() ? tacticalSlots_.end() : std::ranges::find(tacticalSlots_, heroId);
    // Remembered before the place is cleared, so that the next reinforcement can return to it:
    // removing r from a, r, b stores 1. If the id is not found, -1 discards an earlier memory.
    reinforcementIndex_ =
        place == tacticalSlots_.end() ? -1 : static_cast<int32_t>(place - tacticalSlots_.begin());
    if (place != tacticalSlots_.end()) place->clear();
}

void User::renewTacticalHero(const std::string& oldId, const std::string& newId) {
    // An empty old id would write the new one into every free place.
    if (!oldId.empty()) std::ranges::replace(tacticalSlots_, oldId, newId);
}

// The hero bag grows with level and purchases, the two below with purchases alone.
int32_t User::getMaxHeroBagAmount() const {
    const auto rules = userData();
    return rules ? rules->heroBagSize(level, storeData.buyHeroBagTimes) : 0;
}

int32_t User::getMaxEquipBagAmount() const {
    const auto rules = userData();
    return rules ? rules->equipBagSize(storeData.buyEquipBagTimes) : 0;
}

int32_t User::getMaxArtOfWarBagAmount() const {
    const auto rules = userData();
    return rules ? rules->bookBagSize(storeData.buyArtOfWarBagTimes) : 0;
}

}  // namespace talvek

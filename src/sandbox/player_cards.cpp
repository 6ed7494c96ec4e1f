/*
 * Looks after the cards in a player's record and the places that name them. Places hold only
 * uuids, with an empty string for a free one, so a card that leaves or gets a new uuid has to be
 * renamed in the lineup, the battle order and the stored formations alike. Removing and replacing
 * therefore end in `renameInFormations`. The lineup itself is the truth for the current formation:
 * `switchToFormation` loads it from a stored one, and `keepFormationInStep` writes it back.
 */
#include <algorithm>

#include "sandbox/player.h"
#include "talvek/core/util/look_up.h"
#include "talvek/handbook/handbook_data.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/lineup.h"
#include "talvek/msg/battle_array.h"
#include "talvek/rank/rank_data.h"
#include "talvek/user/user_data.h"

// A player's cards, and where they stand.
namespace sandbox {

using namespace talvek;

namespace {

// The entry of the list that holds the card; null when the card isn't in it.
template <class Card>
std::shared_ptr<Card>* placeOfCard(std::vector<std::shared_ptr<Card>>& cards, const std::string& id) {
    // The result points into the list, so a caller can overwrite the entry in place. It holds only
    // until the list grows or shrinks.
    const auto found = std::ranges::find_if(cards, [&](const auto& card) { return card && card->id == id; });
    return found == cards.end() ? nullptr : &*found;
}

// An empty id names nobody. Without that check it would match every free place.
bool namesCard(const std::vector<std::string>& ids, const std::string& id) {
    return !id.empty() && std::ranges::count(ids, id) > 0;
}

// Uuids are unique only among one player's cards, and a client takes a card with one of its player's uuids
// for his own.
template <class Card>
std::shared_ptr<Card> forOthers(const SUserInfo& owner, const std::shared_ptr<Card>& card) {
    if (!card) return nullptr;
    // A copy, since the id is rewritten and the owner's record must keep its own. Card "7" of
    // owner "12" is shown as "12-7".
    auto shown = std::make_shared<Card>(*card);
    shown->id = owner.id + "-" + card->id;
    return shown;
}

// One search serves heroes, books and equipment, since a uuid belongs to one card of the player.
// An empty id ends the loop before it starts, or it would be found at the first free place.
int32_t slotInFormation(const SBattleArrayInfo& formation, const std::string& id) {
    for (int32_t slot = 0; slot < Player::slots && !id.empty(); ++slot) {
        if (lookUp(formation.heroSlots, slot) == id || lookUp(formation.artOfWarBookSlots, slot) == id ||
            namesCard(lookUp(formation.equipSlots, slot), id)) {
            return slot;
        }
    }
    return -1;
}

// A formation may leave out the places that are empty.
SBattleArrayInfo withAllPlaces(SBattleArrayInfo formation) {
    // Works on its own copy, so the stored formation stays as short as it was. The outer list must
    // have all its slots before the loop fills up each of them.
    formation.heroSlots.resize(Player::slots);
    formation.artOfWarBookSlots.resize(Player::slots);
    formation.equipSlots.resize(Player::slots);
    for (auto& worn : formation.equipSlots) worn.resize(Player::placesForEquips);
    return formation;
}

// A formation at rest may have lost its leader to an exchange. Somebody of its own takes his place, with what
// he wears, or else the one who leads now.
void appointLeader(SBattleArrayInfo& formation, const std::string& currentLeader) {
    // Indexes the slots directly, so the formation must have been through `withAllPlaces`.
    constexpr std::size_t leader = Player::leaderSlot;
    auto& heroes = formation.heroSlots;
    if (!heroes[leader].empty()) return;
    const auto next = std::ranges::find_if(heroes, [](const auto& id) { return !id.empty(); });
    if (next == heroes.end()) {
        heroes[leader] = currentLeader;
        return;
    }
    // With A in slot 0, B in slot 3 and nobody in slot 2, A moves to slot 2 together with his
    // equipment and book. Whatever lay in slot 2 goes to slot 0, so the swap loses nothing.
    const auto slot = std::size_t(next - heroes.begin());
    std::swap(heroes[leader], heroes[slot]);
    std::swap(formation.equipSlots[leader], formation.equipSlots[slot]);
    std::swap(formation.artOfWarBookSlots[leader], formation.artOfWarBookSlots[slot]);
}

// An empty `newId` tells that the card is gone without a successor.
SBattleArrayUpdateResponse cardReplaced(int32_t type, const std::string& oldId, const std::string& newId) {
    SBattleArrayUpdateResponse update;
    update.type = type;
    update.replaceUid = oldId;
    update.afterUid = newId;
    return update;
}

}  // namespace

// Searches only the player's own list. A guard is found through `masterOf` or `heroOrGuard`.
std::shared_ptr<SHeroInfo> Player::hero(const std::string& id) const {
    const auto* place = placeOfCard(info().allheros, id);
    return place ? *place : nullptr;
}

std::shared_ptr<SHeroInfo> Player::masterOf(const std::string& guardId) const {
    for (const auto& master : info().allheros) {
        if (master && placeOfCard(master->guards, guardId)) return master;
    }
    return nullptr;
}

std::shared_ptr<SHeroInfo> Player::heroOrGuard(const std::string& id) const {
    const auto master = masterOf(id);
    return master ? *placeOfCard(master->guards, id) : hero(id);
}

std::shared_ptr<SEquipInfo> Player::equip(const std::string& id) const {
    return lookUp(info().equips, id);
}

std::shared_ptr<SUserArtOfWarBook> Player::book(const std::string& id) const {
    return lookUp(info().userArtOfWarBooks, id);
}

std::vector<std::string> Player::spareCards(int32_t type, const std::string& designId) const {
    // The order of the members is the order of sorting, and so decides which cards a payment takes
    // first. False sorts before true, which puts resting and guarded heroes behind the others. The
    // id comes last and settles ties, so that the same cards give the same order each time.
    struct Spare {
        bool rests, hasGuards;
        int32_t major, minor;
        std::string id;
        auto operator<=>(const Spare&) const = default;
    };
    std::vector<Spare> found;
    // `major` outweighs `minor`: a hero with `strengthenLv` 0 and `lvCurr` 12 is given up before
    // one with 1 and 1.
    const auto consider = [&](const auto& card, int32_t major, int32_t minor, bool hasGuards = false) {
        if (card.dataId == designId && slotOf(card.id) < 0)
            found.push_back({isInAnyFormation(card.id), hasGuards, major, minor, card.id});
    };
    if (type == Constant::CARD_TYPE_HERO) {
        for (const auto& card : info().allheros) {
            if (!card) continue;
            // Guard places can be null, so the size alone doesn't tell. One null among two places
            // gives 1 < 2, a guard; an empty list gives 0 < 0, none.
            const bool hasGuards = std::ranges::count(card->guards, nullptr) < std::ssize(card->guards);
            consider(*card, card->strengthenLv, card->lvCurr, hasGuards);
        }
    } else if (type == Constant::CARD_TYPE_EQUIP) {
        for (const auto& [id, card] : info().equips) {
            if (card) consider(*card, card->upgradeLv, card->strengthenLv);
        }
    } else if (type == Constant::CARD_TYPE_ARTOFWAR_BOOK) {
        for (const auto& [id, card] : info().userArtOfWarBooks) {
            if (card) consider(*card, card->level, card->experience);
        }
    }
    std::ranges::sort(found);
    std::vector<std::string> ids;
    for (const Spare& card : found) ids.push_back(card.id);
    return ids;
}

bool Player::isBagFull(int32_t cardType) const {
    // Without store data, the sizes are worked out from the purchases of a default `SStoreInfo`.
    const SStoreInfo bought = info().storeData ? *info().storeData : SStoreInfo();
    switch (cardType) {
        case Constant::CARD_TYPE_HERO:
            return std::ssize(info().allheros) >= rules().heroBagSize(info().level, bought.buyHeroBagTimes);
        case Constant::CARD_TYPE_EQUIP:
            return std::ssize(info().equips) >= rules().equipBagSize(bought.buyEquipBagTimes);
        case Constant::CARD_TYPE_ARTOFWAR_BOOK:
            return std::ssize(info().userArtOfWarBooks) >= rules().bookBagSize(bought.buyArtOfWarBagTimes);
        default:
            return false;
    }
}

void Player::add(std::shared_ptr<SHeroInfo> card) {
    // A uuid that is taken already keeps its hero, whereas equipment and books overwrite theirs.
    // The handbook entry comes before the move, which leaves `card` empty.
    if (!card || hero(card->id)) return;
    addToHandbook(card->dataId);
    info().allheros.push_back(std::move(card));
}

void Player::add(std::shared_ptr<SEquipInfo> card) {
    if (card) info().equips[card->id] = card;
}

void Player::add(std::shared_ptr<SUserArtOfWarBook> card) {
    if (card) info().userArtOfWarBooks[card->id] = card;
}

void Player::addToHandbook(const std::string& heroDesignId) {
    // Only designs known to the handbook are entered, and each once, so this can be called for
    // every hero that arrives.
    if (HandBookManager::instance().containsDataId(heroDesignId) &&
        !namesCard(info().handBookHero, heroDesignId)) {
        info().handBookHero.push_back(heroDesignId);
    }
}

void Player::removeCard(const std::string& cardId) {
    const std::string id = cardId;  // it may be the card's own member, or a slot
    // The place is emptied, not erased, so the other guards keep their positions.
    if (const auto master = masterOf(id)) *placeOfCard(master->guards, id) = nullptr;
    // Must come before the erasing and renaming below: it needs the old uuid still in its place,
    // and the card still in the bag to tell a hero from equipment.
    if (isInAnyFormation(id) && !book(id)) {
        push(cardReplaced(hero(id) ? SBattleArrayUpdateResponse::HERO : SBattleArrayUpdateResponse::EQUIP, id,
                          ""));
    }
    // `hero` returns its own pointer, not a reference into the list, so the value compared stays
    // the same while entries shift. If no hero has the uuid it is null, and only null entries go.
    std::erase(info().allheros, hero(id));
    info().equips.erase(id);
    info().userArtOfWarBooks.erase(id);
    renameInFormations(id, "");
}

void Player::replace(std::string oldId, std::shared_ptr<SHeroInfo> card) {
    const auto master = masterOf(oldId);
    // A guard is exchanged within his master's list, anyone else in the bag. The entry is
    // overwritten, so the new card keeps the position of the old one.
    auto* place = placeOfCard(master ? master->guards : info().allheros, oldId);
    if (!place || !card) return;
    *place = card;
    addToHandbook(card->dataId);
    // With the same uuid every place still names the right card, and the client has nothing to
    // exchange.
    if (card->id == oldId) return;
    if (isInAnyFormation(oldId)) push(cardReplaced(SBattleArrayUpdateResponse::HERO, oldId, card->id));
    renameInFormations(oldId, card->id);
}

void Player::replace(std::string oldId, std::shared_ptr<SEquipInfo> card) {
    // Erasing comes first, as the new card may carry the same uuid and would otherwise be erased
    // itself. If the player doesn't have the old card, nothing is added.
    if (!card || info().equips.erase(oldId) == 0) return;
    add(card);
    if (card->id == oldId) return;
    if (isInAnyFormation(oldId)) push(cardReplaced(SBattleArrayUpdateResponse::EQUIP, oldId, card->id));
    renameInFormations(oldId, card->id);
}

// The client finds the places of a book itself, from the answer that brings the new one.
void Player::replace(std::string oldId, std::shared_ptr<SUserArtOfWarBook> card) {
    if (!card || info().userArtOfWarBooks.erase(oldId) == 0) return;
    add(card);
    renameInFormations(oldId, card->id);
}

// `oldId` must not refer to one of the places themselves: it would change with the first
// replacement and the rest would be missed. That is why the callers hold a copy. It must not be
// empty either, or `newId` would fill every free place.
void Player::renameInFormations(const std::string& oldId, const std::string& newId) {
    SUserInfo& player = info();
    // Gathers pointers to the lists before anything is written. None of the lists may be resized
    // until the last loop is done.
    std::vector lists{&player.heroSlots, &player.equippedBooks, &player.tacticalSlots, &player.tHeroSlots};
    for (auto& worn : player.equipSlots) lists.push_back(&worn);
    for (const auto& formation : player.battleArrayData) {
        if (!formation) continue;
        lists.insert(lists.end(), {&formation->heroSlots, &formation->artOfWarBookSlots});
        for (auto& worn : formation->equipSlots) lists.push_back(&worn);
    }
    for (auto* list : lists) std::ranges::replace(*list, oldId, newId);
}

int32_t Player::slotOf(const std::string& cardId) const {
    // Reads the lineup and not the stored current formation, which follows only after the request.
    return slotInFormation(*lineupAsFormation(), cardId);
}

bool Player::isInAnyFormation(const std::string& cardId) const {
    return slotOf(cardId) >= 0 || std::ranges::any_of(info().battleArrayData, [&](const auto& formation) {
               return formation && slotInFormation(*formation, cardId) >= 0;
           });
}

std::shared_ptr<SBattleArrayInfo> Player::lineupAsFormation() const {
    auto formation = std::make_shared<SBattleArrayInfo>();
    formation->heroSlots = info().heroSlots;
    formation->equipSlots = info().equipSlots;
    formation->artOfWarBookSlots = info().equippedBooks;
    return formation;
}

void Player::switchToFormation(int32_t type) {
    // Nothing changes when no formation is stored under this type.
    const auto& stored = lookUp(info().battleArrayData, type);
    if (!stored) return;
    SBattleArrayInfo formation = withAllPlaces(*stored);
    // The leader who may step in is read from the lineup, so this must happen before the lineup is
    // overwritten. The stored formation isn't touched here; `keepFormationInStep` later writes an
    // appointed leader back to it.
    appointLeader(formation, lookUp(info().heroSlots, leaderSlot));
    info().heroSlots = formation.heroSlots;
    info().equipSlots = formation.equipSlots;
    info().equippedBooks = formation.artOfWarBookSlots;
    info().curBattleArray = type;
}

void Player::keepFormationInStep() {
    SUserInfo& player = info();
    // Those who left the lineup are cleared first, which frees their places for the newcomers. If
    // the order is A, B, C and the lineup has A, C, D, then B goes and D takes his place: A, D, C.
    // The others keep their turn.
    for (std::string& heroId : player.tacticalSlots) {
        // Whoever isn't the player's own is a reinforcement, and stays.
        if (hero(heroId) && !namesCard(player.heroSlots, heroId)) heroId.clear();
    }
    for (const std::string& heroId : player.heroSlots) {
        if (heroId.empty() || namesCard(player.tacticalSlots, heroId)) continue;
        const auto free = std::ranges::find(player.tacticalSlots, std::string());
        // When no place is free, the hero stays out of the battle order.
        if (free != player.tacticalSlots.end()) *free = heroId;
    }

    const auto& stored = lookUp(player.battleArrayData, player.curBattleArray);
    SBattleArrayRefreshResponse refresh;
    refresh.bAInfo = lineupAsFormation();
    // The stored formation is filled up before it is compared, so one that merely leaves out empty
    // places doesn't count as changed. An equal one causes no push.
    if (!stored || sameContent(withAllPlaces(*stored), *refresh.bAInfo)) return;
    *stored = *refresh.bAInfo;
    push(refresh);
}

int32_t Player::commandingLimit() const {
    return rules().commandingPoints(info().level, RankManager::instance().readRankData(info().rank).get());
}

int32_t Player::commandingOf(const std::vector<std::string>& heroIds) const {
    int32_t sum = 0;
    for (const std::string& id : heroIds) {
        const auto card = hero(id);
        // Empty slots and unknown uuids add nothing, so a list of slots can be passed as it is.
        if (!card) continue;
        // The commanding points aren't read from the card but worked out afresh by `Hero`, so the
        // sum follows the card's present state.
        Hero workedOut;
        workedOut.initByMsgData(*card);
        sum += workedOut.commanding;
    }
    return sum;
}

talvek::Lineup Player::lineup() const {
    return talvek::Lineup::of(info());
}

int32_t Player::fightingNumber() const {
    return lineup().fightingNumber();
}

// Appends to the lists of `detail`, which should therefore come in empty. Places without a card
// give null entries, so positions in the lists match the slots.
void Player::describeTeam(SUserDetailBase& detail) const {
    const SUserInfo& player = info();
    detail.userName = player.nickname;
    detail.userLevel = player.level;
    detail.alliance = player.alliance;
    detail.officialRank = player.rank;
    for (const std::string& id : player.heroSlots) detail.heroInfos.push_back(forOthers(player, hero(id)));
    for (const std::string& id : player.equippedBooks) detail.aowInfos.push_back(forOthers(player, book(id)));
    for (const auto& worn : player.equipSlots) {
        auto& pieces = detail.equipInfos.emplace_back();
        for (const std::string& id : worn) pieces.push_back(forOthers(player, equip(id)));
    }
}

}  // namespace sandbox

/*
 * Lets players borrow each other's leading heroes. A player's ReinforcementOffers keeps only
 * lender ids; topUpOffers() fills that list, and listOffers() turns it into what the client sees,
 * computed from the lenders' present state. arrangeTeam() accepts a lent hero only through
 * Reinforcement::find(), which matches the team's positions against the same list. join() then
 * puts the hero into a team, and useUp() strikes the lender off both the list and the positions.
 */
#include "sandbox/reinforcements.h"

#include <algorithm>

#include "sandbox/game_server.h"
#include "talvek/core/util/look_up.h"
#include "talvek/guide/guide_data.h"
#include "talvek/msg/tactical.h"
#include "talvek/tactical/reinforcement_data.h"
#include "talvek/vip/vip_data.h"

namespace sandbox {

using namespace talvek;

struct ReinforcementOffers : Record {
    std::vector<std::string> lenderIds;
    TALVEK_RECORD(ReinforcementOffers, Record, "sandbox.ReinforcementOffers", lenderIds)
};
SANDBOX_RECORD(ReinforcementOffers)
SANDBOX_RECORD(Friendships)

namespace {

constexpr int32_t refreshPriceStep = 10;  // the day's first refresh is free

const ReinforcementOption& offerRules() {
    return *ReinforcementManger::instance().option;
}

// Uuids are unique only among one player's cards, so the lent card travels under another.
std::string lentHeroId(const std::string& lenderId) {
    // find() and useUp() rebuild this id to recognise the guest among the positions, so its form
    // must be the same everywhere.
    return "lent-" + lenderId;
}

std::optional<Fighter> lentLeader(const Player& lender) {
    auto fighter = Fighter::ofHero(lender.info(), lookUp(lender.info().heroSlots, Player::leaderSlot));
    if (fighter) fighter->card.id = lentHeroId(lender.info().id);
    return fighter;
}

int32_t offerType(const Player& player, const std::string& lenderId) {
    return std::ranges::count(player.memory<Friendships>().playerIds, lenderId) > 0
               ? Constant::REINFORCEMENT_TYPE_FRIEND
               : Constant::REINFORCEMENT_TYPE_NONFRIEND;
}

// With an offset of -5, a level 30 player has outgrown lenders below 25; one of exactly 25 still
// counts.
bool hasOutgrown(const Player& player, const Player& lender) {
    return lender.info().level < player.info().level + offerRules().userCatchOffsetMinLevel;
}

// Friends whom the player hasn't outgrown come first, then lords of about his level. Those just shown come
// last.
void topUpOffers(Player& player, const std::vector<std::string>& shownIds = {}) {
    auto& lenderIds = player.memory<ReinforcementOffers>().lenderIds;
    if (std::ssize(lenderIds) >= offerRules().refreshAmount) return;
    // The stable sort keeps the shuffled order among equals, so chance decides between lords of
    // the same rank.
    auto others = player.server().dice.shuffled(player.server().players());
    std::ranges::stable_sort(others, {}, [&](const Player& other) {
        const bool goesFirst = offerType(player, other.info().id) == Constant::REINFORCEMENT_TYPE_FRIEND &&
                               !hasOutgrown(player, other);
        // Differences up to userCatchOffsetMaxLevel count alike: if it is 5, gaps of 2 and 5 both
        // give 5, while a gap of 8 gives 8 and comes later.
        const int32_t distance = std::max(std::abs(other.info().level - player.info().level),
                                          offerRules().userCatchOffsetMaxLevel);
        // The pair compares its first part first: even a friend who was just shown waits behind
        // strangers who were not.
        return std::pair(std::ranges::count(shownIds, other.info().id), goesFirst ? 0 : distance);
    });
    for (const Player& other : others) {
        if (std::ssize(lenderIds) >= offerRules().refreshAmount) break;
        if (other != player && std::ranges::count(lenderIds, other.info().id) == 0 && lentLeader(other))
            lenderIds.push_back(other.info().id);
    }
}

std::vector<std::shared_ptr<SReinforcementInfo>> listOffers(Player& player) {
    topUpOffers(player);
    std::vector<std::shared_ptr<SReinforcementInfo>> offers;
    for (const std::string& lenderId : player.memory<ReinforcementOffers>().lenderIds) {
        const auto lender = player.server().findPlayer(lenderId);
        const auto leader = lender ? lentLeader(*lender) : std::nullopt;
        if (!leader) continue;
        auto& offer = *offers.emplace_back(std::make_shared<SReinforcementInfo>());
        offer.id = lenderId;
        offer.gamerTag = lender->info().gamerTag;
        offer.name = lender->info().nickname;
        offer.level = lender->info().level;
        offer.heroLeader = std::make_shared<SHeroInfo>(leader->card);
        offer.heroHp = std::floor(leader->attributes[Constant::PROP_HP]);
        offer.heroPhysicalAttack = int32_t(leader->attributes[Constant::PROP_ATTACK_PHYSICAL]);
        offer.heroMagicalAttack = int32_t(leader->attributes[Constant::PROP_ATTACK_MAGICAL]);
        offer.type = offerType(player, lenderId);
    }
    return offers;
}

STacticalReinforcementResponse currentOffers(Player& player) {
    STacticalReinforcementResponse answer;
    answer.reinforcements = listOffers(player);
    return answer;
}

// The refreshes already made today set the price: 0, 10, 20 and so on, up to maxCash.
int32_t refreshPrice(const Player& player) {
    return std::min(player.info().refreshReinforcementsTime * refreshPriceStep, offerRules().maxCash);
}

// Serves the free and the paid request alike. Without enough cash neither the list nor the count
// changes, but the answer still reports the cash.
template <class Answer>
Answer refreshOffers(Player& player) {
    Answer answer;
    if (player.pay(cash(refreshPrice(player)))) {
        // The exchange empties the stored list before topUpOffers() runs, which might otherwise
        // find it full and return; the old ids go along so that they come last.
        topUpOffers(player, std::exchange(player.memory<ReinforcementOffers>().lenderIds, {}));
        answer.refreshReinforcement = listOffers(player);
        answer.time = ++player.info().refreshReinforcementsTime;
    } else {
        answer.status = Answer::FAIL_CASH_NOT_ENOUGH;
    }
    answer.userCash = player.info().cash;
    return answer;
}

bool mayRefreshOffers(const Player& player) {
    return player.info().vipLevel >= VipManager::instance().openRefreshReinforcement;
}

// Only a free refresh happens at once. Otherwise the answer quotes the price, and nothing is
// charged until a CUseCashRefreshRequest reaches onPayForOffers().
void onRefreshOffers(Player& player, const CRefreshReinforcementRequest&) {
    if (!mayRefreshOffers(player)) {
        SRefreshReinforcementResponse refusal;
        refusal.status = refusal.FAIL_VIP_LEVEL_NOT_ENOUGH;
        return player.send(refusal);
    }
    if (refreshPrice(player) == 0) return player.send(refreshOffers<SRefreshReinforcementResponse>(player));
    SRefreshCashResponse price;
    price.cash = refreshPrice(player);
    price.time = player.info().refreshReinforcementsTime;
    player.send(price);
}

// Checks the VIP level again and lets refreshOffers() work out the price anew, so it doesn't
// depend on an earlier quote.
SUseCashRefreshResponse onPayForOffers(Player& player, const CUseCashRefreshRequest&) {
    if (mayRefreshOffers(player)) return refreshOffers<SUseCashRefreshResponse>(player);
    SUseCashRefreshResponse refusal;
    refusal.status = refusal.FAIL_DESIGN_DATA_NOT_FIND;
    return refusal;
}

STacticalReinforcementResponse onAskForOffers(Player& player, const CTacticalReinforcementRequest&) {
    return currentOffers(player);
}

STacticalCode onArrange(Player& player, const CTacticalRequest& request) {
    arrangeTeam(player, request.tacticallist);
    return {};
}

// Nobody picks those, so they would fill the list for good. An unfinished battle may still need its lender.
void dropOutgrownOffers(Player& player) {
    if (player.info().unfinishedChapterIdx >= 0) return;
    // Friends are dropped too, and so are lenders who can no longer be found.
    std::erase_if(player.memory<ReinforcementOffers>().lenderIds, [&](const std::string& lenderId) {
        const auto lender = player.server().findPlayer(lenderId);
        return !lender || hasOutgrown(player, *lender);
    });
}

int32_t reinforcementLevel() {
    return lookUp(GuideManager::instance().mapOpenLevel, "GUIDE_FRIEND");
}

}  // namespace

void renewOutgrownOffers(Player& player) {
    // Dropping comes first, so that currentOffers() can fill the freed places in the same message.
    dropOutgrownOffers(player);
    if (player.info().level >= reinforcementLevel()) player.push(currentOffers(player));
}

// The friend list must be up to date before the call. A new friend is added even to a full list,
// which may then exceed refreshAmount. The record changes for an offline player too; only the
// message needs him online.
void renewOffers(Player player, const Player& other) {
    auto& lenderIds = player.memory<ReinforcementOffers>().lenderIds;
    const std::string& otherId = other.info().id;
    if (offerType(player, otherId) == Constant::REINFORCEMENT_TYPE_FRIEND &&
        std::ranges::count(lenderIds, otherId) == 0) {
        lenderIds.push_back(otherId);
    }
    if (player.isOnline() && player.info().level >= reinforcementLevel()) player.push(currentOffers(player));
}

void arrangeTeam(Player& player, std::vector<std::string> asked) {
    std::vector<std::string> positions(Team::positions);
    // Missing positions become empty and surplus ones are cut before find() looks, so the guest's
    // position is within the team.
    asked.resize(positions.size());
    const auto guest = Reinforcement::find(player, asked);
    for (std::size_t position = 0; position < positions.size(); ++position) {
        const std::string& heroId = asked[position];
        // A hero named twice keeps his first place. What is refused leaves a gap: with an own hero
        // a and an unknown x, "a, a, x" becomes a and two empty places.
        const bool isOwn = player.hero(heroId) && std::ranges::count(positions, heroId) == 0;
        if (isOwn || (guest && guest->position == int32_t(position))) positions[position] = heroId;
    }
    player.info().tacticalSlots = positions;
}

// Goes by the order of the offers, not of the positions: if two lent heroes are named, the lender
// listed first wins.
std::optional<Reinforcement> Reinforcement::find(Player& player, const std::vector<std::string>& positions) {
    for (const std::string& lenderId : player.memory<ReinforcementOffers>().lenderIds) {
        const auto place = std::ranges::find(positions, lentHeroId(lenderId));
        const auto lender = place != positions.end() ? player.server().findPlayer(lenderId) : std::nullopt;
        if (lender) {
            return Reinforcement{*lender, int32_t(place - positions.begin()),
                                 offerRules().readLoyalty(offerType(player, lenderId))};
        }
    }
    return std::nullopt;
}

void Reinforcement::join(Team& team) const {
    team.reinforce(lentLeader(lender), position);
}

void Reinforcement::useUp(Player& player) const {
    std::erase(player.memory<ReinforcementOffers>().lenderIds, lender.info().id);
    std::ranges::replace(player.info().tacticalSlots, lentHeroId(lender.info().id), std::string());
}

SANDBOX_FEATURE(Reinforcements, handlers) {
    handlers.on(&onArrange);
    handlers.on(&onAskForOffers);
    handlers.on(&onRefreshOffers);
    handlers.on(&onPayForOffers);
    handlers.at(Handlers::Moment::login, &renewOutgrownOffers);
    // With the count at 0 the next refresh is free again.
    handlers.at(Daily::game, [](Player& player) { player.info().refreshReinforcementsTime = 0; });
}

}  // namespace sandbox

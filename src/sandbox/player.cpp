/*
 * Moves currencies, materials and cards in and out of a player's record, and lets his level and
 * energy grow. Payments pass through `canPay`, which also picks the cards to give up, and then
 * through `change` and `removeCard`. Rewards pass through `change` as well, and `addCard` makes
 * the cards. Level-ups and regeneration hand out their energy through `grant`, so the same caps
 * hold for them. The tables at the top decide which field a reward type belongs to.
 */
#include "sandbox/player.h"

#include <cmath>

#include "sandbox/design_data.h"
#include "sandbox/game_server.h"
#include "talvek/core/util/look_up.h"
#include "talvek/rank/rank_data.h"
#include "talvek/user/currency_limits.h"
#include "talvek/user/user_data.h"
#include "talvek/vip/vip_data.h"

// What a player pays and gets.
namespace sandbox {

using namespace talvek;

namespace {

constexpr int32_t formationCount = 5;
// Materials and experience have no cap of their own and borrow that of money.
constexpr int32_t mostOfAnything = CurrencyLimits::money;

// `amountOf` and `change` both search this table, then `materialBags`. A type found in neither is
// counted as cards by the one and passed over by the other. Where `most` is 0, `change` asks
// `energyMax` instead.
constexpr struct {
    int32_t type;
    int32_t SUserInfo::* held;
    int32_t most;
} currencies[] = {
    {Constant::CURRENCY_TYPE_MONEY, &SUserInfo::money, CurrencyLimits::money},
    {Constant::CURRENCY_TYPE_CASH, &SUserInfo::cash, CurrencyLimits::cash},
    {Constant::CURRENCY_TYPE_PVP_POINT, &SUserInfo::pvpPoint, CurrencyLimits::pvpPoints},
    {Constant::CURRENCY_TYPE_ENERGY, &SUserInfo::energy, 0},  // the player's own maximum holds
    {Constant::CURRENCY_TYPE_LOYALTY, &SUserInfo::loyalty, CurrencyLimits::loyalty},
};

// Treasure boxes and recovery items share one bag, so an entry there is found under either type.
constexpr struct {
    int32_t type;
    std::map<std::string, int32_t> SUserInfo::* held;
} materialBags[] = {
    {Constant::CARD_TYPE_ITEM, &SUserInfo::items},
    {Constant::CARD_TYPE_EQUIP_SCROLL, &SUserInfo::equipScrollsMaterials},
    {Constant::CARD_TYPE_TREASURE_BOX, &SUserInfo::usableItems},
    {Constant::CARD_TYPE_RECOVERY_ITEM, &SUserInfo::usableItems},
    {Constant::CARD_TYPE_SKILL_LVUP_MATERIAL, &SUserInfo::skillMaterials},
    {Constant::CARD_TYPE_HERO_FRAGMENTS, &SUserInfo::heroFragments},
    {Constant::CARD_TYPE_ITEM_HERO_MATERIALS, &SUserInfo::heroMaterials},
    {Constant::CARD_TYPE_EQUIP_SCROLL_FRAGMENTS, &SUserInfo::equipScrollFragments},
};

}  // namespace

// Brings the record into the shape that the other methods index without checking. A handle may be
// made again and again for one account, since resizing to the length a list already has changes
// nothing.
Player::Player(GameServer& server, std::shared_ptr<Account> account)
    : server_(&server), account_(std::move(account)) {
    ensureDesignData();
    info().heroSlots.resize(slots);
    info().equippedBooks.resize(slots);
    info().equipSlots.resize(slots);
    for (auto& worn : info().equipSlots) worn.resize(placesForEquips);
    auto& formations = info().battleArrayData;
    formations.resize(formationCount);
    // The stored index must be in range before it picks a formation in the next line.
    info().curBattleArray = std::clamp(info().curBattleArray, 0, formationCount - 1);
    auto& current = formations[static_cast<size_t>(info().curBattleArray)];
    // A formation that was never stored starts as a copy of the lineup. The slots were resized
    // above, so the copy has all its places.
    if (!current) current = lineupAsFormation();
}

std::shared_ptr<Session> Player::session() const {
    return server_->findSession(*account_);
}

// Currencies ignore `designId`. A type that is in no table and isn't a kind of card gives 0, as
// `spareCards` then finds nothing.
int32_t Player::amountOf(int32_t type, const std::string& designId) const {
    for (const auto& currency : currencies) {
        if (currency.type == type) return info().*currency.held;
    }
    for (const auto& bag : materialBags) {
        if (bag.type == type) return lookUp(info().*bag.held, designId);
    }
    return static_cast<int32_t>(spareCards(type, designId).size());
}

// Does nothing for cards. `pay` and `grant` call it for every line all the same, and deal with the
// cards themselves.
void Player::change(int32_t type, const std::string& designId, std::int64_t difference) {
    const auto add = [difference](int32_t& held, int32_t most) {
        // The sum is taken in 64 bits, so it can't overflow before it is clamped. An amount
        // already above its cap isn't cut down, it just can't grow: with a cap of 100, 98 plus 5
        // gives 100, 120 plus 5 stays 120, and 120 minus 30 gives 90.
        held =
            static_cast<int32_t>(std::clamp<std::int64_t>(held + difference, 0, std::max({held, most, 0})));
    };
    for (const auto& currency : currencies) {
        if (currency.type == type)
            add(info().*currency.held, currency.most > 0 ? currency.most : energyMax());
    }
    for (const auto& bag : materialBags) {
        if (bag.type != type) continue;
        auto& held = info().*bag.held;
        add(held[designId], mostOfAnything);
        // The lookup above creates a missing entry, so one that ends at zero is taken out again
        // and the bag lists only what the player has.
        if (held[designId] == 0) held.erase(designId);
    }
}

// Several lines may ask for the same thing.
Payment Player::canPay(const Price& price) const {
    Payment payment;
    std::map<std::pair<int32_t, std::string>, std::int64_t> asked;
    for (const RewardData& line : price.lines) {
        const bool isCurrency = line.type >= Constant::CURRENCY_TYPE_MONEY;
        // Lines for the same thing share one sum. Of 100 money, a first line of 60 passes, but a
        // second one brings the sum to 120 and the price is refused.
        std::int64_t& sum = asked[{line.type, isCurrency ? "" : line.rewardID}];
        sum += line.amountMax;
        if (line.amountMax < 0 || sum > amountOf(line.type, line.rewardID))
            return {line.type ? line.type : -1, {}, {}};
        if (!Constant::comesAsCards(line.type)) continue;
        const auto spare = spareCards(line.type, line.rewardID);
        // `sum - line.amountMax` is what earlier lines have claimed of this design. After a line
        // for two cards, which took indexes 0 and 1, a line for one more takes index 2. The check
        // above keeps `sum` within the spare cards.
        for (auto card = std::size_t(sum - line.amountMax); card < std::size_t(sum); ++card) {
            payment.cardIds.push_back(spare[card]);
            payment.cardIdsByDesign[line.rewardID].push_back(spare[card]);
        }
    }
    return payment;
}

// The cards are chosen before anything is taken, so removing one can't alter the choice of the
// next.
Payment Player::pay(const Price& price) {
    Payment payment = canPay(price);
    if (!payment) return payment;
    const int32_t goldBefore = info().cash;
    for (const RewardData& line : price.lines) change(line.type, line.rewardID, -line.amountMax);
    for (const std::string& id : payment.cardIds) removeCard(id);
    // Compares the balance instead of adding up the lines, and runs the handlers only after the
    // whole price has been taken.
    if (info().cash < goldBefore)
        server_->handlers().run(Handlers::Gold::spent, *this, goldBefore - info().cash);
    return payment;
}

Granted Player::grant(const RewardData& reward, Amount amount) {
    Granted granted;
    granted.line = reward;
    // A negative amount counts as nothing, so a reward can't take anything away.
    granted.amount =
        std::max(0, amount == Amount::drawn ? server_->dice.between(reward.amountMin, reward.amountMax)
                                            : reward.amountMax);
    change(reward.type, reward.rewardID, granted.amount);
    for (int32_t card = 0; Constant::comesAsCards(reward.type) && card < granted.amount; ++card) {
        // `emplace_back` returns the new entry, so the uuid reported in `granted` is the one the
        // card gets.
        addCard(reward, granted.cardIds.emplace_back(server_->newCardId()));
    }
    return granted;
}

// Null entries are skipped, so the result can be shorter than the list.
std::vector<Granted> Player::grant(const std::vector<std::shared_ptr<RewardData>>& rewards) {
    std::vector<Granted> granted;
    for (const auto& reward : rewards) {
        if (reward) granted.push_back(grant(*reward));
    }
    return granted;
}

void Player::grant(const SRewardInfo& promised) {
    const auto reward = promised.getRewardData();
    if (!reward) return;
    if (!Constant::comesAsCards(reward->type)) return change(reward->type, reward->rewardID, promised.count);
    // For cards the uuids decide how many are added, not `count`. Without a list there is one
    // card, under `rewardUUID`.
    if (promised.uidList.empty()) addCard(*reward, promised.rewardUUID);
    for (const std::string& id : promised.uidList) addCard(*reward, id);
}

void Player::addCard(const RewardData& reward, const std::string& id) {
    if (reward.type == Constant::CARD_TYPE_HERO) add(newHeroCard(id, reward.rewardID, reward.level));
    if (reward.type == Constant::CARD_TYPE_EQUIP) add(newEquipCard(id, reward.rewardID));
    if (reward.type == Constant::CARD_TYPE_ARTOFWAR_BOOK) add(newBookCard(id, reward.rewardID, reward.level));
}

void Player::drawTeamProperties(Granted& books) {
    for (const std::string& id : books.cardIds) {
        const auto card = book(id);
        if (!card) continue;
        // The qualifier is needed, because the member of the same name hides the free function.
        // The result goes both to the card and to `books`, so the answer matches what is stored.
        card->teamProperties = sandbox::drawTeamProperties(card->dataId, server_->dice);
        books.bookTeamProperties[id] = card->teamProperties;
    }
}

// Throws instead of returning null, so callers use the result without a check.
const UserData& Player::rules() const {
    const auto design = UserManager::instance().getUserData(info().dataId);
    if (!design) throw std::runtime_error("There are no rules for players of the kind " + info().dataId);
    return *design;
}

// Say level 3 needs 100, level 4 needs 200, and the player has 80 at level 3. A gain of 150 makes
// 230, of which 100 pay for level 4 and 130 remain as experience. If 4 is the last level, the 130
// lapse and the result is 20, the part that was used.
int32_t Player::gainExperience(int32_t gain) {
    SUserInfo& player = info();
    if (gain <= 0 || player.level >= rules().lvMax) return 0;
    std::int64_t left = std::int64_t{player.experience} + gain;
    while (player.level < rules().lvMax) {
        const int32_t needed = rules().readExp(player.level);
        if (needed < 0 || left < needed) break;
        left -= needed;
        // The energy is read for the level being left, and the increment is done before `grant`
        // runs. The level-up handlers see the new level, but `experience` is written only after
        // the loop.
        grant(energy(rules().readLvupEnergy(player.level++)));
        server_->handlers().run(Handlers::Moment::levelUp, *this);
    }
    const bool isLast = player.level == rules().lvMax;
    player.experience = isLast ? 0 : static_cast<int32_t>(std::min<std::int64_t>(left, mostOfAnything));
    return isLast ? static_cast<int32_t>(gain - left) : gain;
}

int32_t Player::energyMax() const {
    // The rank data may be null. The temporary that holds it lives until the call has returned, so
    // passing the bare pointer is enough.
    return rules().mostEnergy(RankManager::instance().readRankData(info().rank).get());
}

// The countdown runs on while the energy is full, as the client's does.
void Player::regenerateEnergy() {
    const double now = server_->clock.now();
    double& counted = account_->energyCountedUntil;
    // A first count, or a clock that has been set back, starts from now and credits no time.
    if (counted == 0 || counted > now) counted = now;
    // Only whole seconds are counted. Of 2.7 seconds, 2 are used and the rest stays for the next
    // call, so frequent calls lose nothing.
    const double seconds = std::floor((now - counted) / ServerClock::second);
    counted += seconds * ServerClock::second;

    const std::int64_t period = std::max(rules().timePerEnergy, 1);
    const std::int64_t left = info().energyRecTime - static_cast<std::int64_t>(seconds);
    // With 10 seconds to go, a period of 60 and 135 seconds gone, `left` is -125. That gives 125 /
    // 60 + 1 = 3 energy, and the countdown stands at -125 + 180 = 55.
    const std::int64_t gained = seconds > 0 && left <= 0 ? -left / period + 1 : 0;
    info().energyRecTime = static_cast<int32_t>(left + gained * period);
    grant(energy(gained));
}

const VipAddPurchaseTimes& Player::vipAllowance() const {
    // Static, because a reference to it is returned.
    static const VipAddPurchaseTimes none;
    const auto allowance = VipManager::instance().addVipTime(info().vipLevel);
    return allowance ? *allowance : none;
}

}  // namespace sandbox

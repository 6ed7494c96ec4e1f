/*
 * Plays a table of game pages and holds the client to the numbers they show. The steps in a row
 * open its page, the numbers are read from its nodes and the player's own figures are measured;
 * then the offer is accepted, the figures are measured again, and the difference must match. The
 * figures come straight from the one User instance, not from the driver. A page that can't be
 * opened, shows no offer or costs too much is passed over without a failure.
 */
#include "tests/support/promises.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <numeric>
#include <sstream>

#include <gmock/gmock.h>

#include "talvek/hero/hero.h"
#include "talvek/user/user.h"

namespace tests {

using namespace talvek;

namespace {

using Measure = double (*)();

// Hit points are reals, and shown as whole numbers.
constexpr double wholeNumbers = 0.99;

User& player() {
    return User::instance();
}

double money() {
    return player().money();
}
double gold() {
    return player().cash();
}
double loyalty() {
    return player().loyalty();
}
double bluePills() {
    return player().heroMaterials.getAmount("pill_blue");
}
double placesForHeroes() {
    return player().getMaxHeroBagAmount();
}
double sweeps() {
    return player().sweepInstanceCount;
}
double booksOfDeeds() {
    return double(player().readHeroByDataId("experience_02").size());
}
// An empty slot of the lineup counts as 0. The pointer to a member lets levels and hit points
// share the loop.
template <class Value>
double ofLineup(Value Hero::* value) {
    double sum = 0;
    for (const auto& hero : player().heroSlots) sum += hero ? double((*hero).*value) : 0;
    return sum;
}
double levels() {
    return ofLineup(&Hero::lvCurr);
}
double hitPoints() {
    return ofLineup(&Hero::hpMax);
}
// Looks through all the player's heroes, so it needn't know which card came out of the change. The
// difference must stay below 0.99: a page's 1234 fits a hero with 1234.7, but not one with 1235.
bool hasHeroWithHitPoints(double amount) {
    return std::ranges::any_of(player().heros(), [&](const auto& entry) {
        return std::abs(entry.second->hpMax - amount) < wholeNumbers;
    });
}
// Taking a card apart counts on both sides of this sum: a card that yields 5 fragments moves it by
// 4, which is why that row gives theHeroHimself as its besides.
double fragmentsAndCards() {
    double sum = double(player().heros().size());
    for (const auto& [id, amount] : player().heroFragments.materials) sum += amount;
    return sum;
}

// A number on a page, and what it says of the player.
struct Word {
    enum Kind {
        costs,
        brings,
        makesHeroWithHitPoints,
        hasBrought,  // said only afterwards, by a result
    };

    Kind kind;
    // Null for makesHeroWithHitPoints, which is compared without a difference; the other kinds are
    // measured again after the offer and need one.
    Measure measure;
    std::string node;
    double besides = 0;  // what else becomes of the same, unsaid
    // All or nothing: the change may be the promise, or the promise plus the whole of this. A fee
    // of 200 with a luck of 500 may leave the player 200 poorer or 300 richer, and nothing in
    // between passes.
    double luck = 0;     // and what may
};

struct Promise {
    const char* page;
    const char* open;  // steps, from the home screen
    std::vector<Word> words;
    // Empty where opening the page already ends at the confirmation dialog, as for recharge;
    // agreeing to that dialog then takes the offer.
    const char* accept = "";  // steps; dialogs are agreed to afterwards
};

// clang-format off
std::vector<Promise> allPromises() {
    using enum Word::Kind;
    const Word step{makesHeroWithHitPoints, nullptr, "after_mc.line1.value"};
    const Word beyond{makesHeroWithHitPoints, nullptr, "after_mc.line0.value"};
    const Word price{costs, money, "need_money.consumeMoneyNumber"};
    constexpr double theHeroHimself = -1, coinsInABook = 500, goldOnTheRoad = 10;
    const Word goldAsked{costs, gold, "PanelCommonConfirm.cash.num"};
    const Word moneyAsked{costs, money, "PanelCommonConfirm.money.num"};
    return {
        // What brings something comes first, so that a poor lord can pay for the others.
        {"recharge", "tap btn_mall\ntap inpourBtn\nstep 500\ntap InpourUIItem#1\nwait PanelCommonConfirm", {{brings, gold, "PanelCommonConfirm.cash.num"}}},
        {"goal", "tap PanelHome.btnReward\nstep 600", {{brings, money, "BonusItem:\"Reach level 5\".amount"}}, "tap BonusItem:\"Reach level 5\"\nwait PanelCommonConfirm"},
        {"salary", "tap btnOfficialRank\nstep 500", {{brings, money, "receive.money.num"}}, "tap btn_receive\nwait PanelCommonConfirm"},
        {"patrol", "tap btnOfficialRank\nstep 500", {{hasBrought, money, "PanelParadeResult.money.txtName"}}, "tap btn_free_parade\nwait PanelParadeResult"},
        {"purse", "tap PanelHome.btnCardsBag\nstep 800\ntap tabs.mouse3\nstep 600", {{brings, money, "ItemCardItem:\"Heavy Purse\".description"}}, "tap ItemCardItem:\"Heavy Purse\"\nstep 600"},
        {"equipment sale", "tap PanelHome.btnEquipment\nstep 600\ntap EquipBagListPanel.btn_sell\nstep 600\ntap EquipUpgradeMaterialItem#1\ntap PickerPage.btn_confirm\nwait PanelCommonConfirm",
         {{brings, money, "PanelCommonConfirm.txt01"}}},
        {"hero sale", "tap PanelHome.btnCardsBag\nstep 800\ntap ListPage.BtnSell\nstep 600\ntap BtnAutoSell\nstep 800\ntap HeroListItem#1\ntap PickerPage.btn_confirm\nwait PanelCommonConfirm.money",
         {{brings, money, "PanelCommonConfirm.money.num"}}},
        {"level-up", "tap PanelHome.btnLevelup\ntap hero_info.card_mouse\nstep 500\ntap HeroListItem#1\ntap auto_select_card_btn\nstep 300",
         {price, {brings, levels, "lvup_level"}, {brings, hitPoints, "lvup_hp"}}, "tap confirm_btn\nstep 1500"},
        {"evolution", "tap PanelHome.btnUpgrade\ntap before_mc.card_mouse\nstep 500\ntap HeroDevelopRow:\"Can evolve\"\nstep 300",
         {price, step}, "tap confirm_btn\nstep 300"},
        {"star", "tap PanelHome.btnStrengthen\ntap before_mc.card_mouse\nstep 500\ntap HeroDevelopRow:\"Can enhance\"\nstep 300",
         {price, step}, "tap confirm_btn\nstep 300"},
        {"beyond the stars", "tap PanelHome.btnStrengthen\ntap before_mc.card_mouse\nstep 500\nscroll ListPage HeroDevelopRow:\"Advancement\"\ntap HeroDevelopRow:\"Advancement\"\nstep 300",
         {price, beyond}, "tap confirm_btn\nstep 300"},
        {"guard's place", "tap PanelHome.posCard0\ntap tabs.mouse2\nstep 300\ntap bodyguard_hero1.mouseMc\nwait PanelCommonConfirm", {moneyAsked}},
        {"advisor skill", "tap PanelHome.btnHeroSkill\nstep 500\ntap mouse1\nstep 500", {{costs, gold, "training.cash_fee"}}, "tap btn_leader_skill_cash\nstep 500"},
        {"formation", "tap PanelHome.battleArrayMc\nstep 900\ntap BasalticMouse\nwait PanelCommonConfirm", {moneyAsked}},
        {"equipment", "tap PanelHome.btnEquipment\nstep 600\ntap EquipListItem#1\nstep 300", {{costs, money, "strength_need_money.consumeMoneyNumber"}}, "tap btn_strength_equip\nstep 500"},
        {"taking apart", "tap PanelHome.btnFragments\nstep 800\ntap BtnDecompositionCard\nstep 800", {{brings, fragmentsAndCards, "DecomposeCardItem#1.yield.amount", theHeroHimself}}, "tap DecomposeCardItem#1\nstep 500"},
        {"exchange of cards", "tap btn_mall\ntap exchangeBtn\nstep 600\ntap ExchangeShopItem:\"Spare generals\"\nstep 300", {{brings, booksOfDeeds, "exchange_times"}}, "tap btn_exchange\nstep 500"},
        {"exchange of pills", "tap btn_mall\ntap exchangeBtn\nstep 600\ntap ListPage.mouse2\nstep 600\ntap ExchangeShopItem:\"green pills\"\nstep 300\nabsent exchange_times:\"1\"", {{brings, bluePills, "exchange_times"}}, "tap btn_exchange_all\nstep 500"},
        {"exchange's price", "tap btn_mall\ntap exchangeBtn\nstep 600\ntap ListPage.mouse2\nstep 600\ntap ExchangeShopItem:\"blue pills\"\nstep 300\nwait exchange_times", {{costs, money, "currencies.money.need"}}, "tap btn_exchange\nstep 500"},
        {"gold draw", "tap btn_mall\ntap lotteryBtn\nstep 300", {{costs, gold, "cash_shu_lottery.one.price.amount"}}, "tap cash_shu_lottery.one_times_btn\nwait PanelLotteryResult"},
        {"loyalty draw", "tap btn_mall\ntap lotteryBtn\nstep 300", {{costs, loyalty, "loyalty_lottery.one.price.amount"}}, "tap loyalty_lottery.one_times_btn\nwait PanelLotteryResult"},
        {"prayed for", "tap btn_mall\ntap randomShopBtn\nstep 300", {{costs, money, "goods.money.price"}}, "tap goods.money.buy\nstep 500"},
        {"prayer", "tap btn_mall\ntap randomShopBtn\nstep 300", {{costs, gold, "now_btn.cash"}}, "tap now_refresh_btn\nstep 500"},
        {"store", "tap btn_mall\ntap storeBtn\nstep 500\nabsent item_1:\"0\"", {{costs, gold, "item_1.cash"}, {brings, placesForHeroes, "item_1.places"}}, "tap item_1\nstep 500"},
        {"nobility gift", "tap btn_mall\ntap vipBtn\nstep 500\ntap PanelVIP.mouse1\nstep 500", {{costs, gold, "VIPShopItem#1.price"}}, "tap VIPShopItem#1\nstep 500"},
        {"promotion", "tap btnOfficialRank\nstep 500\ntap btn_promotion\nstep 500", {{costs, money, "needMoney.consumeMoneyNumber"}}, "tap OfficialRankPromotion.btn_promotion\nstep 500"},
        {"practice", "tap PanelHome.btnHeroSkill\nstep 500", {{costs, money, "practice1.costs.money.num", 0, coinsInABook}}, "tap firstLevel\nstep 2500"},
        {"new enemies", "tap btn_crown\ntap arenaBtn\nstep 600\ntap btn_refresh\nwait PanelCommonConfirm", {goldAsked}},
        {"paid patrol", "tap btnOfficialRank\nstep 500", {{costs, gold, "parade.price.cash", 0, goldOnTheRoad}, {hasBrought, money, "PanelParadeResult.money.txtName"}}, "tap btn_parade\nwait PanelParadeResult"},
        {"sweep", "tap btn_battle\ntap btnHero\ntap sweepAwayMc\nstep 500\ntap BattleSweepAwayListItem#1\nstep 500\ntap BattleSweepAwaySubListItem#1\nstep 500\ntap BtnBack\nstep 500\ntap BtnBattleSweepAll\nstep 500",
         {{costs, gold, "need_cash"}, {brings, sweeps, "battle_sweep_away_sum"}}, "tap btn_start_battle_sweep_away\ndialog Gain following rewards"},
        {"morale", "tap btn_crown\ntap lastBloodBtn\nstep 500\ntap btn_begin_fight\nstep 500", {{costs, money, "spend_money"}}, "tap btn_morale_up\nstep 1500"},
        {"highest morale", "tap btn_crown\ntap lastBloodBtn\nstep 500\ntap btn_begin_fight\nstep 500", {{costs, gold, "spend_cash"}}, "tap btn_morale_up_fill\nstep 500"},
        {"world boss", "tap btn_crown\ntap BossBtn\nstep 500\ntap BossListItem:\"Close after\"\nstep 1000", {{costs, money, "needMoneyMc"}}, "tap btn_money_begin_fight\nwait marks.reward_amount"},
    };
}
// clang-format on

// The first number in the last line of a text: "×20", "31/40", "+1,250", "Holds 5000 copper coins".
double readNumber(const std::string& text) {
    // Signs are dropped and fractions cut off: "-5" reads as 5 and "3.5" as 3. Gain or loss comes
    // from the word's kind instead.
    std::string digits;
    // Without a line break rfind gives npos, and npos + 1 wraps to 0, so the whole text is read. A
    // text that ends in a line break has an empty last line and so no number.
    for (const char letter : text.substr(text.rfind('\n') + 1)) {
        // The bytes of "×" can be negative as char, which isdigit doesn't allow, hence the cast.
        // Commas are skipped once digits have begun, and any other character ends the number:
        // "1,250/3,000" gives 1250.
        if (std::isdigit(static_cast<unsigned char>(letter)))
            digits += letter;
        else if (!digits.empty() && letter != ',')
            break;
    }
    if (digits.empty()) throw stage::Driver::Failure("There is no number in \"" + text + "\"");
    return std::stod(digits);
}

// False when a step can't be taken.
bool play(GameDriver& driver, const std::string& steps) {
    // The driver's answers are dropped; what counts is that it returns 0. It stops at the first
    // step that fails, so the later ones aren't tried on a page that never opened.
    std::istringstream words(steps);
    std::ostringstream answers;
    return driver.play(words, answers, stage::Driver::OnFailure::stop) == 0;
}

// Returns true once the offer was taken and compared, even if a comparison failed, because the
// expectations report without leaving the function. False means that nothing was compared.
bool isKept(GameDriver& driver, const Promise& promise) {
    if (!play(driver, promise.open)) return false;
    std::vector<double> had, said;
    for (const Word& word : promise.words) {
        had.push_back(word.measure ? word.measure() : 0);
        // A place is kept even for a result that can't be read yet, or the indexes of the words
        // after it would shift.
        said.push_back(0);
        if (word.kind == Word::hasBrought) continue;
        if (!driver.sees(word.node)) return false;
        said.back() = readNumber(driver.text(word.node));
        // With 100 gold and a price of 150 the page counts as having nothing to offer; a price of
        // exactly 100 is still tried.
        if (word.kind == Word::costs && said.back() > had.back()) return false;
    }
    if (!play(driver, promise.accept)) return false;
    // Results have to be read now, while the panel that accept waited for is open and before any
    // dialogs are agreed to.
    for (std::size_t index = 0; index < said.size(); ++index) {
        const Word& word = promise.words[index];
        if (word.kind == Word::hasBrought) said[index] = readNumber(driver.text(word.node));
    }
    // One offer may lead to several dialogs. The limit of four ends the loop if a dialog keeps
    // coming back.
    for (int dialogs = 0; dialogs < 4 && driver.sees("PanelCommonConfirm"); ++dialogs) driver.yes();
    driver.step(500);
    for (std::size_t index = 0; index < said.size(); ++index) {
        const Word& word = promise.words[index];
        SCOPED_TRACE(std::string(promise.page) + " says so at " + word.node);
        if (word.kind == Word::makesHeroWithHitPoints) {
            EXPECT_TRUE(hasHeroWithHitPoints(said[index])) << said[index];
            continue;
        }
        // For a card that yields 5 fragments: 8 cards and 20 fragments make 28 before, 7 and 25
        // make 32 after, so 32 - 28 - (-1) = 5, the number on the page.
        const double change = word.measure() - had[index] - word.besides;
        const double promised = word.kind == Word::costs ? -said[index] : said[index];
        // The tolerance allows for rounded hit points, while an error of 1 still fails. With a
        // luck of 0 both matchers ask for the same value.
        EXPECT_THAT(change, testing::AnyOf(testing::DoubleNear(promised, wholeNumbers),
                                           testing::DoubleNear(promised + word.luck, wholeNumbers)));
    }
    return true;
}

}  // namespace

std::set<std::string> keepPromises(GameDriver& driver) {
    std::set<std::string> kept;
    for (const Promise& promise : allPromises()) {
        try {
            if (isKept(driver, promise)) kept.insert(promise.page);
        } catch (const stage::Driver::Failure& failure) {
            ADD_FAILURE() << promise.page << ": " << failure.what();
        }
        // Done after a kept, a skipped and a broken page alike, since any of them may leave panels
        // open and the next row starts at the home screen. It stands outside the try, so a Failure
        // thrown here ends the whole round.
        driver.logInAgain();
    }
    return kept;
}

}  // namespace tests

/*
 * Manages the hero cards: who stands in the lineup, who is fed, evolved, strengthened or made a
 * guard, and which cards are sold or taken apart. lineup, spareHeroes and unwantedHeroes divide
 * the cards, and nearly all the routines start from one of them. A routine checks level, money and
 * commanding points before it opens a screen, and then gives achieve the change in the player's
 * state that proves success. The lists are snapshots, so they are drawn up again wherever cards
 * may have gone in between.
 */
#include <algorithm>

#include "talvek/battlearray/battle_array_data.h"
#include "talvek/core/util/look_up.h"
#include "talvek/fragments/fragments_data.h"
#include "talvek/hero/guard_place.h"
#include "talvek/hero/hero_guard_data.h"
#include "talvek/hero/hero_level_up.h"
#include "talvek/hero/hero_quality_up.h"
#include "talvek/hero/hero_step_cost.h"
#include "talvek/hero/hero_strengthen.h"
#include "talvek/ui/equip/equip_ui_data.h"
#include "talvek/ui/fragment/fragment_ui_data.h"
#include "talvek/ui/fragment/panel_decompose_card.h"
#include "talvek/ui/hero/hero_develop_data.h"
#include "talvek/ui/info/hero_bodyguard_ui_data.h"
#include "tests/journey/routines.h"

namespace journey {

using namespace talvek;

namespace {

using Heroes = std::vector<std::shared_ptr<Hero>>;

int qualityOf(const Hero& hero) {
    return hero.readDesignData()->qualityInit;
}

std::string lineOf(const Hero& hero) {
    // Cards with the same prefix count as the same hero, whatever the rest of their ids says.
    return HeroManager::readHeroDataIdPrefix(hero.dataId);
}

int kindOf(const Hero& hero) {
    return hero.readDesignData()->cardType;
}

bool isFighter(const Hero& hero) {
    return kindOf(hero) != HeroData::CARDTYPE_EXP && kindOf(hero) != HeroData::CARDTYPE_MONEY;
}

Heroes lineup() {
    // A copy without the empty slots. A position in it is therefore no slot number; for that, ask
    // readHeroSlotIndex.
    Heroes heroes = me().heroSlots;
    std::erase(heroes, nullptr);
    return heroes;
}

bool isInLineup(const std::string& line) {
    return std::ranges::any_of(lineup(), [&](const auto& hero) { return lineOf(*hero) == line; });
}

// The cards that stand in no formation, the best first.
Heroes spareHeroes() {
    Heroes heroes = me().readAllHeros();
    std::erase_if(heroes, [](const auto& hero) { return me().checkHeroInAllSlot(hero->id); });
    // Quality outweighs level: a card of quality 4 at level 1 stands before one of quality 3 at
    // level 50.
    std::ranges::stable_sort(heroes, std::greater(),
                             [](const auto& hero) { return std::pair(qualityOf(*hero), hero->lvCurr); });
    return heroes;
}

bool couldGuardSomebody(const Hero& card) {
    // It takes a master who has no guard at all yet and one of whose places names this card's
    // line.
    return std::ranges::any_of(lineup(), [&](const auto& master) {
        const auto places = HeroGuardManager::instance().readHeroGuardData(master->dataId);
        return places && master->readGuardAmount() == 0 &&
               std::ranges::any_of(places->readAllHeroGuardsDetailData(),
                                   [&](const auto& place) { return place->dataId == lineOf(card); });
    });
}

// He keeps purple cards and better ones, those that a hero of the lineup needs, and enough to fill it.
Heroes unwantedHeroes() {
    // The list comes with the best first, so the copies that are counted and kept below are the
    // better ones.
    Heroes heroes = spareHeroes();
    std::map<std::string, int> kept;
    int toFillLineup = int(me().heroSlots.size() - lineup().size());
    std::erase_if(heroes, [&](const auto& hero) {
        // Money cards leave the list because sellHeroes deals with them. Experience cards stay in
        // it, as being swallowed is their use.
        if (!isFighter(*hero)) return kindOf(*hero) == HeroData::CARDTYPE_MONEY;
        // Two copies are kept of a card of quality 4 or more or of a line in the lineup, one of a
        // possible guard, and none of the others.
        const int wanted = qualityOf(*hero) >= 4 || isInLineup(lineOf(*hero)) ? 2 : couldGuardSomebody(*hero);
        // Copies are counted by the full id. A card beyond the wanted number can still be kept for
        // an empty slot, and only such a card uses up one of those places.
        return ++kept[hero->dataId] <= wanted || toFillLineup-- > 0;
    });
    return heroes;
}

int heroBagRoom() {
    return me().getMaxHeroBagAmount() - int(me().heros().size());
}

void openSlot(Lord& lord, int slot) {
    // A slot with a hero and an empty one have different buttons.
    lord.open((me().heroSlots[size_t(slot)] ? "PanelHome.posCard" : "PanelHome.slot") + std::to_string(slot));
}

// Evolving and strengthening have the same screen.
void develop(Lord& lord, const std::string& button, const std::string& heroId) {
    // The caller gives the button that leads to the screen and afterwards checks its own sign of
    // success.
    lord.open(button);
    lord.tap("before_mc.card_mouse");
    lord.pick<HeroDevelopUiData>(heroId);
    lord.tap("confirm_btn");
    lord.agree();
}

}  // namespace

// Empty slots are filled first. Later a hero makes way for one of a higher quality.
void arrangeLineup(Lord& lord) {
    for (const int slot : {2, 1, 3, 0, 4}) {
        // Slots are read again in each round, since an earlier round may have filled one.
        const auto present = me().heroSlots[size_t(slot)];
        // If this slot is empty itself, it is taken off the count.
        const int otherEmptySlots = int(std::ranges::count(me().heroSlots, nullptr)) - !present;
        // With 50 points, 30 of them in use, 8 by the hero who stands here, and one other empty
        // slot for which 5 are held back, a newcomer may cost 50 - 30 + 8 - 5 = 23. Without the
        // reserve one expensive hero could leave the other slots empty.
        const int points = me().commanding() - me().getInSlotCommanding() +
                           (present ? present->commanding : 0) -
                           otherEmptySlots * HeroManager::instance().readCommanding(1, 0);
        const auto spare = spareHeroes();
        const auto better = std::ranges::find_if(spare, [&](const auto& hero) {
            // The same line can't stand in the lineup twice. This also bars another copy of the
            // hero who would make way.
            if (!isFighter(*hero) || hero->commanding > points || isInLineup(lineOf(*hero))) return false;
            if (!present) return true;
            // Nobody may be weaker than the hero who makes way. Several of the same lowest quality
            // all qualify.
            const bool isWeakest = std::ranges::none_of(
                lineup(), [&](const auto& other) { return qualityOf(*other) < qualityOf(*present); });
            // From level 25 on, the levels already gained count for one quality: a hero of quality
            // 3 then yields only to 5, and before that to 4.
            return isWeakest && qualityOf(*hero) > qualityOf(*present) + (present->lvCurr >= 25);
        });
        if (better == spare.end()) continue;
        openSlot(lord, slot);
        lord.tap("btn_change_hero");
        lord.pick<HeroUiData>((*better)->id);
        lord.achieve("lineup", [&] { return me().heroSlots[size_t(slot)] == *better; });
        lord.diary.noteFirst((*better)->dataId + " in the lineup");
    }
}

// The hero of the lowest level swallows whatever nobody wants. Beyond his lord's level that can wait.
void levelUpHeroes(Lord& lord) {
    // Each round feeds one hero. Lists and costs are made anew, since the swallowed cards are gone
    // and another hero may now be the lowest.
    for (;;) {
        Heroes learners = lineup(), cards = unwantedHeroes();
        std::erase_if(learners, [](const auto& hero) { return HeroLevelUp(*hero).isAtMaximum(); });
        // Up to level 10, or with at most 10 free places in the bag, even a single card is fed.
        // Otherwise he waits for four.
        if (learners.empty() || cards.empty() || (cards.size() < 4 && me().level > 10 && heroBagRoom() > 10))
            return;
        const auto hero = std::ranges::min(learners, {}, &Hero::lvCurr);
        // Cuts off the back of the list, so the better of the unwanted cards are fed first.
        cards.resize(std::min(cards.size(), HeroData::SWALLOW_CARD_NUM));
        // A hero below his lord's level may use up all the money, any other only what spareMoney
        // leaves free.
        if (HeroLevelUp(*hero).cost(cards.size()) >
            (hero->lvCurr < me().level ? me().money() : lord.spareMoney()))
            return;

        // After the first round the panel is normally still there and needn't be opened again.
        if (!lord.driver.sees("PanelHeroLvup")) lord.open("PanelHome.btnLevelup");
        lord.tap("hero_info.card_mouse");
        lord.pick<HeroUiData>(hero->id);
        lord.tap("swallow.mouse_mc");
        for (const auto& card : cards) lord.pick<HeroUiData>(card->id);
        lord.tap("PickerPage.btn_confirm");
        lord.tap("confirm_btn");
        lord.agree();
        lord.achieve("hero level-up", [&] { return !me().readHero(cards.front()->id); });
        lord.driver.step(1500);
    }
}

void evolveHeroes(Lord& lord) {
    for (const auto& hero : lineup()) {
        if (!hero->canQualityUp() || !HeroQualityUp::canBeSent(*hero)) continue;
        // The prediction shows what the hero will cost in commanding points, which must be known
        // before the pills are spent.
        const auto after = HeroQualityUp::predict(*hero);
        // The orange pills go to the last star first.
        if (exceedsCommanding(*hero, *after) || (qualityOf(*hero) == 5 && hero->strengthenLv < 6)) continue;
        develop(lord, "PanelHome.btnUpgrade", hero->id);
        // The sign is a card with the predicted id, because evolving gives the hero another one.
        lord.achieve("evolution", [&] { return !me().readHeroByDataId(after->dataId).empty(); });
        lord.diary.noteFirst(after->dataId + " in the lineup");
    }
}

void strengthenHeroes(Lord& lord) {
    for (const auto& hero : lineup()) {
        // Both values are noted before the first tap, as the hero changes while the routine runs.
        const int stars = hero->strengthenLv, beyond = hero->highStrengthenLv;
        // This step and the ordinary star below are independent, and one call can bring a hero
        // both.
        if (hero->canOpenHighStrengthenBut() &&
            canPay(hero->readDesignData()->highStrengthenLevel(beyond + 1)->consumeItem)) {
            develop(lord, "PanelHome.btnStrengthen", hero->id);
            lord.achieve("beyond the stars", [&] { return hero->highStrengthenLv > beyond; });
        }
        // predict is reached only for a hero that can be sent, so the order of the two tests
        // matters.
        if (!HeroStrengthen::canBeSent(*hero) || exceedsCommanding(*hero, *HeroStrengthen::predict(*hero)))
            continue;
        develop(lord, "PanelHome.btnStrengthen", hero->id);
        lord.achieve("stars", [&] { return hero->strengthenLv > stars; });
        lord.diary.noteFirst("star " + std::to_string(hero->strengthenLv));
    }
}

// Each hero's first place, which is free, once there is somebody to stand in it.
void appointGuards(Lord& lord) {
    for (const auto& master : lineup()) {
        const auto place = GuardPlace::find(master->id, 0);
        // A place that is locked or taken has another status and is passed over.
        if (!place || master->readHeroUiData().bodyguardData->front()->status !=
                          HeroBodyguardUiData::BODYGUARD_NOT_EQUIPPED)
            continue;
        const auto candidates = place->candidates();
        // The guard must stand in no formation, fit into the commanding points and have a quality
        // for which the place lists a bonus.
        const auto guard = std::ranges::find_if(candidates, [&](const auto& card) {
            return !me().checkHeroInAllSlot(card->id) && !place->exceedsCommanding(*card) &&
                   place->bonuses().existData(qualityOf(*card));
        });
        if (guard == candidates.end()) continue;
        openSlot(lord, me().readHeroSlotIndex(master->id));
        lord.tap("tabs.mouse2");
        lord.tap("bodyguard_hero0.mouseMc");
        lord.pick<HeroUiData>((*guard)->id);
        lord.agree();
        lord.achieve("bodyguard", [&] { return place->guard() != nullptr; });
    }
}

// One free training a day, for a hero who has no skill yet.
void trainLeaderSkill(Lord& lord) {
    const auto heroes = lineup();
    // The quality must allow at least one skill, or the screen would have nothing for him.
    const auto pupil = std::ranges::find_if(heroes, [](const auto& hero) {
        return !hero->leaderSkill &&
               lookUp(LeaderSkillManager::instance().mapQualityToAmount, qualityOf(*hero)) > 0;
    });
    if (pupil == heroes.end()) return;
    lord.open("PanelHome.btnHeroSkill");
    lord.tapIfOffered("mouse1");
    // Without the free offer he leaves the screen and pays nothing.
    if (!lord.tapIfOffered("btn_leader_skill_free")) return;
    lord.tap("hero.card_mouse");
    lord.pick<HeroUiData>((*pupil)->id);
    lord.tap("btn_leader_skill_confirm");
    lord.driver.step(500);
    // He takes the first skill on offer without comparing them.
    lord.tap("chooser.row0");
    lord.achieve("leader skill", [&] { return (*pupil)->leaderSkill.has_value(); });
}

// An open formation strengthens all of them, so he goes back to the first one.
void openFormation(Lord& lord) {
    // Indexed by the number of the formation, from 0 to 4. A further formation in the design data
    // needs its button here before it can be opened.
    constexpr const char* buttons[] = {"DefaultMouse", "BasalticMouse", "WhiteTigerMouse", "SuzakuMouse",
                                       "DragonMouse"};
    const int next = me().readBattleArrayMaxValue() + 1;
    const auto design = BattleArrayManager::instance().readBattleArrayData(next);
    // After the last formation there is no design, and the routine ends. Otherwise level, money
    // and cash must all suffice; the exact amount is enough.
    if (!design || design->openLevel > me().level ||
        lookUp(design->openConsume, Constant::CURRENCY_TYPE_MONEY) > me().money() ||
        lookUp(design->openConsume, Constant::CURRENCY_TYPE_CASH) > me().cash())
        return;
    lord.open("PanelHome.battleArrayMc");
    lord.driver.step(500);
    lord.tap(buttons[next]);
    lord.agree();
    // Must be confirmed before the screen is opened again for the way back.
    lord.achieve("formation", [&] { return me().readBattleArrayMaxValue() == next; });
    lord.diary.noteFirst("formation " + design->id);
    lord.open("PanelHome.battleArrayMc");
    lord.driver.step(500);
    lord.tap(buttons[0]);
}

// Money cards, and when the bag is nearly full also the least of the cards that he couldn't afford to feed.
void sellHeroes(Lord& lord) {
    Heroes cards = spareHeroes();
    std::erase_if(cards, [](const auto& card) { return kindOf(*card) != HeroData::CARDTYPE_MONEY; });
    // Five money cards are worth a sale at any time, fewer only when the bag has at most 10 free
    // places.
    if (cards.size() < 5 && heroBagRoom() > 10) return;
    // Takes the least cards from the back until the sale would leave 16 places free: with room for
    // 6 and 2 money cards up to 8 more are added. No card is listed twice, as unwantedHeroes holds
    // no money cards.
    for (Heroes unwanted = unwantedHeroes(); !unwanted.empty() && heroBagRoom() + std::ssize(cards) < 16;
         unwanted.pop_back())
        cards.push_back(unwanted.back());
    if (cards.empty()) return;
    lord.open("PanelHome.btnCardsBag");
    lord.tap("ListPage.BtnSell");
    lord.tap("BtnAutoSell");
    for (const auto& card : cards) lord.pick<HeroUiData>(card->id);
    lord.tap("PickerPage.btn_confirm");
    lord.agree();
    lord.achieve("selling heroes", [&] { return !me().readHero(cards.front()->id); });
}

void joinFragments(Lord& lord) {
    const auto& rules = FragmentsManager::instance();
    const int universal = me().heroFragments.getAmount(rules.heroCommonFragmentId);
    // Walks through a copy, so the loop doesn't depend on the player's fragments staying as they
    // are.
    for (const auto& [id, amount] : std::map(me().heroFragments.materials)) {
        const auto design = rules.readHeroFragmentsData(id);
        // Universal fragments fill a gap up to commonAmount. If 30 are needed and 10 may be
        // universal, 22 of his own and 8 universal ones do, but 18 of his own never do, as 18 + 10
        // is 28.
        if (id == rules.heroCommonFragmentId || heroBagRoom() < 5 ||
            amount + std::min(universal, design->commonAmount) < design->amount)
            continue;
        // He may own such a hero already, so the number of cards is compared and not their mere
        // presence.
        const auto owned = me().readHeroByDataId(id).size();
        lord.open("PanelHome.btnFragments");
        lord.choose<FragmentUiData>([&](auto& row) { return row.fragmentId == id; });
        lord.agree();
        // One hero for each call, because the amount of universal fragments read above no longer
        // holds after joining.
        return lord.achieve("fragments", [&] { return me().readHeroByDataId(id).size() > owned; });
    }
}

// The third card of a kind is of no use to him.
void takeHeroApart(Lord& lord) {
    const auto cards = unwantedHeroes();
    // The list is sorted, so this is the best of the unwanted cards. One card is taken apart for
    // each call.
    const auto card = std::ranges::find_if(
        cards, [](const auto& hero) { return isFighter(*hero) && qualityOf(*hero) >= 3; });
    if (card == cards.end()) return;
    lord.open("PanelHome.btnFragments");
    lord.tap("BtnDecompositionCard");
    lord.pick<DecomposeCardUiData>((*card)->id);
    lord.agree();
    lord.achieve("taking heroes apart", [&] { return !me().readHero((*card)->id); });
}

}  // namespace journey

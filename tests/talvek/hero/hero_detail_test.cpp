/*
 * Plays the hero detail screens, the lists that lead to them and the guard places through a
 * running game. A test changes the record in player() or hero(), calls start(), acts through
 * play() scripts or HeroDetailModule directly, and then reads the client's data in user() and the
 * texts on the screen. The record has to be ready before start(), or the client learns of it only
 * at another login. holdAnswers(), ignoreNext(), answerNext(), push() and cutLink() decide what
 * comes back and when, which covers late, lost and unasked answers. playerMayDiffer() stands in
 * tests where the client's data and the record part ways.
 */
#include <gmock/gmock.h>

#include "talvek/equip/equip.h"
#include "talvek/hero/guard_place.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_detail_module.h"
#include "talvek/hero/hero_guard_data.h"
#include "talvek/msg/art_of_war.h"
#include "talvek/msg/hero.h"
#include "talvek/ui/artofwar/art_of_war_ui_data.h"
#include "talvek/ui/hero/hero_in_slot_event.h"
#include "talvek/ui/hero/hero_list_item.h"
#include "talvek/ui/info/hero_slot_gear.h"
#include "talvek/ui/info/hero_stats_block.h"
#include "talvek/user/user_data.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::UnorderedElementsAre;

// The practice player's lineup is h1, nobody, h2, h3, nobody. h1 (quality 4, three stars) has an open place
// for the line wei06 and one to buy for wei11; h2 (quality 3, two stars) has the guard h11 (wei07_03, one
// star).
struct HeroDetailTest : tests::GameTest {
    static HeroDetailModule& detail() { return HeroDetailModule::instance(); }
    // Raises the list's event without any screen. Slots count from 0, so slots 1 and 4 are the
    // empty ones in the practice lineup.
    static void change(std::int32_t slot, const std::string& id) {
        detail().onUIChangeHero(HeroInSlotEvent("", slot, id));
    }
    // An empty slot gives "", so positions in the result are slot numbers.
    static std::vector<std::string> lineup() {
        std::vector<std::string> ids;
        for (const auto& hero : user().heroSlots) ids.push_back(hero ? hero->id : "");
        return ids;
    }
    void openGuardsOf(std::int32_t slot) {
        detail().showInSlotHeroDetail(slot);
        play("tap tabs.mouse2");
    }
    // Lowers the player's commanding limit until so many points are free.
    static void leaveCommanding(std::int32_t points) {
        // Works on the client's own data, so start() has to come first. With a limit of 100, 70
        // points used and 10 wanted free, cut is 20 and the limit becomes 80. The same cut goes
        // off the whole list, so the test needn't know which entry applies to the player.
        auto& limits = const_cast<UserData&>(*user().userData()).commandingPtList;
        const std::int32_t cut = user().commanding() - user().getInSlotCommanding() - points;
        for (auto& limit : limits) limit -= cut;
    }
    // Several cards can exist at once while pages slide, so the hero is read from the first one
    // that can be tapped. Nodes are numbered from 1, and without such a card the name is empty.
    std::string shownHero() {
        for (int index = 1; index <= driver().count("HeroCardInfo"); ++index) {
            const std::string page = "HeroCardInfo#" + std::to_string(index);
            if (driver().canTap(page + ".mouse_mc")) return driver().text(page + ".hero_name");
        }
        return {};
    }
};

TEST_F(HeroDetailTest, TheListBeginsWithTheLineupAndFreezesWhoTakesTooManyPoints) {
    start();
    leaveCommanding(user().readHero("h4")->commanding - 1);
    const auto row = [this](int number) -> HeroInSlotItem& {
        return dynamic_cast<HeroInSlotItem&>(driver().node("HeroInSlotItem#" + std::to_string(number)));
    };
    // Slot 1 is empty, so nobody's points come free, and h4 is exactly one point short.
    detail().showHeroSlotList(1);
    driver().step(600);
    EXPECT_THAT((std::vector{row(1).data()->id, row(2).data()->id, row(3).data()->id, row(4).data()->id}),
                ElementsAre("h2", "h1", "h3", "h4"));
    EXPECT_TRUE(row(4).disable());
    EXPECT_LT(row(5).data()->quality, 5) << "experience cards come last, whatever their quality";
    EXPECT_FALSE(row(5).disable());

    // The hero who would leave doesn't count, and the last point may be used.
    leaveCommanding(user().readHero("h4")->commanding - user().readHero("h3")->commanding);
    // If h4 took 10 points and h3 took 6, 4 would be free here and h3's 6 would come back, which
    // makes exactly 10. A check that wanted a point to spare would freeze the row.
    detail().showHeroSlotList(3);
    driver().step(600);
    EXPECT_FALSE(row(4).disable());
}

TEST_F(HeroDetailTest, EachAnswerFillsTheSlotOfItsOwnRequest) {
    start();
    // Keeps the three requests waiting together. Whatever becomes of the unknown id in the middle,
    // it must not shift h4's answer to slot 1.
    holdAnswers();
    change(1, "h5");
    change(1, "nobody");
    change(4, "h4");
    // Opening the list for slot 0 changes the slot on the screen while answers are outstanding. An
    // answer applied to the slot on show would overwrite h1.
    detail().showHeroSlotList(0);
    driver().step(100);
    releaseAnswers();
    driver().step(100);
    EXPECT_THAT(lineup(), ElementsAre("h1", "h5", "h2", "h3", "h4"));
}

TEST_F(HeroDetailTest, ARequestLostWithTheLinkIsNotTakenForTheNextOne) {
    start();
    // The request for slot 1 never gets its answer. If it were still remembered after the new
    // login, the answer for h4 would be taken for it, and h4 would stand in slot 1 instead of slot
    // 4.
    ignoreNext<CHeroChangeHero>();
    change(1, "h5");
    driver().step(100);
    cutLink();
    logInAgain();
    change(4, "h4");
    driver().step(100);
    EXPECT_THAT(lineup(), ElementsAre("h1", "", "h2", "h3", "h4"));
    EXPECT_FALSE(driver().sees("PanelHeroDetail")) << "an answer opens no screen that the player has left";
    EXPECT_THAT(driver().text("PanelHome"), HasSubstr(std::to_string(user().readFightingNumber())));
}

TEST_F(HeroDetailTest, AChangeWhoseAnswerWasLostShowsAfterTheReconnection) {
    start();
    play("tap PanelHome.slot1\n tap btn_change_hero\n step 500");
    // A look at him first.
    play("tap HeroInSlotItem#4.small_hero_mouse\n step 300\n tap btn_back\n step 500");
    holdAnswers();
    play("tap HeroInSlotItem#4\n step 100");
    // The link goes down before the held answer is released, so the page can't learn of the change
    // from that answer. Level 18 has to come from what is loaded after the reconnection.
    cutLink();
    releaseAnswers();
    play("yes\n expect HeroCardInfo.level_num 18/");
}

TEST_F(HeroDetailTest, AHeroOfAnotherSlotChangesPlacesWithoutTheEquipment) {
    start();
    // The answer is empty, so the client has to work out the exchange itself: h1 goes from slot 0
    // to slot 2, and h2 takes slot 0. Gear belongs to the slot, so e1 stays in slot 0 for h2.
    answerNext<CHeroChangeHero>(SHeroChangeHeroResponse());
    change(2, "h1");
    driver().step(100);
    EXPECT_THAT(lineup(), ElementsAre("h2", "", "h1", "h3", ""));
    EXPECT_EQ(user().equipSlots[0]->helmet->id, "e1");
    playerMayDiffer();
}

TEST_F(HeroDetailTest, RemovingAHeroFreesHisGearAndTheNextOneCanBeEquipped) {
    start();
    detail().showInSlotHeroDetail(2);
    // The button is off for h2 in slot 2, but can be used for h1 after the switch to slot 0.
    EXPECT_FALSE(isEnabled("btn_hero_not_battle"));
    play(
        "tap hero_no0\n tap btn_hero_not_battle\n yes\n expect HeroCardInfo Select generals\n absent "
        "helmet_mouse");
    // With the slot empty, its helmet and book must not count as worn in any slot. The helmet
    // place returns once another hero is chosen.
    EXPECT_FALSE(user().checkEquipInAllSlot("e1"));
    EXPECT_FALSE(user().checkBookInAllSlot("b1"));
    play("tap card_mouse\n step 500\n tap HeroInSlotItem#4\n wait helmet_mouse");
}

TEST_F(HeroDetailTest, AHeroWhosePlayerWearsNothingLeavesAndABookIsPutOn) {
    start();
    SUserInfo record = player();
    // The lists are empty, not filled with empty entries, so there is nothing at index 0 when h1
    // leaves and nothing at index 3 when the book arrives. Both steps have to manage without an
    // entry.
    record.equipSlots.clear();
    record.equippedBooks.clear();
    user().initByMsgData(record);
    detail().showInSlotHeroDetail(0);
    play("tap btn_hero_not_battle\n yes\n expect HeroCardInfo Select generals");
    EXPECT_THAT(lineup(), ElementsAre("", "", "h2", "h3", ""));
    SEquipArtOfWarBookResponse worn;
    worn.uuId = "b1";
    worn.heroIndex = 3;
    push(worn);
    EXPECT_EQ(user().readBookBattleIndex("b1"), 3);
    playerMayDiffer();
}

TEST_F(HeroDetailTest, TheListOfHeroesTurnsRoundAndLeadsBackToWhereItWasOpened) {
    start();
    play("tap btnLevelup\n tap card_mouse\n step 500\n tap HeroListItem#1.small_hero_mouse\n step 300");
    const std::string leader = shownHero();
    EXPECT_THAT(leader, HasSubstr(user().readHero("h2")->readHeroUiData().name));
    play("drag 460 560 80 560\n step 800");
    EXPECT_THAT(shownHero(), HasSubstr(user().readHero("h1")->readHeroUiData().name));
    // The first drag returns from h1 to h2 at the front of the list. The second goes past the
    // front and comes round to another hero, from whom one drag forward leads to h2 again.
    play("drag 80 560 460 560\n step 800\n drag 80 560 460 560\n step 800");
    EXPECT_NE(shownHero(), leader);
    play("drag 460 560 80 560\n step 800");
    EXPECT_EQ(shownHero(), leader);

    // In this view the guards' tab offers nothing to tap. Going back must pass through the skills
    // to the list from which the hero was opened.
    play(
        "tap tabs.mouse2\n absent mouseMc\n tap tabs.mouse1\n tap combinedSkill_mouse\n wait "
        "CombinedSkillItem");
    play("tap btn_back\n wait HeroSkillInfo\n tap btn_back\n wait HeroListItem");
}

TEST_F(HeroDetailTest, InAListTheLargeCardOpensTheProperties) {
    start();
    play("tap btnCardsBag\n tap CardsBagHeroItem#1");
    // The properties must stay closed until the large card is tapped. A tap on them closes them
    // and leaves h2's card in view.
    play("step 300\n absent PanelHeroDetail.ani\n tap card_mouse\n step 600\n tap PanelHeroDetail.ani");
    play("step 1000\n absent PanelHeroDetail.ani");
    EXPECT_THAT(shownHero(), HasSubstr(user().readHero("h2")->readHeroUiData().name));
}

TEST_F(HeroDetailTest, BelowTheirLevelGuardsOnlyTellIt) {
    // One level below the 20 that the lock names.
    player().level = 19;
    start();
    detail().showInSlotHeroDetail(0);
    play("tap bodyguard_lock\n expect bodyguard_open_ani 20\n absent HeroBodyguard");
}

TEST_F(HeroDetailTest, AGuardMustFitHisPlaceHisMasterAndTheGuardBefore) {
    // The ids come back by value, so they stay valid while more cards are added.
    const auto add = [this](const char* dataId, int stars) {
        auto& card = addHero(dataId);
        card.strengthenLv = stars;
        return card.id;
    };
    const auto asManyStars = add("wei07_03", 2), fewerStars = add("wei07_03", 0);
    // Three stars are more than the two of h2. The next two cards lie one step above and below the
    // present guard's wei07_03, and the last one fits but already stands in the lineup.
    add("wei07_03", 3);
    add("wei07_04", 0);
    add("wei07_02", 0);
    player().heroSlots[1] = add("wei07_03", 0);
    hero("h2").lvCurr = 24;  // an evolution takes levels, but leaves him his guard's place
    start();
    std::vector<std::string> ids;
    for (const auto& hero : GuardPlace::find("h2", 0)->candidates()) ids.push_back(hero->id);
    EXPECT_THAT(ids, UnorderedElementsAre(asManyStars, fewerStars));

    openGuardsOf(2);
    // The second card has no stars and h11 has one, so the choice is declined with a notice that
    // offers no way to go on.
    play(
        "tap bodyguard_hero0.mouseMc\n step 300\n tap HeroListItem#2\n dialog You don't need to change\n "
        "absent BtnCancel\n yes");
    play("tap HeroListItem#1\n dialog Are you sure you want to change the guard");
    const auto present = user().readHeroOrGuard("h11");
    EXPECT_THAT(driver().dialog(),
                HasSubstr("The present guard will be lost: " + present->readHeroUiData().name + " (Lv" +
                          std::to_string(present->lvCurr) + ")"));
    play("yes\n wait HeroBodyguard");
    // One request in all shows that the declined choice sent nothing. The replaced guard has to
    // vanish from the client's data as well.
    EXPECT_EQ(requestCount<CHeroGuardAddRequest>(), 1);
    EXPECT_EQ(user().readMasterIdByGuardId(asManyStars), "h2");
    EXPECT_EQ(user().readHeroOrGuard("h11"), nullptr);
}

TEST_F(HeroDetailTest, WhatStandsInTheWayOfAGuardIsSaidAndNothingIsSent) {
    player().money = 0;
    player().heroMaterials["tally"] = 4;
    start();
    leaveCommanding(0);
    openGuardsOf(0);
    // Money and tallies are both short, so the message has to name both and not stop at the first.
    play("tap bodyguard_hero1.mouseMc\n dialog (Copper Coin, Tiger Tally)\n absent BtnCancel\n yes");
    play(
        "tap bodyguard_hero0.mouseMc\n step 300\n tap HeroListItem#1\n dialog surpassed the upper limit\n "
        "absent BtnCancel\n yes");
    play(
        "tap btn_back\n wait HeroBodyguard\n tap hero_no2\n tap tabs.mouse2\n tap bodyguard_hero0.mouseMc\n "
        "toast No general is available");
    // Counts can't be negative, so a sum of 0 means that neither kind was sent.
    EXPECT_EQ(requestCount<CHeroGuardOpenRequest>() + requestCount<CHeroGuardAddRequest>(), 0);
}

TEST_F(HeroDetailTest, GuardAnswersReturnToThePageFromWhichTheyWereAsked) {
    start();
    play("tap btnCardsBag\n tap CardsBagHeroItem#2");
    // This place is bought from the bag's page, HeroDetailOtherInfo, and the answer has to show
    // there.
    play("step 300\n tap tabs.mouse2\n tap bodyguard_hero1.mouseMc\n yes\n step 300");
    EXPECT_THAT(driver().text("HeroDetailOtherInfo.bodyguard_hero1"), HasSubstr("Tap to select"));

    // The bag's view must not outlive a login.
    logInAgain();
    openGuardsOf(0);
    play(
        "tap bodyguard_hero0.mouseMc\n step 300\n tap HeroListItem#1\n yes\n expect "
        "HeroDetailSlotInfo.bodyguard_hero0.propValue +");
}

TEST_F(HeroDetailTest, AnswersThatMakeNoSenseChangeNothing) {
    start();
    // The first index fits in 32 bits, but a list of places grown to reach it would be enormous.
    // The second becomes huge if it is taken as unsigned, and the third entry has a valid index
    // but an unknown master.
    for (const auto& [master, card, index] :
         {std::tuple{"h1", "h6", 2'000'000'000}, {"h1", "h6", -1}, {"nobody", "h6", 0}}) {
        SHeroGuardAddResponse added;
        SHeroGuardOpenResponse opened;
        SHeroGuardSetResponse equipped;
        added.masterId = opened.masterId = equipped.masterId = master;
        added.index = opened.index = equipped.index = index;
        added.guardId = card;
        equipped.equipId = "e7";
        push(added);
        push(opened);
        push(equipped);
    }
    // Nothing was asked, so there is no slot to which these two answers could apply.
    push(SHeroChangeHeroResponse());
    push(SHeroCancelHeroBattleResponse());
    // Valid slots run from 0 to 4, so 5 has to be stopped before a request goes out.
    change(5, "h4");
    EXPECT_EQ(requestCount<CHeroChangeHero>(), 0);
    EXPECT_EQ(user().readHero("h1")->guards.size(), 1);
}

TEST_F(HeroDetailTest, TheSheetsChooseWhichValueToShow) {
    start();
    const auto textOf = [](const stage::Node& node, const char* path) {
        return node.child(path).shownText();
    };
    HeroUiData hero = user().readHero("h4")->readHeroUiData();
    // Equal attacks count as physical: 500 + 20 gives ATK 520. One more point of magic tips the
    // choice, and 501 + 20 gives Mage ATK 521. The data is a copy, so h4 himself doesn't change.
    hero.physicalAttack = hero.magicalAttack = 500;
    hero.equipAddAttack = 20;
    const auto stats = stage::make<HeroStatsBlock>();
    stats->setHero(&hero);
    EXPECT_EQ(textOf(*stats, "data_mc.attack_txt") + textOf(*stats, "data_mc.attack_num"), "ATK520");
    ++hero.magicalAttack;
    stats->setHero(&hero);
    EXPECT_EQ(textOf(*stats, "data_mc.attack_txt") + textOf(*stats, "data_mc.attack_num"), "Mage ATK521");

    const auto box = stage::make<ArtOfWarInfoBox>();
    const auto propertyOf = [&](const ArtOfWarUiData& book) {
        box->setBook(book);
        return textOf(*box, "artofwar_prop_info") + textOf(*box, "artofwar_prop_num");
    };
    ArtOfWarUiData book;
    book.hp = 90;
    // Hit rate goes before HP, and attack goes before both. The percentage is cut after one
    // decimal: 5.67 becomes 5.6, where rounding would give 5.7.
    book.hitRate = 0.0567;
    EXPECT_EQ(propertyOf(book), "Hit Rate+5.6%");
    book.physicalAttack = 120;
    EXPECT_EQ(propertyOf(book), "ATK+120");
    // The same box has just shown ATK, so an empty book also has to clear the old text.
    EXPECT_EQ(propertyOf({}), "");
}

}  // namespace
}  // namespace talvek

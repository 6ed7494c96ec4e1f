/*
 * Tests the equipment screens together with the rules behind them: putting on, selling,
 * strengthening, tempering and breaking through. A test shapes the practice player, calls start()
 * and then either asks EquipGrowth and the lists directly or plays a script of taps against the
 * screens. What counts is read from the client's user, from the requests that were sent and from
 * the texts shown. Answers can also be prepared, held back or pushed without a request, to show
 * that late, refused or senseless ones do no harm.
 */
#include "talvek/equip/equip_module.h"

#include <gmock/gmock.h>

#include "talvek/core/util/look_up.h"
#include "talvek/equip/equip.h"
#include "talvek/equip/equip_data.h"
#include "talvek/equip/equip_growth.h"
#include "talvek/equip/equip_lists.h"
#include "talvek/game/constant.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_attributes.h"
#include "talvek/hero/lineup.h"
#include "talvek/msg/equip.h"
#include "talvek/ui/equip/panel_equip.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using Way = EquipGrowth::Way;

// The practice player's slot 0 wears the helmet e1, which is open for tempering, the armour e2 and the weapon
// e3; slot 3 wears the weapon e5. The spare "halberd" is about to evolve, and "scales" can break through.
struct EquipModuleTest : tests::GameTest {
    static PanelEquip& screen() { return *UIMain::instance().getPanel<PanelEquip>(UiConstant::PANEL_EQUIP); }
    // Opens the bag first and passes its list of all pieces along with the id, because the detail
    // screen leafs through that list.
    void showPiece(const std::string& id) {
        EquipModule::instance().showEquipBagList();
        screen().showEquipDetailInfo(listEquipBag()[0], id);
        play("step 100");
    }
    static std::vector<std::string> idsOf(const EquipList& list) {
        std::vector<std::string> ids;
        for (const auto& equip : list) ids.push_back(equip->id);
        return ids;
    }
};

TEST_F(EquipModuleTest, AChangeListBeginsWithTheSlotsOwnPieceAndTellsWhatOthersGain) {
    start();
    // Built from the view of slot 3. The index is the kind of piece, and list 0 holds all kinds.
    const auto lists = listEquipBag(3);
    const auto& weapons = lists[PanelEquip::EQUIP_WEAPON];
    EXPECT_EQ(weapons[0]->id, "e5");
    EXPECT_TRUE(weapons[0]->isMe);
    EXPECT_EQ(weapons[0]->changeEquipProperty, 0);
    EXPECT_EQ(weapons[1]->id, "e3");
    // The gain is measured against the slot's own piece, whose own gain is therefore 0.
    EXPECT_EQ(weapons[1]->changeEquipProperty, weapons[1]->addAttack - weapons[0]->addAttack);
    // The slot's own piece is moved to the front, not copied there.
    EXPECT_EQ(std::ranges::count(idsOf(weapons), "e5"), 1);

    const auto& helmets = lists[PanelEquip::EQUIP_HELMET];
    EXPECT_THAT(idsOf(helmets), ElementsAre("e1", "e6", "scrap1", "scrap2"));
    // Slot 3 wears no helmet, so there is nothing to subtract and the whole value counts as gain.
    EXPECT_EQ(helmets[0]->changeEquipProperty, helmets[0]->addMagicalArmor);
    // List 0 starts with the weapons, so the place after the last weapon holds the first helmet.
    EXPECT_EQ(lists[0][weapons.size()]->id, "e1");
    EXPECT_EQ(lists[0].size(), user().equips.size());
}

TEST_F(EquipModuleTest, PreviewsFollowTheRow) {
    start();
    const auto halberd = EquipGrowth::of("halberd");
    EXPECT_EQ(halberd->temperingPreview("scroll_weapon_4")->strengthenLv, 7);
    // A scroll that leads to another piece changes the dataId; the one above keeps the piece and
    // changes its levels.
    EXPECT_EQ(halberd->temperingPreview("scroll_weapon10")->dataId, "weapon10");
    EXPECT_FALSE(halberd->temperingPreview("nonsense"));
    // A repeating scroll leaves the strengthening level of 20 alone and raises the tempering level
    // to 3.
    const auto repeated = EquipGrowth::of("e1")->temperingPreview("scroll_helmet_4");
    EXPECT_EQ(std::pair(repeated->strengthenLv, repeated->upgradeLv), std::pair(20, 3));
}

TEST_F(EquipModuleTest, EveryScrollThatRepeatsNamesItsOwnPiece) {
    start();
    for (const auto& [id, design] : EquipManager::instance().mapDesignData) {
        // Each design is tried under the same id, so one removal after the loop is enough.
        user().addEquip(EquipManager::instance().createNewEquip(id, "probe"));
        const auto growth = EquipGrowth::of("probe");
        EXPECT_EQ(growth->scrolls().empty(), design->upgradeEntrys.empty()) << id;
        for (const auto& scroll : growth->scrolls())
            EXPECT_EQ(growth->temperingPreview(scroll.id)->dataId, id);
    }
    user().removeEquip("probe");
}

TEST_F(EquipModuleTest, MaterialsAreSpareAndTheAutomaticPickStopsWhenItHasEnough) {
    // A piece that is open for tempering is no longer spare, so the loop below expects e8 to be
    // missing from the materials.
    player().equips["e8"]->upgradeOpen = true;
    start();
    const auto growth = EquipGrowth::of("halberd");
    // The pieces already chosen come first, in the order given, and the remaining spare ones
    // follow.
    const auto ids = idsOf(growth->materials({"hammer6", "e6"}));
    EXPECT_THAT(std::vector(ids.begin(), ids.begin() + 3), ElementsAre("hammer6", "e6", "scrap3"));
    // The piece itself, one that is open and one that is worn: none of them may be fed away.
    for (const auto* id : {"halberd", "e8", "e1"}) EXPECT_EQ(std::ranges::count(ids, id), 0) << id;

    EXPECT_EQ(growth->automaticPick(Way::tempering)->size(), 5);
    EXPECT_EQ(EquipGrowth::of("scales")->automaticPick(Way::breakthrough)->size(), 6);
    // This piece can't break through, so the pick is empty, but there is still a list to ask for
    // its size.
    EXPECT_EQ(growth->automaticPick(Way::breakthrough)->size(), 0);
}

TEST_F(EquipModuleTest, APieceThatAnotherSlotWearsMovesOnlyAfterAQuestion) {
    start();
    // Taken before the move, to show afterwards that the whole lineup has become weaker by it.
    const auto power = user().readFightingNumber();
    showPiece("e3");
    play("tap btn_dress_equip\n step 400");
    // This tap must have no effect; the request count proves that nothing was sent.
    play("tap EquipChangeHeroItem#2");
    EXPECT_EQ(requestCount<CEquipChangeRequest>(), 0) << "its wearer is frozen";
    play("tap EquipChangeHeroItem#3\n dialog Night Glaive\n yes\n gone WearerChoiceBox");
    // A piece is worn in one slot at a time: moving it to slot 3 leaves slot 0 without a weapon.
    EXPECT_EQ(user().equipSlots[0]->weapon, nullptr);
    EXPECT_EQ(user().equipSlots[3]->weapon->id, "e3");
    EXPECT_LT(user().readFightingNumber(), power);
    EXPECT_THAT(driver().text("EquipDetail"), HasSubstr("Night Glaive"));
}

// A mage strikes with another attack than the one that weapons are compared by.
TEST_F(EquipModuleTest, AWeaponGivesAMageWhatItsArrowPromises) {
    hero("h3").dataId = "wei03_04";
    start();
    // Works the value out anew at each call, so the same lambda gives the attack before and after
    // the change.
    const auto attack = [] {
        return HeroAttributes::inLineup(*user().readHero("h3"),
                                        Lineup::of(user()))[Constant::PROP_ATTACK_MAGICAL];
    };
    const double before = attack();
    showPiece("halberd");
    play("tap btn_dress_equip\n step 400");
    // Read before the tap, because the box with the number closes once the choice is made.
    const int promised = std::stoi(driver().text("EquipChangeHeroItem#3.change.number"));
    play("tap EquipChangeHeroItem#3\n gone WearerChoiceBox");
    EXPECT_EQ(attack() - before, promised);

    // The promise rests on the designs: every weapon has equal values under both keys, so a
    // comparison by one also holds for the other. A new weapon that breaks this fails here.
    for (const auto& [id, design] : EquipManager::instance().mapDesignData) {
        if (design->type != EquipData::EQUIP_TYPE_WEAPON) continue;
        EXPECT_EQ(lookUp(design->mapEffect, "2"), lookUp(design->mapEffect, "3")) << id;
    }
}

TEST_F(EquipModuleTest, TakingOffWhatNobodyWearsKeepsTheSlotInView) {
    start();
    EquipModule::instance().showInSlotEquipDetail(3);
    SEquipMoveResponse answer;
    // Nobody wears e8, so the answer names no slot to show; the screen must stay with slot 3 and
    // not fall back to another.
    answer.equipID = "e8";
    answer.status = SEquipMoveResponse::SUCCESS;
    push(answer);
    EXPECT_EQ(screen().slotPos(), 3);
    answer.status = SEquipMoveResponse::FAIL;
    push(answer);
    play("dialog Failed to remove");
}

TEST_F(EquipModuleTest, ASaleOfNothingLeadsBackToTheBagAndARefusedOneCostsNothing) {
    start();
    EquipModule::instance().showSellList();
    // The second tap on the same piece takes the choice back, so the sale is confirmed with
    // nothing in it.
    play(
        "step 600\n tap EquipUpgradeMaterialItem#1\n tap EquipUpgradeMaterialItem#1\n tap btn_confirm\n wait "
        "EquipBagListPanel");
    EXPECT_EQ(requestCount<CEquipSellCard>(), 0);

    SEquipSellCardResponse refusal;
    refusal.status = SEquipSellCardResponse::FAIL_SELL_EQUIP_OTHER_ERROR;
    // Lies ready for the next sale, which the script below starts with one piece.
    answerNext<CEquipSellCard>(refusal);
    play("tap btn_sell\n step 600\n tap EquipUpgradeMaterialItem#1\n tap btn_confirm\n yes\n step 500");
    EXPECT_EQ(requestCount<CEquipSellCard>(), 1);
    refusal.status = SEquipSellCardResponse::SUCCESS;
    // With no sale waiting for an answer, even a success must not remove pieces from the bag.
    push(refusal);  // of no sale any more
    EXPECT_TRUE(user().readEquip("scrap3"));
}

TEST_F(EquipModuleTest, OnlyTheSaleThatAnotherScreenOpenedLeadsBackThere) {
    start();
    auto& module = EquipModule::instance();
    // Names the screen to return to, and has to be set before the sale opens. Going back from the
    // picker then leads home and not to the bag.
    module.setSellPanelOpenedByOtherModule(UiConstant::PANEL_HOME);
    module.showSellList();
    play("tap PickerPage.btn_back\n wait PanelHome");

    module.setSellPanelOpenedByOtherModule(UiConstant::PANEL_HOME);
    module.showSellList();
    // The sale opened from home ends with an empty confirmation. The next one is opened from the
    // bag, so going back must lead to the bag; a mark left over from the first would lead home.
    play(
        "tap btn_confirm\n tap EquipBagListPanel.BtnBack\n tap btnEquipment\n tap btn_sell\n tap "
        "PickerPage.btn_back");
    EXPECT_TRUE(driver().sees("EquipBagListPanel"));
}

TEST_F(EquipModuleTest, StrengtheningSaysWhyItIsRefused) {
    // Too little for strengthening e2. For e3 the reason given is the level of 45, even though the
    // money is short there as well.
    player().money = 10;
    player().equips["e3"]->strengthenLv = 45;
    start();
    showPiece("e2");
    play("tap btn_strength_equip\n dialog Insufficient Copper Coin\n yes\n step 500");
    showPiece("e3");
    play("tap btn_strength_equip\n dialog maximum strengthened level");
}

TEST_F(EquipModuleTest, TheDetailOffersWhatThePieceCanStillBecome) {
    // Together with the breakthrough experience below, this brings e3 to the point where the
    // screen offers nothing more.
    player().equips["e3"]->upgradeLv = 6;
    player().equips["e3"]->breakExp = 1600;
    start();
    for (const auto& [id, offer] : {std::pair{"e6", "can't be tempered"},
                                    {"e8", "Temper"},
                                    {"scales", "Break through"},
                                    {"hammer1", "maximum tempering"},
                                    {"e3", "maximum breakthrough"}}) {
        showPiece(id);
        const auto text = driver().text("EquipDetail.actions");
        EXPECT_THAT(text, HasSubstr(offer)) << id;
        // The actions have three line breaks more than the price text, whatever is offered. An
        // offer that ran over into a second line would add one and fail.
        EXPECT_EQ(std::ranges::count(text, '\n'),
                  std::ranges::count(driver().text("strength_need_money"), '\n') + 3)
            << id;
    }
}

TEST_F(EquipModuleTest, AFullBagIsLeafedThroughAndRoundTheEnd) {
    while (player().equips.size() < 40) addEquip("helmet09");
    start();
    // The same order that showPiece hands to the detail screen, so an index here is a page there.
    const auto order = idsOf(listEquipBag()[0]);
    showPiece(order[0]);
    // A swipe may also begin and end on the arrows.
    const auto previous = driver().middleOf("EquipDetailItem.previous_mouse"),
               next = driver().middleOf("EquipDetailItem.next_mouse");
    // Runs one page past the end: at page == order.size() the remainder is 0, so the last swipe
    // must lead from the last piece back to the first.
    for (std::size_t page = 1; page <= order.size(); ++page) {
        driver().drag(next, previous);
        // The strengthening request carries the id of the piece in view, which tells what page the
        // swipe has reached.
        play("step 700\n tap btn_strength_equip\n step 300");
        ASSERT_EQ(lastRequest<CEquipStrengthen>().equipId, order[page % order.size()]);
    }
    // The opposite swipe from the first piece goes round the end to the last.
    play("drag 80 400 460 400\n step 700\n tap btn_strength_equip");
    EXPECT_EQ(lastRequest<CEquipStrengthen>().equipId, order.back());
}

TEST_F(EquipModuleTest, FeedsAddUpUntilTheLevelRisesAndPreciousPiecesNeedAYes) {
    start();
    showPiece("e1");
    play("tap btn_upgrade_equip\n expect after_mc Horned Helmet");
    // Nothing has been chosen yet, so there is nothing to feed.
    EXPECT_FALSE(isEnabled("btn_feed"));
    play(
        "tap select_material.mouse_mc\n step 600\n tap EquipUpgradeMaterialItem:\"Leather Jerkin\"\n tap "
        "btn_confirm");
    // Ten of 162 points don't raise the level. The chosen piece is used up, so feeding is disabled
    // again until another is picked.
    play("tap btn_feed\n step 300\n expect exp_num 10/162");
    EXPECT_FALSE(isEnabled("btn_feed"));
    EXPECT_TRUE(isEnabled("btn_auto_select_card"));

    play("tap select_material.mouse_mc\n step 600\n tap EquipUpgradeMaterialItem:\"Straw Hat\"");
    play("tap EquipUpgradeMaterialItem:\"Scale Armor\"\n tap EquipUpgradeMaterialItem#1\n tap btn_confirm");
    // Answering no sends nothing, so the count stays at the one request of the first feed. The
    // choice is kept, and the next tap asks again.
    play("tap btn_feed\n dialog suffer a great deal\n no\n step 500");
    EXPECT_EQ(requestCount<CEquipUpgradeExpRequest>(), 1);
    play("tap btn_feed\n yes\n wait open_box\n step 500");
    EXPECT_EQ(user().readEquip("e1")->upgradeLv, 3);
    // After the rise the page is back at its beginning, where a scroll has to be chosen before it
    // can be opened.
    EXPECT_FALSE(isEnabled("btn_open"));
    play("tap title_mc.btn_back\n expect EquipDetail Horned Helmet");
}

TEST_F(EquipModuleTest, AnEvolvedPieceTakesThePlaceOfTheOldOneEvenAfterThePlayerHasLeft) {
    // The third place of a slot is its weapon, as the check on slot 2 below shows.
    player().equipSlots[2][2] = "halberd";
    start();
    showPiece("halberd");
    play("tap btn_upgrade_equip\n tap open_box.mouse_mc\n step 300\n tap EquipScrollItem#2");
    EXPECT_FALSE(isEnabled("btn_open")) << "the player has none of that scroll";
    play(
        "tap open_box.mouse_mc\n step 300\n tap EquipScrollItem#1\n tap btn_open\n tap btn_auto_select_card");
    // Keeps the server's answer back until the player has gone home, so it arrives at a screen
    // that is no longer in view.
    holdAnswers();
    play("tap btn_feed");
    UIMain::instance().showPanel(UiConstant::PANEL_HOME);
    releaseAnswers();
    play("step 300");
    // The late answer must change the data without pulling the player back to the equipment
    // screen.
    EXPECT_EQ(UIMain::instance().currentPanel(), UiConstant::PANEL_HOME);
    EXPECT_EQ(user().equipSlots[2]->weapon->dataId, "weapon04");
    EXPECT_FALSE(user().readEquip("halberd"));
    // The new piece has another id than the old one, so the record of worn pieces must have
    // followed it as well.
    EXPECT_TRUE(user().checkEquipInAllSlot(user().equipSlots[2]->weapon->id));
}

TEST_F(EquipModuleTest, ARefusedFeedLeavesThePageAsItWas) {
    start();
    showPiece("e1");
    // Answers the next feed with a bare code and no updated piece, which the page has to take as a
    // refusal.
    answerNext<CEquipUpgradeExpRequest>(SEquipCode());
    // The second tap on btn_feed works without a new choice, which shows that the refusal left the
    // chosen pieces in place.
    play(
        "tap btn_upgrade_equip\n tap btn_auto_select_card\n tap btn_feed\n step 300\n tap btn_feed\n wait "
        "open_box");
    EXPECT_EQ(requestCount<CEquipUpgradeExpRequest>(), 2);
}

TEST_F(EquipModuleTest, BreakthroughNeedsItsItem) {
    // Taken away before the start; the page still opens, but the breakthrough can't be begun.
    player().heroMaterials.erase("tally");
    start();
    showPiece("scales");
    play("tap btn_breakthrough");
    EXPECT_FALSE(isEnabled("btn_open"));
}

TEST_F(EquipModuleTest, AnswersThatMakeNoSenseChangeNothing) {
    start();
    SEquipChangeResponse putOn;
    putOn.equipId = "e3";
    // There is no such slot; the answer must be ignored and not used as an index.
    putOn.equipInSlot = 99;
    push(putOn);
    // Answers without content that belong to no request. They must neither crash nor move a piece.
    push(SEquipUpgradeExpResponse());
    push(SEquipUpgradeOpenResponse());
    push(SBreakEquipOpenResponse());
    push(SBreakEquipResponse());
    push(SEquipStrenResponse());
    push(SEquipSellCardResponse());

    SEquipUpgradeExpResponse sameUuid;
    sameUuid.updateEquip = player().equips["e3"];
    // The piece to update and the piece to remove are the same. Removing after updating would lose
    // it, so slot and bag must still hold one and the same object.
    sameUuid.removeEquipId = "e3";
    push(sameUuid);
    EXPECT_EQ(user().equipSlots[0]->weapon, user().readEquip("e3"));
    // None of the answers may have opened another screen.
    EXPECT_EQ(UIMain::instance().currentPanel(), UiConstant::PANEL_HOME);
}

}  // namespace
}  // namespace talvek

// The guides that walk the player through one feature, and the lines that are said once. A guide's stretches
// follow each other as they stand here: each ends with an action that makes the feature call the next hook.
#include "talvek/bonus/bonus_module.h"
#include "talvek/core/util/look_up.h"
#include "talvek/guide/guide_module.h"
#include "talvek/guide/guide_roads.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_detail_module.h"
#include "talvek/hero/hero_level_up_module.h"
#include "talvek/hero/hero_quality_up_module.h"
#include "talvek/hero/hero_strengthen_module.h"
#include "talvek/lottery/lottery_module.h"
#include "talvek/mall/mall_entrance_module.h"
#include "talvek/ui/hero/hero_in_slot_event.h"
#include "talvek/ui/hero/hero_lvup_data.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/hero/panel_hero_lvup.h"
#include "talvek/ui/mall/panel_lottery.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/user.h"

namespace talvek {

using namespace guide;

namespace {

// An index into heroSlots that counts from 0, so 2 is the third place of the lineup.
constexpr std::int32_t guidedSlot = 2;

// What is done with the leader. Without one the guide waits for the next visit home.
Action withLeader(std::function<void(const Hero&)> action) {
    return [action = std::move(action)] {
        if (const auto leader = lookUp(User::instance().heroSlots, guidedSlot)) action(*leader);
    };
}

constexpr Screen<PanelHeroLvup> levelUpScreen(UiConstant::PANEL_HERO_LVUP);

// The level-up, evolution and strengthening pages share the default node; other panels pass the
// name of their own.
Circle backButton(std::string node = "title_mc.btn_back") {
    return {{std::move(node), 320, -195}};
}

// Evolution and strengthening have the same page.
Circle emptyCardBefore() {
    return {{"before_mc.card_mouse", -102, 58}};
}
Rectangle firstDevelopRow() {
    return {{"HeroDevelopRow#1", 0, -90}};
}
Circle developButton() {
    return {{"confirm_btn", 245, 610}};
}

}  // namespace

// ---------------------------------------------------------------- level-up

Script guide::toLevelUp() {
    // No step is saved here. The script ends once the screen has been asked for, and
    // showLvupHeroList goes on from there.
    return {Line{N02, 1}, Circle{{"PanelHome.btnLevelup", -205, 438}},
            [] { HeroLevelUpModule::instance().showPanelHeroSelect(); }};
}

void GuideModule::showLvupHeroList() {
    // In this stretch N02 is first saved as 7, when the level-up is confirmed. Until then the
    // condition holds for each of the four hooks up to showSelectLvupCard, so a player who leaves
    // halfway is led through them again. From 7 on they stay silent.
    playIf(before(N02, 2), {Circle{{"hero_info.card_mouse", -110, 88}},
                            [] { HeroLevelUpModule::instance().showLvupHeroList(); }});
}

void GuideModule::showSelectLvupHero() {
    // The rectangle points at the first row, but the action chooses the leader from his slot,
    // whatever row he has in the list.
    playIf(before(N02, 2),
           {Line{N02, 3}, Rectangle{{"HeroListItem#1", 0, -90}}, withLeader([](const Hero& hero) {
                levelUpScreen.ensureOpen().setLvupSelectHero(hero.readHeroUiData());
            })});
}

void GuideModule::showSelectSwallowCardCircle() {
    playIf(before(N02, 2),
           {Circle{{"swallow.slot0", -30, 380}}, withLeader([](const Hero& hero) {
                HeroLevelUpModule::instance().onUIShowSwallowCardList(HeroSelectCardEvent({}, hero.id));
            })});
}

void GuideModule::showSelectLvupCard() {
    // Three taps in one script, since no hook is called between them. The step is saved right
    // after the request, so that levleUpModuleBackHome finds 7 when the answer has been applied.
    // The last circle is index 4, and its tap resumes at 5; if the save at 6 is dropped, playFrom
    // returns to first - 1 = 4 and the confirm button waits again.
    playIf(before(N02, 2), {
                               Rectangle{{"PickerPage.HeroListItem#1", 0, -90}},
                               [] { levelUpScreen.ensureOpen().selectAutoItem(); },
                               Circle{{"PickerPage.btn_confirm", 185, -195}},
                               [] { levelUpScreen.ensureOpen().guideConfirmSelect(); },
                               Circle{{"PanelHeroLvup.confirm_btn", 235, 620}},
                               [] { HeroLevelUpModule::instance().onUIConfirmLvup(); },
                               Save{N02, 7},
                           });
}

void GuideModule::levleUpModuleBackHome() {
    // The save comes first, so the guide is over as soon as the back button is pointed at, however
    // the player leaves. A later level-up finds 8 instead of 7 and shows nothing.
    playIf(at(N02, 7), {Save{N02, 8}, backButton(), [] { HeroLevelUpModule::instance().onUICancelLvup(); }});
}

// ---------------------------------------------------------------- evolution

Script guide::toQualityUp() {
    return {Line{N04, 1}, Circle{{"PanelHome.btnUpgrade", -74, 438}},
            [] { HeroQualityUpModule::instance().showQualityUpPanel(); }};
}

void GuideModule::showQualityUpGuideInfo() {
    // N04 works like N02: nothing is saved before the evolution itself, so these hooks lead again
    // from the start after a break.
    playIf(before(N04, 4),
           {emptyCardBefore(), [] { HeroQualityUpModule::instance().showQualityUpSelectList(); }});
}

void GuideModule::showQualityUpGuideList() {
    playIf(before(N04, 4),
           {Line{N04, 3}, firstDevelopRow(), withLeader([](const Hero& hero) {
                HeroQualityUpModule::instance().onUISelectComfirm(HeroQualityUpEvent({}, hero.id));
            })});
}

void GuideModule::checkQualityUpGuideStep() {
    // The tap on the button resumes at index 2, so a dropped save brings back the circle at 1 and
    // not the line at 0.
    playIf(before(N04, 4), {Line{N04, 4}, developButton(), withLeader([](const Hero& hero) {
                                HeroQualityUpModule::instance().qualityUp(hero.id);
                            }),
                            Save{N04, 4}});
}

void GuideModule::showQualityUpGuideBack() {
    playIf(at(N04, 4),
           {Save{N04, 5}, backButton(), [] { HeroQualityUpModule::instance().onUIInfoCancel(); }});
}

// ---------------------------------------------------------------- the lottery

Script guide::toLottery() {
    // The alliance is read while the script is built and decides both the button that is circled
    // and the draw that is requested. Whoever is neither Shu nor Wu, a player without a kingdom
    // included, gets the other panel's draw.
    const std::int32_t alliance = User::instance().alliance;
    const Script draw =
        alliance == Constant::ALLIANCE_SHU || alliance == Constant::ALLIANCE_WU
            ? Script{Circle{{"cash_shu_lottery.one_times_btn", 120, 480}},
                     [] { LotteryModule::instance().shuWuCashLottery(LotteryEvent({}, 1)); }}
            : Script{Circle{{"cash_lottery.one_times_btn", 120, 300}},
                     [] { LotteryModule::instance().weiQunxiongCashLottery(LotteryEvent({}, 1)); }};
    const Script way = {
        Line{N07, 1},
        Circle{{"UIMainBottom.btn_mall", 113, 648, GuideSpot::Edge::bottom}},
        [] { MallEntranceModule::instance().showMallEntrance(); },
        Line{N07, 2},
        Circle{{"lotteryBtn", 53, 248}},
        [] { LotteryModule::instance().showLotteryPanel(); },
        Line{N07, 3},
    };
    // The save must stay behind the draw: step 3 means that the draw was requested, and
    // onClickLotteryResult and checkGuideSelectHero both rely on it.
    return way + draw + Script{Save{N07, 3}};
}

void GuideModule::onClickLotteryResult() {
    // Here the line comes before the save, so step 4 is noted only after the player has tapped the
    // line. Until then step 3 stands, and the next confirmed result says it again.
    playIf(at(N07, 3), Script{Line{N07, 4}, Save{N07, 4}} + toHome());
}

// ---------------------------------------------------------------- the lineup

// With a full lineup there is nothing to show, and the guide must not hold up those after it.
Script guide::toEmptySlot() {
    const auto& lineup = User::instance().heroSlots;
    const auto empty = std::ranges::find(lineup, nullptr);
    // The step has to be saved before checkGuideStep looks again, or N08 would still count as
    // unbegun.
    if (empty == lineup.end()) return {Save{N08, 3}, [] { GuideModule::instance().checkGuideStep(); }};
    // Slots count from 0 and lie 120 apart: slot 0 is circled at x = -200, slot 2 at 40. The
    // actions capture the number, so they open the same slot that was circled.
    const auto slot = std::int32_t(empty - lineup.begin());
    return {
        Line{N08, 1},
        Circle{{"PanelHome.slot" + std::to_string(slot), -200 + 120.0 * slot, 0}},
        [=] { HeroDetailModule::instance().showInSlotHeroDetail(slot); },
        Line{N08, 2},
        Circle{{"HeroCardInfo.card_mouse", -80, 239}},
        [=] { HeroDetailModule::instance().showHeroSlotList(slot); },
    };
}

// The list begins with the lineup's three heroes. The lottery's last step may have been lost with the link.
void GuideModule::checkGuideSelectHero(const std::vector<std::shared_ptr<HeroUiData>>& list,
                                       std::int32_t slotPos) {
    // Step 3 is enough, because it already proves the draw; asking for 4 would shut out a player
    // whose last save was lost.
    if (before(N07, 3).holds()) return;
    // unbegun compares with INT32_MIN, and no saved step is below that, so it holds only while N08
    // has no entry at all. The node's #4 counts from 1 and lookUp from 0, so both mean the first
    // hero behind the three of the lineup.
    playIf(unbegun(N08),
           {Rectangle{{"HeroInSlotItem#4", 0, 210}},
            [slotPos, hero = lookUp(list, 3)] {
                if (hero) HeroDetailModule::instance().onUIChangeHero(HeroInSlotEvent({}, slotPos, hero->id));
            },
            Save{N08, 3}});
}

void GuideModule::checkShowBackHomeCircle() {
    playIf(at(N08, 3), {Save{N08, 4}, backButton("PanelHeroDetail.btn_back"),
                        [] { HeroDetailModule::instance().onUIBackHome(); }});
}

// ---------------------------------------------------------------- bonuses

Script guide::toBonuses() {
    // Step 2 is saved behind the claim and tells checkShowBonusBackHome that the guide made it. If
    // that save is dropped, the circle on the claim button returns, not the way there from home.
    return {
        Line{N13, 1},
        Circle{{"PanelHome.btnReward", 186, 295}},
        [] { BonusModule::instance().showBonusPanel(); },
        Line{N13, 2},
        Circle{{"BtnReceiveAllBonus", 190, -195}},
        [] { BonusModule::instance().onReceiveAll(); },
        Save{N13, 2},
    };
}

void GuideModule::checkShowBonusBackHome() {
    // Claims made before the guide or after it don't find exactly 2, and so pass without a
    // pointer.
    playIf(at(N13, 2),
           {Save{N13, 3}, backButton("PanelBonus.BtnBack"), [] { BonusModule::instance().onUIBackHome(); }});
}

// ---------------------------------------------------------------- strengthening

void GuideModule::showGuideStepS03() {
    // A level above the threshold counts too, so a player who jumps from 13 to 15 isn't missed.
    if (User::instance().level >= strengthenLevel) playIf(unbegun(S03), Script{Line{S03, 1}} + toHome());
}

Script guide::toStrengthen() {
    return {Line{S03, 2}, Circle{{"PanelHome.btnStrengthen", 60, 438}},
            [] { HeroStrengthenModule::instance().showStrengthenPanel(); }};
}

void GuideModule::showStrengthenGuideInfo() {
    playIf(before(S03, 6),
           {emptyCardBefore(), [] { HeroStrengthenModule::instance().showStrengthenSelectList(); }});
}

void GuideModule::showStrengthenGuideList(const std::vector<std::shared_ptr<HeroDevelopUiData>>& list) {
    const auto hero = lookUp(list, 0);
    // Only the first row is examined. If it can't be strengthened, 7 is saved at once: that
    // silences the hooks that ask for less than 6 and skips showStrengthenGuideBack, which wants
    // exactly 6. The line is then the guide's last word.
    if (!hero || hero->status != HeroDevelopUiData::OK)
        return playIf(before(S03, 6), {Save{S03, 7}, Line{S03, 5}});
    // Unlike the evolution guide, this one takes the hero of the row it points at, not the leader.
    // The lambda shares ownership of the row's data, which must last until the tap.
    playIf(before(S03, 6),
           {Line{S03, 4}, firstDevelopRow(), [hero] {
                HeroStrengthenModule::instance().onUISelectComfirm(HeroStrengthenEvent({}, hero->id));
            }});
}

void GuideModule::checkStrengthenGuideStep(const std::string& heroId) {
    // The id is captured by value, because the reference may be gone when the player taps.
    playIf(before(S03, 6), {developButton(),
                            [heroId] { HeroStrengthenModule::instance().strengthen(heroId); }, Save{S03, 6}});
}

void GuideModule::showStrengthenGuideBack() {
    playIf(at(S03, 6),
           {Save{S03, 7}, backButton(), [] { HeroStrengthenModule::instance().onUIInfoCancel(); }});
}

// ---------------------------------------------------------------- lines that are said once

void GuideModule::sayOnce(const char* guideId) {
    // Saved before it is said, so a line that is cut short isn't repeated. During a fight, or with
    // the tutorial switched off, play returns before the save, and a later call can still say it.
    playIf(unbegun(guideId), {Save{guideId, 1}, Line{guideId, 1}});
}

void GuideModule::showGuideStepS01() {
    // Only at exactly level 10. Somebody who closes the result at 11 doesn't hear it, whereas S02
    // below is said at any level from 10 on.
    if (User::instance().level == reinforcementsLevel) sayOnce(S01);
}

void GuideModule::showGuideStepS02() {
    if (User::instance().level >= reinforcementsLevel) sayOnce(S02);
}

void GuideModule::checkCelebrationGuide() {
    sayOnce(S05);
}

void GuideModule::checkEventBattleGuide() {
    sayOnce(S06);
}

}  // namespace talvek

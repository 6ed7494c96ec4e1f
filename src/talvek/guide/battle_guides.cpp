// The tutorial's main line: which guide comes next, and the eight battles of the first two chapters.
#include "talvek/battle/battle_list_module.h"
#include "talvek/battle/instance_data.h"
#include "talvek/core/util/collation.h"
#include "talvek/global/project_setting_manager.h"
#include "talvek/guide/guide_module.h"
#include "talvek/guide/guide_roads.h"
#include "talvek/hero/hero.h"
#include "talvek/hero/hero_data.h"
#include "talvek/home/home_module.h"
#include "talvek/tactical/tactical_module.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/user.h"

namespace talvek {

namespace guide {

GuideSpot battleTab() {
    return {"UIMainBottom.btn_battle", -98, 648, GuideSpot::Edge::bottom};
}

void showNormalChapters() {
    BattleListModule::instance().showNormalList();
}

// The pointer comes first, then the call that opens the screen. The other scripts here keep that
// order.
Script toHome() {
    return {Circle{{"UIMainBottom.btn_home", -202, 648, GuideSpot::Edge::bottom}},
            [] { HomeModule::instance().showPanelHome(); }};
}

namespace {

constexpr const char *firstChapter = "CP001", *secondChapter = "CP002";

std::shared_ptr<const InstanceGroupBaseData> readNormalChapter(const std::string& chapterId) {
    return InstanceManager::instance().readInstanceGroupData(chapterId,
                                                             InstanceManager::INSTANCE_TYPE_NORMAL);
}

// The battle tab, then the chapter's row. Its stages are then listed, which calls `checkBattleListGuide`.
Script toChapter(const char* chapterId) {
    // The row is found by the chapter's name, so the design data is read while the script is being
    // built. Without it the pointer gets an empty path.
    const auto chapter = readNormalChapter(chapterId);
    return {Circle{battleTab()}, showNormalChapters,
            Rectangle{{chapter ? "BattleListItem:\"" + chapter->name + "\"" : "", 0, 20}},
            [=] { BattleListModule::instance().onUIInstanceNormal2(chapterId); }};
}

// The first row leads past the reinforcements to the formation, which calls `checkTacticalGuideStep`.
Script toFormation(const char* chapterId, const char* instId) {
    // The function runs later and holds only the bare pointers, so both ids must be literals or
    // other texts that outlive the script.
    return {Rectangle{{"BattleSubListItem#1", 0, 20}}, [=] {
                const CampaignStage stage{InstanceManager::INSTANCE_TYPE_NORMAL, chapterId, instId};
                if (stage.readDesign()) TacticalModule::instance().showPanelTactical(stage);
            }};
}

// The step is saved only after the fight has been started. A player who leaves at the pointer
// still stands at the earlier step, and the checks lead him here again.
Script toFight(const char* guideId, std::int32_t step) {
    return {Circle{{"PanelTactical.start_btn", 290, 512, GuideSpot::Edge::bottom}},
            [] { Screen<PanelTactical>(UiConstant::PANEL_TACTICAL).ensureOpen().UIStartFight(); },
            Save{guideId, step}};
}

// The rarest heroes take the first battle positions.
void reorderFormation() {
    TacticalModule::instance().followLineup();
    User& user = User::instance();
    std::vector<std::shared_ptr<Hero>> team;
    for (const std::string& heroId : user.tacticalSlots()) {
        // Empty slots and heroes without design data are left out. The comparison below relies on
        // that, as it dereferences the data.
        if (auto hero = user.readHero(heroId); hero && hero->readDesignData())
            team.push_back(std::move(hero));
    }
    // Higher initial quality comes first, and equal ones are ordered by dataId: qualities 3, 5, 3
    // become 5, 3, 3.
    std::ranges::stable_sort(team, [](const auto& one, const auto& other) {
        const auto order = one->readDesignData()->qualityInit <=> other->readDesignData()->qualityInit;
        return order != 0 ? order > 0 : compareTexts(one->dataId, other->dataId) < 0;
    });
    std::vector<std::string> heroIds;
    for (const auto& hero : team) heroIds.push_back(hero->id);
    // The ids are written without gaps, so the team moves up into the first slots.
    user.setTacticalSlots(heroIds);
}

struct Rule {
    Progress when;
    Script script;
};

// The first rule that holds wins, even if its script is empty, and without one nothing is played.
// The caller builds every script in the list before any condition is tested, so building a script
// must not change anything.
Script firstThatHolds(std::initializer_list<Rule> rules) {
    const auto rule = std::ranges::find_if(rules, [](const Rule& each) { return each.when.holds(); });
    return rule == rules.end() ? Script() : rule->script;
}

// A guide that stands at one of these steps has only the way home left, and the player is at home.
constexpr Progress lastButOneSteps[] = {at(N01, 4), at(N02, 7), at(N03, 3), at(N04, 4), at(N07, 3),
                                        at(N08, 3), at(N12, 4), at(N13, 2), at(S03, 6)};

constexpr const char* mainLine[] = {N01, N02, N03, N04, N05, N06, N07, N08, N09, N10, N11, N12, N13, N14};

}  // namespace

}  // namespace guide

using namespace guide;

// A screen is needed as long as one guide of the main line is unbegun, or one stands at a step
// that checkGuideStep has yet to close. The operators' switch overrides both.
bool GuideModule::needsScreen() const {
    const auto holds = [](const Progress& progress) { return progress.holds(); };
    return !ProjectSettingManager::instance().guideDisable &&
           (std::ranges::any_of(mainLine, holds, unbegun) || std::ranges::any_of(lastButOneSteps, holds));
}

// Leads only as far as the formation. From there checkTacticalGuideStep takes over, and its fight
// saves step 4 of N01.
void GuideModule::showGuideStep01() {
    playIf(unbegun(N01),
           Script{Line{N01, 1}} + toChapter(firstChapter) + toFormation(firstChapter, "NoIn002"));
}

void GuideModule::checkGuideStep() {
    // Closes guides that had only the way home left: N02 goes from 7 to 8. S03 goes from 6 to 7,
    // which the condition for S04 at the end of this method asks for.
    for (const Progress& progress : lastButOneSteps)
        playIf(progress, {Save{progress.guideId, progress.step + 1}});

    // The rules stand in the order of the story, and the first guide that hasn't reached its step
    // decides. With N02 at 7 and N03 at 1, the first rule no longer holds and the second one leads
    // to the first chapter. Moving a rule would let a later guide overtake an earlier one.
    play(firstThatHolds({
        {before(N02, 7), toLevelUp()},
        {before(N03, 3), Script{Line{N03, 1}} + toChapter(firstChapter)},
        {before(N04, 4), toQualityUp()},
        {before(N05, 4), Script{Line{N05, 1}} + toChapter(firstChapter)},
        {before(N06, 4), toChapter(firstChapter)},
        {before(N07, 3), {[this] { chapter1Complete(); }}},
        {before(N08, 3), toEmptySlot()},
        {before(N09, 5), Script{Line{N09, 1}} + toChapter(secondChapter)},
        {before(N10, 4), toChapter(secondChapter)},
        {before(N11, 4), toChapter(secondChapter)},
        {before(N12, 4), toChapter(secondChapter)},
        {before(N13, 2), toBonuses()},
        {unbegun(N14), {Line{N14, 1}, Circle{battleTab()}, showNormalChapters, Save{N14, 1}}},
    }));

    // S03 and S04 stand outside the rules above. The first waits for the player's level, the
    // second for the end of the first.
    if (User::instance().level >= strengthenLevel) playIf(unbegun(S03), toStrengthen());
    if (at(S03, 7).holds())
        playIf(unbegun(S04), {Line{S04, 1}, Suggestion{battleTab()}, showNormalChapters, Save{S04, 1}});
}

void GuideModule::chapter1Complete() {
    // N06 reaches 4 when the last guided battle of the first chapter is started, and that opens
    // the way to N07.
    if (at(N06, 4).holds()) playIf(unbegun(N07), toLottery());
    // Serves the second chapter as well. Step 5 of N12 is saved before its line is shown, so this
    // condition fails from then on.
    if (at(N12, 4).holds()) playIf(unbegun(N13), Script{Save{N12, 5}, Line{N12, 5}} + toHome());
}

void GuideModule::checkBattleListGuide(const std::string& firstInstanceId) {
    // Between the first battle and N02 the player is only sent home, so none of the rules below
    // may get a turn.
    if (at(N01, 4).holds() && unbegun(N02).holds()) return play(Script{Line{N01, 5}} + toHome());

    // Where another stage comes first, the player chooses for himself.
    const auto toStage = [&](const char* chapterId, const char* instId, const Script& prelude = {}) {
        // The rule has already been chosen when this yields an empty script, so no later rule
        // steps in for it.
        return firstInstanceId == instId ? prelude + toFormation(chapterId, instId) : Script();
    };
    // N03 appears twice: before step 3 it leads to its stage, and once the fight has saved 3 it
    // leads home. The reordering ahead of N09 is a step of the script, so it happens when the
    // script is played and not while this list is built.
    play(firstThatHolds({
        {before(N03, 3), toStage(firstChapter, "NoIn004", {Line{N03, 2}})},
        {at(N03, 3), Script{Line{N03, 4}} + toHome()},
        {before(N05, 4), toStage(firstChapter, "NoIn006", {Line{N05, 3}})},
        {before(N06, 4), toStage(firstChapter, "NoIn008", {Line{N06, 3}})},
        {before(N09, 5), toStage(secondChapter, "NoIn009", {reorderFormation})},
        {before(N10, 4), toStage(secondChapter, "NoIn010")},
        {before(N11, 4), toStage(secondChapter, "NoIn011")},
        {before(N12, 4), toStage(secondChapter, "NoIn012")},
    }));
}

void GuideModule::checkTacticalGuideStep() {
    // Each step in a condition equals the one that its fight saves, so a rule ends with its own
    // battle: N05 at 3 gets the pointer, while at 4 the turn passes to N06. If the two numbers
    // differed, a guide would repeat or be cut short.
    play(firstThatHolds({
        {before(N01, 4), Script{Line{N01, 4}} + toFight(N01, 4)},
        {before(N03, 3), toFight(N03, 3)},
        {before(N05, 4), toFight(N05, 4)},
        {before(N06, 4), toFight(N06, 4)},
        {before(N09, 5), Script{Line{N09, 4}, Line{N09, 5}} + toFight(N09, 5)},
        {before(N10, 4), toFight(N10, 4)},
        {before(N11, 4), toFight(N11, 4)},
        {before(N12, 4), toFight(N12, 4)},
    }));
}

}  // namespace talvek

#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "talvek/core/system/module.h"
#include "talvek/guide/guide_script.h"

namespace talvek {

struct HeroDevelopUiData;
struct HeroUiData;

// The tutorial: what the player is shown next. Features call its hooks at the moments named here, for every
// player; a hook decides by the saved steps whether there is anything to show. The scripts stand in
// battle_guides.cpp and feature_guides.cpp.
class GuideModule : public Module {
  public:
    static GuideModule& instance();
    GuideModule();

    // Notes the step here and tells the server, which doesn't answer. `dropped` is called if a refused login
    // keeps the server from hearing of it.
    void sendMsg(const std::string& guideId, std::int32_t step, stage::Callback<void()> dropped = {});

    // The main line isn't at its end. Whoever wants to lead the player elsewhere waits.
    bool needsScreen() const;

    // ---- home
    void showGuideStep01();  // the home screen is shown to somebody who hasn't won the first battle
    void checkGuideStep();   // to anybody else

    // ---- the campaign
    void chapter1Complete();       // the list of normal chapters is shown
    void checkEventBattleGuide();  // the list of event chapters is shown
    // A normal chapter's instances are shown. The id is that of the first row; empty without rows.
    void checkBattleListGuide(const std::string& firstInstanceId);
    void showGuideStepS02();        // the reinforcements are listed
    void checkTacticalGuideStep();  // the formation panel has been filled
    void showGuideStepS01();        // a fight's result is closed
    void showGuideStepS03();        // back at the battle list after a fight

    // ---- level-up
    void showLvupHeroList();             // the screen has opened
    void showSelectLvupHero();           // the heroes are listed
    void showSelectSwallowCardCircle();  // a hero was chosen
    void showSelectLvupCard();           // the cards to swallow are listed
    void levleUpModuleBackHome();        // the answer has been applied

    // ---- evolution
    void showQualityUpGuideInfo();   // the screen has opened
    void showQualityUpGuideList();   // the heroes are listed
    void checkQualityUpGuideStep();  // the chosen hero is shown
    void showQualityUpGuideBack();   // the answer has been applied

    // ---- strengthening
    void showStrengthenGuideInfo();  // the screen has opened
    // The heroes are listed.
    void showStrengthenGuideList(const std::vector<std::shared_ptr<HeroDevelopUiData>>& list);
    void checkStrengthenGuideStep(const std::string& heroId);  // the chosen hero is shown
    void showStrengthenGuideBack();                            // the answer has been applied

    // ---- the lineup
    // The heroes for a slot are listed.
    void checkGuideSelectHero(const std::vector<std::shared_ptr<HeroUiData>>& list, std::int32_t slotPos);
    void checkShowBackHomeCircle();  // a slot has been changed

    // ---- lottery, bonuses, celebrations
    void onClickLotteryResult();    // a draw's result is confirmed
    void checkShowBonusBackHome();  // a claim's result is confirmed while the bonus panel is shown
    void checkCelebrationGuide();   // the celebrations' entrance is shown

  private:
    void play(guide::Script script);  // unless the settings switch the tutorial off, or a fight is on
    void playIf(guide::Progress progress, guide::Script script);
    void playFrom(const std::shared_ptr<const guide::Script>& script, std::size_t first);
    void sayOnce(const char* guideId);

    // The last tap that saved a step, until the tutorial goes on.
    struct SavingTap {
        guide::Save save;
        std::shared_ptr<const guide::Script> script;
        std::size_t overlay;  // that was tapped
    };
    void repeatLostTap();

    std::optional<SavingTap> savingTap_;
};

}  // namespace talvek

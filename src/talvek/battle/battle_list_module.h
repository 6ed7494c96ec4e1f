#pragma once

#include <cstdint>
#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

struct CampaignStage;
struct CardSmallClickEvent;
struct ListItemEvent;

// The campaign screen: which of the three campaigns the player looks at, its chapters, a chapter's stages and
// a stage's drops. The rows come from campaign_lists.h. A tapped row is a `CampaignStage` from then on, and a
// battle comes back here with it. Types are those of `InstanceManager`.
class BattleListModule : public Module {
  public:
    static BattleListModule& instance();
    BattleListModule();

    void showList();            // opens the screen, on the campaign that was seen last
    void showListAsLeft();      // the same, but an open chapter stays open, and a list stands where it stood
    void initCurrPanelState();  // next time that is the normal one

    // Each leads to a campaign's chapters, whatever the player's level.
    void setInstType(std::int32_t type);
    void showNormalList();
    void showHeroList();
    void showEventList();
    void onUIInstanceNormal2(std::string chapterId);  // the stages of a normal chapter

    enum class ReturnTo { stages, chapters };  // from a battle, or from preparing one
    void endBattle(const CampaignStage& stage, ReturnTo list = ReturnTo::stages);
    CampaignStage openStage(const std::string& instId) const;  // one of the chapter that is open
    // Draws the open chapter again after tries were bought. The normal campaign's list shows no purchases.
    void refreshActivityInstanceList(std::int32_t type, const std::string& chapterId);

  private:
    void openScreen();
    void showChapters(std::int32_t type);
    void followEvents();
    void showStages(std::int32_t type, std::string chapterId);
    void refreshStages();
    void refreshTabs();
    void onFeatureOpened(std::string_view feature);
    void onChapter(const ListItemEvent& event);
    void onUIBattleListReturn();
    void onUIBattleSmallCardClick(const CardSmallClickEvent& event);
    void onUIBattleInstanceIntroClick();

    // The campaign that the screen opens on next, and the one that it shows. They differ after a login in the
    // middle of a battle, from which the player comes back to the list he had left.
    std::int32_t tab_ = 1, instType_ = 1;
    std::string chapterId_;
    double minuteOfEvents_ = 0;  // by the server's clock
};

}  // namespace talvek

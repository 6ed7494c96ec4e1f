#pragma once

#include "talvek/core/display/display_base.h"
#include "talvek/ui/hero/hero_ui_data.h"

namespace talvek {

// One of a hero's three slots on the page. A tap on one that is open and not active asks to make it active.
class LeaderSkillSlot : public DisplayBase {
  public:
    LeaderSkillSlot();

    void setSlot(int slot);  // from 0
    void initData(const LeaderSkillUiData& skill);

  private:
    void onTap();

    int slot_ = 0;
    bool canBeActivated_ = false;
};

// The main page of the leader skills: the chosen hero with its slots above, the training below. A trained
// skill belongs to the player until a hero learns it, so the two halves fill independently.
class LeaderSkillPanel : public DisplayBase {
  public:
    LeaderSkillPanel();

    // ---- the hero
    void initData(const HeroUiData& hero);
    void showSkills(std::vector<LeaderSkillUiData> slots);  // of the hero that is shown
    void setSuccessLearnSkill(int slot);                    // the trained skill has gone there

    // ---- the training
    void setHaveMoney(std::int32_t money);
    void setHaveCash(std::int32_t cash);
    void setLearnFreeSkillTimes(std::int64_t times);      // without any, self-study is disabled
    void setLearnFreeSkillNeedMoney(std::int32_t money);  // 0 is hidden
    void setLearnSkillNeedCash(std::int32_t cash);
    enum class Arrival { shown, animated };
    void setLearnSkillInfo(const LeaderSkillUiData& skill, Arrival arrival);

    void showArtofwarOpenAni(int level);

  private:
    LeaderSkillSlot& slotWidget(int slot) const;
    void showState();
    void onIntro();
    void onOtherTab(int tab);

    bool hasHero_ = false;
    bool hasTrainedSkill_ = false;
};

}  // namespace talvek

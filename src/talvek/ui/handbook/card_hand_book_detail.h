#pragma once

#include "talvek/core/display/display_base.h"
#include "talvek/ui/hero/hero_ui_data.h"

namespace talvek {

class HeroSkillInfo;

// One hero of the handbook, on two tabs: his card and numbers between his story and where he is found, and
// his skills. A tap on his combined skills opens all of them; back closes those first.
class CardHandBookDetail : public DisplayBase {
  public:
    CardHandBookDetail();

    void setSize(double width, double height) override;
    void registerBackCallback(stage::Callback<void()> callback) { backCallback_ = std::move(callback); }
    void showCardInfo(const HeroUiData& hero, const std::string& cardDescription,
                      const std::string& outputDescription);

  private:
    enum Tab { PANEL_HANDBOOK_DETAIL_CARD_INFO, PANEL_HANDBOOK_DETAIL_SKILL_INFO };

    void onChangeBtnSelected(int tab);
    void onClickCombined();
    void setCombinedOpen(bool open);
    void onBackHandBook();

    std::shared_ptr<HeroSkillInfo> skills_;
    std::vector<CombinedSkillUiData> combinedSkills_;
    stage::Callback<void()> backCallback_;
    double screenHeight_ = 960;
};

}  // namespace talvek

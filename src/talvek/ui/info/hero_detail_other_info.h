#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "talvek/ui/info/hero_detail_tabs.h"

namespace talvek {

class SingleSelectListPanel;

// The heroes of a list, one a page, each with his own tabs. The player swipes from one to the next.
class HeroDetailOtherInfo : public DisplayBase {
  public:
    HeroDetailOtherInfo();

    void setSize(double width, double height) override;
    void showHeroDetailInfo(std::vector<std::shared_ptr<HeroUiData>> heros, int index,
                            const HeroDetailOptions& options);
    std::pair<std::string, HeroDetailTab> shownHero() const;  // his id

  private:
    void showCombinedSkills();
    void closeCombinedSkills();
    void onBack();

    std::vector<std::shared_ptr<HeroUiData>> herolist_;
    std::shared_ptr<SingleSelectListPanel> listPanel_;
    double screenHeight_ = 960;
};

}  // namespace talvek

#pragma once

#include <optional>
#include <vector>

#include "talvek/core/display/display_base.h"

namespace talvek {

struct CombinedSkillUiData;
struct HeroUiData;
struct ShareCardData;

// A hero's skills on one page: the common and the unique one, the leader skill, and the first four combined
// skills. The hero detail, the handbook and other players' teams show it; HeroCombinedSkill has the whole
// list.
class HeroSkillInfo : public DisplayBase {
  public:
    enum class LeaderLine { shown, hidden };
    enum class Room { wholePage, aboveGear };
    explicit HeroSkillInfo(LeaderLine leaderLine = LeaderLine::shown, Room room = Room::wholePage);

    void setSkillInfo(const HeroUiData* hero);                      // null empties the page
    double panelHeight() const { return child("panel").height(); }  // that of the skills shown
    // For a tap on the combined skills, also when the hero has none.
    void registerShowCombinedSkillCallback(stage::Callback<void()> callback) {
        showCombinedSkillCallback_ = std::move(callback);
    }

  private:
    void showSkill(std::string_view rowName, const std::optional<ShareCardData>& skill);
    void showCombinedSkills(const std::vector<CombinedSkillUiData>& skills);
    void onCombinedTap() { showCombinedSkillCallback_(); }

    LeaderLine leaderLine_;
    double panelHeight_, wellHeight_;  // with room for four combined skills
    stage::Callback<void()> showCombinedSkillCallback_;
};

}  // namespace talvek

#pragma once

#include "talvek/core/display/display_base.h"
#include "talvek/ui/pvp/arena/arena_ui_data.h"

namespace talvek {

class ArenaMapItem;
class MoveAnimation;

// The look at an opponent before the attack. His plate flies from the map to the middle, and his figures come
// in beneath it. Any tap sends it back; if that was on the fight button, the fight is asked for afterwards.
class ArenaBattle : public DisplayBase {
  public:
    ArenaBattle();

    void initPlayerData(std::shared_ptr<ArenaMapUiData> data, const std::shared_ptr<ArenaMapItem>& item);
    const ArenaMapUiData& opponent() const { return *data_; }  // after the first look
    void close();

  private:
    void showFigures();
    void setButtonsEnabled(bool enabled);
    void fly(stage::Point target, stage::Callback<void()> arrived);
    void playAroundFigures(std::string_view clip, stage::Callback<void()> ended);

    void onOpened();
    void onFightButton();
    void flyBack();
    void onClosed();

    std::shared_ptr<ArenaMapUiData> data_;
    std::weak_ptr<ArenaMapItem> item_;
    stage::NodePointer figures_;  // it moves from clip to clip
    std::shared_ptr<MoveAnimation> flight_;
    stage::Point startPoint_;
    bool isClosing_ = false;
    bool wantsFight_ = false;
};

}  // namespace talvek

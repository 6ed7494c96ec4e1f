#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

class UIAnimation;

// The counsellor, who explains the next step of the tutorial from the lower edge of a dimmed screen. A tap
// anywhere sends him away.
class PanelGuideBossChat : public DisplayBase {
  public:
    using Callback = stage::Callback<void()>;

    PanelGuideBossChat();

    void setSize(double width, double height) override;
    void setBossInfo(const std::string& name, const std::string& txt);        // the text has markup
    void setPic(stage::NodePointer portrait) { pic_ = std::move(portrait); }  // null for no portrait
    void registerShowStopCallback(Callback callback) { showStopCallback_ = std::move(callback); }
    void registerStopCallback(Callback callback) { stopCallback_ = std::move(callback); }

    void show() override;
    void hideAni();

  private:
    void play(const std::shared_ptr<UIAnimation>& clip);
    void onHidden();

    std::shared_ptr<UIAnimation> showAni_, hideAni_;
    stage::NodePointer pic_;
    Callback showStopCallback_, stopCallback_;
};

}  // namespace talvek

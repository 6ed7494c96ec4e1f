#pragma once

#include <memory>
#include <string>

#include "talvek/core/display/display_base.h"

namespace stage {
class Clip;
}

namespace talvek {

class UIAnimation;

// An enemy leader who has something to say before he fights: his figure, name and words come in at the foot
// of the screen and stay until he is sent away. The UI root shows him; what he says is set before.
class PanelBossChatBox : public DisplayBase {
  public:
    using Callback = stage::Callback<void()>;

    PanelBossChatBox();

    void setPic(stage::NodePointer pic) { pic_ = std::move(pic); }
    void setNpcName(std::string name) { name_ = std::move(name); }
    void setTxt(std::string txt) { txt_ = std::move(txt); }

    void registerStopCallback(Callback callback) { stopCallback_ = std::move(callback); }  // he stands there
    void registerHideStopCallback(Callback callback) { hideStopCallback_ = std::move(callback); }
    void registerClientHideStopCallback(Callback callback) { clientHideStop_ = std::move(callback); }
    void callbackClientHideStop() { clientHideStop_(); }

    void playHideBossChatBoxAni();
    void setSize(double width, double height) override;
    void hide() override;

  protected:
    void addedToStage() override;

  private:
    std::shared_ptr<UIAnimation> makeClip(std::string_view symbol) const;
    void furnish(UIAnimation& clip);
    void onShown();
    void onHidden();

    stage::NodePointer ani_, bg_, pic_;
    std::shared_ptr<UIAnimation> chatHideAni_;
    std::string name_, txt_;
    Callback stopCallback_, hideStopCallback_, clientHideStop_;
};

}  // namespace talvek

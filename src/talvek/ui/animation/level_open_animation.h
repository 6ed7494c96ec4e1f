#pragma once

#include <memory>

#include "talvek/core/system/global_timer.h"
#include "talvek/ui/animation/ui_animation.h"

namespace talvek {

// The notice over a locked button that tells at which level it opens. It appears, stays for two seconds and
// takes itself away; each tap makes a new one.
//
//     auto notice = stage::make<LevelOpenAnimation>();
//     notice->setNeedLevel(12);
//     notice->registerStopCallback({this, &UIMainBottom::onNoticeGone});
//     holder.addChild(notice);
//     notice->show();
class LevelOpenAnimation : public stage::Node {
  public:
    enum class Form { common, bottom };  // the second one for the two campaign buttons
    explicit LevelOpenAnimation(Form form = Form::common);

    void setNeedLevel(int level) { openLevel_ = level; }
    void registerStopCallback(stage::Callback<void()> callback) { stopCallback_ = std::move(callback); }

    void show();
    void hide();  // ahead of its time

  private:
    using ClipPointer = std::shared_ptr<UIAnimation>;
    static constexpr double stay = 2000;

    ClipPointer makeClip(std::string_view symbol, std::string_view mark);
    void play(const ClipPointer& clip);
    void playStaying();
    void gone();

    ClipPointer showAni_, ani_, hideAni_;
    int openLevel_ = 15;
    stage::Callback<void()> stopCallback_;
    GlobalTimer::Id waiting_ = 0;
};

}  // namespace talvek

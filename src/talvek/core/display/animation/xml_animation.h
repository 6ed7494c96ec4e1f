#pragma once

#include "talvek/core/display/animation/animation_base.h"
#include "talvek/core/display/animation/motion.h"
#include "talvek/core/system/global_timer.h"

namespace talvek {

struct XmlAnimationEvent : DisplayEvent {
    XmlAnimationEvent() : DisplayEvent("") {}

    stage::Node* aniContent = nullptr;  // null when it is gone
    std::string aniName;
};

struct XmlAnimationSettings {
    bool autoRemove = true;  // at its end the content leaves its parent
    std::string name;
    bool isSilent = false;
    bool bLoop = false;
};

// Plays a drawn motion on something of the user interface, such as the entrance of a reward card. The first
// start moves the content to where the motion's source stands; from then on it moves around that place.
class XmlAnimation : public AnimationBase {
  public:
    XmlAnimation(MotionPointer xml, const stage::NodePointer& content, XmlAnimationSettings settings = {});

    void start() override;
    void pause() override;
    void resume() override;
    void stop() override;
    void destroy() override;
    bool isPlaying() const override { return timer_ != 0; }

  private:
    void prepare(stage::Node& content);
    void play(stage::Node& content);
    void run();
    void halt();
    void tick();
    void end();
    void show(stage::Node& content) const;
    void removeContent();
    void notify(const char* eventId);

    MotionPointer motion_;
    std::weak_ptr<stage::Node> content_;
    const XmlAnimationSettings settings_;
    XmlAnimationEvent event_;
    GlobalTimer::Id timer_ = 0;

    // How the content stands where the motion's offsets are 0. It turns and grows around a point of its own.
    struct Home {
        stage::Point point, inParent;
        double scaleX = 1, scaleY = 1, rotation = 0;
    };
    std::optional<Home> home_;  // empty before the first start
    MotionCursor cursor_;
    Pose pose_;
};

}  // namespace talvek

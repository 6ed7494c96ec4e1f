#pragma once

#include "talvek/core/display/animation/animation_base.h"
#include "talvek/core/system/global_timer.h"

namespace talvek {

// What a step and every receiver of an effect event learn.
struct ManualAnimationEvent : DisplayEvent {
    ManualAnimationEvent() : DisplayEvent("") {}

    stage::Node* aniContent = nullptr;  // null when it is gone
    std::string aniName;
    int32_t counter = 0;  // steps since the last stop; a silent animation doesn't count
};

struct ManualAnimationSettings {
    int frameInterval = 1;
    std::string name;
    bool isSilent = false;
};

// An animation whose every step is a function that moves the content as it likes, called once every few
// frames. The battle's motions and the flights of panels build on it.
class ManualAnimation : public AnimationBase {
  public:
    using Step = stage::Callback<void(ManualAnimationEvent&)>;

    ManualAnimation(const stage::NodePointer& content, Step step,
                    const ManualAnimationSettings& settings = {});

    void start() override;
    void pause() override;
    void resume() override;
    void stop() override;
    void destroy() override;
    bool isPlaying() const override { return timer_ != 0; }

  protected:
    // For players that override `step`.
    ManualAnimation(const stage::NodePointer& content, const ManualAnimationSettings& settings,
                    std::unique_ptr<ManualAnimationEvent> event = std::make_unique<ManualAnimationEvent>());

    virtual void step(ManualAnimationEvent& event) { cb_(event); }

    stage::NodePointer content() const { return content_.lock(); }
    void setContent(const stage::NodePointer& content) { content_ = content; }
    int frameInterval() const { return frameInterval_; }

  private:
    void run(const char* eventId);
    void halt();
    void tick();
    void notify(const char* eventId);

    std::weak_ptr<stage::Node> content_;
    Step cb_;
    int frameInterval_;
    std::unique_ptr<ManualAnimationEvent> event_;
    GlobalTimer::Id timer_ = 0;
};

}  // namespace talvek

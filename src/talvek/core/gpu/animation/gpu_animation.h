#pragma once

#include "talvek/core/display/animation/manual_animation.h"
#include "talvek/core/display/animation/motion.h"

namespace talvek {

class GpuAnimation;

struct GpuAnimationEvent : ManualAnimationEvent {
    explicit GpuAnimationEvent(GpuAnimation& animation) : gpuAni(animation) {}

    GpuAnimation& gpuAni;
    // Unused in this edition.
    stage::Node* gpuContent() const { return aniContent; }
};

struct GpuAnimationSettings {
    std::string name;
    bool autoRemove = true;  // at its end the content leaves its parent …
    bool autoRewind = true;  // … and stands again as before the first start
    bool isSilent = false;
    bool bLoop = false;
    bool clearCbOnRemove = false;     // at its end all receivers of its events are forgotten
    double txScale = 1, tyScale = 1;  // of the motion's ways, not of its sizes
};

// Plays a drawn motion in the battle: on a card, a number, a layer of a skill's effect. One step shows one
// frame of the motion, each time the screen is drawn. Its end is told as "effect_stoped".
class GpuAnimation : public ManualAnimation {
  public:
    GpuAnimation(MotionPointer xml, const stage::NodePointer& content,
                 const GpuAnimationSettings& settings = {});

    void start() override;
    void stop() override;
    void destroy() override;
    // Forgets the content and all receivers and takes the content off its parent.
    void dispose();
    // The content stands again as before the first start.
    void rewind();

    // None of these has an effect while it plays.
    stage::NodePointer aniContent() const { return content(); }
    void setAniContent(const stage::NodePointer& content);
    // Turns the whole motion by half a turn around the content's place.
    void setIsUpsideDown(bool isUpsideDown);
    void updateContentX(double x);  // plays at another place from now on
    void updateContentY(double y);

    // A way to go on top of the motion's own, in even shares while the motion moves.
    void setAdditionalTrans(double addX, double addY) { additional_ = {addX, addY}; }

  protected:
    void step(ManualAnimationEvent& event) override;

  private:
    struct Initial {
        double x, y, scaleX, scaleY, rotation, alpha;
        stage::Blend blend;
    };

    bool refuseWhilePlaying() const;
    void measure(stage::Node& content);
    void show(stage::Node& content, const Pose& pose) const;
    void end();
    void leave();

    MotionPointer motion_;
    const GpuAnimationSettings settings_;
    bool isUpsideDown_ = false;
    std::optional<Initial> initial_;  // empty until the content's first start
    MotionCursor cursor_;
    int tweenFrames_ = 0;
    stage::Point additional_, accumulated_;
};

}  // namespace talvek

#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "stage/geometry.h"
#include "stage/node.h"

namespace talvek {

class Motion;
using MotionPointer = std::shared_ptr<const Motion>;

// Where an element is at one moment of a motion, relative to its source: an offset, factors and degrees.
struct Pose {
    double x = 0, y = 0, scaleX = 1, scaleY = 1, rotation = 0, alpha = 1;

    friend Pose operator+(const Pose& a, const Pose& b) {
        return {
            a.x + b.x,        a.y + b.y, a.scaleX + b.scaleX, a.scaleY + b.scaleY, a.rotation + b.rotation,
            a.alpha + b.alpha};
    }
};

// How one drawn thing moves, turns, grows and fades, drawn by an artist as a few key poses: a card entering
// the battle, a banner that unfolds. It is read from a file once and shared by all that play it.
class Motion {
  public:
    // Null, with a log line, when there is no such file or it is no motion. "art_assets/action/…"
    static MotionPointer file(const std::string& path);
    static MotionPointer parse(std::string_view xml);

    // The element as the artist placed it on a screen of 640 × 960.
    struct Source {
        double x = 0, y = 0, scaleX = 1, scaleY = 1, rotation = 0;
        stage::Rect bounds;
        stage::Point point;  // what it turns and grows around, in fractions of the bounds
    };

    // What a key pose doesn't give stays as in the one before; only the opacity is always its own.
    struct Keyframe {
        int index = 0;
        bool tween = false;  // moves on to the next pose frame by frame; else it holds until then
        std::optional<double> x, y, scaleX, scaleY, rotation;
        double alpha = 1;
        std::string rotateDirection;
        double rotateTimes = 0;
        std::optional<stage::Blend> blend;

        Pose after(const Pose& before) const;
    };

    Source source;
    std::vector<Keyframe> keyframes;

    // Beyond the last one there is an empty one at frame 0, which is how players find the end.
    const Keyframe& keyframe(size_t position) const;
    // During how many frames anything moves.
    int tweenFrames() const;
};

// The blend mode by the name that a motion file gives it; whatever the stage can't do is drawn as the parent
// is.
stage::Blend parseBlendMode(std::string_view name);

// Goes through a motion one frame at a time. It holds the rules of time and leaves it to its owner to apply
// them: the user interface and the battle scene place things differently. The work of a step doesn't grow
// with the motion.
class MotionCursor {
  public:
    MotionCursor() = default;

    // Returns the first pose, which is shown before any step.
    struct Start {
        Pose pose;
        stage::Blend blend;
    };
    Start start(MotionPointer motion);

    struct Step {
        std::optional<Pose> jump;       // to be taken up first
        Pose change{0, 0, 0, 0, 0, 0};  // then to be added
        bool tweened = false;
        bool isFirst = false;               // of the keyframes
        bool keyReached = false;            // then the blend mode counts:
        std::optional<stage::Blend> blend;  // empty for the element's own
    };
    // Empty when the motion is over.
    std::optional<Step> step();

  private:
    static double turnBetween(const Motion::Keyframe& key, double from, double to);

    MotionPointer motion_;
    size_t next_ = 0;  // the keyframe after the target
    int frame_ = 0;
    Motion::Keyframe target_;
    Pose targetPose_, change_{0, 0, 0, 0, 0, 0};
    bool tweened_ = false;
};

}  // namespace talvek

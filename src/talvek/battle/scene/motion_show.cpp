/*
 * Starts the motions of all layers together, counts their ends down in `playing_` and, after the
 * last, calls `onFinished` through a step.
 */
#include "talvek/battle/scene/motion_show.h"

namespace talvek {

MotionShow::MotionShow(std::string name, MotionFolder folder, stage::Point way)
    : Node(std::move(name)), folder_(folder), way_(way) {
    ignoreTaps();
}

void MotionShow::addLayer(stage::NodePointer layer, const std::string& motionFile) {
    addChild(layer);
    layers_.push_back({std::move(layer), BattleArt::motion(folder_, motionFile)});
}

void MotionShow::addedToStage() {
    // Added again while motions still run, the stack doesn't start them twice, which would spoil
    // the count.
    if (playing_ > 0) return;
    playing_ = layers_.size();
    for (const auto& [node, motion] : layers_) {
        playMotion(motion, node,
                   {.autoRemove = false, .autoRewind = false, .txScale = way_.x, .tyScale = way_.y},
                   {this, &MotionShow::onAniStopped});
    }
}

void MotionShow::onAniStopped() {
    if (--playing_ > 0) return;
    steps_.after(0, [this] {
        // `onFinished` may take the stack off its parent, and so release its last other owner.
        const auto held = shared_from_this();
        onFinished();
    });
}

}  // namespace talvek

/*
 * Dims the view and loops a waiting clip above it until hide is called. Both clips let taps pass,
 * so that swallow can stop them at the node itself.
 */
#include "talvek/ui/animation/connecting_animation.h"

#include "stage/clip.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(ConnectingAnimation)

ConnectingAnimation::ConnectingAnimation()
    : shade_(stage::make<stage::Clip>("ConnectShade")), clip_(stage::make<stage::Clip>("ConnectLoading")) {
    setName("ConnectingAnimation");
    clip_->ignoreTaps();
    shade_->ignoreTaps();
    addChild(shade_);
    addChild(clip_);
    listen(stage::on::tap, this, &ConnectingAnimation::swallow);
}

void ConnectingAnimation::setSize(double width, double height) {
    // The shade stretches on each axis by itself; the clip follows the width alone and keeps its
    // proportions.
    shade_->setScale(width / 640, height / 960);
    clip_->setScale(width / 640);
    clip_->setY((height - clip_->height()) / 2);
}

void ConnectingAnimation::showConnectAni() {
    state_ = true;
    shade_->play(1, shade_->frames());
    clip_->loop();
}

void ConnectingAnimation::hide() {
    state_ = false;
    shade_->stop();
    clip_->stop();
}

}  // namespace talvek

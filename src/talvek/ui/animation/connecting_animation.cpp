#include "talvek/ui/animation/connecting_animation.h"

#include "stage/clip.h"
#include "stage/image.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(ConnectingAnimation)

ConnectingAnimation::ConnectingAnimation()
    : area_(stage::make<stage::Box>(0, 0, stage::Colour(), 0)),
      clip_(stage::make<stage::Clip>("ConnectLoading")) {
    setName("ConnectingAnimation");
    clip_->ignoreTaps();
    addChild(area_);
    addChild(clip_);
    listen(stage::on::tap, this, &ConnectingAnimation::swallow);
}

void ConnectingAnimation::setSize(double width, double height) {
    area_->setSize(width, height);
    clip_->setScale(width / 640);
    clip_->setY((height - clip_->height()) / 2);
}

void ConnectingAnimation::showConnectAni() {
    state_ = true;
    clip_->loop();
}

void ConnectingAnimation::hide() {
    state_ = false;
    clip_->stop();
}

}  // namespace talvek

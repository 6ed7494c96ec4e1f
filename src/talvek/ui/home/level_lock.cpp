#include "talvek/ui/home/level_lock.h"

#include "stage/button.h"
#include "talvek/ui/animation/level_open_animation.h"
#include "talvek/ui/share/share_btn_number.h"

namespace talvek {

LevelLock::LevelLock(stage::Node& row, const char* button, const char* cover, const char* notice,
                     const char* badge, int openLevel)
    : button_(row.child<stage::Button>(button)),
      cover_(row.child(cover)),
      notice_(row.child(notice)),
      badge_(badge ? &row.child<ShareBtnNumber>(badge) : nullptr),
      openLevel_(openLevel) {
    cover_.setVisible(false);
    cover_.listen(stage::on::press, this, &LevelLock::showNotice);
}

bool LevelLock::isLocked() const {
    return cover_.visible();
}

void LevelLock::setEnabled(bool enabled, int openLevel) {
    button_.setEnabled(enabled);
    cover_.setVisible(!enabled);
    if (enabled) return;
    openLevel_ = openLevel;
    if (badge_) badge_->setNumber("0");
}

void LevelLock::showNotice() {
    cover_.setVisible(false);
    notice_.removeChildren();
    auto notice = stage::make<LevelOpenAnimation>();
    notice->setNeedLevel(openLevel_);
    notice->registerStopCallback({this, &LevelLock::noticeGone});
    notice_.addChild(notice);
    notice->show();
}

// The button may have opened in the meantime.
void LevelLock::noticeGone() {
    cover_.setVisible(!button_.enabled());
}

}  // namespace talvek

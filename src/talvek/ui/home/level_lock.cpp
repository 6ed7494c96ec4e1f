/*
 * Keeps a button, the cover over it and a lock picture in step: setEnabled shows the cover and the
 * lock just when the button is disabled. A press on the cover swaps it for a notice with the
 * level, and the end of the notice brings the cover back if the button is still closed.
 */
#include "talvek/ui/home/level_lock.h"

#include "stage/button.h"
#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/world.h"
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
    constexpr double lockSize = 36;
    lock_ = stage::World::current().get<stage::Symbols>().createPicture("lock");
    lock_->setWidth(lockSize);
    lock_->setHeight(lockSize);
    // Flush with the cover's right edge: a cover at x 100 and 80 wide puts the lock at 144.
    lock_->setPosition(cover_.x() + cover_.width() - lockSize, cover_.y() - 4);
    lock_->ignoreTaps();
    lock_->setVisible(false);
    row.addChild(lock_);
    cover_.setVisible(false);
    cover_.listen(stage::on::press, this, &LevelLock::showNotice);
}

bool LevelLock::isLocked() const {
    return cover_.visible();
}

void LevelLock::setEnabled(bool enabled, int openLevel) {
    button_.setEnabled(enabled);
    cover_.setVisible(!enabled);
    lock_->setVisible(!enabled);
    if (enabled) return;
    openLevel_ = openLevel;
    if (badge_) badge_->setNumber("0");
}

void LevelLock::showNotice() {
    cover_.setVisible(false);
    // setEnabled can bring the cover back while a notice still runs, so a second press may find an
    // old one here.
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

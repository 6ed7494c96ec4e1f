/*
 * Derives both numbers from one count, the part of the gain that is due by now. start takes what
 * the fields show as the starting points, and stop writes the exact end.
 */
#include "talvek/ui/animation/number_animation.h"

#include "talvek/core/value.h"
#include "talvek/ui/share/shown_number.h"

namespace talvek {

NumberAnimation::NumberAnimation(std::shared_ptr<ShareNumber> have, std::shared_ptr<ShareNumber> get,
                                 Get getWay, Have haveWay)
    : haveObj_(std::move(have)), getObj_(std::move(get)), getWay_(getWay), haveWay_(haveWay) {}

void NumberAnimation::start(int getNum) {
    getNum_ = getNum;
    getStart_ = wholeNumber(*getObj_);
    haveStart_ = haveObj_ ? wholeNumber(*haveObj_) : 0;
    begin();
}

void NumberAnimation::showHave(int counted) {
    const std::int64_t change = haveWay_ == Have::rises ? counted : -std::int64_t(counted);
    if (haveObj_) haveObj_->setNumber(haveStart_ + change);
}

void NumberAnimation::tick(double elapsed) {
    // With a gain of 500, the count after 400 ms is 100. A total of 1000 then shows 1100 if it
    // rises and 900 if it falls.
    const int counted = toInteger(getNum_ * elapsed / duration);
    const std::int64_t value = getStart_ + std::int64_t(getWay_ == Get::countsUp ? counted : -counted);
    // A field that counts up from above zero gets there before the time is over.
    if (getWay_ == Get::countsUp ? value >= getNum_ : value <= 0) {
        stop();
        const auto callback = stopCallback_;  // it may register another
        callback();
        return;
    }
    getObj_->setNumber(value);
    showHave(counted);
}

void NumberAnimation::stop() {
    end();
    showHave(getNum_);
    getObj_->setNumber(getWay_ == Get::countsUp ? getNum_ : 0);
}

}  // namespace talvek

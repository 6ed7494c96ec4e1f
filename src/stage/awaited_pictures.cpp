/*
 * Holds a drawing back while pictures are missing and the deadline hasn't passed.
 */
#include "stage/awaited_pictures.h"

#include <algorithm>

#include "stage/clock.h"
#include "stage/picture.h"
#include "stage/world.h"

namespace stage {

namespace {
double now() {
    return World::current().get<Clock>().milliseconds();
}
}  // namespace

void AwaitedPictures::await(double limit) {
    // A shorter wait never cuts a longer one.
    until_ = std::max(until_, now() + limit);
    nextLook_ = 0;
}

bool AwaitedPictures::isWhole() {
    constexpr double interval = 50;
    if (missing_ > 0 && now() < until_) {
        // Never later than the deadline: at 270 with until_ at 300, the next look is at 300, not
        // 320.
        nextLook_ = std::min(now() + interval, until_);
        return false;
    }
    until_ = 0;
    return true;
}

bool AwaitedPictures::isTooSoon() const {
    return now() < nextLook_ && World::current().get<Pictures>().busy();
}

}  // namespace stage

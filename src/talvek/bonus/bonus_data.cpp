#include "talvek/bonus/bonus_data.h"

namespace talvek {

bool BonusCashLotteryContainer::isOpen() const {
    const double start = Utility::stringToDateTime(startDate + " " + startTime);
    const double now = Utility::getServerTime();
    return start < now && now < start + duration * 60 * 1000;
}

}  // namespace talvek

/*
 * Passes the new size to the base, then fits the background to cover it.
 */
#include "talvek/ui/mall/mall_screen.h"

#include "talvek/core/display/util/display_util.h"

namespace talvek {

void MallScreen::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    DisplayUtil::coverArea(child("background"), width, height);
}

}  // namespace talvek

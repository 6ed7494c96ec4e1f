/*
 * Draws two fractions as lines of one common full width. A new width changes only the frame at
 * once; the lines take it up with the next setCurExp or setLvupExp, so set the width first.
 */
#include "talvek/ui/share/share_exp.h"

#include <algorithm>

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

// A line of no width would lose its shape for good.
void showLine(stage::Node& line, int fullWidth, double fraction) {
    // At a full width of 187, 0.5 gives 93, 1.4 is capped at 187, and 0.001 comes to 0 and hides
    // the line.
    const int width = fraction > 0 ? int(fullWidth * std::min(fraction, 1.0)) : 0;  // 0 of 0 is no number
    line.setVisible(width > 0);
    if (width > 0) line.setWidth(width);
}

}  // namespace

TALVEK_SYMBOL(ShareExp)

ShareExp::ShareExp() {
    stage::World::current().get<stage::Symbols>().fill(*this, "ShareExp");
    setCurExp(0);
    setLvupExp(0);
}

void ShareExp::setExpWidth(int width) {
    // The frame changes by the difference and so keeps its margin: from 187 to 200 it grows by 13.
    child("frame").setWidth(child("frame").width() + width - expWidth_);
    expWidth_ = width;
}

void ShareExp::setCurExp(double fraction) {
    showLine(child("cur_exp_line"), expWidth_, fraction);
}

void ShareExp::setLvupExp(double fraction) {
    showLine(child("lvup_exp_line"), expWidth_, fraction);
}

}  // namespace talvek

/*
 * Sets up an unseen box of 100 by 100 that takes taps and clicks.
 */
#include "talvek/ui/share/blank.h"

#include "talvek/ui/share/common_button.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(Blank)

Blank::Blank() : Box(100, 100, {}, 0) {
    setTakesTaps(true);
    clickWhenTapped(*this);
}

}  // namespace talvek

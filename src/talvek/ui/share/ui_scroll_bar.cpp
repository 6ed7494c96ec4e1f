/*
 * Shows the scroll thumb with the corners that the symbols hold for it, which keep their shape
 * when the bar is stretched.
 */
#include "talvek/ui/share/ui_scroll_bar.h"

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(UIScrollBar)

UIScrollBar::UIScrollBar() : Image("scroll_thumb") {
    setCorners(stage::World::current().get<stage::Symbols>().cornersOf("scroll_thumb"));
}

}  // namespace talvek

#include "talvek/ui/symbol_classes.h"

#include "stage/symbols.h"
#include "talvek/core/display/util/share_number.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/share/ui_scroll_bar.h"

namespace talvek {

void addSymbolClasses(stage::Symbols& symbols) {
    symbols.setTexts([](std::string_view key) { return StringTable::inst().getStr(key); });
    // One line for each class.
    symbols.addClass<ShareNumber>("ShareNumber");
    symbols.addClass<UIAnimation>("UIAnimation");
    symbols.addClass<UIAutoAnimation>("UIAutoAnimation");
    symbols.addClass<UIScrollBar>("UIScrollBar");
}

}  // namespace talvek

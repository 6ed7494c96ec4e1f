#include "talvek/ui/symbol_classes.h"

#include "stage/symbols.h"
#include "talvek/core/display/util/share_number.h"
#include "talvek/text/string_table.h"

namespace talvek {

void addSymbolClasses(stage::Symbols& symbols) {
    symbols.setTexts([](std::string_view key) { return StringTable::inst().getStr(key); });
    symbols.addClass<ShareNumber>("ShareNumber");
}

}  // namespace talvek

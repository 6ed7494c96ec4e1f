#include "talvek/ui/symbol_classes.h"

#include "talvek/core/display/util/share_number.h"
#include "talvek/text/string_table.h"

namespace talvek {
namespace {

std::vector<void (*)(stage::Symbols&)>& symbolClasses() {
    static std::vector<void (*)(stage::Symbols&)> classes;
    return classes;
}

}  // namespace

TALVEK_SYMBOL(ShareNumber)

SymbolClass::SymbolClass(void (*add)(stage::Symbols&)) {
    symbolClasses().push_back(add);
}

void addSymbolClasses(stage::Symbols& symbols) {
    // A layout has words beside a key where the table's English is too long for the place, or doesn't suit
    // it.
    symbols.setTexts([](std::string_view key, std::string_view words) {
        const bool takesWords = !words.empty() && StringTable::language() == StringTable::EN;
        return takesWords ? std::string(words) : StringTable::inst().getStr(key);
    });
    for (const auto add : symbolClasses()) add(symbols);
}

}  // namespace talvek

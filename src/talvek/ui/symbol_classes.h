#pragma once

#include <initializer_list>

#include "stage/symbols.h"

namespace talvek {

// Tells the stage which of the client's classes a symbol of content/ui/ can be, and where texts with a key
// come from. Once a world, before the first screen is made.
void addSymbolClasses(stage::Symbols& symbols);

// A class's entry in the list that `addSymbolClasses` goes through; the macros below make it.
struct SymbolClass {
    explicit SymbolClass(void (*add)(stage::Symbols&));
};

}  // namespace talvek

// Stands in the source file of a panel, or of a widget that layouts name: the symbol of the class's name then
// becomes an object of the class. TALVEK_SYMBOLS is for a class that serves symbols of other names.
#define TALVEK_SYMBOL(Class) TALVEK_SYMBOLS(Class, #Class)
#define TALVEK_SYMBOLS(Class, ...)                                                  \
    static const talvek::SymbolClass symbolsOf##Class([](stage::Symbols& symbols) { \
        for (const char* name : {__VA_ARGS__}) symbols.addClass<Class>(name);       \
    });

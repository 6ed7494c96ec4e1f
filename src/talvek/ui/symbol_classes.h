#pragma once

namespace stage {
class Symbols;
}

namespace talvek {

// Tells the stage which of the client's classes a symbol of content/ui/ can be, and where texts with a key
// come from. Once a world, before the first screen is made.
void addSymbolClasses(stage::Symbols& symbols);

}  // namespace talvek

#include "talvek/pregame/font_manager.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

FontManager& FontManager::instance() {
    return stage::World::current().get<FontManager>();
}

bool FontManager::isChineseBlank() const {
    return false;
}

void FontManager::preloadFontClip() {}

bool FontManager::loadFontClip() {
    notBuilt("FontManager.loadFontClip");
    return true;
}

}  // namespace talvek

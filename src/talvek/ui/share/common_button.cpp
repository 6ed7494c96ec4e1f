#include "talvek/ui/share/common_button.h"

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/sound/sound_manager.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

// "Button" is the class of every <button>, unless it or its style names another.
TALVEK_SYMBOLS(CommonButton, "CommonButton", "Button")

void clickWhenTapped(stage::Node& node) {
    node.listen(stage::on::tap, {&node, "click", [](stage::Event&) {
                                     SoundManager::instance().play(SoundManager::MUSIC_BUTTON_CLICK);
                                 }});
}

CommonButton::CommonButton(std::string_view symbol) {
    if (!symbol.empty()) stage::World::current().get<stage::Symbols>().fill(*this, symbol);
    clickWhenTapped(*this);
}

}  // namespace talvek

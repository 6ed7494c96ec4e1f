#include "talvek/ui/share/common_button.h"

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/sound/sound_manager.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

// What every <button> inside a symbol becomes. The layout around it gives it its looks.
struct InlineButton : CommonButton {};

}  // namespace

TALVEK_SYMBOL(CommonButton)
TALVEK_SYMBOLS(InlineButton, "Button")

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

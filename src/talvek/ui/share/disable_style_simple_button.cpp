#include "talvek/ui/share/disable_style_simple_button.h"

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/ui/share/common_button.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(DisableStyleSimpleButton)

DisableStyleSimpleButton::DisableStyleSimpleButton(std::string_view symbol) {
    if (!symbol.empty()) stage::World::current().get<stage::Symbols>().fill(*this, symbol);
    drawnHitArea_ = hitArea();
    clickWhenTapped(*this);
    listen(stage::on::press, this, &DisableStyleSimpleButton::pressed);
    listen(stage::on::release, this, &DisableStyleSimpleButton::released);
    listen(stage::on::releaseOutside, this, &DisableStyleSimpleButton::released);
}

void DisableStyleSimpleButton::setEnabled(bool enabled) {
    Button::setEnabled(enabled);
    // What it would do stays to be recognised by its colours.
    constexpr double faded = 0.5;
    for (const auto& child : children()) {
        if (child != look(Look::disabled)) child->setAlpha(enabled ? 1 : faded);
    }
}

void DisableStyleSimpleButton::setAutoHitTestState(int x, int y, int w, int h) {
    auto area = stage::make<stage::Box>(w, h, stage::Colour(), 0);
    area->setPosition(x, y);
    setHitArea(area);
}

int DisableStyleSimpleButton::initY() {
    if (!initY_) initY_ = int(y());
    return *initY_;
}

void DisableStyleSimpleButton::pressed() {
    setY(initY() + 1);
}

// A button that has been used once rests a unit higher than it was laid out. Screens count on it where they
// move a badge along.
void DisableStyleSimpleButton::released() {
    setY(initY() - 1);
}

}  // namespace talvek

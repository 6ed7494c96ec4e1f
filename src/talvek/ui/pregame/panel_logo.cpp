/*
 * Plays the logo clip centred on a background stretched to the screen, and reports its end through
 * the callback.
 */
#include "talvek/ui/pregame/panel_logo.h"

#include "stage/clip.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

TALVEK_SYMBOL(PanelLogo)

PanelLogo::PanelLogo() : DisplayBase("PanelLogo") {
    child<stage::Clip>("Logo").whenEnded({this, &PanelLogo::finished});
}

void PanelLogo::setSize(double width, double height) {
    child("bg").setWidth(width);
    child("bg").setHeight(height);
    child("Logo").setPosition(width / 2, height / 2);
}

void PanelLogo::show() {
    child<stage::Clip>("Logo").play();
    setVisible(true);
}

void PanelLogo::hide() {
    child<stage::Clip>("Logo").stop();
    setVisible(false);
}

void PanelLogo::finished() {
    // The flag is never reset, so the event goes out once in the panel's life, even if the clip is
    // shown and ends again.
    if (std::exchange(isFinished_, true)) return;
    invokeCallback(DisplayEvent(UiConstant::EVENT_PANEL_LOGO_FINISHED));
}

}  // namespace talvek

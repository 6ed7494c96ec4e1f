/*
 * Shows a clip file on the panel's page by way of showClipPage, and passes a tap on the button to
 * the panel's callback as an event.
 */
#include "talvek/ui/clip/panel_loader_clip.h"

#include "talvek/ui/clip/clip_page.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelLoaderClip)

PanelLoaderClip::PanelLoaderClip() : DisplayBase("PanelLoaderClip") {
    child("main_mc.btn_confirm").listen(stage::on::tap, {this, "confirm", [this](stage::Event&) {
                                                             invokeCallback(DisplayEvent(
                                                                 EVENT_PANEL_LOADER_CLIP_CONFIRM_CLICK));
                                                         }});
}

void PanelLoaderClip::setClipFile(const std::string& file) {
    auto& page = child("main_mc.txtMc");
    if (file.empty()) return page.removeChildren();
    // The page is 18 less high than bg, so a bg of 500 gives a page of 482.
    showClipPage(page, file, 585, int(child("main_mc.bg").height()) - 18);
}

}  // namespace talvek

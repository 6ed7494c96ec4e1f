#include "talvek/ui/clip/panel_loader_clip.h"

#include "stage/image.h"
#include "talvek/ui/clip/clip_page.h"

namespace talvek {

PanelLoaderClip::PanelLoaderClip() : DisplayBase("PanelLoaderClip") {
    child("main_mc.btn_confirm").listen(stage::on::tap, {this, "confirm", [this](stage::Event&) {
                                                             invokeCallback(DisplayEvent(
                                                                 EVENT_PANEL_LOADER_CLIP_CONFIRM_CLICK));
                                                         }});
}

std::vector<std::string> PanelLoaderClip::eventList() const {
    return {EVENT_PANEL_LOADER_CLIP_CONFIRM_CLICK};
}

void PanelLoaderClip::setSize(double width, double height) {
    const double x = int((width - 640) / 2);
    child("main_mc").setX(x);
    child("window").setX(x);
    child<stage::Box>("window").setSize(640, height);
    child("main_mc.bg").setHeight(height - 190);
    child("main_mc.btn_confirm").setY(height - 150);
}

void PanelLoaderClip::setClipFile(const std::string& file) {
    auto& page = child("main_mc.txtMc");
    if (file.empty()) return page.removeChildren();
    showClipPage(page, file, 585, int(child("main_mc.bg").height()) - 20);
}

}  // namespace talvek

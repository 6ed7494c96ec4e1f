#include "talvek/ui/clip/panel_loader_clip.h"

#include "talvek/core/clip/loader_clip.h"
#include "talvek/core/display/control/scroll_panel.h"
#include "talvek/ui/share/ui_scroll_bar.h"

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
    child("main_mc").setX(int((width - 640) / 2));
    child("main_mc.bg").setHeight(height - 190);
    child("main_mc.btn_confirm").setY(height - 150);
}

void PanelLoaderClip::setClipFile(const std::string& file) {
    auto& page = child("main_mc.txtMc");
    if (file.empty()) return page.removeChildren();
    const auto content = LoaderClip::loaderUrl(file);
    if (!content) return;
    auto body = stage::make<DisplayBase>();
    body->addChild(content);
    body->ignoreTaps();
    page.removeChildren();
    page.addChild(stage::make<ScrollPanel>(body, stage::make<UIScrollBar>(), 585,
                                           int(child("main_mc.bg").height()) - 20,
                                           ScrollOptions{.isShowPageNumber = false}));
}

}  // namespace talvek

#include "talvek/ui/clip/panel_loader_clip.h"

#include "stage/image.h"
#include "talvek/core/clip/loader_clip.h"
#include "talvek/core/display/control/scroll_panel.h"
#include "talvek/ui/share/ui_scroll_bar.h"

namespace talvek {
namespace {

constexpr double designWidth = 640;
constexpr double footHeight = 190, buttonRise = 150;  // below the page; of the button above the screen's end
constexpr int pageWidth = 585, pageMargin = 20;

}  // namespace

PanelLoaderClip::PanelLoaderClip() : DisplayBase("PanelLoaderClip") {
    child("main_mc.btn_confirm").listen(stage::on::tap, this, &PanelLoaderClip::onConfirm);
}

void PanelLoaderClip::setSize(double width, double height) {
    const double x = int((width - designWidth) / 2);
    child("window").setX(x);
    child<stage::Box>("window").setSize(designWidth, height);
    child("main_mc").setX(x);
    child("main_mc.bg").setHeight(height - footHeight);
    child("main_mc.btn_confirm").setY(height - buttonRise);
}

void PanelLoaderClip::setClipFile(const std::string& file) {
    auto& page = child("main_mc.txtMc");
    if (file.empty()) return page.removeChildren();
    const auto content = LoaderClip::loaderUrl(file);
    if (!content) return;
    page.removeChildren();
    auto holder = stage::make<DisplayBase>();
    holder->addChild(content);
    holder->ignoreTaps();
    const int height = int(child("main_mc.bg").height()) - pageMargin;
    page.addChild(stage::make<ScrollPanel>(holder, stage::make<UIScrollBar>(), pageWidth, height,
                                           ScrollOptions{.isShowPageNumber = false}));
}

void PanelLoaderClip::onConfirm() {
    invokeCallback(DisplayEvent(EVENT_PANEL_LOADER_CLIP_CONFIRM_CLICK));
}

}  // namespace talvek

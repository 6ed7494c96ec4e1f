/*
 * Fills a news page and a logo from clip files and raises one event when the confirm button is
 * tapped.
 */
#include "talvek/ui/system/panel_system_announcement.h"

#include "talvek/core/clip/loader_clip.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/ui/clip/clip_page.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelSystemAnnouncement)

PanelSystemAnnouncement::PanelSystemAnnouncement() : DisplayBase("PanelSystemAnnouncement") {
    child("main_mc.btn_confirm").listen(stage::on::tap, this, &PanelSystemAnnouncement::confirmed);
}

void PanelSystemAnnouncement::setAnnouncement(const std::string& file) {
    auto& page = child("main_mc.txtMc");
    const auto& ground = child("main_mc.bg");
    // The page keeps as far from the ground's lower and right edge as from the others.
    const double left = page.x() - ground.x(), top = page.y() - ground.y();
    // Both positions are relative to main_mc, so their difference is the margin. With the ground
    // at x 10 and 600 wide and the page at x 30, the margin is 20 and the page gets 600 - 40 =
    // 560.
    showClipPage(page, file, int(ground.width() - 2 * left), int(ground.height() - 2 * top));
}

void PanelSystemAnnouncement::setLogoUrl(const std::string& file) {
    const auto content = LoaderClip::loaderUrl(file);
    if (!content) return;
    auto& logo = child("main_mc.logo");
    DisplayUtil::replaceContent(logo, content);
}

void PanelSystemAnnouncement::confirmed() {
    invokeCallback(DisplayEvent(EVENT_CONFIRM));
}

}  // namespace talvek

/*
 * Raises one event for each of a page's two buttons and shows a clip from a file in a window set
 * by the layout.
 */
#include "talvek/ui/activity/panel_good_comment.h"

#include "talvek/core/display/util/display_util.h"
#include "talvek/ui/clip/clip_page.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelGoodComment)

PanelGoodComment::PanelGoodComment() : DisplayBase("PanelGoodComment") {
    raiseOnTap("main.titleMc.btn_back", EVENT_PANEL_GOOD_COMMENT_BACK_CLICK);
    raiseOnTap("main.BtnGoodComment", EVENT_PANEL_GOOD_COMMENT_BTN_CLICK);
}

void PanelGoodComment::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    DisplayUtil::coverWithHall(child("background"), width, height);
}

void PanelGoodComment::setClipFile(const std::string& file) {
    // The window node is only measured; the clip goes to main.page in that size, with fractions
    // cut off.
    const stage::Rect window = child("main.window").bounds();
    showClipPage(child("main.page"), file, int(window.width), int(window.height));
}

}  // namespace talvek

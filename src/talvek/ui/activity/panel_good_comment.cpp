#include "talvek/ui/activity/panel_good_comment.h"

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/clip/clip_page.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelGoodComment)

PanelGoodComment::PanelGoodComment() : DisplayBase("PanelGoodComment") {
    auto& title = child<SelectListTitle>("main.titleMc");
    title.setPic(stage::World::current().get<stage::Symbols>().createPicture("good_comment_title_icon"));
    title.setTitleText(StringTable::inst().getStr(StringTable::UI_GOOD_COMMENT_ACTIVITY_TXT));
    title.registerBackCallback({this, &PanelGoodComment::onBack});
    raiseOnTap("main.BtnGoodComment", EVENT_PANEL_GOOD_COMMENT_BTN_CLICK);
}

void PanelGoodComment::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    DisplayUtil::coverWithHall(child("background"), width, height);
}

void PanelGoodComment::setClipFile(const std::string& file) {
    const stage::Rect window = child("main.window").bounds();
    showClipPage(child("main.page"), file, int(window.width), int(window.height));
}

}  // namespace talvek

/*
 * Turns taps on a hub's tiles into events and packs the visible tiles into a grid. An Entry is at
 * once the index into hubButtons and the number in the tile's node name, so the enum, the table
 * and the layout have to change together. A change of visibility goes through refreshBtn, which
 * closes the gaps, while enabling and badges leave the places alone.
 */
#include "talvek/ui/activity/panel_celebration_entrance.h"

#include "stage/button.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/ui/share/share_btn_number.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {
namespace {

using Hub = PanelCelebrationEntrance;

// In the order of `Entry`, which is also that of the tiles in the layout.
constexpr struct {
    const char* name;
    const char* event;
} hubButtons[] = {
    {"btn_inpour_activity", Hub::EVENT_PANEL_CELEBRATION_ENTRANCE_INPOUR_ACTIVITY_CLICK},
    {"btn_spend_activity", Hub::EVENT_PANEL_CELEBRATION_ENTRANCE_SPEND_ACTIVITY_CLICK},
    {"btn_inpour_sum", Hub::EVENT_PANEL_CELEBRATION_ENTRANCE_INPOUR_SUM_CLICK},
    {"btn_comment_good", Hub::EVENT_PANEL_CELEBRATION_ENTRANCE_COMMENT_GOOD_CLICK},
    {"btn_login_bonus", Hub::EVENT_PANEL_CELEBRATION_ENTRANCE_LOGIN_BONUS_CLICK},
    {"btn_activity_info", Hub::EVENT_PANEL_CELEBRATION_ENTRANCE_ACTIVITY_INFO_CLICK},
    {"btn_share", Hub::EVENT_PANEL_CELEBRATION_ENTRANCE_SHARE_CLICK},
};

std::string hubTilePath(int entry) {
    return "main.btnMc.tile" + std::to_string(entry);
}

}  // namespace

TALVEK_SYMBOL(PanelCelebrationEntrance)

PanelCelebrationEntrance::PanelCelebrationEntrance()
    : DisplayBase("PanelCelebrationEntrance"),
      loginLock_(tile(BTN_LOGIN_BONUS), "btn_login_bonus", "lock", "aniMc", nullptr, 20) {
    // Entry 0 listens at main.btnMc.tile0.btn_inpour_activity. The counter moves on within the
    // call, so it can be used only once in each round.
    for (int entry = 0; const auto& [name, event] : hubButtons)
        raiseOnTap(hubTilePath(entry++) + "." + name, event);
    raiseOnTap("main.btn_back", EVENT_PANEL_CELEBRATION_ENTRANCE_BACK_CLICK);
    // These three badges start at 0; this loop leaves those of the other tiles as they are.
    for (const Entry entry : {BTN_INPOUR_ACTIVITY, BTN_SPEND_ACTIVITY, BTN_ACTIVITY_INFO})
        setBtnNumber(entry, 0);
    refreshBtn();
}

void PanelCelebrationEntrance::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    DisplayUtil::coverArea(child("background"), width, height);
}

stage::Node& PanelCelebrationEntrance::tile(Entry entry) const {
    return child(hubTilePath(entry));
}

void PanelCelebrationEntrance::setBtnIsEnabled(bool enabled, Entry entry) {
    // Acts on the button inside the tile, so a disabled tile stays visible and keeps its place.
    tile(entry).child<stage::Button>(hubButtons[entry].name).setEnabled(enabled);
}

void PanelCelebrationEntrance::setBtnNumber(Entry entry, int number) {
    tile(entry).child<ShareBtnNumber>("badge").setNumber(std::to_string(number));
}

void PanelCelebrationEntrance::setBtnIsVisible(bool visible, Entry entry) {
    tile(entry).setVisible(visible);
    refreshBtn();
}

// Hands out places in the order of the children and skips hidden ones without counting them. The
// fifth visible tile has place 4, which is row 1 and column 1, so it stands at 192, 196. It has to
// run again whenever a tile is shown or hidden.
void PanelCelebrationEntrance::refreshBtn() {
    constexpr int columns = 3, columnPitch = 192, rowPitch = 196;
    int place = 0;
    for (const auto& one : child("main.btnMc").children()) {
        if (!one->visible()) continue;
        const int row = place / columns;
        one->setPosition(place % columns * columnPitch, row * rowPitch);
        ++place;
    }
}

}  // namespace talvek

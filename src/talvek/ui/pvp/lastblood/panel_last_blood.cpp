/*
 * Puts the last blood screen together from pages that PagedPanel picks by their type, and turns to
 * LastBIndex as soon as it is built. Callers switch pages through the show methods, or reach a
 * page without switching to it.
 */
#include "talvek/ui/pvp/lastblood/panel_last_blood.h"

#include "talvek/ui/pvp/lastblood/last_b_index.h"
#include "talvek/ui/pvp/lastblood/last_b_lists.h"
#include "talvek/ui/pvp/lastblood/last_b_morale_up.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelLastBlood)

PanelLastBlood::PanelLastBlood() : PagedPanel("PanelLastBlood") {
    showLastBIndexPanel();
}

LastBIndex& PanelLastBlood::showLastBIndexPanel() {
    return showPage<LastBIndex>();
}

void PanelLastBlood::showLastBMoraleUpPanel() {
    // The morale page also needs its own show() after the switch, unlike the other pages.
    showPage<LastBMoraleUp>().show();
}

LastBRank& PanelLastBlood::showLastBRankList() {
    return showPage<LastBRank>(backToIndex());
}

LastBBattleReport& PanelLastBlood::showLastBBattleReportList() {
    return showPage<LastBBattleReport>(backToIndex());
}

LastBIndex& PanelLastBlood::lastBIndexPanel() {
    return page<LastBIndex>();
}

LastBMoraleUp& PanelLastBlood::lastBMoraleUpPanel() {
    return page<LastBMoraleUp>();
}

bool PanelLastBlood::showsLastBMoraleUp() const {
    return shownPage<LastBMoraleUp>() != nullptr;
}

// Handed to both lists when they are asked for, so their way back stays inside this panel.
stage::Callback<void()> PanelLastBlood::backToIndex() {
    return {this, "back", [this] { showLastBIndexPanel(); }};
}

}  // namespace talvek

/*
 * Shows either of two products on one shared panel and hands purchases over to InpourModule. The
 * same methods serve both, steered by a Kind that each module passes to the base constructor. No
 * product data is kept here: showing, refreshing and buying each read it anew through the Kind.
 */
#include "talvek/monthcard/month_card_module.h"

#include "talvek/inpour/inpour_module.h"
#include "talvek/ui/inpour/inpour_ui_data.h"
#include "talvek/ui/mall/panel_month_card.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/game_day.h"

namespace talvek {

namespace {

constexpr Screen<PanelMonthCard> termScreen(UiConstant::PANEL_MONTH_CARD);

}  // namespace

struct TermProductModule::Kind {
    PanelMonthCard::Type type;
    const char* buyEvent;
    const char* clipFile;
    // Points to a member function, so each Kind names its own getter and read() calls it on the
    // InpourModule instance.
    InpourTermUIData (InpourModule::*reader)() const;

    InpourTermUIData read() const { return (InpourModule::instance().*reader)(); }
};

const TermProductModule::Kind MonthCardModule::kind{PanelMonthCard::TYPE_MONTH_CARD,
                                                    PanelMonthCard::EVENT_PANEL_MONTH_CARD_CLICK_BUY,
                                                    "clips/monthCard.clip", &InpourModule::readMonthCard};
const TermProductModule::Kind LegendBoxModule::kind{PanelMonthCard::TYPE_LEGEND_BOX,
                                                    PanelMonthCard::EVENT_PANEL_LEGEND_BOX_CLICK_BUY,
                                                    "clips/legendBox.clip", &InpourModule::readLegendBox};

TALVEK_MODULE(MonthCardModule)
TALVEK_MODULE(LegendBoxModule)

TermProductModule::TermProductModule(const Kind& kind) : kind_(kind) {
    addCallback(kind.buyEvent, &TermProductModule::onBuy);
    addCallback(PanelMonthCard::EVENT_PANEL_MONTH_CARD_CLICK_BACK, &TermProductModule::onBack);
    // A panel still open when GameDay signals a renewal is filled again with fresh values.
    GameDay::instance().renewed.add({this, &TermProductModule::refresh});
}

void TermProductModule::show() {
    fill(termScreen.open());
}

void TermProductModule::refresh() {
    const auto panel = termScreen.ifShown();
    // Without the type check, refreshing one product would overwrite the other on the shared
    // panel.
    if (panel && panel->monthCardType() == kind_.type) fill(*panel);
}

void TermProductModule::fill(PanelMonthCard& panel) const {
    const InpourTermUIData product = kind_.read();
    // Set even when the id turns out empty, because refresh() compares this type later.
    panel.setMonthCardType(kind_.type);
    panel.setIsBuy(product.isBuy, product.lastDay);
    if (product.id.empty()) return;
    panel.setMonthCardPrice(product.price);
    panel.setMonthCardClip(kind_.clipFile);
}

void TermProductModule::onBuy() {
    // With an empty id there is nothing to order, so the click has no effect.
    if (const auto product = kind_.read(); !product.id.empty())
        InpourModule::instance().buyBtnClick(product.id);
}

void TermProductModule::onBack() {
    auto& inpour = InpourModule::instance();
    inpour.showInpourPanel(inpour.getCurrentInpourType());
}

}  // namespace talvek

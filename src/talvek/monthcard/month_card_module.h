#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

class PanelMonthCard;

// The screen of a product that runs for thirty days. The month card and the legend box share one panel, which
// shows the one that has filled it last; InpourModule sells both.
class TermProductModule : public Module {
  protected:
    struct Kind;  // what the two differ in
    explicit TermProductModule(const Kind& kind);

    void show();
    void refresh();  // only while the panel shows this product

  private:
    void fill(PanelMonthCard& panel) const;
    void onBuy();
    void onBack();

    const Kind& kind_;
};

class MonthCardModule : public TermProductModule {
  public:
    static MonthCardModule& instance();
    MonthCardModule() : TermProductModule(kind) {}

    void showMonthCardPanel() { show(); }
    void refreshMonthCard() { refresh(); }

  private:
    static const Kind kind;
};

class LegendBoxModule : public TermProductModule {
  public:
    static LegendBoxModule& instance();
    LegendBoxModule() : TermProductModule(kind) {}

    void showLegendBoxPanel() { show(); }
    void refreshLegendBox() { refresh(); }

  private:
    static const Kind kind;
};

}  // namespace talvek

/*
 * Builds the records of the recharge page, fills their rows and turns taps into events.
 * InpourList::initData puts the legend box and the month card ahead of the gold packs and hands
 * them all to showList. Two sorts of record share that list: a TermRow brings its own row class
 * and event name, while a pack is drawn by the class given to showList. onChoose tells them apart
 * again by their dynamic type.
 */
#include "talvek/ui/inpour/inpour_list.h"

#include "stage/text_field.h"
#include "talvek/core/util/number_text.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/inpour/panel_inpour.h"
#include "talvek/ui/share/list_row.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

namespace {

constexpr int offerHeight = 120;

class InpourUIItem : public ListRowOf<InpourUIData> {
  public:
    InpourUIItem() : ListItemOf("InpourUIItem") {}

    void initData(InpourUIData& pack) override {
        // Widening one operand first makes the sum 64-bit, so two large 32-bit values can't
        // overflow it.
        const std::int64_t gold = std::int64_t{pack.amount} + pack.extra;
        auto& number = child<stage::TextField>("canGetGolden");
        number.setText(std::to_string(gold));
        // Placed by the number's new width, so the number's text has to be set first.
        child("yellowGoldenTxt").setX(number.x() + number.width() + 8);
        child<stage::TextField>("info").setText(pack.description);
        child<stage::TextField>("tag.price").setText("$" + decimalText(pack.price));

        // The heap grows with the pack.
        static constexpr std::int64_t leastGold[] = {0, 200, 800, 1500, 3000, 6000};
        // The bonus counts towards the heap: 1000 with 500 extra makes 1500, which reaches the
        // first four thresholds and shows ingots 0 to 3.
        for (std::size_t ingot = 0; ingot < std::size(leastGold); ++ingot)
            child("heap.ingot" + std::to_string(ingot)).setVisible(gold >= leastGold[ingot]);
    }
};

struct TermRow : ListItemData {
    InpourTermUIData term;
    // Not owned: initData points it at one of PanelInpour's constant strings.
    const char* event = nullptr;
};

// The price of the month card or the legend box, or how long it still runs.
class InpourTermItem : public ListRowOf<TermRow> {
  public:
    using ListItemOf::ListItemOf;

    void initData(TermRow& row) override {
        // isBuy shows either the price tag or the days left, not both, though both texts are
        // filled in each time.
        child("tag").setVisible(!row.term.isBuy);
        child<stage::TextField>("tag.price").setText("$" + decimalText(row.term.price));
        child("last_times").setVisible(row.term.isBuy);
        child<stage::TextField>("last_times.txt02")
            .setText(StringTable::inst().getStr(StringTable::UI_MONTH_CARD_LAST_TIME_TXT,
                                                {{"$lastTime", row.term.lastDay}}));
    }
};

struct InpourMonthCardItem : InpourTermItem {
    InpourMonthCardItem() : InpourTermItem("InpourMonthCardItem") {}
};

struct InpourLegendBoxItem : InpourTermItem {
    InpourLegendBoxItem() : InpourTermItem("InpourLegendBoxItem") {}
};

}  // namespace

void InpourList::setSize(double width, double height) {
    setY(UiConstant::UI_TOP_HEIGHT);
    // The page starts below the top bar, so the heights of both bars come off its own.
    ListPage::setSize(width, height - UiConstant::UI_TOP_HEIGHT - UiConstant::UI_BOTTOM_HEIGHT);
}

void InpourList::initData(std::vector<InpourUIData> packs, const InpourTermUIData& monthCard,
                          const InpourTermUIData& legendBox) {
    std::vector<std::shared_ptr<Record>> records;
    const auto addTerm = [&](const InpourTermUIData& term, const RowClass& rows, const char* event) {
        if (term.id.empty()) return;
        auto row = std::make_shared<TermRow>();
        // The class passed to showList draws packs, so a term has to name its own here.
        row->strClass = &rows;
        row->term = term;
        row->event = event;
        records.push_back(std::move(row));
    };
    addTerm(legendBox, rowsOf<InpourLegendBoxItem>, PanelInpour::EVENT_PANEL_INPOUR_LEGEND_BOX_CLICK);
    addTerm(monthCard, rowsOf<InpourMonthCardItem>, PanelInpour::EVENT_PANEL_INPOUR_MONTH_CARD_CLICK);
    for (auto& pack : sharedRecords(std::move(packs))) records.push_back(std::move(pack));

    showList({
        .title = StringTable::inst().getStr(StringTable::INPOUR_MSG_TITLE_COMMON),
        .icon = "inpour_title_icon",
        .records = std::move(records),
        .rows = &rowsOf<InpourUIItem>,
        .rowHeight = offerHeight,
        .onBack = {this, &InpourList::onBack},
        .onChoose = {this, &InpourList::onChoose},
    });
}

void InpourList::onChoose(const std::shared_ptr<Record>& row) {
    // A record is a term or a pack, so one tap raises one event. A term that still runs raises the
    // same event as one for sale.
    if (const auto term = std::dynamic_pointer_cast<TermRow>(row)) invokeCallback(DisplayEvent(term->event));
    if (const auto pack = std::dynamic_pointer_cast<InpourUIData>(row))
        invokeCallback(InpourUIEvent(pack->id));
}

void InpourList::onBack() {
    invokeCallback(DisplayEvent(PanelInpour::EVENT_PANEL_INPOUR_RETURN_MALL_ENTRANCE));
}

}  // namespace talvek

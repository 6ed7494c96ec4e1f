#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <string_view>
#include <vector>

#include "talvek/core/display/control/list_item.h"
#include "talvek/core/display/control/list_records.h"
#include "talvek/core/system/global_timer.h"

namespace talvek {

// What a list tells those who listen to it as a node.
struct ListPanelEvent : stage::Event {
    static constexpr std::string_view ANIMATION_FINISHED = "ANIMATION_FINISHED";  // all rows are there
    static constexpr std::string_view ITEM_AMOUNT_CHANGE = "ITEM_AMOUNT_CHANGE";  // a record was removed
    static constexpr std::string_view PAGE_INDEX_CHANGE = "INDEX_INDEX_CHANGE";   // also to the same page

    using Event::Event;
    std::int32_t pageIndex = 0;  // of a page change
};

// A list of rows, one below the other, a page at a time: the hero bag, a shop, the mail. It makes some rows a
// frame, so that a long list opens without a halt, and shows only those near the visible window. In a
// ScrollPanel it is dragged, and turned from page to page; alone it shows all its records.
//
//     auto list = stage::make<ListPanel>(letters, rowsOf<MailItem>, this);
//     list->addCallback(ListPanel::EVENT_ITEM_CLICKED, {this, &PanelMail::onLetter});
//     addChild(list);
//     list->showList();
class ListPanel : public DisplayBase {
  public:
    static constexpr const char* EVENT_ITEM_CLICKED = "list_item_clicked";  // ListItemEvent

    enum DisplayModel {
        DISPLAY_MODEL_SPEED,   // rows that were made stay with their records
        DISPLAY_MODEL_MEMORY,  // rows are used again for other records
    };
    enum class Highlight { whilePressed, none };

    // The panel is the one to which the rows tell their own events.
    ListPanel(ListRecords data, const RowClass& dispClazz, DisplayBase* panel = nullptr,
              int itemHeightDefault = 100, Highlight highlight = Highlight::whilePressed);

    // Settings, ahead of showList.
    DisplayModel displayerModel = DISPLAY_MODEL_SPEED;
    int itemHeight;                // from one row to the next
    bool loop = true;              // the first page follows the last one
    bool cachePageEnable = false;  // the pages before and after lie ready at the sides
    bool backwardShow = false;     // the list is looked at from its end
    bool showAll = true;           // not only the rows near the visible window
    void setSize(double width, double height) override;
    void setAmountPerPage(int amount) { amountPerPage_ = amount; }
    // The visible window, in the units of the list's parent.
    void setDisplayArea(int topY, int height);

    const ListRecords& itemData() const { return itemDataList_; }
    // Seen after the next showList.
    void setItemData(ListRecords data);
    // The rows by the index of their record; null where no row was needed yet.
    const std::vector<std::shared_ptr<ListItem>>& itemList() const { return items_; }
    int totalItemLength() const { return itemDataList_.size(); }
    void removeItemData(const std::shared_ptr<Record>& data);
    void disableItem(int index);
    void enableItem(int index);
    // Ends the press on a row without choosing it.
    void moveOutsideListPanel();

    void show() override { showList(); }
    void showList();
    void showNextList();
    void showPreList();

    int pageIndex() const { return pageIndex_; }
    void setPageIndex(int index);
    int pageAmount() const;
    int itemBeginIndex() const;  // of the page that is shown; −1 in an empty list
    int itemEndIndex() const;
    int currentHeight() const { return (itemEndIndex() - itemBeginIndex()) * itemHeight; }
    int getBodyHeight() const { return currentHeight(); }
    int getDisplayAreaAmount() const { return itemHeight > 0 ? displayHeight_ / itemHeight : 0; }

    // Brings the rows of its new place into view.
    void setPosition(double x, double y) override;

  protected:
    void draw(stage::Painter& painter, const stage::Matrix& toPixels) override;

  private:
    enum class Turn { back = -1, forth = 1 };

    std::shared_ptr<ListItem> createItem(int index);
    std::shared_ptr<ListItem> rowFor(const RowClass& wanted);
    stage::Point placeOf(int index) const;
    bool isInDisplayArea(double rowY, double listY) const;
    bool lacksVisibleRows() const;
    void createAtOnce(int begin, int end);
    void startBuild();
    void addItem();
    void addItemFinish();
    void turnPage(Turn turn);
    void stayOnLastPage();  // where the records that have gone took the page with them
    void detachRow(int index);

    void pressed(stage::Event& event);
    void clickUpListPanel(stage::Event& event);

    // The records of a page, as far as there are any.
    struct Range {
        int begin, end;
    };
    Range page(int index) const;

    ListRecords itemDataList_;
    const RowClass* itemDispClazz_;
    std::vector<std::shared_ptr<ListItem>> items_;
    std::vector<std::shared_ptr<ListItem>> objectPool_;
    DisplayBase* panel_;
    std::weak_ptr<const void> panelAlive_;
    Highlight highlight_;
    std::shared_ptr<ListItem> curHighlightItem_;

    int outerWidth_ = 640, outerHeight_ = 960;
    int amountPerPage_;
    int pageIndex_ = 0;
    int displayTopY_ = 0, displayHeight_;

    std::deque<int> waiting_;      // records whose rows are still to come
    std::size_t awaitedRows_ = 0;  // how many were, when a drawing last waited for them
    GlobalTimer::Id building_ = 0;
};

}  // namespace talvek

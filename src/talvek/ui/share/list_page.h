#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "talvek/core/display/control/list_panel.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/share/single_select_list_panel.h"

namespace talvek {

class DisableStyleSimpleButton;

// A page of a title bar, a list, and a strip of tabs below if it has any: a bag, a shop, a ranking. A tap on
// another tab only raises that tab's event; the mark moves when the module answers with the tab's list.
//
//     auto& bag = showPage<ListPage>(ListPage::Tabs{{"CardsBagHeroIcon", EVENT_HEROES},
//                                                   {"CardsBagOtherIcon", EVENT_ITEMS}});
//     bag.showList({.title = …, .icon = "card_bag_title_icon", .records = items,
//                   .rows = &rowsOf<ItemCardItem>, .tab = 1, .onBack = {this, &PanelCardsBag::onBack}});
//     bag.setBadge(1, int(items.size()));
class ListPage : public DisplayBase {
  public:
    struct Tab {
        std::string label;  // a symbol
        std::string event;
    };
    using Tabs = std::vector<Tab>;

    struct List {
        std::string title = {};
        std::string info = {};        // a line below the title
        std::string secondInfo = {};  // another, with markup
        std::string icon = {};        // art
        ListRecords records = {};
        const RowClass* rows = nullptr;
        int rowHeight = 100;
        int rowsPerPage = 20;  // 0 puts all rows on one page
        ListPanel::Highlight highlight = ListPanel::Highlight::whilePressed;
        std::string_view emptyKey = StringTable::UI_LIST_EMPTY_TXT;
        int tab = 0;
        bool hasPageDots = true;
        int firstPage = 0;
        // Further buttons of the title bar, to the left of the back button; without `onBack`, in its place.
        std::vector<std::shared_ptr<DisableStyleSimpleButton>> buttons = {};
        stage::Callback<void()> onBack = {};
        stage::Callback<void(const std::shared_ptr<Record>&)> onChoose = {};
        stage::NodePointer header = {};  // stays between the title bar and the rows
        // Up to three cards stand in full below their rows. Heroes, equipment and share cards do so by
        // themselves; for other records this makes the card.
        std::function<stage::NodePointer(const Record&)> largeCard = {};
    };

    enum class Badges { quiet, red };
    explicit ListPage(Tabs tabs = {}, Badges badges = Badges::quiet);

    void setSize(double width, double height) override;  // ahead of showList
    // Takes the place of the list before. What it returns removes and refreshes single rows.
    SingleSelectListPanel& showList(List list);
    // The same list with the records of now, where the player has left it.
    void refreshList(ListRecords records);
    // The same for a tab that has a panel of its own, which gets the room above the tabs.
    void showPanel(const std::shared_ptr<DisplayBase>& panel, int tab);
    const std::shared_ptr<SingleSelectListPanel>& list() const { return list_; }  // null until showList
    void setBadge(int tab, int count);                                            // 0 hides it
    void setBadge(int tab, const std::string& count);                             // such as "37/50"
    // One for `List::buttons` that raises a plain event.
    std::shared_ptr<DisableStyleSimpleButton> titleButton(std::string_view symbol, std::string event);
    // With the last row gone, the page says that it is empty.
    template <class Data>
    void removeRow(std::string_view id) {
        if (list_) list_->removeListItem<Data>(id);
        showEmptyText();
        showFewInHall();
    }

  private:
    void onTab(int index);
    void showEmptyText();
    void showFewInHall();

    Tabs tabs_;
    std::string emptyText_;
    std::function<stage::NodePointer(const Record&)> largeCard_;
    std::shared_ptr<SingleSelectListPanel> list_;
    int pageHeight_ = 960;
};

}  // namespace talvek

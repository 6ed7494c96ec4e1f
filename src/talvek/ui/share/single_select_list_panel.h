#pragma once

#include <functional>

#include "talvek/ui/share/select_list_panel.h"

namespace talvek {

// Most lists of the game: a title bar above pages of rows, of which the player picks one.
//
//     auto list = stage::make<SingleSelectListPanel>();
//     list->setTitleText(…);
//     list->initData({.data = servers, .dispClazz = &rowsOf<ServerItem>, .p = this});
//     list->registerConfirmCallback({this, &PanelSelectServer::onServer});
//     addChild(list);
//     list->show();
class SingleSelectListPanel : public SelectListPanel {
  public:
    enum class CachePages { automatic, on, off };
    static constexpr int TOP_MENU_HEIGHT = 137;

    enum class Buttons { back, own };  // with its own ones, a screen adds all buttons of the title itself
    explicit SingleSelectListPanel(Buttons buttons = Buttons::back);

    struct Settings {
        ListRecords data;
        const RowClass* dispClazz = nullptr;
        int width = 640, height = 960;  // with the title
        DisplayBase* p = nullptr;       // to which the rows tell their own events
        int amountPerPage = 20;
        bool isShowPageNumber = true;
        int itemHeightDefault = 100;
        bool isHighlight = true;
        int topMenuHeight = TOP_MENU_HEIGHT;
    };
    void initData(Settings settings) { settings_ = std::move(settings); }
    // Ahead of the first show.
    CachePages cachePageEnable = CachePages::automatic;
    bool listpanelBgAutoOptimize = true;
    void setDisplayerModel(ListPanel::DisplayModel model) { displayerModel_ = model; }

    // Builds the list; once it is there, draws its page again with the records of now.
    void show() override;
    void setRecords(ListRecords data);  // shown at once, on the same page

    using PickedCallback = stage::Callback<void(const std::shared_ptr<Record>&)>;
    void registerBackCallback(stage::Callback<void()> callback) { backCallback_ = std::move(callback); }
    void registerConfirmCallback(PickedCallback callback) { confirmCallback_ = std::move(callback); }
    void registerChangeListPageCallback(stage::Callback<void(int)> callback) {
        changeListPageCallback_ = std::move(callback);
    }

    void hideTitle();
    // What stands below rows that leave room: large cards, or the hall's guests.
    void showInHall(const std::vector<stage::NodePointer>& cards);
    void pick(int index);  // as a tap on the middle of that row would

    int pageIndex() const { return listPanel_ ? listPanel_->pageIndex() : 0; }
    void setPageIndex(int index) { pageIndex_ = index; }  // where the list begins

    // With several records of that id, the last one counts.
    template <class Data>
    void removeListItem(std::string_view id) {
        remove(last([id](Record& record) { return hasId<Data>(record, id); }));
    }
    // Changes the record, and the row if it has been made by now.
    template <class Data>
    void refreshListItem(const std::shared_ptr<Data>& data) {
        const int index = last([&](Record& record) { return hasId<Data>(record, data->id); });
        if (index < 0) return;
        dynamic_cast<Data&>(*listPanel_->itemData()[index]) = *data;
        refreshRow(index);
    }

    void setSize(double width, double height) override;

  private:
    template <class Data>
    static bool hasId(Record& record, std::string_view id) {
        const auto* own = dynamic_cast<Data*>(&record);
        return own && own->id == id;
    }
    int last(const std::function<bool(Record&)>& wanted) const;  // −1 if not found
    void remove(int index);
    void refreshRow(int index);

    void back();
    void picked(ListItemEvent& event);
    void pageChanged(ListPanelEvent& event);

    Settings settings_;
    ListPanel::DisplayModel displayerModel_ = ListPanel::DISPLAY_MODEL_SPEED;
    int pageIndex_ = 0;
    stage::Callback<void()> backCallback_;
    PickedCallback confirmCallback_;
    stage::Callback<void(int)> changeListPageCallback_;
};

}  // namespace talvek

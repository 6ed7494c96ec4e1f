#pragma once

#include <string>
#include <vector>

#include "talvek/ui/fragment/fragment_ui_data.h"
#include "talvek/ui/share/paged_panel.h"

namespace talvek {

class ListPage;

// The strip above the fragments: the universal ones that the player holds, and whether they go first.
class CommonFragmentStrip : public DisplayBase {
  public:
    CommonFragmentStrip();

    void setCommonFragmentAmount(std::int32_t value, const std::string& fragmentsLastName);
    void setCommonFragmentsFirst(bool first);
};

// The player's fragments, of heroes on one tab and of scrolls on the other. FragmentsModule fills it.
class PanelFragment : public PagedPanel {
  public:
    enum Tab { PANEL_FRAGMENT_HERO_BTN = 1, PANEL_FRAGMENT_EQUIPSCROLL_BTN };
    static constexpr const char* EVENT_FRAGMENT_HERO_BTN_CLICKED = "event_fragment_hero_btn_clicked";
    static constexpr const char* EVENT_FRAGMENT_EQUIPSCROLL_BTN_CLICKED =
        "event_fragment_equipScroll_btn_clicked";
    static constexpr const char* EVENT_FRAGMENT_DECOMPOSE_CARD_BTN_CLICKED =
        "event_fragment_decompose_card_btn_clicked";
    static constexpr const char* FRAGMENT_FIRST_COMMON_BTN_CHANGE = "firstCommonBtnChange";
    static constexpr const char* FRAGMENT_RETURN_HOME = "fragmentReturnHome";

    using SelectItemCallback = stage::Callback<void(const FragmentUiData&)>;

    PanelFragment();

    void showFragmentList(std::vector<FragmentUiData> data, Tab tab);
    void registerSelectItemCallback(SelectItemCallback callback) { selectItem_ = std::move(callback); }
    CommonFragmentStrip& subTitle() const { return *subTitle_; }
    void setFragmentNum(std::int32_t num, Tab tab);  // the tab's badge

  private:
    ListPage& tabs();
    void onBack();
    void onRow(const std::shared_ptr<Record>& data);

    std::shared_ptr<CommonFragmentStrip> subTitle_;
    SelectItemCallback selectItem_;
};

}  // namespace talvek

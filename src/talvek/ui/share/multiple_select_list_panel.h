#pragma once

#include "talvek/ui/share/select_list_panel.h"

namespace talvek {

// A list of which the player picks several rows, such as the letters to burn. The screen keeps the choice and
// marks the rows; the title's confirm button ends it.
class MultipleSelectListPanel : public SelectListPanel {
  public:
    enum class Buttons { confirmAndBack, own };
    explicit MultipleSelectListPanel(Buttons buttons = Buttons::confirmAndBack);

    // Without records there is nothing to confirm.
    void initData(ListRecords data, const RowClass& dispClazz, int width, int height,
                  DisplayBase* p = nullptr);
    void show() override;  // once for each initData

    void registerBackCallback(stage::Callback<void()> callback);
    void registerConfirmCallback(stage::Callback<void()> callback);
    void registerSelectItemCallback(stage::Callback<void(ListItem&)> callback) {
        selectItemCallback_ = std::move(callback);
    }

  private:
    static constexpr int TOP_MENU_HEIGHT = 132;

    void onSelectSingItem(ListItemEvent& event);

    ListRecords data_;
    const RowClass* dispClazz_ = nullptr;
    int width_ = 640, height_ = 960;
    DisplayBase* panel_ = nullptr;
    stage::Callback<void(ListItem&)> selectItemCallback_;
};

}  // namespace talvek

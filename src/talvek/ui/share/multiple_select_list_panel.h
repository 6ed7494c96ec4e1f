#pragma once

#include <memory>

#include "talvek/core/display/control/list_panel.h"

namespace talvek {

class DisableStyleSimpleButton;
class ScrollPanel;
class SelectListTitle;
class ShareText;

// A list of which the player picks several rows, such as the letters to burn. The screen keeps the choice and
// marks the rows; the title's confirm button ends it.
class MultipleSelectListPanel : public DisplayBase {
  public:
    enum class Buttons { confirmAndBack, own };
    explicit MultipleSelectListPanel(Buttons buttons = Buttons::confirmAndBack);

    // Without records there is nothing to confirm.
    void initData(ListRecords data, const RowClass& dispClazz, int width, int height,
                  DisplayBase* p = nullptr);
    void show() override;  // once for each initData
    void hide() override;  // title and info lines must be set again
    void destroy() override { hide(); }

    void registerBackCallback(stage::Callback<void()> callback);
    void registerConfirmCallback(stage::Callback<void()> callback);
    void registerSelectItemCallback(stage::Callback<void(ListItem&)> callback) {
        selectItemCallback_ = std::move(callback);
    }

    void setTitleText(std::string_view text);
    void setPic(stage::NodePointer pic);
    ShareText& txt01() const;
    ShareText& txt02() const;
    ShareText& txt03() const;
    void setAutoBtn(const std::shared_ptr<DisableStyleSimpleButton>& btn);
    const std::shared_ptr<ListPanel>& listPanel() const { return listPanel_; }  // none until show

  private:
    static constexpr int TOP_MENU_HEIGHT = 132;

    void onSelectSingItem(ListItemEvent& event);

    ListRecords data_;
    const RowClass* dispClazz_ = nullptr;
    int width_ = 640, height_ = 960;
    DisplayBase* panel_ = nullptr;
    std::shared_ptr<SelectListTitle> title_;
    std::shared_ptr<ListPanel> listPanel_;
    std::shared_ptr<ScrollPanel> scrollPanel_;
    stage::Callback<void(ListItem&)> selectItemCallback_;
};

}  // namespace talvek

#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "stage/symbol_builder.h"

namespace talvek {

class DisableStyleSimpleButton;
class ShareText;

// The bar above a list or a screen: an icon, a title, three short info lines, and buttons that line up from
// its right end. It has a back button from the start, a confirm button when it is wanted, and those that
// screens add. It arranges its texts itself: screens only set them. Most titles stand in the layout:
//
//     <SelectListTitle name="title" key="UI_ITEM_PROP_TXT" icon="item_title_icon"/>
class SelectListTitle : public stage::Node, public stage::Titled {
  public:
    SelectListTitle();

    void setTitleText(std::string_view text) override;
    std::string titleText() const;
    void setPic(stage::NodePointer pic) override;  // null leaves the old one
    ShareText& txt01() const;
    ShareText& txt02() const;
    ShareText& txt03() const;
    void clearTexts();

    void registerBackCallback(stage::Callback<void()> callback) { backCallback_ = std::move(callback); }
    void registerConfirmCallback(stage::Callback<void()> callback) { confirmCallback_ = std::move(callback); }
    // Shown or not, the button gives up its place in the row to the next one that is added.
    void setShowBackBtn(bool shown);
    void setShowConfirmBtn(bool shown);
    void setConfirmBtnIsEnabled(bool enabled);
    void setAutoBtn(const std::shared_ptr<DisableStyleSimpleButton>& btn);

  private:
    void arrangeTexts();
    void back() { backCallback_(); }
    void confirm() { confirmCallback_(); }

    std::shared_ptr<DisableStyleSimpleButton> btnBack_, btnConfirm_;
    // Those that have a place at the right end, the first one outermost.
    std::vector<std::shared_ptr<DisableStyleSimpleButton>> row_;
    stage::Callback<void()> backCallback_, confirmCallback_;
};

}  // namespace talvek

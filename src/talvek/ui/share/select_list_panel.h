#pragma once

#include <memory>

#include "talvek/core/display/control/list_panel.h"
#include "talvek/core/display/control/scroll_panel.h"

namespace talvek {

class DisableStyleSimpleButton;
class SelectListTitle;
class ShareText;

// A title bar above rows to choose from: what SingleSelectListPanel and MultipleSelectListPanel have in
// common.
class SelectListPanel : public DisplayBase {
  public:
    // Takes the list away. Title and info lines must be set again.
    void hide() override;
    void destroy() override { hide(); }

    void setTitleText(std::string_view text);
    void setPic(stage::NodePointer pic);
    ShareText& txt01() const;
    ShareText& txt02() const;
    ShareText& txt03() const;
    void setAutoBtn(const std::shared_ptr<DisableStyleSimpleButton>& btn);
    const std::shared_ptr<ListPanel>& listPanel() const { return listPanel_; }  // null until show

  protected:
    SelectListPanel(std::string_view symbol, std::string_view title);

    // Takes the place of the list before. The height is that of the rows alone.
    void putList(std::shared_ptr<ListPanel> list, int width, int height, int titleHeight,
                 const ScrollOptions& options = {});
    // Below rows that leave room for somebody.
    void showGuest(double rowsHeight, int titleHeight, int height);

    std::shared_ptr<SelectListTitle> title_;
    std::shared_ptr<ListPanel> listPanel_;
    std::shared_ptr<ScrollPanel> scrollPanel_;
};

}  // namespace talvek

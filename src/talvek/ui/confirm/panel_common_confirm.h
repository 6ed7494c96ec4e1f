#pragma once

#include <memory>
#include <string>
#include <vector>

#include "talvek/confirm/confirm_ui_data.h"
#include "talvek/core/display/display_base.h"
#include "talvek/ui/confirm/dialog_board.h"

namespace talvek {

// The dialog of the whole game: a title, texts with cards and amounts, and a row of buttons, some of which
// may be things to choose from. ConfirmModule fills it, and runs the answers.
class PanelCommonConfirm : public DisplayBase {
  public:
    using enum CommonConfirmBtn::Type;

    static constexpr const char* EVENT_PANEL_COMMON_CONFIRM_DEFAULT_CLICK =
        "event_panel_common_confirm_default_click";

    PanelCommonConfirm();
    void setSize(double width, double height) override;

    void setConfirmContent(const ConfirmUiData& uiData);
    void setConfirmBtnContent(const ConfirmUiData& uiData);
    void showConfirmBtn(const std::vector<CommonConfirmBtn>& btn);

  private:
    void showBlock(const std::string& title, stage::NodePointer block, DialogBoard::Mood mood);
    void layRow(stage::Node& row, const std::vector<CommonConfirmBtn>& buttons);

    double width_ = 640, height_ = 960;
    stage::NodePointer choices_;  // the row of a question with buttons to choose from
};

// The player has tapped one of the dialog's buttons.
struct DialogAnswerEvent : DisplayEvent {
    explicit DialogAnswerEvent(stage::Callback<void()> answer)
        : DisplayEvent(PanelCommonConfirm::EVENT_PANEL_COMMON_CONFIRM_DEFAULT_CLICK),
          answer(std::move(answer)) {}

    stage::Callback<void()> answer;  // that button's; may be empty
};

}  // namespace talvek

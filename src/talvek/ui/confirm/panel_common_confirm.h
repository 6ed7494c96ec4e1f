#pragma once

#include <memory>
#include <string>
#include <vector>

#include "talvek/confirm/confirm_ui_data.h"
#include "talvek/core/display/display_base.h"
#include "talvek/ui/confirm/dialog_board.h"

namespace talvek {

// The dialog of the whole game: a title, texts with cards and amounts, and a row of buttons, some of
// which may be things to choose from. ConfirmModule fills it and closes it.
class PanelCommonConfirm : public DisplayBase {
  public:
    using enum CommonConfirmBtn::Type;

    // An answer was given, and has run.
    static constexpr const char* EVENT_PANEL_COMMON_CONFIRM_DEFAULT_CLICK =
        "event_panel_common_confirm_default_click";

    PanelCommonConfirm();
    void setSize(double width, double height) override;

    void setConfirmContent(const ConfirmUiData& uiData);
    void setConfirmBtnContent(const ConfirmUiData& uiData);
    void showConfirmBtn(const std::vector<CommonConfirmBtn>& btn);
    // A dialog that an answer has opened takes no press until this is called.
    void arrived() { setChildrenTakeTaps(true); }

  private:
    void showBlock(const std::string& title, stage::NodePointer block, DialogBoard::Mood mood);
    void layRow(stage::Node& row, const std::vector<CommonConfirmBtn>& buttons);
    void answer(const CommonConfirmBtn& button);

    double width_ = 640, height_ = 960;
    stage::NodePointer choices_;  // the row of a question with buttons to choose from
    // Buttons are built anew for each question; each set of them takes one answer.
    int question_ = 0, answered_ = 0;
};

}  // namespace talvek

#pragma once

#include <memory>
#include <vector>

#include "talvek/confirm/confirm_ui_data.h"
#include "talvek/core/display/display_base.h"
#include "talvek/ui/animation/value_run.h"

namespace talvek {

// What stands in a dialog: a text, cards with their names, a second text, and what the player gains or pays,
// one below the other. What isn't asked for takes no room.
class ConfrimContent : public DisplayBase {
  public:
    ConfrimContent();
    void setConfirmContent(const ConfirmUiData& uiData);

  private:
    void showCards(const ConfirmUiData& uiData);

    std::vector<std::unique_ptr<ValueRun>> counts_;  // of what has just been won
};

}  // namespace talvek

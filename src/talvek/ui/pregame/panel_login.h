#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

// Unused in this edition. A name and a password, sent as they are typed: for developers whose server knows
// neither accounts nor e-mail addresses.
class PanelLogin : public DisplayBase {
  public:
    PanelLogin();
    void setSize(double, double) override {}
    void show() override { setVisible(true); }
    void hide() override { setVisible(false); }

  private:
    void onLogin();
};

}  // namespace talvek

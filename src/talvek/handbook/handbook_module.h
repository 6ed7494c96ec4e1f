#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

struct CardInfoClickEvent;

// The catalogue of all heroes, opened from the system screen. It asks the server nothing: HandBookManager has
// the cards, and the player the list of those that he has ever owned.
class HandBookModule : public Module {
  public:
    static HandBookModule& instance();
    HandBookModule();

    void showHandBookPanel();

  private:
    void onClickHandBookCard(const CardInfoClickEvent& event);
    void onClickHandBookBack();
};

}  // namespace talvek

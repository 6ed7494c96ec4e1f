#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

struct ArtOfWarUiData;

// The books on the art of war.
class ArtOfWarModule : public Module {
  public:
    static ArtOfWarModule& instance();

    void onUIClickSellBtn();      // asks how to sell
    void onUIClickArtOfWarBut();  // the book room
    void showArtofWarPanel();     // where books are won
    // The book of a slot of the lineup, or without one the books that could go there.
    void showArtOfWarInSlotDetail(const std::shared_ptr<ArtOfWarUiData>& book, std::int32_t slot);
    void refreshUserHave();  // money, gold and energy on the practice screen
};

}  // namespace talvek

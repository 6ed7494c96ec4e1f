#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// The books on the art of war.
class ArtOfWarModule : public Module {
  public:
    static ArtOfWarModule& instance();

    void onUIClickSellBtn();      // asks how to sell
    void onUIClickArtOfWarBut();  // the book room
    void showArtofWarPanel();     // where books are won
};

}  // namespace talvek

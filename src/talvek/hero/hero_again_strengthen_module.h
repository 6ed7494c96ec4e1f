#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

struct SHeroStrengthenResponseMsg;

// A hero at its last star advances further, a level at a time. HeroStrengthenModule knows who is chosen and
// fills the page; this module takes the step, and then asks for the next one's preview.
class HeroAgainStrengthenModule : public Module {
  public:
    static HeroAgainStrengthenModule& instance();
    HeroAgainStrengthenModule();

  private:
    void onAgainStrengthenRequest();
    void showHighStrengthenConfim(std::string_view reasonKey);
    void onAgainStrengthenResponse(const SHeroStrengthenResponseMsg& answer);
    void onAgainStrengthenSuccessAniFinish();
};

}  // namespace talvek

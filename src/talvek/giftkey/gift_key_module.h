#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

struct SGiftKeyUseCode;
struct SGiftKeyUseReponse;
struct SystemExchangeCodeEvent;

// Redeems the codes that players type on the system screen. The server checks them; the design data says what
// the lines of its answer stand for.
class GiftKeyModule : public Module {
  public:
    static GiftKeyModule& instance();
    GiftKeyModule();

  private:
    void onUIShowGiftKey();
    void onUIConfirmGiftKey(const SystemExchangeCodeEvent& event);
    void onGiftKeyUseReponse(const SGiftKeyUseReponse& answer);
    void onGiftKeyCode(const SGiftKeyUseCode& refusal);
};

}  // namespace talvek

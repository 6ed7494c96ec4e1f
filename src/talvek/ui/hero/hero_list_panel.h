#pragma once

#include "talvek/ui/share/list_page.h"

namespace talvek {

// The page on which the player chooses whom to develop. Its tabs are UiConstant::LIST_HERO and
// LIST_BODYGUARD; each screen that uses it has events of its own for them.
class HeroListPanel : public ListPage {
  public:
    HeroListPanel(const char* heroTabEvent, const char* bodyguardTabEvent)
        : ListPage({{"CardsBagHeroIcon", heroTabEvent}, {"BodyguardIcon", bodyguardTabEvent}}) {}
};

}  // namespace talvek

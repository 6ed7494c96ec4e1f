#pragma once

#include <cstdint>

#include "talvek/core/system/module.h"

namespace talvek {

// Heroes and equipment that are put together from fragments.
class FragmentsModule : public Module {
  public:
    static FragmentsModule& instance();

    enum class Kind { heroes = 1, scrolls = 2 };
    void showFragmentList(Kind kind = Kind::heroes);
    void setDefaultSelectedBtn();    // the tab of the hero fragments
    std::int32_t fragmentsAmount();  // kinds of which there are enough
    void refreshByReconnect();
};

}  // namespace talvek

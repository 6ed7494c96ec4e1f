#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// Heroes and equipment that are put together from fragments.
class FragmentsModule : public Module {
  public:
    static FragmentsModule& instance();

    void refreshByReconnect();
};

}  // namespace talvek

#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// VIP levels and their gifts.
class VIPModule : public Module {
  public:
    static VIPModule& instance();

    void showPanel();
};

}  // namespace talvek

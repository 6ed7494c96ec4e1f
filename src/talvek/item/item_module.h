#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

struct ShareCardData;

// What can be used up: boxes that are opened, food that gives energy.
class ItemModule : public Module {
  public:
    static ItemModule& instance();

    void itemUse(const ShareCardData& data, int currPanel);
};

}  // namespace talvek

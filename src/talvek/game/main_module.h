#pragma once

#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

// Answers the two bars: each tab leads to its feature.
class MainModule : public Module {
  public:
    static MainModule& instance();

    void setBtnSelected(const std::string& type);  // a tab, by its event
};

}  // namespace talvek

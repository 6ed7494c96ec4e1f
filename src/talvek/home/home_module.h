#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

// The player's home: the lineup, the ways to all features, and what is new there.
class HomeModule : public Module {
  public:
    static HomeModule& instance();

    enum class Screen { hidden, shown };  // hidden, it is only filled
    enum class Guide { none, starts };
    enum class News { none, shown };
    void initPanelHome(Screen screen = Screen::shown, Guide guide = Guide::starts, News news = News::none);
};

}  // namespace talvek

#pragma once

#include "talvek/ui/share/list_page.h"
#include "talvek/ui/system/system_more_game_ui_data.h"

namespace talvek {

// The page that promotes other games. A tap on one opens its web page in the device's browser.
class SystemMoreGame : public ListPage {
  public:
    void initData(std::vector<SystemMoreGameUiData> games);

  private:
    void onBack();
    void onChoose(const std::shared_ptr<Record>& record);
};

}  // namespace talvek

#pragma once

#include "talvek/core/display/control/list_item.h"
#include "talvek/ui/pregame/select_server_ui_data.h"

namespace talvek {

// A server: whether it is new or recommended, its name, and how full it is.
class SelectServerItem : public ListItemOf<SelectServerUIData> {
  public:
    SelectServerItem() : ListItemOf("SelectServerItem") {}

    void initData(SelectServerUIData& server) override;
};

}  // namespace talvek

#pragma once

#include <memory>

#include "talvek/core/display/display_base.h"
#include "talvek/ui/pregame/select_server_ui_data.h"

namespace talvek {

class SingleSelectListPanel;

struct SelectServerEvent : DisplayEvent {
    using DisplayEvent::DisplayEvent;
    std::string serverId;
};

// The list of game servers, above the cover. The pre-game flow closes it and applies the choice.
class PanelSelectServer : public DisplayBase {
  public:
    static constexpr const char* EVENT_TYPE_RETURN_PANEL_COVER = "returnPanelCover";
    static constexpr const char* EVENT_TYPE_SELECTED_SERVER = "selectedServer";

    PanelSelectServer();
    void setSize(double width, double height) override;

    void showServerList(std::vector<std::shared_ptr<SelectServerUIData>> data);

  private:
    void removeList();
    void onReturn();
    void onServer(const std::shared_ptr<Record>& server);

    std::shared_ptr<SingleSelectListPanel> list_;
    double width_ = 640, height_ = 960;
};

}  // namespace talvek

#include "talvek/ui/system/panel_system_announcement.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

void PanelSystemAnnouncement::setAnnouncement(const std::string&) {
    notBuilt("PanelSystemAnnouncement.setAnnouncement");
}

void PanelSystemAnnouncement::setLogoUrl(const std::string&) {
    notBuilt("PanelSystemAnnouncement.setLogoUrl");
}

}  // namespace talvek

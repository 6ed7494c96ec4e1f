#pragma once

#include "talvek/core/display/display_event.h"
#include "talvek/ui/mail/mail_ui_data.h"

namespace talvek {

// The player opens a letter, or takes what hangs on it.
struct MailReadEvent : DisplayEvent {
    MailReadEvent(std::string name, std::shared_ptr<MailUiData> mail)
        : DisplayEvent(std::move(name)), readMailData(std::move(mail)) {}

    std::shared_ptr<MailUiData> readMailData;
};

struct MailDestroyEvent : DisplayEvent {
    MailDestroyEvent(std::string name, std::vector<std::string> ids)
        : DisplayEvent(std::move(name)), mailIdList(std::move(ids)) {}

    std::vector<std::string> mailIdList;
};

}  // namespace talvek

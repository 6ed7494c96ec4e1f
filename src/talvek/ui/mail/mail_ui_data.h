#pragma once

#include <vector>

#include "talvek/core/record.h"
#include "talvek/shareCard/share_card_data.h"

namespace talvek {

// A letter, as its row and its own page show it.
struct MailUiData : Record {
    std::string id;
    std::string mailTitle;
    std::string mailContent;  // markup
    std::string mailReceiveTime;
    std::vector<ShareCardData> attachmentsList;  // those still to be taken
    bool isRead = false;
    bool isSelected = false;  // to be deleted
    bool isEnabled = true;

    bool isGetAttachments() const { return attachmentsList.empty(); }
};

}  // namespace talvek

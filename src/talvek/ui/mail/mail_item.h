#pragma once

#include "talvek/ui/mail/mail_ui_data.h"
#include "talvek/ui/share/list_row.h"

namespace talvek {

// A letter in the list. One that has been read looks frozen, but can still be opened.
class MailItem : public ListRowOf<MailUiData> {
  public:
    MailItem() : ListItemOf("MailItem") {}

    void initData(MailUiData& mail) override;
    void setDisable(bool disable) override;
};

// The same among the letters to delete, with a tick in place of the mark.
class MailDestroyItem : public MailItem {
  public:
    void initData(MailUiData& mail) override;
};

}  // namespace talvek

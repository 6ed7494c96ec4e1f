/*
 * Switches the mail tab between the list of letters and the picker for deletion, and turns what is
 * chosen there into events. Both pages are filled from mails_, whose records they share by
 * pointer. The destroy button leads from the list to the picker, and the picker's way back is
 * showMailPanel, which builds the list from mails_ again. Opening and deleting are left to whoever
 * receives the events.
 */
#include "talvek/ui/mail/panel_mail.h"

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/mail/mail_events.h"
#include "talvek/ui/mail/mail_item.h"
#include "talvek/ui/share/disable_style_simple_button.h"
#include "talvek/ui/share/list_page.h"
#include "talvek/ui/share/picker_page.h"
#include "talvek/ui/share/single_select_list_panel.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelMail)

void PanelMail::showMailList(std::vector<std::shared_ptr<MailUiData>> mails) {
    mails_ = std::move(mails);
    showMailPanel();
}

void PanelMail::showMailPanel() {
    auto& symbols = stage::World::current().get<stage::Symbols>();
    // Made anew for each showing of the list and handed over with it as one of its buttons.
    const auto destroy = symbols.create<DisableStyleSimpleButton>("BtnDestroyMail");
    destroy->listen(stage::on::tap, this, &PanelMail::showDestroyCardList);
    showPage<ListPage>().showList({.title = StringTable::inst().getStr(StringTable::UI_MAIL_TITLE_TXT),
                                   .icon = "mail_title_icon",
                                   .records = mails_,
                                   .rows = &rowsOf<MailItem>,
                                   .emptyKey = StringTable::UI_MAIL_EMPTY_TXT,
                                   .buttons = {destroy},
                                   .onBack = {this, &PanelMail::onBack},
                                   .onChoose = {this, &PanelMail::onMail}});
}

void PanelMail::refreshMailList(std::vector<std::shared_ptr<MailUiData>> mails) {
    mails_ = std::move(mails);
    // The letters are stored in any case. If the list isn't the page shown, nothing is redrawn,
    // and showMailPanel brings the new ones later.
    if (const auto letters = shownPage<ListPage>()) letters->refreshList(mails_);
}

// The list may have been made anew since the letter was opened, with another record for it.
void PanelMail::refreshListItem(const std::shared_ptr<MailUiData>& mail) {
    for (const auto& listed : mails_) {
        // Matched by id and copied into the existing record, so those who share its pointer see
        // the change. All fields are overwritten, isSelected and isRead among them. A letter no
        // longer listed matches nothing.
        if (listed->id == mail->id) *listed = *mail;
    }
    if (const auto letters = shownPage<ListPage>()) letters->list()->refreshListItem(mail);
}

void PanelMail::showDestroyCardList() {
    const auto& texts = StringTable::inst();
    auto& picker = showNewPage<PickerPage>();
    picker.child<stage::TextField>("txtEmpty").setText(texts.getStr(StringTable::UI_MAIL_EMPTY_TXT));
    // The picker gets the same shared records as the list, not copies of the letters.
    picker.open<MailUiData>({.title = texts.getStr(StringTable::UI_MAIL_DESTROY_TITLE_TXT),
                             .info = texts.getStr(StringTable::UI_MAIL_DESTROY_INFO_TXT),
                             .icon = "mail_destroy_title_icon",
                             .cards = mails_,
                             .rows = &rowsOf<MailDestroyItem>,
                             .onBack = {this, &PanelMail::showMailPanel},
                             .onConfirm = {this, &PanelMail::onDestroy}});
}

void PanelMail::onBack() {
    invokeCallback(DisplayEvent(EVENT_PANEL_MAIL_BACK));
}

void PanelMail::onMail(const std::shared_ptr<Record>& mail) {
    // The static cast holds because the list is given records from mails_ alone, and those are all
    // MailUiData.
    invokeCallback(
        MailReadEvent(EVENT_PANEL_MAIL_CLICK_CONFIRM_READ_MAIL, std::static_pointer_cast<MailUiData>(mail)));
}

void PanelMail::onDestroy(const Picked<MailUiData>& picked) {
    // Only the ids go out. mails_ keeps the letters until a new set arrives through showMailList
    // or refreshMailList.
    invokeCallback(MailDestroyEvent(EVENT_PANEL_MAIL_CLICK_CONFIRM_DESTROY_MAIL, picked.ids()));
}

}  // namespace talvek

/*
 * Fills the rows of letters, both for reading and for deletion. The read state sets the mark and
 * the frozen look, and the number of attachments picks the picture: none is plain, one shows its
 * card, more show a parcel.
 */
#include "talvek/ui/mail/mail_item.h"

#include "stage/image.h"
#include "stage/text_field.h"
#include "talvek/ui/share/reward_strip.h"

namespace talvek {

void MailItem::initData(MailUiData& mail) {
    child<stage::TextField>("mail_title").setText(mail.mailTitle);
    child<stage::TextField>("mail_date").setText(mail.mailReceiveTime);
    child("mark.unread").setVisible(!mail.isRead);
    child("mark.read").setVisible(mail.isRead);
    setFrozen(mail.isRead);

    const auto& attachments = mail.attachmentsList;
    child("fresh").setVisible(!mail.isRead);
    child("plain").setVisible(attachments.empty());
    child("parcel").setVisible(attachments.size() > 1);
    // Emptied first, so a row that is filled again doesn't keep the card of its former letter.
    child("card_mc").removeChildren();
    if (attachments.size() == 1) child("card_mc").addChild(makeRewardCard(attachments.front()));
}

void MailItem::setDisable(bool disable) {
    ListRow::setDisable(disable);
    // The frozen look is set again from the letter after the base call; a row without data has
    // nothing to go by.
    if (const auto mail = data()) setFrozen(mail->isRead);
}

void MailDestroyItem::initData(MailUiData& mail) {
    MailItem::initData(mail);
    // Hides the whole mark, whichever half of it the base call has just shown.
    child("mark").setVisible(false);
    child("box").setVisible(true);
    setCheckState(mail.isSelected);
}

}  // namespace talvek

/*
 * Lays out one open letter in a dialog sized to its text and gifts. setMailContent has two paths:
 * normally it builds a new body, but when the very record on show comes back without its
 * attachments, it leaves the body and marks the gifts as taken. offered_ remembers the gifts on
 * show for that. withdrawGifts avoids the marking by passing in a copy.
 */
#include "talvek/ui/mail/panel_read_mail.h"

#include <algorithm>
#include <regex>

#include "stage/palette.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/display/control/scroll_panel.h"
#include "talvek/ui/confirm/dialog_board.h"
#include "talvek/ui/mail/mail_events.h"
#include "talvek/ui/share/gifts_taken.h"
#include "talvek/ui/share/reward_sheet.h"
#include "talvek/ui/share/ui_scroll_bar.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelReadMail)

namespace {

// Senders choose colours for dark wood. On paper the bright ones can't be read, and become dark ones.
std::string inInksForPaper(const std::string& markup) {
    constexpr int brightest = 110;
    constexpr stage::Colour ink = 0xA05C5C;
    // Takes six hex digits, bare or after # or 0x, with or without an opening quote, in either
    // case.
    static const std::regex colour("color=['\"]?(?:#|0x)?([0-9a-f]{6})", std::regex::icase);
    const auto& palette = stage::World::current().get<stage::Palette>();
    std::string text;
    auto rest = markup.begin();
    for (std::sregex_iterator match(rest, markup.end(), colour), end; match != end; ++match) {
        const auto& code = (*match)[1];
        const stage::Colour sent = std::uint32_t(std::stoul(code.str(), nullptr, 16));
        // Brightness is judged on the colour as the palette shows it, but the colour written out
        // is derived from the one sent.
        const bool isBright = palette.shown(sent).grey().red > brightest;
        // Six is a minimum width: nine bytes hold even a full 32-bit value, eight digits and the
        // terminator.
        char digits[9];
        std::snprintf(digits, sizeof digits, "%06X", (isBright ? sent.times(ink) : sent).rgb());
        // Copies everything up to the digits unchanged and then the new digits, so prefix and
        // quotes survive: a dark #1a2b3c comes out as #1A2B3C.
        text.append(rest, code.first).append(digits);
        rest = code.second;
    }
    return text.append(rest, markup.end());
}

}  // namespace

PanelReadMail::PanelReadMail() : DisplayBase("PanelReadMail") {
    raiseOnTap("column.buttons.closeBtn", EVENT_PANEL_READ_MAIL_CLICK_CLOSE);
    child("column.buttons.getBonusBtn").listen(stage::on::tap, this, &PanelReadMail::onTake);
}

void PanelReadMail::setMailContent(std::shared_ptr<MailUiData> mail) {
    // Compares records, not ids, and has to come before mail_ is replaced.
    const bool isSame = mail == mail_;
    mail_ = std::move(mail);
    constexpr double closeAlone = 256, closeBesideTake = 350;
    child("column.buttons.getBonusBtn").setVisible(!mail_->isGetAttachments());
    child("column.buttons.closeBtn").setX(mail_->isGetAttachments() ? closeAlone : closeBesideTake);
    // What has just been taken stays in sight until the letter is closed.
    if (const auto gifts = offered_.lock(); gifts && isSame && mail_->isGetAttachments()) {
        // Cleared so that the gifts are marked once; a further call with this letter lays it out
        // anew.
        offered_.reset();
        return markGiftsTaken(*gifts, child("column"));
    }
    auto& title = child<stage::TextField>("column.mail_title");
    title.setText(mail_->mailTitle);
    child<stage::TextField>("column.mail_receive_time").setText(mail_->mailReceiveTime);

    constexpr double dialogWidth = 640, slack = 20;  // without it, a letter that fits has a scroll bar
    constexpr double timeHeight = 30;
    const auto body = makeBody();
    const stage::Rect column = child("column.window").bounds();
    // The time line's 30 is kept free above the text. With room for 500, a body of 300 gets 320,
    // while one of 600 is held to 470 and scrolls.
    const double height = std::min(body->height() + slack, DialogBoard::room(column.height) - timeHeight);
    auto& content = child("column.content");
    content.removeChildren();
    offered_.reset();
    // Held weakly, so it expires with the body and can't lead to gifts that are gone.
    if (!mail_->isGetAttachments()) offered_ = body->child("attachment.rewards").weak_from_this();
    content.addChild(stage::make<ScrollPanel>(body, stage::make<UIScrollBar>(), int(column.width),
                                              int(height),
                                              ScrollOptions{.amountPerPage = 0, .isShowPageNumber = false}));
    auto& board = child<DialogBoard>("column.board");
    // The time, the content and the buttons are all placed by the board, so it has to be fitted
    // before them.
    const double top = board.fitAround(height + timeHeight, dialogWidth, column.height);
    child("column.mail_receive_time").setY(top - 12);
    content.setY(top + timeHeight);
    board.showTitle(title);
    child("column.buttons").setY(board.buttonsY());
}

void PanelReadMail::withdrawGifts() {
    if (!mail_ || mail_->isGetAttachments()) return;
    // Working on a copy leaves the shared record as it is, and the different pointer makes
    // setMailContent rebuild the body without the gifts.
    const auto emptied = std::make_shared<MailUiData>(*mail_);
    emptied->attachmentsList.clear();
    setMailContent(emptied);
}

stage::NodePointer PanelReadMail::makeBody() const {
    auto body = stage::World::current().get<stage::Symbols>().create("MailContent");
    auto& text = body->child<stage::TextField>("mailTxt");
    text.setMarkup(inInksForPaper(mail_->mailContent));
    auto& sheet = body->child("sheet");
    // The text's top margin is repeated below it, with 100 as the least height: at y 15, a text of
    // 40 gives 100 and one of 200 gives 230.
    sheet.setHeight(std::max(text.height() + 2 * text.y(), 100.0));
    auto& attachment = body->child("attachment");
    attachment.setVisible(!mail_->isGetAttachments());
    attachment.setY(sheet.height());
    attachment.child<RewardSheet>("rewards").setRewards(mail_->attachmentsList);
    return body;
}

void PanelReadMail::onTake() {
    // Sends the record itself. If it is emptied and given back to setMailContent, the gifts are
    // marked as taken.
    invokeCallback(MailReadEvent(EVENT_PANEL_READ_MAIL_CLICK_GET_BONUS, mail_));
}

}  // namespace talvek

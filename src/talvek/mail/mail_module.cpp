/*
 * Runs the mail tab of the bonus centre: the held list of letters is turned into view objects for
 * the page, and what the server answers changes the held list first and the page after it.
 * Requests and answers are separate calls, tied together only by the callbacks registered in the
 * constructor, so question_ and taking_ remember in between what was asked. The unread count isn't
 * kept here but in User, where the login's number, new letters, reading and deleting meet.
 */
#include "talvek/mail/mail_module.h"

#include <cstdio>

#include "stage/clock.h"
#include "talvek/bonus/bonus_module.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/confirm/status_table.h"
#include "talvek/game/background_request.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/game/reward_grant.h"
#include "talvek/ui/bonus/panel_bonus.h"
#include "talvek/ui/mail/mail_events.h"
#include "talvek/ui/mail/panel_mail.h"
#include "talvek/ui/mail/panel_read_mail.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {
namespace {

// One code has a text here, and it borrows the sentence of the exchange shop.
const StatusTable mailRefusals(StringTable::CONFIRM_TITLE_ERROR,
                               {{MailErrorCode::FAIL_INTERNAL_SERVER_ERROR,
                                 StringTable::EXCHANGE_SHOP_ERROR_SERVER_INTERNAL_ERROR}});

constexpr Screen<PanelBonus> bonusScreen(UiConstant::PANEL_BONUS);
constexpr Popup<PanelReadMail> openLetter(UiConstant::PANEL_READ_MAIL);

// The page that the bonus centre shows in its mail tab.
PanelMail& mailPage() {
    return UIMain::instance().getClientPanel<PanelMail>(UiConstant::PANEL_MAIL);
}

// The letters are one tab among others, so it isn't enough that the centre is on show: it must
// have this tab chosen.
bool isMailOpen() {
    const auto centre = bonusScreen.ifShown();
    return centre && centre->showsMail();
}

// Month, day and clock are padded to two digits: the fifth of March at 7:04:09 ends in "-03-05
// 07:04:09".
std::string getMailTime(double timeStamp) {
    const auto time = stage::World::current().get<stage::Clock>().calendar(timeStamp);
    // Six numbers of at most 11 characters and five separators make 71, so the text fits with its
    // closing zero even for an absurd date.
    char text[80];
    std::snprintf(text, sizeof text, "%d-%02d-%02d %02d:%02d:%02d", time.year, time.month, time.day,
                  time.hour, time.minute, time.second);
    return text;
}

// Makes a new view at each call. The page's view and the cached letter are therefore two objects,
// and a change to one has to be made in the other as well.
std::shared_ptr<MailUiData> readMailUiData(const SMailInfo& mail) {
    auto view = std::make_shared<MailUiData>();
    view->id = mail.id;
    view->mailTitle = mail.title;
    view->mailContent = mail.textContent;
    view->mailReceiveTime = getMailTime(mail.timeStamp);
    view->isRead = mail.beenRead;
    for (const auto& attachment : mail.attachments) {
        if (!attachment) continue;
        const auto reward = attachment->getRewardData();
        // Must come before readShareCardData(), which starts the card with these words and takes
        // those of the design where they are empty.
        reward->name = attachment->name;
        reward->description = attachment->description;
        view->attachmentsList.push_back(reward->readShareCardData());
    }
    return view;
}

}  // namespace

TALVEK_MODULE(MailModule)

MailModule::MailModule() {
    // Answers are bound by their type and not to a request, so each handler has to find out for
    // itself what it answers.
    addCallback(PanelMail::EVENT_PANEL_MAIL_BACK, &MailModule::onUIBackHome);
    addCallback(PanelMail::EVENT_PANEL_MAIL_CLICK_CONFIRM_READ_MAIL, &MailModule::onUIReadMail);
    addCallback(PanelMail::EVENT_PANEL_MAIL_CLICK_CONFIRM_DESTROY_MAIL, &MailModule::onUIDeleteMail);
    addCallback(PanelReadMail::EVENT_PANEL_READ_MAIL_CLICK_CLOSE, &MailModule::onUICloseMail);
    addCallback(PanelReadMail::EVENT_PANEL_READ_MAIL_CLICK_GET_BONUS, &MailModule::onUIGetAttachments);
    addCallback(MessageType::S_MAIL_NEW, &MailModule::onMailNew);
    addCallback(MessageType::S_MAIL_GET_ATTACHMENTS_RESPONSE, &MailModule::onMailAttachments);
    addCallback(MessageType::S_MAIL_DELETE_RESPONSE, &MailModule::onMailDelete);
    auto& notices = stage::World::current().get<UserNotices>();
    notices.loggedIn.add({this, &MailModule::askAgain});
    notices.answerLost.add({this, &MailModule::onAnswerLost});
}

// ---------------------------------------------------------------- the list

// What is known is shown at once, so that there is a way back even if no answer comes.
void MailModule::showMailList() {
    mailPage().showMailList(readLetters());
    // cache_ was made with MIN_REQUEST_INTERVAL, so a tab that is opened twice in quick succession
    // shows the held letters and sends nothing the second time.
    if (!cache_.mayAsk()) return;
    // Tells onMailNew() that the next list is an answer. If none comes the mark has to go again,
    // or a letter that the server sends by itself would be taken for the whole list.
    question_ = Question::byTap;
    NetMessageHelper::sendMsg(CMailListRequest(),
                              {this, "no list comes", [this] { question_ = Question::none; }});
}

void MailModule::onMailNew(const SMailNew& message) {
    // Cleared before the code is looked at, so that a refusal uses up the question too.
    const bool isAnswer = std::exchange(question_, Question::none) != Question::none;
    if (message.code != MailErrorCode::SUCCESS) return mailRefusals.tell(message.code);
    // The first answer is the whole list, even if it doesn't say so.
    const bool isWholeList = message.refreshAll || (isAnswer && !hasList_);
    // Once a list has been answered, a later answer replaces it only with refreshAll; otherwise
    // its letters are added.
    hasList_ = hasList_ || isAnswer;
    // A single letter may come before any list, and the loop below needs something to add it to.
    if (isWholeList || !cache_) cache_.hold({});
    for (const auto& mail : message.mailList) {
        // Empty entries stay out, which lets the other methods use the held letters without a
        // test.
        if (mail) cache_->mailList.push_back(mail);
    }
    // Negated, so that the newest comes first: 100, 300 and a NaN become -100, -300 and 0, which
    // sorts as 300, 100, NaN. A bare NaN can't be ordered and would break the sort.
    const auto age = [](const auto& mail) { return std::isnan(mail->timeStamp) ? 0 : -mail->timeStamp; };
    std::ranges::stable_sort(cache_->mailList, {}, age);
    // Before the first list, single letters come on top of those that the login has counted.
    auto& unread = User::instance().newMailAmount;
    // The list contains the letters counted so far. With 3 from the login and one sent since, the
    // count is 4; a list with 4 unread ones must leave 4 and not 8.
    if (isWholeList) unread = 0;
    unread += std::int32_t(
        std::ranges::count_if(message.mailList, [](const auto& mail) { return mail && !mail->beenRead; }));
    refreshMailList();
}

std::vector<std::shared_ptr<MailUiData>> MailModule::readLetters() const {
    std::vector<std::shared_ptr<MailUiData>> letters;
    if (cache_) {
        for (const auto& mail : cache_->mailList) letters.push_back(readMailUiData(*mail));
    }
    return letters;
}

// Letters also arrive in the middle of a battle; the tab makes their rows when it is opened.
void MailModule::refreshMailList() {
    if (!isMailOpen()) return;
    const auto letters = readLetters();
    mailPage().refreshMailList(letters);
    // The letter that is open may have given its gifts elsewhere, or be burned.
    const auto open = UIMain::instance().getPanel<PanelReadMail>(UiConstant::PANEL_READ_MAIL);
    const auto hasGifts = [&](const auto& letter) {
        return open->shows(letter->id) && !letter->isGetAttachments();
    };
    // Also true if the letter isn't in the list at all, so a burned letter is treated like an
    // emptied one. open is tested first because hasGifts uses it.
    if (open && std::ranges::none_of(letters, hasGifts)) open->withdrawGifts();
}

// Letters may have come while the line was dead. A tap on the tab that has led to this login asks by itself.
void MailModule::askAgain() {
    if (question_ == Question::byTap) return;
    // Done even if the tab is closed, so that the next visit doesn't take the old list for a fresh
    // one.
    cache_.outdate();
    if (!isMailOpen() || !cache_.mayAsk()) return;
    question_ = Question::inBackground;
    askInBackground(CMailListRequest());
}

// Letters that were chosen to be burned may be gone.
void MailModule::onAnswerLost() {
    if (isMailOpen()) mailPage().showMailList(readLetters());
}

std::int32_t MailModule::newMailAmount() const {
    return std::max(User::instance().newMailAmount, 0);
}

// Counts anew from the held letters; without them the number from the login stands.
void MailModule::calculateNewMail() {
    if (!cache_) return;
    User::instance().newMailAmount = std::int32_t(
        std::ranges::count_if(cache_->mailList, [](const auto& mail) { return !mail->beenRead; }));
}

void MailModule::onUIBackHome() {
    BonusModule::instance().onUIBackHome();
    BonusModule::instance().refreshBonusAmount();
    UIMain::instance().deletePanel(UiConstant::PANEL_MAIL);
}

// ---------------------------------------------------------------- one letter

void MailModule::onUIReadMail(MailReadEvent& event) {
    const auto mail = event.readMailData;
    openLetter.panel().setMailContent(mail);
    openLetter.show();
    if (!mail->isRead) {
        CMailRead notice;
        notice.mailId = mail->id;
        NetMessageHelper::sendChange(notice, [] {
            auto& unread = User::instance().newMailAmount;
            unread = std::max(unread - 1, 0);
        });
        // Both objects are marked: the view, so that opening it again sends no second notice, and
        // the cached letter, because the next views are made from it and would show it as unread.
        mail->isRead = true;
        mailPage().refreshListItem(mail);
        if (const auto cached = cache_ ? cache_->readInfoById(mail->id) : nullptr) cached->beenRead = true;
    }
    BonusModule::instance().refreshBonusAmount();
}

void MailModule::onUICloseMail() {
    openLetter.hide();
}

void MailModule::onUIGetAttachments(MailReadEvent& event) {
    // The answer brings only an id, so the view is kept here; a request for another letter
    // replaces it.
    taking_ = event.readMailData;
    CMailGetAttachments request;
    request.mailId = taking_->id;
    NetMessageHelper::sendMsg(request);
}

void MailModule::onMailAttachments(const SMailGetAttachmentsResp& answer) {
    if (answer.code != MailErrorCode::SUCCESS) {
        taking_ = nullptr;
        return mailRefusals.tell(answer.code);
    }
    if (answer.rewardList.empty()) return;
    // Granted before the letter is compared with taking_, since the rewards count whichever letter
    // was asked for last.
    RewardGrant(RewardGrant::ZeroCount::isNothing).addAll(answer.rewardList);
    if (const auto cached = cache_ ? cache_->readInfoById(answer.mailId) : nullptr) {
        // Otherwise the next views would offer the gifts again, and deleting the letter would ask
        // about them.
        cached->attachments.clear();
        cached->beenRead = true;
    }
    // After taps on A and then B, the answer for A finds B here: its rewards and cached letter are
    // done, and only the view is left alone.
    if (!taking_ || taking_->id != answer.mailId)
        return Utility::debug(*this, "The letter " + answer.mailId + " isn't the one that was asked for");
    taking_->attachmentsList.clear();
    taking_->isRead = true;
    mailPage().refreshListItem(taking_);
    // The player may have opened another letter in the meantime.
    if (openLetter.panel().shows(taking_->id)) openLetter.panel().setMailContent(taking_);
}

// ---------------------------------------------------------------- deleting

void MailModule::onUIDeleteMail(MailDestroyEvent& event) {
    if (event.mailIdList.empty() || !cache_) return;
    CMailDelete request;
    request.mailList = event.mailIdList;
    // One letter with attachments is enough to ask, and the question then covers the whole
    // selection. An id that isn't in the list doesn't count.
    const bool losesAttachments = std::ranges::any_of(request.mailList, [this](const std::string& id) {
        const auto mail = cache_->readInfoById(id);
        return mail && !mail->attachments.empty();
    });
    if (!losesAttachments) return NetMessageHelper::sendMsg(request);

    auto question = ConfirmUiData::ofTexts(StringTable::MAIL_MSG_TITLE_DELETE,
                                           StringTable::MAIL_MSG_DELETE_CONFIRM_HAS_ATTACHMENTS);
    // The request is captured by value, as the event may be gone when the player decides.
    question.offerConfirmOrCancel({this, "delete", [request] { NetMessageHelper::sendMsg(request); }});
    ConfirmModule::instance().showConfirmPanel(question);
}

void MailModule::onMailDelete(const SMailDeleteResp& answer) {
    if (answer.code != MailErrorCode::SUCCESS) return mailRefusals.tell(answer.code);
    if (!cache_) return;
    // What the server names is removed, not what was asked for: if it deletes two of three
    // letters, the third stays.
    for (const std::string& id : answer.deletedMailIds) cache_->removeInfo(id);
    if (isMailOpen()) mailPage().showMailList(readLetters());
    // A letter that was burned unread no longer waits.
    calculateNewMail();
    BonusModule::instance().refreshBonusAmount();
}

}  // namespace talvek

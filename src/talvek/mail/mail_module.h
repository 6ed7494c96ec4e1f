#pragma once

#include "talvek/core/system/module.h"
#include "talvek/game/held_answer.h"
#include "talvek/msg/mail.h"

namespace talvek {

struct MailDestroyEvent;
struct MailReadEvent;
struct MailUiData;

// The player's letters, in a tab of the bonus centre: he reads them, takes their attachments and deletes
// them. The server keeps the mailbox; the module keeps the last list of it, also over a reconnection.
class MailModule : public Module {
  public:
    static constexpr double MIN_REQUEST_INTERVAL = 10'000;  // milliseconds

    static MailModule& instance();
    MailModule();

    void showMailList();  // asks the server, unless it has just been asked
    std::int32_t newMailAmount() const;

  private:
    void onMailNew(const SMailNew& message);
    std::vector<std::shared_ptr<MailUiData>> readLetters() const;
    void refreshMailList();
    void askAgain();
    void onAnswerLost();
    void calculateNewMail();
    void onUIReadMail(MailReadEvent& event);
    void onUICloseMail();
    void onUIGetAttachments(MailReadEvent& event);
    void onMailAttachments(const SMailGetAttachmentsResp& answer);
    void onUIDeleteMail(MailDestroyEvent& event);
    void onMailDelete(const SMailDeleteResp& answer);
    void onUIBackHome();

    // Who has asked for the list that comes next.
    enum class Question { none, byTap, inBackground };

    HeldAnswer<SMailNew> cache_{MIN_REQUEST_INTERVAL, NewConnection::keeps};
    Question question_ = Question::none;
    bool hasList_ = false;
    std::shared_ptr<MailUiData> taking_;  // the letter whose attachments were asked for last
};

}  // namespace talvek

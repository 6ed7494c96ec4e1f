/*
 * Keeps a mailbox for each player and answers the client's requests to list, read, empty and
 * delete letters. Letters from other parts of the server come in through sendMail, which stores
 * them and pushes the whole mailbox to the player. Login stores the welcome letters without a push
 * and sets the number of unread ones. The handlers work on the one Mailbox record in the player's
 * memory, so a change by one is seen by the next.
 */
#include "sandbox/game_server.h"
#include "sandbox/mail.h"
#include "talvek/msg/mail.h"
#include "talvek/pvp/ranking_reward_data.h"

namespace sandbox {

using namespace talvek;

struct Mailbox : Record {
    std::vector<std::shared_ptr<SMailInfo>> mails;  // the oldest first
    // The source of the letters' ids. It only grows, so the id of a deleted letter isn't given to
    // a later one, as it might be if ids came from the size of the box.
    std::int32_t mailsSent = 0;
    bool isWelcomed = false;

    // Null if there is no such letter. The search looks through the pointers, so the list must not
    // hold a null.
    std::shared_ptr<SMailInfo> find(const std::string& id) const {
        const auto mail = std::ranges::find(mails, id, &SMailInfo::id);
        return mail == mails.end() ? nullptr : *mail;
    }
    TALVEK_RECORD(Mailbox, Record, "sandbox.Mailbox", mails, mailsSent, isWelcomed)
};
SANDBOX_RECORD(Mailbox)

namespace {

constexpr std::size_t mostMails = 100;

// The oldest letter that has been read and holds nothing. Where there is none, the box grows.
void makeRoom(std::vector<std::shared_ptr<SMailInfo>>& mails) {
    // Called before a letter is added: with 99 letters nothing goes, with 100 one makes way for
    // the new one. At most one goes per call, so a box that has grown to 105 doesn't shrink back
    // to 100.
    if (mails.size() < mostMails) return;
    const auto done = std::ranges::find_if(
        mails, [](const auto& mail) { return mail->beenRead && mail->attachments.empty(); });
    if (done != mails.end()) mails.erase(done);
}

// Stores the letter but tells the client nothing; that is left to the caller.
void putIntoMailbox(const Player& player, const std::string& title, const std::string& text,
                    const std::vector<RewardData>& attachments) {
    auto& box = player.memory<Mailbox>();
    makeRoom(box.mails);
    auto& mail = *box.mails.emplace_back(std::make_shared<SMailInfo>());
    // Counted up first, so the first letter is "mail1".
    mail.id = "mail" + std::to_string(++box.mailsSent);
    mail.timeStamp = player.server().clock.now();
    mail.title = title;
    mail.textContent = text;
    for (const RewardData& reward : attachments) {
        auto& attachment = *mail.attachments.emplace_back(std::make_shared<SMailAttachmentInfo>());
        attachment.type = reward.type;
        attachment.rewardDataId = reward.rewardID;
        // A letter promises one exact amount, the upper one. Whoever has a range to offer must
        // settle it beforehand, as mailRankRewards does.
        attachment.count = reward.amountMax;
        attachment.level = reward.level;
    }
}

SMailNew wholeMailbox(const Player& player) {
    SMailNew list;
    list.refreshAll = true;
    list.mailList = player.memory<Mailbox>().mails;
    return list;
}

// A heavy shield of the lord's own kingdom, whom he has neither from the start nor from the tutorial.
std::string firstVolunteer(std::int32_t kingdom) {
    if (kingdom == Constant::ALLIANCE_SHU) return "shu08_03";
    return kingdom == Constant::ALLIANCE_WU ? "wu08_03" : "wei06_03";
}

void countNewMail(Player& player) {
    auto& box = player.memory<Mailbox>();
    // The flag is set in the same step that asks for it, so the two letters come at the first
    // login and not again.
    if (!std::exchange(box.isWelcomed, true)) {
        putIntoMailbox(player, "Welcome, my lord",
                       "Word of your banner has crossed the river.<br>A <font color='#FFCC00'>general</font> "
                       "asks to serve you, and brings provisions for the road.",
                       {thing(Constant::CARD_TYPE_HERO, firstVolunteer(player.info().alliance)),
                        thing(Constant::CARD_TYPE_RECOVERY_ITEM, "bun", 2), money(5000), cash(50)});
        putIntoMailbox(player, "From the quartermaster",
                       "These were left over when the accounts were done. Let your generals read them; every "
                       "road from the White Marsh on has more.",
                       {thing(Constant::CARD_TYPE_HERO, "experience_03", 4), money(1000)});
    }
    // Counted after the welcome, so that a new player is told of both letters.
    player.info().newMailAmount = std::int32_t(std::ranges::count(box.mails, false, &SMailInfo::beenRead));
}

SMailNew onMailList(Player& player, const CMailListRequest&) {
    return wholeMailbox(player);
}

void onMailRead(Player& player, const CMailRead& request) {
    // An unknown id is passed over, and the client gets no answer either way.
    if (const auto mail = player.memory<Mailbox>().find(request.mailId)) mail->beenRead = true;
}

SMailGetAttachmentsResp onTakeAttachments(Player& player, const CMailGetAttachments& request) {
    SMailGetAttachmentsResp answer;
    answer.mailId = request.mailId;
    const auto mail = player.memory<Mailbox>().find(request.mailId);
    // Two cases share this way out; the code tells a missing letter from one that is already
    // empty.
    if (!mail || mail->attachments.empty()) {
        answer.code = mail ? MailErrorCode::FAIL_MAIL_HAS_NO_ATTACHMENT : MailErrorCode::FAIL_MAIL_NOT_FOUND;
        return answer;
    }
    mail->beenRead = true;
    // The letter is emptied before the first grant, so a second request for it finds nothing to
    // take.
    for (const auto& attachment : std::exchange(mail->attachments, {})) {
        const auto info = player.grant(*attachment->getRewardData()).rewardInfo<SMailAttachmentInfo>("mail");
        info->level = attachment->level;
        answer.rewardList.push_back(info);
    }
    return answer;
}

SMailDeleteResp onDeleteMails(Player& player, const CMailDelete& request) {
    SMailDeleteResp answer;
    auto& box = player.memory<Mailbox>();
    for (const std::string& id : request.mailList) {
        // find hands out a pointer of its own, which stays valid while the list shifts. For an
        // unknown id it is null, which matches no letter, so nothing is erased.
        if (std::erase(box.mails, box.find(id)) > 0) answer.deletedMailIds.push_back(id);
    }
    // An error only if not one letter was deleted. If some ids were unknown, the answer simply
    // lists the others.
    if (answer.deletedMailIds.empty()) answer.code = MailErrorCode::FAIL_MAIL_NOT_FOUND;
    return answer;
}

// "mail The gates open at noon" writes to the game master himself.
bool mailToOneself(Player& player, const std::string& text) {
    if (!text.empty()) sendMail(player, "From the game master", text);
    return !text.empty();
}

}  // namespace

// The lines are copied, so the caller may change the result without touching the design data;
// empty lines are left out.
std::vector<RewardData> attachmentsOf(const std::vector<std::shared_ptr<RewardData>>& lines) {
    std::vector<RewardData> attachments;
    for (const auto& line : lines) {
        if (line) attachments.push_back(*line);
    }
    return attachments;
}

void mailRankRewards(const Player& player, const std::string& title, std::int32_t rank,
                     const std::vector<std::shared_ptr<RankingListRewardData>>& ranges,
                     const std::string& period) {
    for (const auto& range : ranges) {
        // Both limits belong to the range: rank 10 is paid by 4 to 10 and not by 11 to 20. A rank
        // outside the ranges gets no letter.
        if (rank < range->lowerLimit || rank > range->upperLimit) continue;
        std::vector<RewardData> rewards;
        for (const auto& line : range->rewardList) {
            RewardData& reward = rewards.emplace_back(*line);
            // The dice settle the amount now, and both ends take it: a line of 100 to 300 may
            // become 180 to 180. The copy is changed, so the next player's roll has the full range
            // again.
            reward.amountMin = reward.amountMax =
                player.server().dice.between(line->amountMin, line->amountMax);
        }
        sendMail(player, title, "You ended the " + period + " as No. " + std::to_string(rank) + ".", rewards);
    }
}

void sendMail(const Player& player, const std::string& title, const std::string& text,
              const std::vector<RewardData>& attachments) {
    // Accounts marked as lords get no letters, so nothing piles up in their mailboxes.
    if (player.account().isLord) return;
    putIntoMailbox(player, title, text, attachments);
    // A client that hasn't listed its mail yet would take a single letter for all there is.
    player.push(wholeMailbox(player));
}

SANDBOX_FEATURE(Mail, handlers) {
    handlers.on(&onMailList);
    handlers.on(&onMailRead);
    handlers.on(&onTakeAttachments);
    handlers.on(&onDeleteMails);
    handlers.at(Handlers::Moment::login, &countNewMail);
    handlers.onCommand("mail", &mailToOneself);
}

}  // namespace sandbox

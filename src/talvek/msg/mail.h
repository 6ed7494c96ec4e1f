#pragma once

#include <array>

#include "talvek/msg/records.h"

namespace talvek {

// The `code` of all mail replies.
struct MailErrorCode {
    enum Code : int32_t {
        SUCCESS = 0,
        FAIL_INTERNAL_SERVER_ERROR = -1,
        FAIL_MAIL_NOT_FOUND = -10,
        FAIL_MAIL_HAS_NO_ATTACHMENT = -11,
    };
};

// A reward that hangs on a mail, with the texts of its card.
struct SMailAttachmentInfo : SRewardInfo {
    std::string name;
    std::string description;
    int32_t level = 1;
    std::shared_ptr<RewardData> getRewardData() const override { return describeItself(level); }
    TALVEK_RECORD(SMailAttachmentInfo, SRewardInfo, "2025002", nullable(name), nullable(description), level)
};

struct SMailInfo : Record {
    double timeStamp = -1;  // epoch milliseconds
    std::string id;
    std::string title;
    std::string textContent;
    std::vector<std::shared_ptr<SMailAttachmentInfo>> attachments;  // empty once taken
    bool beenRead = false;
    TALVEK_RECORD(SMailInfo, Record, "2025001", timeStamp, nullable(id), nullable(title),
                  nullable(textContent), attachments, beenRead)
};

struct CMailListRequest : NetMessage {
    CMailListRequest() : NetMessage(MessageType::C_MAIL_LIST_REQUEST) {}
    static constexpr std::array answers{MessageType::S_MAIL_NEW};
    TALVEK_RECORD(CMailListRequest, NetMessage, "1025001")
};

// The player's mails: the answer to the list request, and also sent when new mail arrives. The client keeps
// the first one it gets as its mail box.
struct SMailNew : NetMessage {
    int32_t code = MailErrorCode::SUCCESS;
    bool refreshAll = false;  // the list replaces the client's, otherwise it is appended
    std::vector<std::shared_ptr<SMailInfo>> mailList;
    std::shared_ptr<SMailInfo> readInfoById(const std::string& id) const;
    void removeInfo(const std::string& id);
    SMailNew() : NetMessage(MessageType::S_MAIL_NEW) {}
    TALVEK_RECORD(SMailNew, NetMessage, "1025002", code, refreshAll, mailList)
};

// Takes a mail's attachments.
struct CMailGetAttachments : NetMessage {
    std::string mailId;
    CMailGetAttachments() : NetMessage(MessageType::C_MAIL_GET_ATTACHMENTS) {}
    static constexpr std::array answers{MessageType::S_MAIL_GET_ATTACHMENTS_RESPONSE};
    TALVEK_RECORD(CMailGetAttachments, NetMessage, "1025003", nullable(mailId))
};

struct SMailGetAttachmentsResp : NetMessage {
    int32_t code = MailErrorCode::SUCCESS;
    std::string mailId;
    std::vector<std::shared_ptr<SMailAttachmentInfo>> rewardList;
    SMailGetAttachmentsResp() : NetMessage(MessageType::S_MAIL_GET_ATTACHMENTS_RESPONSE) {}
    TALVEK_RECORD(SMailGetAttachmentsResp, NetMessage, "1025004", code, nullable(mailId), rewardList)
};

// The player has opened a mail. No answer comes.
struct CMailRead : NetMessage {
    std::string mailId;
    CMailRead() : NetMessage(MessageType::C_MAIL_READ) {}
    TALVEK_RECORD(CMailRead, NetMessage, "1025005", nullable(mailId))
};

struct CMailDelete : NetMessage {
    std::vector<std::string> mailList;  // mail ids, never sent empty
    CMailDelete() : NetMessage(MessageType::C_MAIL_DELETE) {}
    static constexpr std::array answers{MessageType::S_MAIL_DELETE_RESPONSE};
    TALVEK_RECORD(CMailDelete, NetMessage, "1025006", mailList)
};

struct SMailDeleteResp : NetMessage {
    int32_t code = MailErrorCode::SUCCESS;
    std::vector<std::string> deletedMailIds;
    SMailDeleteResp() : NetMessage(MessageType::S_MAIL_DELETE_RESPONSE) {}
    TALVEK_RECORD(SMailDeleteResp, NetMessage, "1025007", code, deletedMailIds)
};

}  // namespace talvek

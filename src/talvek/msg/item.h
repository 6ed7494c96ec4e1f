#pragma once

#include <array>

#include "talvek/msg/records.h"

// Using recovery items and opening treasure boxes.
namespace talvek {

// Something found in a treasure box. It describes itself and needs no design data.
struct SItemRewardCardInfo : SRewardInfo {
    int32_t level = 0;
    std::shared_ptr<RewardData> getRewardData() const override { return describeItself(level); }
    TALVEK_RECORD(SItemRewardCardInfo, SRewardInfo, "1018003", level)
};

struct CItemUseRequest : NetMessage {
    std::string dataId;
    bool isUseAll = false;  // every copy the player holds
    CItemUseRequest() : NetMessage(MessageType::C_ITEM_USE_REQUEST) {}
    static constexpr std::array answers{MessageType::S_ITEM_USE_RESPONSE};
    TALVEK_RECORD(CItemUseRequest, NetMessage, "1018001", nullable(dataId), isUseAll)
};

struct SItemUseResponse : NetMessage {
    enum Status : int32_t { SUCCESS = 0, INVALID_ITEM_ID = -1, NUMBER_IS_NOT_ENOUGH = -2 };
    int32_t status = 0;
    std::vector<std::shared_ptr<SItemRewardCardInfo>> updatesBox;  // of a treasure box
    std::string dataId;
    std::map<std::string, int32_t> materials;    // what is left of the items that changed
    std::map<std::string, int32_t> updatesData;  // of a recovery item: new totals by currency
    SItemUseResponse() : NetMessage(MessageType::S_ITEM_USE_RESPONSE) {}
    TALVEK_RECORD(SItemUseResponse, NetMessage, "1018002", status, updatesBox, nullable(dataId), materials,
                  updatesData)
};

}  // namespace talvek

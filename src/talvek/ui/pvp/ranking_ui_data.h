#pragma once

#include <optional>
#include <vector>

#include "talvek/core/display/display_event.h"
#include "talvek/core/record.h"
#include "talvek/shareCard/share_card_data.h"

namespace talvek {

// What the rows of all rankings say of a player. Each ranking adds its score.
struct RankingUiData : Record {
    std::string id;
    std::int32_t rankNo = -1;  // from 1; equal scores share one
    bool isMe = false;
    std::string name;
    std::optional<ShareCardData> card;  // the leader
};

// What every rank of a range is paid. A fixed reward's `amountMin` is 0.
struct RankRewardUiData : Record {
    std::int32_t rankFromNo = 0;
    std::int32_t rankToNo = 0;
    std::vector<ShareCardData> rewardAry;
};

// The player has tapped the row of this record, or something in it.
template <class Data>
struct RowEvent : DisplayEvent {
    RowEvent(std::string name, std::shared_ptr<Data> data)
        : DisplayEvent(std::move(name)), data(std::move(data)) {}

    std::shared_ptr<Data> data;
};

}  // namespace talvek

#pragma once

#include <optional>

#include "talvek/shareCard/share_card_data.h"

// Chapters and stages as the campaign's lists and the sweep's lists show them.
namespace talvek {

struct BattleListItemUiData : Record {
    enum Type : std::int32_t {
        TYPE_NONE = 0,
        TYPE_TIME_TO_OPEN = 1,   // an event that opens within a day
        TYPE_TIME_TO_CLOSE = 2,  // an event that is open
        TYPE_NO_OPEN = 3,
        TYPE_OPENING = 4,
        TYPE_PASS = 5,
        TYPE_NEW_OPEN = 6,
    };

    std::string dataId;
    std::string itemName;
    std::string place;            // the battlefield of its first stage
    std::int64_t remainTime = 0;  // milliseconds until an event opens or closes
    Type remainType = TYPE_NONE;
    std::int32_t sortId = 0;
    std::int32_t conditionUserLv = 0;  // of a chapter that is not open
    bool isHero = false;
    bool isHeroSpecial = false;

    // The sweep sets these.
    bool isEnabled = true;
    bool isSweepAway = false;     // it has stages of five stars
    std::string sweepAwayInsNum;  // chosen and available stages: "2/3"
};

struct BattleSubListItemUiData : Record {
    std::string dataId;
    std::string parentDataId;  // the chapter
    std::string itemName;
    std::string place;              // its battlefield
    std::int32_t remainAmount = 0;  // tries left today; not shown when below 0
    std::int32_t canBuyAmount = 0;  // tries that can still be bought, in hero and event stages
    std::int32_t buyTimesNeedCash = 0;
    std::int32_t energy = 0;
    bool energyEnough = true;
    bool isPass = false;
    std::optional<ShareCardData> bossCardData;
    std::int32_t rank = -1;  // stars
    bool isHero = false;
    bool isHeroSpecial = false;
    bool isEvent = false;
    bool isSelected = false;  // for the sweep
};

using ChapterRows = std::vector<std::shared_ptr<BattleListItemUiData>>;

struct StageList {
    std::string chapter_name;
    std::vector<std::shared_ptr<BattleSubListItemUiData>> list;  // the stage that was opened last comes first
};

}  // namespace talvek

#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "talvek/core/display/display_event.h"

namespace talvek {

struct ArtOfWarUiData;

// The player has done something with a war book, or with the place for one.
struct ArtOfWarEvent : DisplayEvent {
    explicit ArtOfWarEvent(std::string name, std::string bookId = {}, std::int32_t slot = -1)
        : DisplayEvent(std::move(name)), bookId(std::move(bookId)), artOfWarInSlot(slot) {}
    std::string bookId;
    std::int32_t artOfWarInSlot;  // of the lineup
    std::shared_ptr<ArtOfWarUiData> artOfWarData;
};

// Books that the player has picked: for sale, or for the book `bookId` to swallow or to be fused with.
struct ArtOfWarSelectCardEvent : ArtOfWarEvent {
    ArtOfWarSelectCardEvent(std::string name, std::string bookId, std::vector<std::string> picked)
        : ArtOfWarEvent(std::move(name), std::move(bookId)), bookIdList(std::move(picked)) {}
    std::vector<std::string> bookIdList;
};

struct ArtOfWarLetterExchangeEvent : DisplayEvent {
    ArtOfWarLetterExchangeEvent(std::string name, std::string offerId)
        : DisplayEvent(std::move(name)), bonusId(std::move(offerId)) {}
    std::string bonusId;
};

struct ArtOfWarPracticeEvent : DisplayEvent {
    explicit ArtOfWarPracticeEvent(std::string name, std::int32_t level = 1)
        : DisplayEvent(std::move(name)), practiceType(level) {}
    std::int32_t practiceType;
    bool isShowTips = true;  // false when the player has cut a series short
};

}  // namespace talvek

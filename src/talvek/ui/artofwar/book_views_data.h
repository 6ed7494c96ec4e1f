#pragma once

#include <map>
#include <optional>
#include <vector>

#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/artofwar/art_of_war_ui_data.h"
#include "talvek/ui/hero/hero_ui_data.h"

namespace talvek {

// What a way to practise, or a fuse, takes; also what the player has of it.
struct BookCosts {
    std::int64_t money = 0, cash = 0, energy = 0;
};

// What one practice has brought.
struct PracticeStep {
    std::int32_t level = 1;
    std::vector<ShareCardData> cards;
};

// A hero of the lineup, and what another book in his slot would change.
struct ArtOfWarHeroUiData : Record {
    HeroUiData hero;
    std::int32_t inSlot = -1;
    std::map<std::int32_t, double> changes;  // by property
};

struct BookFuseUiData {
    ArtOfWarUiData mainBook;
    std::optional<ArtOfWarUiData> partner, newBook;
    BookCosts need, have;
    std::vector<ShareCardData> materials;  // two at most, with what the player holds in `amountMin`
    bool isAffordable = true;
};

}  // namespace talvek

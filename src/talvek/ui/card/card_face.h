#pragma once

#include <string>

#include "talvek/ui/hero/card_util.h"

namespace talvek {

// How far a card has come, as its stars tell.
struct CardProgress {
    int32_t strengthenLv = 0;
    bool highStrengthenIsOpen = false;
    int32_t highStrengthenLv = 0;

    // Made from any record that has these members.
    template <class Record>
    static CardProgress of(const Record& record) {
        return {record.strengthenLv, record.highStrengthenIsOpen, record.highStrengthenLv};
    }
};

// What all cards have around their picture. The cards only say in which of their holders it goes; each is
// emptied first.
class CardFace {
  public:
    CardFace(stage::Node& card, CardUtil::Size size) : card_(card), size_(size) {}

    void fill(const char* holder, std::shared_ptr<stage::Node> picture) const;
    void drawStars(const char* stars, const char* border, const CardProgress& progress) const;
    void drawFrame(const char* holder, int32_t color) const;
    // The rarest heroes reach over their frame; all others leave the holder empty.
    void reachOverFrame(const char* holder, const std::string& heroPicture) const;
    // A level below 1 isn't shown.
    void drawLevel(const char* label, const char* number, int32_t level) const;

  private:
    stage::Node& card_;
    CardUtil::Size size_;
};

}  // namespace talvek

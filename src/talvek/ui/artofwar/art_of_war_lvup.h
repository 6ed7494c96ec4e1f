#pragma once

#include "talvek/core/display/display_base.h"
#include "talvek/ui/artofwar/art_of_war_ui_data.h"

namespace talvek {

class FeedSlots;

// The page on which a book swallows others: its card and numbers, the six slots, and what they would bring.
class ArtOfWarLvup : public DisplayBase {
  public:
    ArtOfWarLvup();

    void showPanelSelectBook(const ArtOfWarUiData& book);  // with empty slots
    void showSwallowCardInfo(const std::vector<ArtOfWarUiData>& books, const ArtOfWarUiData& predicted);
    void afterLvupData(const ArtOfWarUiData& book);  // nothing while the page shows another book
    const std::vector<std::string>& getSwallowList() const { return swallowList_; }

  private:
    void showInfo();
    void showSlotState();
    void showNewLevel();
    void setSwallowList(std::vector<std::string> ids);
    double shareOfLevel(std::int64_t exp) const;
    bool canGrow() const { return book_.lvCurr < book_.lvMax; }
    FeedSlots& slots() const;

    ArtOfWarUiData book_;
    std::vector<std::string> swallowList_;
};

}  // namespace talvek

#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

struct ShareCardData;

// The handbook's pages of cards, above a tab for each kingdom.
class CardHandBookList : public DisplayBase {
  public:
    static constexpr int HAND_BOOK_PAGE_AMOUNT = 16;

    CardHandBookList();

    // Told the alliance code of another tab that is tapped.
    void registerChangeItemCallback(stage::Callback<void(std::int32_t)> callback) {
        changeItemCallback_ = std::move(callback);
    }
    void showKingdom(std::int32_t alliance, const std::vector<ShareCardData>& cards);  // from its first page

  private:
    void onTab(int index);
    void onBack();

    stage::Callback<void(std::int32_t)> changeItemCallback_;
};

}  // namespace talvek

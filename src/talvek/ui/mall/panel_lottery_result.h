#pragma once

#include <vector>

#include "talvek/core/display/display_base.h"
#include "talvek/shareCard/share_card_data.h"

namespace talvek {

class LotteryCard;

// Something that came on top of the cards.
struct LotteryExtraLine {
    std::string text;
    std::int32_t number = 0;
};

// What a draw has brought, in the dialog layer. The cards lie face down and are called one after another; a
// rare one glows from the start, and trembles until the plain ones have turned. A tap ends it at any time.
class PanelLotteryResult : public DisplayBase {
  public:
    static constexpr const char* EVENT_PANEL_LOTTERY_RESULT_CONFIRM_CLICK =
        "event_panel_lottery_result_confirm_click";

    PanelLotteryResult();

    void setOneLotteryResult(const ShareCardData& card, const std::vector<LotteryExtraLine>& extras);
    // There are places for ten.
    void setTenLotteryResult(const std::vector<ShareCardData>& cards,
                             const std::vector<LotteryExtraLine>& extras);

  protected:
    void removedFromStage() override;  // also when a dialog takes its place

  private:
    void lay(const ShareCardData& card, const std::string& place);
    void setExtras(const std::vector<LotteryExtraLine>& extras);
    void showExtras();
    void revealNext();
    void clear();
    void close();

    std::vector<std::shared_ptr<LotteryCard>> cards_;
    std::size_t revealed_ = 0;
};

}  // namespace talvek

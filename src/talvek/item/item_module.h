#pragma once

#include <cstdint>
#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

struct ConfirmUiData;
struct ItemCardItemClickEvent;
struct ItemRecoveryData;
struct ShareCardData;
struct SItemUseResponse;

// Shows any card on the item screen, and uses what can be used up: treasure boxes and recovery items. The
// server decides what a box holds, and how many "use all" takes.
class ItemModule : public Module {
  public:
    // Where the player comes from, and so where the back button and a use lead.
    enum PreviousPanel {
        PREVIOUS_PANEL_RANDOM_SHOP,
        PREVIOUS_PANEL_CARDS_BAG,
        PREVIOUS_PANEL_HERO_QUALITY_UP_ITEM,
        PREVIOUS_PANEL_HERO_STRENGTHEN_ITEM,
        PREVIOUS_PANEL_EXCHANGE_SHOP_ITEM,
        PREVIOUS_PANEL_INPOUR_ACTIVITY_ITEM,
        PREVIOUS_PANEL_SPEND_ACTIVITY_ITEM,
        PREVIOUS_PANEL_INPOUR_BONUS_ITEM,
        PREVIOUS_PANEL_ARTOFWAR_PANEL,  // a use from a dialog: the screen beneath stays
        PREVIOUS_PANEL_GAMEEVENT_PANEL,
    };
    enum class CanUse : bool { no, yes };

    static ItemModule& instance();
    ItemModule();

    void showItemInfo(const ShareCardData& data, PreviousPanel from, CanUse canUse = CanUse::no);
    void itemUse(const ShareCardData& data, PreviousPanel from);  // one of the item `dataId`

  private:
    enum class Dialogs : bool { silent, shown };
    enum class Amount : bool { one, all };

    void onUIBack();
    void onUIConfirmUse(const ItemCardItemClickEvent& event);
    bool refusesRecovery(const ItemRecoveryData& item) const;
    std::int32_t treasureBoxCanOpenTimes(const std::string& dataId, Dialogs dialogs) const;
    void sendUse(const std::string& dataId, Amount amount);

    void onItemUseResponse(const SItemUseResponse& answer);
    void recover(const SItemUseResponse& answer);
    void openBoxes(const SItemUseResponse& answer);
    void showUseAllItemPanel(const std::string& dataId, ConfirmUiData result);
    void returnAfterUse(const SItemUseResponse& answer);

    PreviousPanel currPanel_ = PREVIOUS_PANEL_ARTOFWAR_PANEL;
};

}  // namespace talvek

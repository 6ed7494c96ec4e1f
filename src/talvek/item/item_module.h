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
    enum class CanUse : bool { no, yes };

    static ItemModule& instance();
    ItemModule();

    // Without a way back, the current screen follows.
    void showItemInfo(const ShareCardData& data, CanUse canUse = CanUse::no,
                      stage::Callback<void()> back = {});
    void itemUse(const ShareCardData& data);  // one of the item `dataId`

  private:
    enum class Dialogs : bool { silent, shown };
    enum class Amount : bool { one, all };

    void refresh();
    void onUIConfirmUse(const ItemCardItemClickEvent& event);
    bool refusesRecovery(const ItemRecoveryData& item) const;
    std::int32_t treasureBoxCanOpenTimes(const std::string& dataId, Dialogs dialogs) const;
    void sendUse(const std::string& dataId, Amount amount);

    void onItemUseResponse(const SItemUseResponse& answer);
    void recover(const SItemUseResponse& answer);
    void openBoxes(const SItemUseResponse& answer);
    void showUseAllItemPanel(const std::string& dataId, ConfirmUiData result);
    void returnAfterUse(const SItemUseResponse& answer);
};

}  // namespace talvek

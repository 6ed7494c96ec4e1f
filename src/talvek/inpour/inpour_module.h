#pragma once

#include <string>

#include "talvek/core/system/global_timer.h"
#include "talvek/core/system/module.h"

namespace talvek {

class PanelInpour;
struct InpourTermUIData;
struct InpourUIEvent;
struct SCashTransactionActivity;
struct SInpourErrorCode;
struct SInpourPPBillInfo;
struct SInpourResponse;

// The road from a tap on a product to gold: the player confirms, the server writes a bill, the device's store
// takes the money and reports it, the server credits the order, and only then the order is consumed. Until
// then the store keeps it open and reports it again at each start, so nothing is remembered here, and a
// credit may come at any time.
class InpourModule : public Module {
  public:
    static InpourModule& instance();
    InpourModule();

    void showInpourPanel(const std::string& type);  // with the offers of that channel
    void showPanelByOtherModule();                  // from outside the mall, whose tab it selects
    const std::string& getCurrentInpourType() const { return currentInpourType_; }

    InpourTermUIData readMonthCard() const;
    InpourTermUIData readLegendBox() const;
    void buyBtnClick(const std::string& id);  // any product
    void endWaitForStore();

    // 0 without a legend box that still runs.
    int extraBattleSweepTimesOfLegendBox() const;
    int extraArenaTimesOfLegendBox() const;

  private:
    void showOffers(PanelInpour& panel) const;
    void onInpourUIItemClicked(const InpourUIEvent& event);
    void onReturnEntranceBtnClicked();
    void showInpourConfirmPanel();
    void sendExchangeRequestMsg();

    void onReceivePPBillInfo(const SInpourPPBillInfo& bill);
    void onInpourResponse(const SInpourResponse& credit);
    void onInpourError(const SInpourErrorCode& error);
    void onCashTransactionActivity(const SCashTransactionActivity& totals);

    std::string currentInpourType_;
    std::string currentSelectedItemID_;
    int storeWatchDog_ = 0;  // while the store's own window is coming
    GlobalTimer::Id storeTimer_ = 0;
};

}  // namespace talvek

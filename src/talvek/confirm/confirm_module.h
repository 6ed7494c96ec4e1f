#pragma once

#include <string>
#include <string_view>

#include "talvek/confirm/confirm_ui_data.h"
#include "talvek/core/system/module.h"

namespace talvek {

class PanelCommonConfirm;
struct DialogAnswerEvent;

// How every feature puts a message in front of the player: errors, questions, results, and short notices that
// go by themselves. There is one dialog: a new one takes the place of the last, whose answers are forgotten.
// Only one that must be answered comes back after it.
//
//     auto question = ConfirmUiData::ofTexts(StringTable::STORE_MSG_TITLE_COMMON,
//                                            StringTable::STORE_MSG_PURCHASE_ENERGY_CONFIRM);
//     question.cash = -50;
//     question.yesCallBack = {this, &StoreModule::buy};
//     question.noCallBack = {this, &StoreModule::leave};
//     ConfirmModule::instance().showConfirmPanel(question);
class ConfirmModule : public Module {
  public:
    static ConfirmModule& instance();
    ConfirmModule();

    // Texts, cards and changes. More energy than the player can have is lowered in the caller's record too.
    void showConfirmPanel(ConfirmUiData& uiData);
    void showConfirmPanel(ConfirmUiData&& uiData) { showConfirmPanel(uiData); }
    void showSimpleConfirmPanel(const std::string& titleStr, const std::string& txt01);
    void tell(std::string_view titleKey, std::string_view textKey);  // the same, from the table of texts
    // A text and buttons to choose from. `btnAry` counts only beside one of the three answers.
    void showConfirmBtnPanel(const ConfirmUiData& uiData);
    void hideConfirmPanel();
    // A dialog that must be answered is open, or comes back after the one that covers it.
    bool awaitsAnswer() const;
    // A notice that goes by itself. It takes the place of an open dialog, but isn't seen while that must be
    // answered. False when too many wait already.
    bool showFastConfirmPanel(const std::string& txt);

    // Each shows its ways out and returns true when the player can't go on.
    bool energyNotEnough(std::int32_t need);
    bool cashNotEnough(std::int32_t price, const ConfirmUiData& shortage);  // in the feature's own words
    bool heroBagFull(const std::string& backPanel);
    bool equipBagFull(const std::string& backPanel);
    void artOfWarBookFull();

    // Says that the player has too little gold. "Confirm" leads to the recharge.
    void offerRecharge(ConfirmUiData shortage);

    // The bars of a screen that is returned to.
    static bool isPanelNeedShowTop(std::string_view panel);
    static bool isPanelNeedShowBottom(std::string_view panel);

  private:
    PanelCommonConfirm& panel();
    void show();
    void onUIClickDefault(const DialogAnswerEvent& event);
    std::vector<CommonConfirmBtn> confirmBtn(const ConfirmUiData& uiData) const;
    void demandAnswer(const ConfirmUiData& uiData, std::vector<CommonConfirmBtn>& buttons);
    std::vector<CommonConfirmBtn> closeBtn() const { return {CommonConfirmBtn()}; }

    void useEnergyItem(const std::string& itemId);
    void onBack();
    void onBuyEnergyBtnClick();

    ConfirmUiData demand_;  // the last dialog that must be answered
};

}  // namespace talvek

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "talvek/core/display/display_base.h"

namespace talvek {

class BtnsBasic;
class CommonBg;
class UIAnimation;
struct ShareCardData;

// Unused in this edition. An older dialog; features use ConfirmModule. It fades in and out by itself, may
// show a block of buttons or cards below its text, and answers only after it has gone.
class PanelConfirm : public DisplayBase {
  public:
    using Callback = stage::Callback<void()>;
    enum Type { TYPE_NORMAL, TYPE_HERO_BAG_FULL, TYPE_EQUIP_BAG_FULL, TYPE_BUY_ENERGY, TYPE_SMALL_CARDS };

    // Raised when the dialog has gone; the first two only where no callback is set.
    static constexpr const char* CLICK_CONFIRM_BTN = "panelConfirm_click_confirm_btn";
    static constexpr const char* CLICK_RENTURN_BTN = "panelConfirm_click_return_btn";
    static constexpr const char* CLICK_ADD_HERO_BAG_BTN = "panelConfirm_click_add_hero_bag_btn";
    static constexpr const char* CLICK_HERO_LEVEL_UP_BTN = "panelConfirm_click_hero_level_up_btn";
    static constexpr const char* CLICK_HERO_SELL_BTN = "panelConfirm_click_hero_sell_btn";
    static constexpr const char* CLICK_ADD_EQUIP_BAG_BTN = "panelConfirm_click_add_equip_bag_btn";
    static constexpr const char* CLICK_EQUIP_SELL_BTN = "panelConfirm_click_equip_sell_btn";

    PanelConfirm();
    void setSize(double width, double height) override;

    // A type without a block leaves the one that is there.
    void setPanelType(Type type);
    // Only for TYPE_SMALL_CARDS.
    void setSmallCards(const std::vector<ShareCardData>& cardsList, int cash, int money, int energy);
    void setConfirmCallBackFun(Callback confrimFun, Callback returnFun);
    // Opens the dialog. The callbacks only decide which buttons it has; without any it has the confirm
    // button.
    void setTextString(const std::string& titleStr, const std::string& contentStr,
                       const Callback& yesCallBack = {}, const Callback& noCallBack = {});
    void setInpourText(const std::string& str);  // below the block
    void onButtonClicked(const std::string& btn);

    void show() override;
    void hide() override;

  private:
    void fade(const char* clip, void (PanelConfirm::*ended)());
    void onFadedIn();
    void onFadedOut();
    void hideParts();
    void stackContent();
    void showButtons();

    std::shared_ptr<CommonBg> ground_;
    std::shared_ptr<UIAnimation> fade_;
    std::shared_ptr<BtnsBasic> block_;
    Callback confirmCallback_, returnCallback_;
    std::string pressed_;
    bool hasConfirm_ = true, hasReturn_ = false;
    double width_ = 640, height_ = 960;
};

}  // namespace talvek

#pragma once

#include "talvek/core/display/display_base.h"
#include "talvek/ui/animation/exp_line_animation.h"

namespace talvek {

// The page on which the player raises his team's hit points before a wave: he rolls for money and keeps what
// he likes, or fills the buff up for cash. Buffs are whole per cents here. Each button is as enabled as the
// last call, tap or animation has left it.
class LastBMoraleUp : public DisplayBase {
  public:
    LastBMoraleUp();

    void show() override;  // empties the gain bar

    void setCurHaveMoney(std::int32_t cash, std::int32_t money);
    void setMoraleUpHaveMoney(std::int32_t price);
    void setMoraleUpFillHaveCash(std::int32_t price);
    void setLastSaveAmount(std::int32_t stepsKept, std::int32_t steps);
    void setSaveBtnIsEnabled(bool enabled);
    void setMoraleUpAmount(std::int32_t saveValue, std::int32_t max);
    void setAddHpProperty(std::int32_t saveValue);

    void setMoraleUpProperty(std::int32_t addValue);                   // plays a roll
    void setSaveValue(std::int32_t saveValue, std::int32_t addValue);  // plays its keeping

  private:
    void setText(std::string_view name, const std::string& text);
    void enableRollAndSave(bool enabled);
    void onMoraleUp();
    void onGainShown();

    LastBMoraleUpExpLineAnimation gain_;
    ExpLineAnimation gainHide_, saved_;
};

}  // namespace talvek

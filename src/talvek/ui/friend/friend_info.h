#pragma once

#include "talvek/core/display/display_base.h"
#include "talvek/ui/friend/friend_ui_data.h"

namespace talvek {

// One player in full: a friend, with the gifts and fights between the two, or somebody who may become one.
class FriendInfo : public DisplayBase {
  public:
    FriendInfo();

    // For a player without a leader it overrides the setters below, so it comes after them.
    void initData(const FriendUiData& player);
    const std::string& gamerTag() const { return gamerTag_; }
    void showAddButton();
    void showDeleteButton();

    void setSendEnergyTimes(int count, bool isEnabled = true);
    void setSendPKTimes(int count);
    void setGetEnergyIsEnabled(bool isEnabled);
    void setGetEnergyNum(int amount);
    void setPkIsEnabled(bool isEnabled);
    void setPkResultTxt(const std::string& markup);  // an empty one hides it

    // The gain rises from its place and fades.
    void getMoney(int amount) { playGain("moneyGain", "icon_money", amount); }
    void getEnergy(int amount) { playGain("energyGain", "icon_energy", amount); }

  private:
    template <class Kind = stage::Node>
    Kind& part(std::string_view path) const {
        return child("body").child<Kind>(path);
    }
    void arrange(bool isKnown);
    void fillEmptyWell();
    void placeCompare(double x);
    void playGain(std::string_view holder, std::string_view icon, int amount);

    std::string gamerTag_;
};

}  // namespace talvek

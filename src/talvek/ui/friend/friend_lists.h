#pragma once

#include "talvek/core/display/display_base.h"
#include "talvek/ui/friend/friend_ui_data.h"

namespace talvek {

class ListPage;

// The player's friends, above the bottom bar.
class FriendList : public DisplayBase {
  public:
    FriendList();

    void setSize(double width, double height) override;
    void initData(std::vector<FriendUiData> rows, int maxAmount);
    void setNewFriendsNumber(int applications);

  private:
    void onRow(const std::shared_ptr<Record>& row);

    std::shared_ptr<ListPage> list_;
};

// Those who want to become friends, above a strip in which the player looks for somebody himself.
class ApplyList : public DisplayBase {
  public:
    ApplyList();

    static std::string defaultInputTxt();

    void setSize(double width, double height) override;
    void initData(std::vector<FriendUiData> rows, int currentAmount, int maxAmount);

  private:
    void onAdd();
    void onBack();

    std::shared_ptr<ListPage> list_;
};

}  // namespace talvek

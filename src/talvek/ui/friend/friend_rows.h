#pragma once

#include "talvek/ui/friend/friend_ui_data.h"
#include "talvek/ui/share/list_row.h"

namespace talvek {

// What the rows of friends and of applicants share: the name, and the leader's card, which opens the hero.
class FriendRow : public ListRowOf<FriendUiData> {
  protected:
    explicit FriendRow(std::string_view symbol);

    void showPlayer(const FriendUiData& player);
    virtual bool opensLeader(const FriendUiData& player) const { return player.heroLeader.has_value(); }

  private:
    void onLeader();
};

// A friend: when he came, and what can be done with him today.
class FriendInfoListItem : public FriendRow {
  public:
    FriendInfoListItem() : FriendRow("FriendInfoListItem") {}
    void initData(FriendUiData& player) override;
};

// An applicant, who can be answered while he is online.
class FriendApplyListItem : public FriendRow {
  public:
    FriendApplyListItem();
    void initData(FriendUiData& player) override;

  private:
    bool opensLeader(const FriendUiData& player) const override {
        return player.isOnline() && player.heroLeader;
    }
};

}  // namespace talvek

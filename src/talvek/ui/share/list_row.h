#pragma once

#include "talvek/core/display/control/list_item.h"

namespace talvek {

// The usual row: normal, lit while it is pressed, and frozen while it can't be chosen. Its layout begins with
// its ground, of any height. A row for a picker also has a child "check".
class ListRow : public ListItem {
  public:
    using ListItem::ListItem;

    void setDisable(bool disable) override;
    // Changes only the look, for a row that can still be chosen.
    void setFrozen(bool frozen);

    bool checkState() const { return child("check").visible(); }
    virtual void setCheckState(bool checked);  // a chosen row is golden

  protected:
    // A child that keeps its colours while the row is frozen: a reward should tempt.
    void keepLit(std::string childName) { lit_ = std::move(childName); }
    // A tap on that child, such as a card or a button, is its own and doesn't choose the row. It also works
    // while the row is frozen.
    void onOwnTap(std::string_view childPath, stage::Callback<void()> callback);

  private:
    void endPress();

    stage::NodePointer ground_, frozenGround_, chosenGround_;
    std::string lit_;
};

template <class Data>
using ListRowOf = ListItemOf<Data, ListRow>;

}  // namespace talvek

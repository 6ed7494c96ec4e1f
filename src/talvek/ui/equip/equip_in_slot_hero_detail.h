#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

class HeroTeamDetailInfo;
struct EquipGroupUiData;
struct EquipUiData;

// One of the three pieces that a slot of the lineup wears, or the empty place for it. Its card and both its
// buttons ask to change the piece.
class EquipChangeItem : public stage::Node {
  public:
    EquipChangeItem();

    void setType(std::int32_t type);
    void registerChangeCallback(stage::Callback<void(std::int32_t type)> callback) {
        change_ = std::move(callback);
    }
    void initData(const EquipUiData* equip);  // null empties it

  private:
    void onTap() { change_(type_); }

    std::int32_t type_ = -1;
    stage::Callback<void(std::int32_t)> change_;
};

// What one slot of the lineup wears, below the strip of all five heroes.
class EquipInSlotHeroDetail : public DisplayBase {
  public:
    EquipInSlotHeroDetail();

    HeroTeamDetailInfo& strip() const;
    void initData(const EquipGroupUiData& equips, std::int32_t slot);

  private:
    void onChange(std::int32_t type);
    void onBack();

    std::int32_t slot_ = -1;
};

}  // namespace talvek

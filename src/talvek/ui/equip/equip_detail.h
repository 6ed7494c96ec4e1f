#pragma once

#include "talvek/core/display/control/list_item.h"
#include "talvek/ui/equip/equip_list_data.h"

namespace talvek {

class SingleSelectListPanel;

// One leaf of EquipDetail: a piece with its card, wearer, values and description.
class EquipDetailItem : public ListItemOf<EquipUiData> {
  public:
    // Raised on its panel.
    static constexpr const char* EVENT_INFO_CLICK = "Detail_Eequip_Item_Info_Click";
    static constexpr const char* EVENT_PREVIOUS_CLICK = "Detail_Equip_Item_Previous_Click";
    static constexpr const char* EVENT_NEXT_CLICK = "Detail_Equip_Item_Next_Click";

    EquipDetailItem();
    void initData(EquipUiData& equip) override;
    stage::NodePointer getCard() const { return card_; }

  private:
    stage::NodePointer card_;
};

// A list of pieces that the player leafs through one by one, round the end, above the buttons for what can be
// done with the one in view. It checks nothing: the module and the server decide.
class EquipDetail : public DisplayBase {
  public:
    EquipDetail();

    void setSize(double width, double height) override;
    void registerBackCallback(stage::Callback<void()> callback) { back_ = std::move(callback); }
    using Properties = stage::Callback<void(const EquipUiData&, stage::NodePointer card)>;
    void registerPropertiesCallback(Properties callback) { properties_ = std::move(callback); }

    // Begins at that piece, or else at the first.
    void showEquipDetailInfo(EquipList list, const std::string& equipId);
    void setStrengthNeedMoney(std::int32_t needMoney, std::int32_t haveMoney);
    void afterStrengthRefreshEquipDetailInto(const EquipUiData& equip);
    // The piece in view is back from tempering or breakthrough, perhaps as another one.
    void refreshCurItemData(const EquipUiData& equip);
    // They are gone from the list with the next refreshCurItemData.
    void removeListItems(const std::vector<std::string>& ids);

  private:
    // What is offered beside the wear button: a button, or else a text that says why there is none.
    struct Offer {
        const char* button = nullptr;
        std::string_view textKey = {};
    };
    static Offer offerOnLeafing(const EquipUiData& equip);
    // What has just grown may grow further, whatever its colour and tempering level.
    static Offer offerAfterGrowing(const EquipUiData& equip);

    void buildList();
    void onPageChanged(int index);
    void showOffer(const Offer& offer);
    void raiseForPiece(const char* event);
    std::shared_ptr<EquipDetailItem> shownItem() const;
    void onInfo(Message&);

    EquipList list_;
    std::shared_ptr<EquipUiData> shown_;
    std::shared_ptr<SingleSelectListPanel> pages_;
    int pageHeight_ = 960;
    stage::Callback<void()> back_;
    Properties properties_;
};

}  // namespace talvek

#pragma once

#include <optional>

#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/equip/equip_ui_data.h"
#include "talvek/ui/share/picker_page.h"

namespace talvek {

class BeforeAfter;
class CardPropDetail;
class FeedSlots;

// A piece as it is and as it will be. Below them stands first the box in which a stage is opened with a
// scroll or an item, and then the one in which spare pieces are fed to it until its bar is full.
class EquipGrowthPage : public DisplayBase {
  public:
    // All in which tempering and breakthrough differ, but for how they are opened.
    struct Variant {
        const char* name;
        // Keys of texts.
        std::string_view title, info, feedPrompt, barLabel, maximumText, pickerTitle, feedLabel;
        const char *openEvent, *materialsEvent, *autoSelectEvent, *feedEvent;
    };
    const Variant& variant() const { return variant_; }

    void setPropertySheet(CardPropDetail& sheet);
    // It is told the piece as it is by now.
    void registerBackCallback(stage::Callback<void(const EquipUiData&)> callback) {
        back_ = std::move(callback);
    }

    void setBeforeData(const EquipUiData& equip);  // begins a visit: nothing of the last one is left
    void setAfterData(const std::optional<EquipUiData>& equip);
    void open(std::int32_t curExp, std::int32_t maxExp);

    void takeSelection(Picked<EquipUiData> picked);
    std::vector<std::string> selectedIds() const { return selection_.ids(); }
    std::int64_t missingExp() const { return maxExp_ - curExp_; }
    void showFeedResult(const EquipUiData& result);

  protected:
    explicit EquipGrowthPage(const Variant& variant);

    // What opens the stage, in the slot of the first box. Null empties the slot.
    void showOpener(const ShareCardData* opener, const std::string& caption);
    void raiseForPiece(const char* event);

  private:
    enum class Box { opening, feeding, maximum };

    BeforeAfter& cards() const;
    FeedSlots& slots() const;
    void showBox(Box box);
    void showExp();
    void complete();
    void enableButtons();
    void onFeed();
    void onBack() { back_(before_); }

    const Variant& variant_;
    EquipUiData before_;
    std::string openerId_;
    Picked<EquipUiData> selection_;
    std::int64_t curExp_ = 0, maxExp_ = 0;
    stage::Callback<void(const EquipUiData&)> back_;
};

// Tempering: the player chooses the scroll that opens a stage.
class EquipUpgrade : public EquipGrowthPage {
  public:
    EquipUpgrade();
    void chooseScroll(const ShareCardData& scroll);
};

// Breakthrough: the design names the item that opens it.
class EquipBreakthrough : public EquipGrowthPage {
  public:
    EquipBreakthrough();
    void setCardData(const EquipUiData& before, const std::optional<EquipUiData>& after,
                     const ShareCardData& item);
};

}  // namespace talvek

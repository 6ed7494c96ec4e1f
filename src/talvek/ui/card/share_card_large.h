#pragma once

#include "stage/node.h"
#include "talvek/shareCard/share_card_data.h"

namespace talvek {

// The large card of anything that can be owned. Its picture may arrive later; who wants to draw the finished
// card into a picture of its own waits for the callback.
class ShareCardLarge : public stage::Node {
  public:
    enum EquipType : int32_t { EQUIP_HELMET = 31, EQUIP_ARMOR = 32, EQUIP_WEAPON = 33 };

    ShareCardLarge();

    // Called each time the picture has been put on the card. Unused in this edition.
    void registerCompleteCallback(stage::Callback<void(stage::Image&)> callback) {
        complete_ = std::move(callback);
    }
    void initByUiData(const ShareCardData& data);

  private:
    void drawKind();
    void onPicture(stage::Image& picture);

    ShareCardData data_;
    unsigned drawing_ = 0;  // counts them: a late picture of an earlier card is not wanted any more
    stage::Callback<void(stage::Image&)> complete_;
};

}  // namespace talvek

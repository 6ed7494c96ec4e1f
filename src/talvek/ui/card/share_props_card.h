#pragma once

#include "stage/node.h"

namespace talvek {

struct ShareCardData;

// The small square card of anything that can be owned: rewards, goods, items, equipment, skills.
class SharePropsCard : public stage::Node {
  public:
    SharePropsCard();

    enum class Amount {
        several,  // from 2 on
        always,
        material,  // held and needed: 3/5
    };
    void initByUiData(const ShareCardData& data, Amount amount = Amount::several);
    // What a screen lays over the card; null takes it away.
    void setAutoMcPic(stage::NodePointer picture);

  private:
    void arrangeNumbers();
};

}  // namespace talvek

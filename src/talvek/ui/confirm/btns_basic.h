#pragma once

#include <string_view>
#include <vector>

#include "stage/node.h"

namespace talvek {

class PanelConfirm;
struct ShareCardData;

// Unused in this edition. A block that PanelConfirm shows below its text. Its buttons close that panel, each
// with an event of its own.
class BtnsBasic : public stage::Node {
  public:
    void setPanel(PanelConfirm* panel) { panel_ = panel; }  // null detaches it

  protected:
    explicit BtnsBasic(std::string_view symbol);
    void closeOnTap(std::string_view button, const char* event);

  private:
    PanelConfirm* panel_ = nullptr;
};

struct BtnsHeroBagFull : BtnsBasic {
    BtnsHeroBagFull();
};

struct BtnsEquipBagFull : BtnsBasic {
    BtnsEquipBagFull();
};

// Cards in rows of five, and below them what the player has gained.
class SmallCardsConfirm : public BtnsBasic {
  public:
    static constexpr int CARD_WIDTH = 110, CARD_HEIGHT = 105, BONUS_NUMBER_HEIGHT = 45;

    SmallCardsConfirm() : BtnsBasic("SmallCardsConfirm") {}
    void setBonusNumber(int cash, int money, int energy);  // only gains are shown
    void initCardsList(const std::vector<ShareCardData>& cardsList);
    void resetCoordX(double width);  // centres both in this width
};

}  // namespace talvek

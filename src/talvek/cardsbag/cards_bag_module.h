#pragma once

#include <string>
#include <vector>

#include "talvek/core/system/module.h"

namespace talvek {

struct CardSmallClickEvent;
struct HeroSellEvent;
struct HeroUiData;
struct ItemCardItemClickEvent;
struct SHeroSellCardResponse;

// The player's inventory: heroes, materials, scrolls and usable items, and the sale of spare heroes. Items
// are shown and used by ItemModule. The dialog of a full hero bag starts a sale from any screen, and the bag
// then leads back there.
class CardsBagModule : public Module {
  public:
    static CardsBagModule& instance();
    CardsBagModule();

    void onHomeCardsBagBtnClicked();   // opens the bag on its heroes
    void onUIClickItem();              // on its usable items
    void refreshCardsBagItemAmount();  // the counts on the tabs

    // For the ways out of a full bag: back to the screen that needed room.
    stage::Callback<void()> wayBackTo(const std::string& resumePanel);
    void setSellPanelOpenedByOtherModule(const std::string& resumePanel);  // where leaving the bag leads
    void onUIClickSellHero();                                              // asks how to sell
    void showSellHeroPanel();

    // All heroes of the player as every list orders them: the lineup, then the others from the best one down.
    std::vector<HeroUiData> getHeroUiDataList() const;

  private:
    using WayBack = stage::Callback<void()>;
    enum class SellType { all, picked };
    struct PendingSale {
        std::vector<std::string> heroIds;
        SellType type = SellType::all;
        WayBack back = {};  // when another screen has begun it
    };

    void onUIClickMaterial();
    void onUIClickEquipScroll();
    void onUIClickSmallCard(const CardSmallClickEvent& event);
    void onUIClickItemSmallCard(const CardSmallClickEvent& event);
    void onUIClickItemUse(const ItemCardItemClickEvent& event);
    void onUIClickCardInfo(const ItemCardItemClickEvent& event);

    void onUIClickAllSellHero(const WayBack& back);
    void onUIConfirmSellHeroCard(const HeroSellEvent& event);
    void askToSell(const PendingSale& sale);
    void onSellClick(const PendingSale& sale);
    void onSellHeroCardResponse(const SHeroSellCardResponse& answer);
    void refresh();
    void onAnswerLost();
    void onBackButton() {}  // the dialog closes by itself
    static void enterFor(const WayBack& back);

    void returnHome();
    void onUIClickSellListBack();

    WayBack saleOpener_;       // for the sale that is begun next
    PendingSale pendingSale_;  // waits for its answer
};

}  // namespace talvek

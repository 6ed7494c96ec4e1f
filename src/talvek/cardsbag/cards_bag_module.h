#pragma once

#include <optional>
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

    void setSellPanelOpenedByOtherModule(const std::string& resumePanel);  // where leaving the bag leads
    void onUIClickSellHero();                                              // asks how to sell
    void showSellHeroPanel();

    // All heroes of the player as every list orders them: the lineup, then the others from the best one down.
    std::vector<HeroUiData> getHeroUiDataList() const;

  private:
    enum class SellType { all, picked };

    void onUIClickMaterial();
    void onUIClickEquipScroll();
    void onUIClickSmallCard(const CardSmallClickEvent& event);
    void onUIClickItemSmallCard(const CardSmallClickEvent& event);
    void onUIClickItemUse(const ItemCardItemClickEvent& event);
    void onUIClickCardInfo(const ItemCardItemClickEvent& event);

    void onUIClickAllSellHero();
    void onUIConfirmSellHeroCard(const HeroSellEvent& event);
    void askToSell(const std::vector<std::string>& heroIds, SellType type);
    void onSellClick(const std::vector<std::string>& heroIds, SellType type);
    void onSellHeroCardResponse(const SHeroSellCardResponse& answer);
    void onSaleGivenUp();

    void returnHome();
    void onUIClickSellListBack();
    void showBackPanel();

    std::vector<std::string> curSellHeroList_;  // of the sale that waits for its answer
    SellType sellType_ = SellType::all;
    std::optional<std::string> sellBackPanel_;  // the screen whose dialog began the sale
};

}  // namespace talvek

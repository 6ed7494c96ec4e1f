#pragma once

#include "talvek/core/system/module.h"

namespace talvek {

struct ExchangeShopBottomEvent;
struct ExchangeShopEvent;
struct ItemCardItemClickEvent;
struct SExchangeResp;

// The shop in which things are traded for others. It shows how often the player's holdings allow each offer;
// the server decides how often "all" is, and which cards it takes.
class ExchangeModule : public Module {
  public:
    static ExchangeModule& instance();
    ExchangeModule();

    void showExchangeShopPanel(int tab = 0);
    int exchangeAmount() const;  // the offers that the player can pay for

  private:
    void refresh();
    void onUIExchangeShopClickBack();
    void onUIBottomChangeClick(const ExchangeShopBottomEvent& event);
    void onUIExchangeShopConfirmSelect(const ExchangeShopEvent& event);
    void onUIExchangeShopDetailClickBack();
    void onUIExchangeShopConfirmClick(const ExchangeShopEvent& event);
    void onUIExchangeShopAllConfirmClick(const ExchangeShopEvent& event);
    void onUIExchangeShopMaterialSmallClick(const ItemCardItemClickEvent& event);
    void onExchangeResp(const SExchangeResp& answer);
};

}  // namespace talvek

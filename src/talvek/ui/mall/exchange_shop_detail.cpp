/*
 * Fills the page of a single offer and turns taps on it into events. The constructor sets what is
 * the same for every offer; initData then lays in one offer, and may be called again for another
 * or a changed one. It splits the price into currencies, which have fixed rows, and materials,
 * which take slots from the left, and arranges the slots once their number is known. The buttons
 * read exchangeId_ when tapped, so they follow the latest offer.
 */
#include "talvek/ui/mall/exchange_shop_detail.h"

#include <algorithm>
#include <ranges>

#include "stage/button.h"
#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/game/constant.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/share_card_large.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/item/item_card_item_click_event.h"
#include "talvek/ui/mall/panel_exchange_shop.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/share/share_btn_number.h"
#include "talvek/ui/share/share_text.h"
#include "talvek/ui/share/share_yellow_grid9.h"

namespace talvek {
namespace {

constexpr std::size_t materialSlots = 6;

std::string materialSlot(std::size_t slot) {
    return "sheet.material.m_material" + std::to_string(slot);
}

}  // namespace

ExchangeShopDetail::ExchangeShopDetail() : DisplayBase("ExchangeShopDetail") {
    child<SelectListTitle>("title").txt01().setText(
        StringTable::inst().getStr(StringTable::UI_EXCHANGE_SHOP_INTRO_TXT));
    raiseOnTap("title.btn_back", PanelExchangeShop::EVENT_PANEL_EXCHANGE_SHOP_DETAIL_BACK_CLICK);
    for (std::size_t slot = 0; slot < materialSlots; ++slot)
        child<ShareYellowGrid9>(materialSlot(slot)).setType(ShareYellowGrid9::PROPS_SLOT);

    // One listener for each button serves all offers, because the id is looked up at the tap. It
    // is empty until the first initData.
    const auto exchangeOnTap = [this](std::string_view button, const char* event) {
        child(button).listen(stage::on::tap, {this, "exchange", [this, event](stage::Event&) {
                                                  invokeCallback(ExchangeShopEvent(event, exchangeId_));
                                              }});
    };
    exchangeOnTap("sheet.btn_exchange", PanelExchangeShop::EVENT_PANEL_EXCHANGE_SHOP_CONFIRM_EXCHANGE);
    exchangeOnTap("sheet.btn_exchange_all",
                  PanelExchangeShop::EVENT_PANEL_EXCHANGE_SHOP_CONFIRM_EXCHANGE_ALL);
}

void ExchangeShopDetail::initData(const ExchangeShopData& offer) {
    exchangeId_ = offer.id;
    auto& reward = child<ShareCardLarge>("sheet.card");
    reward.setVisible(offer.exchangeTargetCard.has_value());
    if (offer.exchangeTargetCard) reward.initByUiData(*offer.exchangeTargetCard);
    child<stage::TextField>("sheet.name").setText(offer.exchangeTitle);

    auto &money = child("sheet.currencies.money"), &cash = child("sheet.currencies.cash");
    money.setVisible(false);
    cash.setVisible(false);
    std::size_t slot = 0;
    // Currencies count towards the six that are taken but use up no slot, so slot stays below six
    // inside the loop. Money, a material, cash and another material fill both currency rows and
    // slots 0 and 1, without a gap.
    for (const auto& material : offer.exchangeMaterial | std::views::take(materialSlots)) {
        if (material.type == Constant::CURRENCY_TYPE_MONEY) {
            showCurrency("money", material);
        } else if (material.type == Constant::CURRENCY_TYPE_CASH) {
            showCurrency("cash", material);
        } else {
            showMaterial(slot++, material);
        }
    }
    arrangeMaterials(slot);
    // Side by side, or alone in the middle.
    const double aside = money.visible() && cash.visible() ? 142 : 0;
    // With both currencies the rows stand at -142 and 142, with one of them at 0.
    money.setX(-aside);
    cash.setX(aside);

    child<stage::Button>("sheet.btn_exchange").setEnabled(offer.exchangeTimes > 0);
    // A single exchange has the other button, so this one needs two: 0 disables both, 1 leaves
    // only the other, 2 enables both.
    child<stage::Button>("sheet.btn_exchange_all").setEnabled(offer.exchangeTimes > 1);
    child<ShareBtnNumber>("sheet.exchange_times").setNumber(std::to_string(offer.exchangeTimes));
}

// Only what is asked for has a place, in the middle; a few things are larger.
void ExchangeShopDetail::arrangeMaterials(std::size_t count) {
    constexpr double room = 560, side = 104;
    const bool areFew = count <= 4;
    const double scale = areFew ? 1 : 0.865, step = areFew ? 124 : 94;
    // Half of the free room goes to the left. One thing starts at (560 - 104) / 2 = 228, four at
    // (560 - 476) / 2 = 42, and six, 94 apart and 89.96 wide, at 0.02, which is all the room there
    // is. A count of 0 is taken as 1, or the unsigned subtraction would wrap.
    double x = (room - (step * double(std::max<std::size_t>(count, 1) - 1) + side * scale)) / 2;
    for (std::size_t slot = 0; slot < materialSlots; ++slot, x += step) {
        auto& place = child<ShareYellowGrid9>(materialSlot(slot));
        place.setVisible(slot < count);
        // Takes out the card that an offer with more materials may have left here.
        if (slot >= count) place.setCard(nullptr);
        place.setScale(scale);
        place.setX(x);
    }
}

void ExchangeShopDetail::showMaterial(std::size_t slot, const ShareCardData& material) {
    const auto card = stage::make<SharePropsCard>();
    card->initByUiData(material, SharePropsCard::Amount::material);
    if (!material.isExist) {
        const auto mask = stage::World::current().get<stage::Symbols>().createPicture("ReadMask");
        mask->setName("ReadMask");
        mask->setPosition(5, 5);
        card->setAutoMcPic(mask);
    }
    // The tap reports what the player has, not the price: of 3 needed and 8 to spare, the event
    // carries 8. The listener holds its own copy, as it can outlive the offer passed in.
    ShareCardData held = material;
    held.amount = held.amountMin;
    card->listen(stage::on::tap,
                 {this, "material", [this, held](stage::Event&) {
                      invokeCallback(ItemCardItemClickEvent(
                          PanelExchangeShop::EVENT_PANEL_EXCHANGE_SHOP_MATERIAL_SMALL_CARD_CLICK, held));
                  }});
    child<ShareYellowGrid9>(materialSlot(slot)).setCard(card);
}

void ExchangeShopDetail::showCurrency(std::string_view row, const ShareCardData& price) {
    constexpr stage::Colour moneyColour{0xDDC943}, goldColour{0xBB73FF}, shortColour{0xFF0000};
    auto& amounts = child("sheet.currencies").child(row);
    amounts.setVisible(true);
    const auto colour = price.type == Constant::CURRENCY_TYPE_MONEY ? moneyColour : goldColour;
    auto &need = amounts.child<stage::TextField>("plate.need"),
         &have = amounts.child<stage::TextField>("plate.have");
    need.setText(std::to_string(price.amount));
    // isExist decides, the two amounts aren't compared here. Only the needed amount turns red.
    need.setColour(price.isExist ? colour : shortColour);
    have.setText(std::to_string(price.amountMin));
    have.setColour(colour);
}

}  // namespace talvek

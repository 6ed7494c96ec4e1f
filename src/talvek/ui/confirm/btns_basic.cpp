/*
 * Builds the blocks of buttons or cards that go with a PanelConfirm. BtnsBasic fills itself from a
 * symbol and hands taps to the panel that setPanel gave it; the two blocks for full bags add their
 * buttons and events to that. SmallCardsConfirm needs initCardsList and setBonusNumber before
 * resetCoordX, which centres by the widths that they leave.
 */
#include "talvek/ui/confirm/btns_basic.h"

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/util/share_number.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/card/share_props_card.h"
#include "talvek/ui/confirm/panel_confirm.h"

namespace talvek {

BtnsBasic::BtnsBasic(std::string_view symbol) : Node(std::string(symbol)) {
    stage::World::current().get<stage::Symbols>().fill(*this, symbol);
}

void BtnsBasic::closeOnTap(std::string_view button, const char* event) {
    child(button).listen(stage::on::tap, {this, event, [this, event](stage::Event&) {
                                              // The panel is looked up at the tap and not when the
                                              // listener is made, so the constructors can set up
                                              // buttons before setPanel, and a detached block
                                              // stays silent.
                                              if (panel_) panel_->onButtonClicked(event);
                                          }});
}

BtnsHeroBagFull::BtnsHeroBagFull() : BtnsBasic("BtnsHeroBagFull") {
    closeOnTap("btnAddHeroBag", PanelConfirm::CLICK_ADD_HERO_BAG_BTN);
    closeOnTap("btnHeroLevelup", PanelConfirm::CLICK_HERO_LEVEL_UP_BTN);
    closeOnTap("btnHeroSell", PanelConfirm::CLICK_HERO_SELL_BTN);
}

BtnsEquipBagFull::BtnsEquipBagFull() : BtnsBasic("BtnsEquipBagFull") {
    closeOnTap("btnAddEquipBag", PanelConfirm::CLICK_ADD_EQUIP_BAG_BTN);
    closeOnTap("btnEquipSell", PanelConfirm::CLICK_EQUIP_SELL_BTN);
}

void SmallCardsConfirm::setBonusNumber(int cash, int money, int energy) {
    auto& rows = child("bonusNumber");
    int shown = 0;
    for (const auto& [name, gain] : {std::pair("cash", cash), {"money", money}, {"energy", energy}}) {
        auto& row = rows.child(name);
        row.setVisible(gain > 0);
        if (gain <= 0) continue;
        // Hidden rows leave no hole, as shown counts visible ones: with cash 0, money 50 and
        // energy 5, money stands at 0 and energy at 45.
        row.setY(BONUS_NUMBER_HEIGHT * shown++);
        auto& number = row.child<ShareNumber>("num");
        number.setStyle(ShareNumberConst::NUMBER_PIXELS_24);
        number.setAlign(ShareNumberConst::ALIGN_RIGHT);
        number.setColor(0xFFCC00);
        number.setNumber("+" + std::to_string(gain));
    }
    rows.setVisible(shown > 0);
}

void SmallCardsConfirm::initCardsList(const std::vector<ShareCardData>& cardsList) {
    auto& cards = child("smallCards");
    cards.removeChildren();
    for (int i = 0; i < int(cardsList.size()); ++i) {
        const auto card = stage::make<SharePropsCard>();
        card->initByUiData(cardsList[i]);
        // The card at index 7 goes to row 1, column 2, which is x 220, y 105.
        const int row = i / 5, column = i % 5;
        card->setPosition(column * CARD_WIDTH, row * CARD_HEIGHT);
        cards.addChild(card);
    }
    child("bonusNumber").setY(cardsList.empty() ? 0 : cards.height() + 25);
}

void SmallCardsConfirm::resetCoordX(double width) {
    for (const char* part : {"smallCards", "bonusNumber"})
        child(part).setX(int((width - child(part).width()) / 2));
}

}  // namespace talvek

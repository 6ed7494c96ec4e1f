/*
 * Turns the design data's offers into what the exchange panel shows, sends the player's choice to
 * the server and books its answer. The helpers at the top work out each view afresh from the
 * user's present holdings, so no count is kept between calls. A click on the panel leads at most
 * to a request; materials and rewards change hands in `onExchangeResp`, once the server has
 * reported success. The same helpers then redraw the open page from the new holdings.
 */
#include "talvek/exchange/exchange_module.h"

#include "talvek/confirm/status_table.h"
#include "talvek/core/util/look_up.h"
#include "talvek/exchange/exchange_data.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_util.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/game/reward_grant.h"
#include "talvek/item/item_module.h"
#include "talvek/mall/mall_entrance_module.h"
#include "talvek/msg/exchange.h"
#include "talvek/ui/item/item_card_item_click_event.h"
#include "talvek/ui/mall/panel_exchange_shop.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"

namespace talvek {

TALVEK_MODULE(ExchangeModule)

namespace {

constexpr Screen<PanelExchangeShop> exchangeScreen(UiConstant::PANEL_EXCHANGE_SHOP);

const StatusTable exchangeRefusals(
    StringTable::CONFIRM_TITLE_ERROR,
    {{SExchangeResp::FAIL_NOT_ENOUGH_MATERIALS, StringTable::EXCHANGE_SHOP_ERROR_NOT_ENOUGH_MATERIAL},
     {SExchangeResp::FAIL_INTERNAL_SERVER_ERROR, StringTable::EXCHANGE_SHOP_ERROR_SERVER_INTERNAL_ERROR}});

std::int32_t usableAmount(const RewardData& material) {
    return User::instance().readUsableAmount(material.type, material.rewardID);
}

// Empty for an offer without materials, which has no bound.
std::optional<std::int32_t> possibleCount(const ExchangeData& offer) {
    std::optional<std::int32_t> least;
    for (const auto& material : offer.materials) {
        if (!material) continue;
        // Whole exchanges that this material pays for, rounded down: 17 held at 5 each give 3. An
        // `amountMax` of 0 or less gives 0, which also keeps the division from meeting a zero.
        const std::int32_t count =
            material->amountMax > 0 ? usableAmount(*material) / material->amountMax : 0;
        // The scarcest material decides: counts of 3 and 7 give 3. For the first material
        // `value_or(count)` compares the count with itself, so that the empty start doesn't act as
        // 0.
        least = std::min(count, least.value_or(count));
    }
    return least;
}

ExchangeShopData viewOf(const ExchangeData& offer) {
    ExchangeShopData view;
    view.id = offer.id;
    view.exchangeTitle = offer.name;
    view.exchangeTimes = possibleCount(offer).value_or(0);
    if (offer.reward) view.exchangeTargetCard = offer.reward->readShareCardData();
    for (const auto& material : offer.materials) {
        if (!material) continue;
        auto& card = view.exchangeMaterial.emplace_back(material->readShareCardData());
        // `amountMin` is overwritten with what the player holds, and `isExist` then tells whether
        // that covers one exchange: 4 held of 5 needed gives false.
        card.amountMin = usableAmount(*material);
        card.isExist = card.amountMin >= material->amountMax;
    }
    return view;
}

std::vector<ExchangeShopData> offersOf(int tab) {
    std::vector<ExchangeShopData> offers;
    for (const auto& [id, offer] : ExchangeManager::instance().mapDesignData) {
        // The map holds the offers of all tabs together, so each call goes through the whole of it
        // and keeps those of the wanted tab.
        if (offer && offer->type == tab) offers.push_back(viewOf(*offer));
    }
    return offers;
}

}  // namespace

ExchangeModule::ExchangeModule() {
    using Panel = PanelExchangeShop;
    using Self = ExchangeModule;
    addCallback(Panel::EVENT_PANEL_EXCHANGE_SHOP_BACK, &Self::onUIExchangeShopClickBack);
    addCallback(Panel::EVENT_PANEL_EXCHANGE_SHOP_BOTTOM_CHANGE_CLICK, &Self::onUIBottomChangeClick);
    addCallback(Panel::EVENT_PANEL_EXCHANGE_SHOP_CONFIRM_SELECT_CLICK, &Self::onUIExchangeShopConfirmSelect);
    addCallback(Panel::EVENT_PANEL_EXCHANGE_SHOP_DETAIL_BACK_CLICK, &Self::onUIExchangeShopDetailClickBack);
    addCallback(Panel::EVENT_PANEL_EXCHANGE_SHOP_CONFIRM_EXCHANGE, &Self::onUIExchangeShopConfirmClick);
    addCallback(Panel::EVENT_PANEL_EXCHANGE_SHOP_CONFIRM_EXCHANGE_ALL,
                &Self::onUIExchangeShopAllConfirmClick);
    addCallback(Panel::EVENT_PANEL_EXCHANGE_SHOP_MATERIAL_SMALL_CARD_CLICK,
                &Self::onUIExchangeShopMaterialSmallClick);
    addCallback(MessageType::S_EXCHANGE_RESPONSE, &Self::onExchangeResp);
    // The only callback here that comes neither from the panel nor from a message; `refresh` does
    // nothing when no panel is kept.
    GameDay::instance().renewed.add({this, &Self::refresh});
}

// Serves both for entering the shop and for a change of tab. The list is built anew each time, so
// its counts fit the present holdings.
void ExchangeModule::showExchangeShopPanel(int tab) {
    exchangeScreen.open().showExchangeShop(offersOf(tab), tab);
}

// Also while a material's page covers the screen: it is left for the offer as it is.
void ExchangeModule::refresh() {
    const auto panel = exchangeScreen.ifKept();
    if (!panel) return;
    // An id that belongs to an offer means that its detail page has to be redrawn; otherwise the
    // list of the current tab is.
    if (const auto offer = ExchangeManager::instance().readExchangeData(panel->shownExchange())) {
        panel->refreshDetail(viewOf(*offer));
    } else {
        panel->refreshExchangeShop(offersOf(panel->tab()));
    }
}

int ExchangeModule::exchangeAmount() const {
    return int(std::ranges::count_if(ExchangeManager::instance().mapDesignData, [](const auto& entry) {
        // Counts offers, not exchanges: one that can be made 3 times adds 1. An offer without
        // materials has no bound, and `value_or(1)` lets it count as payable.
        return entry.second && possibleCount(*entry.second).value_or(1) > 0;
    }));
}

void ExchangeModule::onUIExchangeShopClickBack() {
    MallEntranceModule::instance().showMallEntrance();
    exchangeScreen.drop();
}

void ExchangeModule::onUIBottomChangeClick(const ExchangeShopBottomEvent& event) {
    showExchangeShopPanel(event.type);
}

// The holdings may have changed since the list was made.
void ExchangeModule::onUIExchangeShopConfirmSelect(const ExchangeShopEvent& event) {
    const auto offer = ExchangeManager::instance().readExchangeData(event.exchangeId);
    if (!offer) return;
    exchangeScreen.open(UIMain::Bars::none).showExchangeDetail(viewOf(*offer));
}

void ExchangeModule::onUIExchangeShopDetailClickBack() {
    // Without an argument this leads to tab 0, with the counts taken afresh.
    showExchangeShopPanel();
}

// Only asks. Nothing is consumed or granted before `onExchangeResp`, and the server can still
// refuse, so the holdings must not be changed here.
void ExchangeModule::onUIExchangeShopConfirmClick(const ExchangeShopEvent& event) {
    CExchangeRequest request;
    request.exDataId = event.exchangeId;
    NetMessageHelper::sendMsg(request);
}

void ExchangeModule::onUIExchangeShopAllConfirmClick(const ExchangeShopEvent& event) {
    CExchangeRequest request;
    request.exDataId = event.exchangeId;
    // No count goes with the request: `exTimes` in the answer tells how many exchanges were made.
    request.exchangeAll = true;
    NetMessageHelper::sendMsg(request);
}

void ExchangeModule::onUIExchangeShopMaterialSmallClick(const ItemCardItemClickEvent& event) {
    ItemModule::instance().showItemInfo(event.data);
}

void ExchangeModule::onExchangeResp(const SExchangeResp& answer) {
    if (answer.code != SExchangeResp::SUCCESS) return exchangeRefusals.tell(answer.code);
    const auto offer = ExchangeManager::instance().readExchangeData(answer.exDataId);
    // Checked before anything is consumed, so that an answer which can't be booked leaves the
    // holdings untouched. The code below also relies on `exTimes` being at least 1.
    if (!offer || !offer->reward || answer.exTimes < 1)
        return Utility::warn(*this, "No exchange " + answer.exDataId + " x" + std::to_string(answer.exTimes));

    for (const auto& material : offer->materials) {
        if (!material) continue;
        // `removeUuids` is searched by the material's `rewardID`, for the cards that the server
        // took; `exTimes` says how many exchanges are to be paid for.
        User::instance().consume(lookUp(answer.removeUuids, material->rewardID), *material, answer.exTimes,
                                 Constant::CHANGE_CASH_TYPE_EXCHANGE_SHOP);
    }
    // A copy, because the offer's reward is shared design data: raising its `amountMax` in place
    // would change the offer itself. A reward of 2 exchanged 3 times becomes one grant of 6.
    const auto total = std::make_shared<RewardData>(*offer->reward);
    // Multiplied as `double`, so that a large product can't overflow integer arithmetic before
    // `toInteger` converts it.
    total->amountMax = toInteger(double(total->amountMax) * answer.exTimes);
    RewardGrant().add(total, answer.uuids);

    // Has to follow the booking, or the page would show the holdings from before the exchange.
    if (const auto panel = exchangeScreen.ifShown()) panel->refreshDetail(viewOf(*offer));
    // One card for each exchange, as far as a dialog can hold them.
    constexpr std::int32_t mostCards = 100;
    // Three exchanges give three cards with the single reward, while 101 give one card with the
    // total. Since `exTimes` is positive here, the cast can't turn it into a huge size.
    GameUtil::showRewardResult(answer.exTimes <= mostCards
                                   ? RewardGrant::Lines(std::size_t(answer.exTimes), offer->reward)
                                   : RewardGrant::Lines{total},
                               StringTable::inst().getStr(StringTable::EXCHANGE_SHOP_MSG_TITLE_SUCCESS));
}

}  // namespace talvek

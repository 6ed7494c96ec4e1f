/*
 * Lists the top-up tiers that still hold something to receive and claims what the player has
 * reached in one request. The list and the claim both read BonusManager's tiers through the same
 * filter for unreceived lines. An answer first marks those lines as received in the User, then
 * credits them and redraws, so the redrawn list already leaves them out.
 */
#include "talvek/bonus/inpour_bonus_module.h"

#include "talvek/activity/celebration_entrance_module.h"
#include "talvek/bonus/bonus_claim.h"
#include "talvek/bonus/bonus_data.h"
#include "talvek/game/constant.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/item/item_module.h"
#include "talvek/msg/bonus.h"
#include "talvek/ui/activity/activity_list_panels.h"
#include "talvek/ui/item/item_card_item_click_event.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/share/redraw_in_place.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"

namespace talvek {
namespace {

constexpr Screen<PanelInpourBonus> inpourBonus(UiConstant::PANEL_INPOUR_BONUS);
constexpr std::int32_t topUpType = BonusManager::BONUS_TYPE_INPOUR;

std::vector<BonusIntegrateData> unreceivedTopUpLines(const std::shared_ptr<const BonusBasicData>& tier) {
    std::vector<BonusIntegrateData> lines;
    integrateUnReceived(topUpType, tier, lines);
    return lines;
}

void showTiers(PanelInpourBonus& panel) {
    std::vector<InpourBonusUiData> rows;
    for (const auto& tier : BonusManager::instance().readSorted(topUpType)) {
        // A tier stays until its last line is received, whether or not its goal is met. The cast
        // to a reference throws if a bonus of this type is not a BonusInpourData.
        if (!unreceivedTopUpLines(tier).empty())
            rows.push_back(dynamic_cast<const BonusInpourData&>(*tier).readInpourBonusUiData());
    }
    panel.showInpourBonusList(std::move(rows), User::instance().inpourData.addTotalInpourCash());
}

}  // namespace

TALVEK_MODULE(InpourBonusModule)

InpourBonusModule::InpourBonusModule() {
    using Self = InpourBonusModule;
    addCallback(PanelInpourBonus::EVENT_PANEL_INPOUR_BONUS_BACK_CLICK,
                [] { CelebrationEntranceModule::instance().showCelebrationEntrancePanel(); });
    addCallback(PanelInpourBonus::EVENT_PANEL_INPOUR_BONUS_RECEIVE_ALL_CLICK, &Self::onReceiveAll);
    addCallback(PanelInpourBonus::EVENT_PANEL_INPOUR_BONUS_SMALL_CARD_CLICK, &Self::onCard);
    addCallback(MessageType::S_INPOUR_BONUS_RESPONSE, &Self::onResponse);
    addCallback(MessageType::S_INPOUR_BONUS_ERROR, &Self::onError);
    GameDay::instance().renewed.add({this, &Self::refreshPanel});
}

void InpourBonusModule::showPanel() {
    showTiers(inpourBonus.open());
}

// Also while a reward's page covers the screen: it is left for the list as it is.
void InpourBonusModule::refreshPanel() {
    if (const auto panel = inpourBonus.ifKept()) redrawInPlace(*panel, [&] { showTiers(*panel); });
}

void InpourBonusModule::onReceiveAll() {
    CInpourBonusRequest request;
    for (const auto& tier : BonusManager::instance().readSorted(topUpType)) {
        // Tiers that aren't reached are listed on the panel but not claimed.
        if (!tier->conditionCheck()) continue;
        for (const auto& line : unreceivedTopUpLines(tier)) {
            // Energy is left out of this claim, so such a line stays unreceived and keeps its tier
            // on the list.
            if (line.bonusContentData->readRewardType() == Constant::CURRENCY_TYPE_ENERGY) continue;
            // Each line is claimed by itself: a tier with three open lines, one of them energy,
            // gives two entries with the same bonusId and different subIds.
            auto& claim = *request.requestInfoList.emplace_back(std::make_shared<CInpourBonusRequestInfo>());
            claim.bonusId = tier->id;
            claim.subId = line.bonusContentData->id;
            claim.type = topUpType;
        }
    }
    // When nothing can be claimed, no empty request goes out.
    if (!request.requestInfoList.empty()) NetMessageHelper::sendMsg(request);
}

void InpourBonusModule::onCard(const ItemCardItemClickEvent& event) {
    ItemModule::instance().showItemInfo(event.data);
}

void InpourBonusModule::onResponse(const SInpourBonusResponse& answer) {
    // Marked before the credit and the redraw, for both the callback and the call below rebuild
    // the list from these marks.
    markReceived(User::instance().bonusData.receiveBonusIdList, answer.bonusIdToSubId);
    BonusClaim(answer).credit(Constant::CHANGE_CASH_TYPE_INPOURBONUS,
                              {this, &InpourBonusModule::refreshPanel});
    refreshPanel();  // a notice may take the dialog's place
}

void InpourBonusModule::onError(const SInpourBonusError& error) {
    // The list is rebuilt when tellBonusRefusal returns true; otherwise it stays as it is.
    if (tellBonusRefusal(error.code)) refreshPanel();
}

}  // namespace talvek

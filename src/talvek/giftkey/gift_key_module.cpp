/*
 * Redeems gift keys: it opens the entry field on the system panel, sends the typed code and books
 * what the server grants. The constructor ties each stage to an event, so control runs from the
 * panel to a request, and from there to one of two messages, a grant or a refusal. Nothing is
 * remembered between request and answer, because the answer carries the id of the key's design
 * data.
 */
#include "talvek/giftkey/gift_key_module.h"

#include "talvek/confirm/confirm_module.h"
#include "talvek/confirm/status_table.h"
#include "talvek/core/util/look_up.h"
#include "talvek/game/constant.h"
#include "talvek/game/game_util.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/giftkey/gift_key_data.h"
#include "talvek/msg/gift_key.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/system/panel_system.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/user.h"

namespace talvek {

namespace {

const StatusTable keyRefusals(
    StringTable::GIFTKEY_MSG_TITLE,
    {
        {SGiftKeyUseCode::ERROR_DATA_NOT_EXIST, StringTable::GIFTKEY_ERROR_DATA_NOT_EXIST},
        {SGiftKeyUseCode::ERROR_KEY_USED, StringTable::GIFTKEY_ERROR_KEY_USED},
        {SGiftKeyUseCode::ERROR_LIMIT_AMOUNT_USED, StringTable::GIFTKEY_ERROR_LIMIT_AMOUNT_USED},
    },
    StringTable::GIFTKEY_ERROR);

void grantKeyRewards(const GiftKeyData& key, const std::vector<std::shared_ptr<SUserRewardInfo>>& lines) {
    for (std::int32_t index = 0; index < std::ssize(lines); ++index) {
        const auto& line = lookUp(lines, index);
        const auto& reward = lookUp(key.rewards, index);
        // A line without a partner costs only itself. The warning names it, and the lines after it
        // are still granted.
        if (!line || !reward) {
            Utility::warn(key, "No reward stands for line " + std::to_string(index) + " of " + key.id);
            continue;
        }
        for (const auto& uuid : line->uuidlist)
            User::instance().addRewardData(*reward, line->amount, uuid, line.get());
    }
}

}  // namespace

TALVEK_MODULE(GiftKeyModule)

GiftKeyModule::GiftKeyModule() {
    addCallback(PanelSystem::EVENT_PANEL_SYSTEM_CLICK_SYSTEM_EXCHANGECODE, &GiftKeyModule::onUIShowGiftKey);
    addCallback(PanelSystem::EVENT_PANEL_SYSTEM_CLICK_SYSTEM_CONFIRM_EXCHANGECODE,
                &GiftKeyModule::onUIConfirmGiftKey);
    addCallback(MessageType::S_GIFTKEY_USE_REPONSE, &GiftKeyModule::onGiftKeyUseReponse);
    addCallback(MessageType::S_GIFTKEY_USE_CODE, &GiftKeyModule::onGiftKeyCode);
}

void GiftKeyModule::onUIShowGiftKey() {
    // Does nothing if the panel has been closed in the meantime.
    if (const auto panel = Screen<PanelSystem>(UiConstant::PANEL_SYSTEM).ifShown())
        panel->showSystemExchangeCode();
}

void GiftKeyModule::onUIConfirmGiftKey(const SystemExchangeCodeEvent& event) {
    // An empty entry gets the same notice as the server's refusal with this code, but without a
    // request.
    if (event.exchangeCode.empty()) return keyRefusals.tell(SGiftKeyUseCode::ERROR_DATA_NOT_EXIST);
    CGiftKeyUseRequest request;
    request.giftkey = event.exchangeCode;
    NetMessageHelper::sendMsg(request);
}

void GiftKeyModule::onGiftKeyUseReponse(const SGiftKeyUseReponse& answer) {
    auto& user = User::instance();
    const auto key = GiftKeyManager::instance().readGiftKeyData(answer.dataId);
    ConfirmUiData result;
    result.titleStr = StringTable::inst().getStr(StringTable::GIFTKEY_MSG_TITLE);
    // An answer without reward lines is about cash. userCash replaces the balance, while
    // addRechargeCash is only the gain that the panel shows.
    if (answer.rewardInfoList.empty()) {
        user.setCash(answer.userCash, Constant::CHANGE_CASH_TYPE_GIFTKEY);
        result.cash = answer.addRechargeCash;
        ConfirmModule::instance().showConfirmPanel(result);
    } else if (key) {
        grantKeyRewards(*key, answer.rewardInfoList);
        GameUtil::showRewardInfoResult(key->rewards, answer.rewardInfoList, result.titleStr);
    } else {
        // The key is newer than the design data. The server has granted it all the same.
        ConfirmModule::instance().tell(StringTable::GIFTKEY_MSG_TITLE,
                                       StringTable::GIFTKEY_MSG_AT_NEXT_LOGIN);
    }
    // Reached after each of the three branches, so cash keys and reward keys both count here. The
    // amount comes from the design data, so an unknown key adds none.
    if (key) user.inpourData.addCash(key->rechargeAmount);
}

void GiftKeyModule::onGiftKeyCode(const SGiftKeyUseCode& refusal) {
    keyRefusals.tell(refusal.code);
}

}  // namespace talvek

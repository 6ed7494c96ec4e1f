/*
 * Shows the rewards for login days and holidays, claims them and credits what the server grants. A
 * tap on a row becomes a request or a preview; nothing is credited before the answer, whose ids
 * are looked up in the design data. The User then takes the new state and the list is built again.
 * Two of its counters, days of login and days already claimed, tell whether a day is due. The way
 * out is chosen when the screen opens and followed when it closes, so callers enter through
 * showRewardPanel.
 */
#include "talvek/bonus/cumulative_login_reward_module.h"

#include "talvek/activity/celebration_entrance_module.h"
#include "talvek/battle/battle_list_module.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/look_up.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/home/home_module.h"
#include "talvek/login/reward/login_reward_data.h"
#include "talvek/msg/login.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/activity/panel_login_bonus.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/user/game_day.h"
#include "talvek/user/user.h"
#include "talvek/user/user_notices.h"

namespace talvek {
namespace {

constexpr Screen<PanelLoginBonus> loginRewards(UiConstant::PANEL_LOGIN_BONUS);

// Empty when the answer names a record that the design data doesn't have there.
std::vector<std::shared_ptr<RewardData>> readClaimedLines(const SGetLoginRewardResponse& answer) {
    // The kind of answer decides which table holds the record. In the two login cases the record's
    // id must also equal the answer's rewardID, so that differing design data leads to no lines
    // instead of the wrong ones.
    const auto& manager = CumulativeLoginRewardManager::instance();
    if (answer.type == SGetLoginRewardResponse::uGetNewPlayerReward) {
        const auto day = manager.readNewPlayerRewardInfo(answer.achieveLoginRewardDays);
        if (day && day->id == answer.rewardID) return day->newReward;
    } else if (answer.type == SGetLoginRewardResponse::uGetOldPlayerReward) {
        // One record serves all days after the new player's, so the answer's day number plays no
        // part here.
        const auto& day = manager.oldPlayerReward;
        if (day && day->id == answer.rewardID) return day->oldRewards;
    } else if (answer.type == SGetLoginRewardResponse::uGetHolidayReward) {
        if (const auto& holiday = lookUp(manager.mapDesignData, answer.rewardID)) return holiday->rewardDatas;
    }
    return {};
}

void creditLoginRewards(const SGetLoginRewardResponse& answer) {
    const auto lines = readClaimedLines(answer);
    for (const auto& info : answer.allRewards) {
        if (!info) continue;
        // The answer brings ids, amounts and uuids; what the reward is comes from the matching
        // line. An entry without such a line is skipped, and the others are still credited.
        const auto line =
            std::ranges::find_if(lines, [&](const auto& one) { return one && one->id == info->rewardId; });
        if (line == lines.end()) continue;
        // Each uuid is credited with the full amount: two uuids with amount 1 add the line twice.
        // An entry without uuids adds nothing, and a negative amount counts as 0.
        for (const std::string& uuid : info->uuidlist)
            User::instance().addRewardData(**line, std::max(info->amount, 0), uuid, info.get());
    }
}

// Holidays begin and end; the days of login only grow with a login. A preview of the days to come gives way
// to the day that is due.
void refreshRewards() {
    const auto panel = loginRewards.ifShown();
    if (!panel) return;
    const auto& manager = CumulativeLoginRewardManager::instance();
    panel->refreshLoginBonusList(manager.readLoginRewardList(), manager.readTip());
    const User& user = User::instance();
    // With 4 days claimed and 5 days of login one is due, so the list comes forward. With 5 and 5
    // an open preview stays.
    if (user.achieveLoginRewardDays < user.cumulativeLoginDays) panel->showLoginBonusListPanel();
}

}  // namespace

TALVEK_MODULE(CumulativeLoginRewardModule)

CumulativeLoginRewardModule::CumulativeLoginRewardModule() {
    using Self = CumulativeLoginRewardModule;
    addCallback(PanelLoginBonus::EVENT_PANEL_LOGIN_BONUS_ITEM_CLICK, &Self::onRow);
    addCallback(PanelLoginBonus::EVENT_PANEL_LOGIN_BONUS_VIEW_CLOSE_BTN_CLICK,
                [] { loginRewards.ensureOpen().showLoginBonusListPanel(); });
    addCallback(PanelLoginBonus::EVENT_PANEL_LOGIN_BONUS_CLOSE_BTN_CLICK, &Self::onClose);
    addCallback(MessageType::S_CUMULATIVE_GET_LOGIN_REWARD_RESPONSE, &Self::onRewardResponse);
    GameDay::instance().renewed.add({this, "new day", &refreshRewards});

    stage::World::current().get<UserNotices>().levelReached.add(
        {this, "level", [this](std::int32_t level) {
             // Equality ties the flag to a single level: if openLevel were 5, reaching 5 would set
             // it and reaching 6 would clear it again.
             showPanelStatus = level == CumulativeLoginRewardManager::instance().openLevel;
         }});
}

void CumulativeLoginRewardModule::showRewardPanel(Then then) {
    // Kept until onClose reads it; a second call replaces the way back of the first.
    then_ = then;
    loginRewards.open();
    showLoginRewardList();
}

void CumulativeLoginRewardModule::onClickLoginBonus() {
    if (User::instance().level >= CumulativeLoginRewardManager::instance().openLevel)
        return showRewardPanel(Then::celebrations);
    auto refusal = ConfirmUiData::ofTexts(StringTable::CUMULATIVE_LOGIN_BONUS_TITLE,
                                          StringTable::CUMULATIVE_LOGIN_BONUS_LEVEL_NOT_ENOUGH);
    refusal.btnAry = {{CommonConfirmBtn::BTN_BACK}};
    ConfirmModule::instance().showConfirmPanel(refusal);
}

void CumulativeLoginRewardModule::onUserChangeExp() {
    // Cleared before the screen opens, so that one unlocking doesn't count twice.
    showPanelStatus = false;
    showRewardPanel(Then::campaign);
}

void CumulativeLoginRewardModule::showLoginRewardList() {
    const auto& manager = CumulativeLoginRewardManager::instance();
    loginRewards.ensureOpen().showLoginBonusList(manager.readLoginRewardList(), manager.readTip());
}

void CumulativeLoginRewardModule::onRow(LoginBonusEvent& event) {
    const LoginBonusUiData& row = event.bonusData;
    const auto& manager = CumulativeLoginRewardManager::instance();
    CGetLoginRewardRequest request;
    request.rewardId = row.id;
    request.uGetLoginRewardDays = row.days;
    // The order of the cases matters. Holidays are sorted out first, so their days are not
    // compared. If newPlayerCumulativeDays were 7, a row for day 8 would claim the old player's
    // reward; one for day 7 would claim the new player's, or just open its preview when isReceive
    // is set.
    if (row.param == LoginBonusUiData::HOLIDAY_REWARD) {
        if (std::ranges::count(User::instance().userGetHolidayIds, row.id) > 0) return;
        request.uGetRewardType = CGetLoginRewardRequest::uGetHolidayReward;
    } else if (row.days > manager.newPlayerCumulativeDays) {
        request.uGetRewardType = CGetLoginRewardRequest::uGetOldPlayerReward;
    } else if (row.isReceive) {
        return loginRewards.ensureOpen().showLoginBonusView(manager.showNewPlayerReward(row.days));
    } else {
        request.uGetRewardType = CGetLoginRewardRequest::uGetNewPlayerReward;
    }
    NetMessageHelper::sendMsg(request);
}

void CumulativeLoginRewardModule::onRewardResponse(const SGetLoginRewardResponse& answer) {
    if (answer.status != SGetLoginRewardResponse::SUCCESS_GET_REWARD)
        return Utility::debug(*this, "The login reward is refused with " + std::to_string(answer.status));
    User& user = User::instance();
    if (answer.type == SGetLoginRewardResponse::uGetHolidayReward) {
        // A repeated answer doesn't add the id twice. onRow reads this list to ignore taps on a
        // holiday that was claimed.
        if (std::ranges::count(user.userGetHolidayIds, answer.rewardID) == 0)
            user.userGetHolidayIds.push_back(answer.rewardID);
        user.userGetHolidayTime = answer.uGetHolidayTime;
    }
    // Without a rewardID nothing is credited, but the days are still taken over and success is
    // told. With an id but no rewards the method ends before the days change.
    if (!answer.rewardID.empty()) {
        if (answer.allRewards.empty()) return;
        creditLoginRewards(answer);
    }
    // The server's count replaces the local one instead of adding to it, and does so before the
    // list is built again.
    user.achieveLoginRewardDays = answer.achieveLoginRewardDays;
    showLoginRewardList();
    ConfirmModule::instance().showFastConfirmPanel(
        StringTable::inst().getStr(StringTable::CUMULATIVE_LOGIN_GET_REWARD_SUCCESS));
}

void CumulativeLoginRewardModule::onClose() {
    switch (then_) {
        case Then::homeWithGuide:
            // The guide is checked first; then home opens just as for Then::home.
            HomeModule::instance().checkHomeGuide();
            [[fallthrough]];
        case Then::home:
            HomeModule::instance().showPanelHome(HomeModule::Guide::none);
            break;
        case Then::celebrations:
            CelebrationEntranceModule::instance().showCelebrationEntrancePanel();
            break;
        case Then::campaign:
            BattleListModule::instance().showListAsLeft();
            break;
    }
    // Dropped last, once the next screen has been asked for.
    loginRewards.drop();
}

}  // namespace talvek

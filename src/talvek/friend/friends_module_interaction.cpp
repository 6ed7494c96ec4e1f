/*
 * Turns the server's answers about energy gifts and friend fights into changes of the player's own
 * figures and of the friend list that FriendsManager holds. The handlers change that shared state
 * first and then call refreshFriendInfo, which redraws the friend's page if it still shows that
 * player. Its result tells the gift handlers whether there is still a page to pass the amount to.
 * A fight goes from FightScreen::ask through the server's answer to CommonFightModule, whose
 * callback ends in onUIFightPanelEnds.
 */
#include "talvek/battle/common_fight_module.h"
#include "talvek/battle/fight_screen.h"
#include "talvek/confirm/confirm_module.h"
#include "talvek/confirm/status_table.h"
#include "talvek/core/util/number_text.h"
#include "talvek/core/util/utility.h"
#include "talvek/friend/friends_data.h"
#include "talvek/friend/friends_list.h"
#include "talvek/friend/friends_module.h"
#include "talvek/game/constant.h"
#include "talvek/text/join_words.h"
#include "talvek/ui/friend/friend_events.h"
#include "talvek/ui/friend/panel_friends.h"
#include "talvek/ui/screen.h"
#include "talvek/user/user.h"

// What friends do for and against each other, once a day: gifts of energy, and fights.
namespace talvek {
namespace {

using Sent = SFriendsSendOutEnergyResponse;
using Fought = SFriendsPkResponse;

const StatusTable giftRefusals(StringTable::FRIEND_INTERACT,
                               {
                                   {Sent::TARGET_USER_OFF_LINE, StringTable::FRIEND_ENERGY_OFFLINE},
                                   {Sent::TARGET_IS_NOT_FRIENDS, StringTable::FRIEND_ENERGY_IS_NOT_FRIEND},
                                   {Sent::MAX_TIMES_LIMIT, StringTable::FRIEND_ENERGY_MAX_TIMES_LIMIT},
                               });

// Both level codes lead to the same text, so the dialog doesn't tell whose level stood in the way.
const StatusTable fightRefusals(
    StringTable::FRIEND_INTERACT,
    {
        {Fought::PK_ERROR_USER_LEVEL_LIMIT, StringTable::FRIEND_PK_USER_LEVEL_LIMIT},
        {Fought::PK_ERROR_FRIEND_LEVEL_LIMIT, StringTable::FRIEND_PK_USER_LEVEL_LIMIT},
        {Fought::PK_ERROR_REPET_REQUEST, StringTable::FRIEND_PK_REPET_REQUEST},
        {Fought::PK_ERROR_MAX_TIMES, StringTable::FRIEND_PK_MAX_TIMES},
        {Fought::PK_ERROR_USER_OFFLINE, StringTable::FRIEND_PK_USER_OFFLINE},
    });

void refuseCollection(std::string_view reason) {
    ConfirmModule::instance().showConfirmPanel(ConfirmUiData::ofTexts(StringTable::FRIEND_INTERACT, reason));
}

// Without design data nothing is allowed.
FriendsInteractData interactionRules() {
    if (const auto rules = FriendsManager::instance().readInteractData()) return *rules;
    FriendsInteractData none;
    // With both limits at zero, setInteractiveData shows no gifts and no fights left, whatever the
    // lists hold: 0 - 2 is raised to 0.
    none.maxEnergyTimes = none.pkMaxTimes = 0;
    return none;
}

// Takes the later of two records, the fight that the player began and the one that the friend
// began. On equal times the friend's is taken; with neither, the line is empty.
std::string lastFightLine(const FriendsList& list, const std::string& gamerTag) {
    const auto own = list.getUserVsFriendsInfo(gamerTag), theirs = list.getFriendsVsUserInfo(gamerTag);
    const bool isOwn = own && (!theirs || own->pkTime > theirs->pkTime);
    const auto last = isOwn ? own : theirs;
    return last ? FriendsModule::createPKResultStr(last->pkTime, last->bWin, isOwn) : "";
}

}  // namespace

std::string FriendsModule::createPKResultStr(double pkTime, bool isWin, bool isPkFriends) {
    using Key = StringTable;
    const auto text = [](std::string_view key) { return StringTable::inst().getStr(key); };
    const auto good = [&](std::string_view key) { return "<font color='#00ff00'>" + text(key) + "</font>"; };
    const auto bad = [&](std::string_view key) { return "<font color='#ff0000'>" + text(key) + "</font>"; };

    // Days come from the elapsed hours, not from calendar dates: 49.5 hours are cut to 49, and 49
    // / 24 gives 2 days.
    const auto hours = cutToWhole((Utility::getServerTime() - pkTime) / Constant::MILLISECOND_PER_HOUR),
               days = hours / 24;
    // From 4 full days on, a fixed text replaces the number. Less than an hour, or a fight time
    // ahead of the server's clock, leaves the time out.
    const std::string when = days > 3    ? text(Key::FRIEND_PK_RESULT_TIPS_01)
                             : days > 0  ? std::to_string(days) + text(Key::FRIEND_PK_RESULT_TIPS_02)
                             : hours > 0 ? std::to_string(hours) + text(Key::FRIEND_PK_RESULT_TIPS_03)
                                         : "";
    if (isPkFriends) {
        const std::string begun = joinWords({when, text(Key::FRIEND_PK_RESULT_TIPS_04)});
        return isWin ? joinWords({begun, good(Key::FRIEND_PK_RESULT_TIPS_05)})
                     : joinWords(
                           {begun, text(Key::FRIEND_PK_RESULT_TIPS_06), bad(Key::FRIEND_PK_RESULT_TIPS_07)});
    }
    // Here the friend began the fight, so `isWin` means his victory: it is told in red, and his
    // defeat in green.
    const std::string begun = joinWords({when, text(Key::FRIEND_PK_RESULT_TIPS_08)});
    return isWin ? joinWords({begun, text(Key::FRIEND_PK_RESULT_TIPS_09), bad(Key::FRIEND_PK_RESULT_TIPS_10)})
                 : joinWords({begun, text(Key::FRIEND_PK_RESULT_TIPS_11), good(Key::FRIEND_PK_RESULT_TIPS_12),
                              text(Key::FRIEND_PK_RESULT_TIPS_13)});
}

// Bridges the time from midnight until the server sends the next list.
void FriendsModule::onNewDay() {
    // setInteractiveData counts both lists against the daily limits, so they must be emptied
    // before the view is drawn again.
    FriendsManager::instance().friends().resetEnergySendOut();
    FriendsManager::instance().friends().clearUserVsFriends();
    refreshView();
}

void FriendsModule::setInteractiveData(const std::string& gamerTag) {
    const auto& list = FriendsManager::instance().friends();
    const auto rules = interactionRules();
    auto& view = screen().ensureOpen().friendInfo();
    view.setGetEnergyNum(rules.bonusPoint);
    // With a limit of 5 and 2 friends fought, 3 is shown. The size is cast to int because an
    // unsigned subtraction would wrap instead of going below zero, and the clamp to 0 would never
    // apply.
    view.setSendPKTimes(std::max(0, rules.pkMaxTimes - int(list.userVsFriendsGamertagList.size())));
    view.setSendEnergyTimes(std::max(0, rules.maxEnergyTimes - int(list.energySendOut.size())),
                            list.canSendOutEnergy(gamerTag));
    view.setGetEnergyIsEnabled(list.canGetEnergy(gamerTag));
    view.setPkIsEnabled(list.canPkFriendsCheck(gamerTag));
    // While a gift from this friend can be collected, the line about the last fight stays empty.
    view.setPkResultTxt(list.canGetEnergy(gamerTag) ? "" : lastFightLine(list, gamerTag));
}

bool FriendsModule::refreshFriendInfo(const std::string& gamerTag) {
    if (!isShown(PANEL_FRIEND_INFO) || screen().ensureOpen().friendInfo().gamerTag() != gamerTag)
        return false;
    // He may have come, gone or ended the friendship since.
    if (const auto friend_ = FriendsManager::instance().friends().getFriends(gamerTag)) {
        showFriendInfo(friend_->readUiData(), FRIEND_INFO_STATUS_DELETE);
    } else if (friendInfoStatus_ == FRIEND_INFO_STATUS_DELETE) {
        // The friendship has ended while his page was open, so there is nothing left to show on
        // it.
        showFriendList();
    } else {
        // A player who was looked up but isn't a friend is missing from the list, so his data
        // comes from friendTemp_.
        showFriendInfo(friendTemp_->readUiData(), FRIEND_INFO_STATUS_ADD);
    }
    // Asked again because the branches above may have left the page; after showFriendList the
    // callers must not touch the friend's view.
    return isShown(PANEL_FRIEND_INFO);
}

// ---------------------------------------------------------------- gifts

void FriendsModule::onFriendsSendOutEnergyResponse(const SFriendsSendOutEnergyResponse& answer) {
    if (answer.result != Sent::SUCCESS) return giftRefusals.tell(answer.result);
    // The gift and the money are booked even if the player has left the page; just the display
    // depends on refreshFriendInfo.
    FriendsManager::instance().friends().addSendOut(answer.gamerTag);
    User::instance().changeMoney(answer.money);
    if (refreshFriendInfo(answer.gamerTag))
        screen().ensureOpen().friendInfo().getMoney(interactionRules().money);
}

void FriendsModule::onUIFriendsGetEnergy(const FriendApplyDisplayEvent& event) {
    const auto& user = User::instance();
    // Full energy is refused before anything is sent, so the friend's gift stays in the list for
    // later.
    if (user.energy() >= user.energyMax()) return refuseCollection(StringTable::FRINED_ENERGY_IS_FULL);
    CFriendsGetEnergy request;
    request.gamerTag = event.gamerTag;
    NetMessageHelper::sendMsg(request);
}

void FriendsModule::onFriendsGetEnergyResponse(const SFriendsGetEnergyResponse& answer) {
    if (answer.result == answer.NO_THIS_FRIENDS)
        return refuseCollection(StringTable::FRIEND_ENERGY_NO_THIS_FRIEND);
    // Without energy in the answer the gift isn't taken off the list.
    if (answer.energy <= 0) return;
    // The answer holds the new total, while changeEnergy takes a difference: with 40 now and 45 in
    // the answer, 5 is added.
    User::instance().changeEnergy(answer.energy - User::instance().energy());
    FriendsManager::instance().friends().removeReceive(answer.gamerTag);
    if (refreshFriendInfo(answer.gamerTag))
        screen().ensureOpen().friendInfo().getEnergy(interactionRules().bonusPoint);
}

void FriendsModule::onFriendsReceiveEnergy(const SFriendsReceiveEnergy& gift) {
    FriendsManager::instance().friends().addReceive(gift.gamerTag);
}

// ---------------------------------------------------------------- fights

void FriendsModule::onUIFriendsPK(const FriendApplyDisplayEvent& event) {
    CFriendsPkRequest request;
    request.gamerTag = event.gamerTag;
    // Sent through FightScreen rather than directly, because it also has to hear of a refusal in
    // onFriendsPkResponse.
    FightScreen::instance().ask(request);
}

void FriendsModule::onFriendsPkResponse(const SFriendsPkResponse& answer) {
    const auto& outcome = answer.pkInfo;
    if (!outcome || outcome->pkErrorType < 0) {
        // FightScreen is told of each refusal, even when the answer has no outcome; the dialog
        // needs the error code and is left out then.
        FightScreen::instance().refuse();
        if (outcome) fightRefusals.tell(outcome->pkErrorType);
        return;
    }
    // The points are booked at once, but the player is told of them when the fight has been shown.
    if (answer.pkGetPvpPoint > 0) User::instance().changePvpPoint(answer.pkGetPvpPoint);
    FriendsManager::instance().friends().addUserVsFriends(outcome->gamerTag, outcome);
    auto& fight = CommonFightModule::instance();
    // Set before enterFight, so that it is in place however soon the fight ends. Tag and points
    // are copied, since `answer` need not outlive this call.
    fight.cbFinished = {this, "fight ends",
                        [this, gamerTag = outcome->gamerTag, points = answer.pkGetPvpPoint] {
                            onUIFightPanelEnds(gamerTag, points);
                        }};
    fight.enterFight(answer.selfInfos, answer.enemyInfos, outcome->bWin, answer.sequence,
                     answer.leaderSequence);
}

void FriendsModule::onUIFightPanelEnds(const std::string& gamerTag, std::int32_t points) {
    // The result doesn't matter here: the points are announced wherever the player is by now.
    refreshFriendInfo(gamerTag);
    if (points <= 0) return;
    auto news = ConfirmUiData::ofTexts(StringTable::FRIEND_PK_TITLE, StringTable::FRIEND_PK_GET_PVPPOINT);
    news.txt01 = joinWords({news.txt01, std::to_string(points)});
    ConfirmModule::instance().showConfirmPanel(news);
}

// A fight that the friend has started uses up none of the player's own.
void FriendsModule::onFriendsPKNotify(const SFriendsPKNotify& news) {
    // One record is kept for each friend, so a newer fight replaces the older one. lastFightLine
    // weighs its time against that of the player's own fight.
    if (news.pkInfo) FriendsManager::instance().friends().friendsVsUser[news.pkInfo->gamerTag] = news.pkInfo;
}

}  // namespace talvek

/*
 * Plays the features in which the lord meets friends, other players and bosses. A fight follows
 * one pattern: note the points or waves beforehand, start it from the screen, let the client show
 * or finish it, then compare the new value with the old. That comparison tells achieve that the
 * fight has counted and, for friends and the arena, tells the diary how it went. Lists on the
 * screen are read once, and their rows are looked up again by tag or id before they are tapped.
 */
#include <algorithm>

#include "talvek/pvp/arena/arena_data.h"
#include "talvek/pvp/arena/arena_module.h"
#include "talvek/ui/bonus/bonus_ui_data.h"
#include "talvek/ui/friend/friend_ui_data.h"
#include "talvek/ui/pvp/arena/arena_ui_data.h"
#include "talvek/ui/pvp/boss/boss_ui_data.h"
#include "talvek/ui/pvp/lastblood/last_blood_ui_data.h"
#include "talvek/ui/pvp/lastblood/panel_last_blood.h"
#include "tests/journey/routines.h"

namespace journey {

using namespace talvek;

namespace {

void openContest(Lord& lord, const std::string& button) {
    lord.open("btn_crown");
    lord.tap(button);
}

// The number of rows only limits the tries: with five rows there are five, even if two rewards are
// complete. So the loop ends whether or not a claimed row leaves the list.
void claimListedRewards(Lord& lord, const std::string& feature) {
    for (auto left = lord.rows<BonusUiData>().size(); left > 0; --left) {
        lord.attempt(feature, [&] {
            lord.choose<BonusUiData>([](auto& row) { return row.CompleteCondition >= row.ConditionMax; });
        });
    }
}

}  // namespace

// He accepts everybody, swaps gifts with each, and tries his strength with those who will.
void meetFriends(Lord& lord) {
    lord.open("btn_friends");
    if (lord.driver.sees("FriendList.newFriends")) {
        // The loop taps the same first entry until its button is no longer offered. Then the way
        // leads back to the friend list, which the next loop reads.
        lord.tap("BtnAddFriend");
        while (lord.tapIfOffered("FriendApplyListItem#1.btn_comfirm")) lord.diary.noteFirst("friends");
        lord.tap("ApplyList.btn_back");
    }
    for (const auto& other : lord.rows<FriendUiData>()) {
        lord.choose<FriendUiData>([&](auto& row) { return row.gamerTag == other->gamerTag; });
        lord.tapIfOffered("btn_get_energy");
        lord.closeDialogs();
        lord.attempt("gifts", [&] { lord.tapIfOffered("btn_send_energy"); });
        const int points = me().pvpPoint();
        // A confirmation that appears at once means that no fight has begun, so nothing is
        // counted. Otherwise the same panel marks the end of the fight.
        if (lord.tapIfOffered("btn_friend_pk") && !lord.driver.sees("PanelCommonConfirm")) {
            lord.diary.countWatching("friends", lord.watchUntil("PanelCommonConfirm"));
            lord.achieve("friendly fight", [&] { return me().pvpPoint() > points; });
            // Any gain proves the fight, but only a gain of 40 or more is a win: from 1000 points,
            // 1040 counts as won and 1010 as lost.
            lord.diary.countFight("friends", me().pvpPoint() - points >= 40);
        }
        lord.closeDialogs();
        lord.tap("FriendInfo.btn_back");
    }
}

// He attacks whoever is offered, and pays for nothing.
void fightInArena(Lord& lord) {
    openContest(lord, "arenaBtn");
    for (const auto& enemy : lord.rows<ArenaMapUiData>()) {
        // Tries and energy are read before each enemy, since every fight may use some up. Once
        // they run out, the remaining enemies are passed over.
        if (!enemy->isBattle || enemy->isDisable || ArenaModule::instance().attackTimesLeft() <= 0 ||
            me().energy() < ArenaManager::instance().attackEnergy)
            continue;
        const int points = me().arenaPoint();
        // The list was read before the first fight, so the row on the screen must still be open to
        // battle now.
        if (!lord.choose<ArenaMapUiData>([&](auto& row) { return row.id == enemy->id && row.isBattle; },
                                         "playerMc"))
            continue;
        lord.tap("btn_start_fight");
        lord.diary.countWatching("arena", lord.watchUntil("ArenaFightResult"));
        lord.driver.waitUntilGone("ArenaFightResult.mouseMc");
        lord.tap("btn_leave");
        // Points may move either way after a fight. A change shows that it is settled, and only a
        // rise is a win.
        lord.achieve("arena", [&] { return me().arenaPoint() != points; });
        lord.diary.countFight("arena", me().arenaPoint() > points);
    }
    if (!lord.driver.sees("ArenaIndex.rewardsNum")) return;
    lord.tap("btn_bonus");
    claimListedRewards(lord, "arena rewards");
}

void fightLastBlood(Lord& lord) {
    if (me().lastBloodWaveLeft <= 0) return;
    openContest(lord, "lastBloodBtn");
    // The wave count is noted inside the loop, so each pass must lower it before the next may
    // begin.
    while (me().lastBloodWaveLeft > 0 && lord.tapIfOffered("btn_begin_fight")) {
        const int waves = me().lastBloodWaveLeft;
        if (lord.spareMoney() > 1000) lord.tap("btn_morale_up");
        lord.tap("btn_next");
        lord.tap("start_btn");
        lord.closeDialogs();
        lord.driver.step(8000);
        lord.achieve("last blood", [&] { return me().lastBloodWaveLeft < waves; });
        lord.tap("btn_report");
        for (const auto& report : lord.rows<LastBBattleReportUiData>())
            lord.diary.countFight("last blood", report->state != PanelLastBlood::REPORT_LOSE);
        lord.tap("LastBBattleReport.\"Back\"");
    }
    if (!lord.tapIfOffered("btn_reward")) return;
    lord.attempt("last blood rewards", [&] { lord.tapIfOffered("\"Claim all\""); });
}

// The two cheapest attacks on a boss that is out.
void attackWorldBoss(Lord& lord) {
    openContest(lord, "BossBtn");
    // A boss that is closed or has no health left is no target. Without a target he leaves, and
    // doesn't look at the rewards either.
    if (!lord.choose<BossUiData>([](auto& boss) { return boss.openStatus && boss.hpPCT > 0; })) return;
    for (int attack = 0; attack < 2; ++attack) {
        lord.attempt("world boss", [&] { lord.tapIfOffered("btn_money_begin_fight"); });
        lord.driver.step(1000);
    }
    if (!lord.tapIfOffered("btn_reward")) return;
    lord.attempt("boss rewards", [&] { lord.tapIfOffered("\"Claim all\""); });
}

void enterPowerRanking(Lord& lord) {
    openContest(lord, "CombatPowerRankBtn");
    lord.tap("BtnSubmitCombatPower");
    lord.closeDialogs();
    lord.attempt("power ranking", [&] { lord.tap("FightRankingItem#1.praise_mouse"); });
}

}  // namespace journey

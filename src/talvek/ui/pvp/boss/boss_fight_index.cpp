/*
 * Shows a single world boss, the player's standing against it and the two ways to attack. Data
 * comes in through small setters that write into named parts of the artwork, and taps on the
 * buttons go out as `PanelBoss` events. The setters can be called on their own, as each touches
 * only its own parts. The exception is the blow's animation, which blocks taps from
 * `playResultAni` until `onResultAniEnd`.
 */
#include "talvek/ui/pvp/boss/boss_fight_index.h"

#include <algorithm>

#include "stage/clip.h"
#include "stage/text_field.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/pvp/boss/boss_looks.h"
#include "talvek/ui/share/share_btn_number.h"

namespace talvek {

BossFightIndex::BossFightIndex() : DisplayBase("BossFightIndex") {
    raiseOnTap("btn_back", PanelBoss::EVENT_PANEL_BOSS_FIGHT_INDEX_BACK_CLICK);
    raiseOnTap("btn_rank", PanelBoss::EVENT_PANEL_BOSS_RANK_CLICK);
    raiseOnTap("btn_report", PanelBoss::EVENT_PANEL_BOSS_BATTLE_REPORT_CLICK);
    raiseOnTap("btn_reward", PanelBoss::EVENT_PANEL_BOSS_BONUS_CLICK);
    raiseOnTap("btn_tactical", PanelBoss::EVENT_PANEL_BOSS_TACTICAL_CLICK);
    raiseOnTap("btnMc.money.btn_money_begin_fight", PanelBoss::EVENT_PANEL_BOSS_MONEY_BEGIN_FIGHT_CLICK);
    raiseOnTap("btnMc.cash.btn_begin_fight", PanelBoss::EVENT_PANEL_BOSS_CASH_BEGIN_FIGHT_CLICK);
    // Of the three clips that play for a blow, only this one reports its end, so its length
    // decides how long the page is blocked.
    child<stage::Clip>("resultAni").whenEnded({this, "ended", [this](stage::Clip&) { onResultAniEnd(); }});
}

void BossFightIndex::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    // On a short screen the boss moves up, so that the board doesn't hide its face.
    constexpr double roomyHeight = 1060;
    // The shift is half of what the page lacks in height: 960 gives -100 / 2, so the boss moves up
    // by 50. From 1060 upwards the minimum is 0 and it stays in place.
    child("portrait").setY(std::min(height - roomyHeight, 0.0) / 2);
}

void BossFightIndex::initBossData(const BossUiData& bossData) {
    // The new name is stored and the old one compared in a single step. At first the field is
    // empty, which equals no name, so the first boss always gets its picture. Later calls for the
    // same boss skip this block and only refresh the state.
    if (std::exchange(pictureId_, bossData.commonResID) != bossData.commonResID) {
        showBossPicture(*this, bossData.commonResID);
        child<stage::Clip>("resultAni.damage").play(0, 0);  // the blow was for another boss
    }
    showBossState(*this, bossData);
    // A name here means that someone has dealt the last blow, so the boss loses its colours. An
    // empty name brings them back.
    child("portrait.commonRes").setGrey(!bossData.finallyKillPlayerName.empty());
}

void BossFightIndex::refreshTime(std::int32_t minute, bool openStatus) {
    showBossTime(*this, minute, openStatus);
}

void BossFightIndex::setTotalDamage(double damage) {
    setText("board.totalDamageMc", decimalText(damage));
}

// The artwork fixes the number of rows. With three entries the first three rows are shown and the
// rest hidden; entries beyond the last row are left out.
void BossFightIndex::setTop10Data(const std::vector<BossDamageRankUiData>& list) {
    const auto& rows = child("board.rankMc").children();
    for (std::size_t index = 0; index < rows.size(); ++index) {
        stage::Node& row = *rows[index];
        row.setVisible(index < list.size());
        if (!row.visible()) continue;
        row.child<stage::TextField>("playeName").setText(list[index].name);
        // Both colours are set, since a row that was the player's may belong to someone else the
        // next time.
        row.child<stage::TextField>("playeName").setColour(list[index].isMe ? 0x00FF00 : 0xFFFFFF);
        row.child<stage::TextField>("damage").setText(decimalText(list[index].damage));
    }
}

// The buttons and the hint take turns, so exactly one of them is visible.
void BossFightIndex::setHaveBattleTimes(bool hasAttacksLeft) {
    child("btnMc").setVisible(hasAttacksLeft);
    child("timesTip").setVisible(!hasAttacksLeft);
}

// Any state other than the open one counts as closed. Each button then gives way to its sign, and
// the bonus stays readable but faded.
void BossFightIndex::setBattleState(PanelBoss::State state) {
    const bool isOpen = state == PanelBoss::INDEX_BATTLE_OPNE;
    child("btnMc.money.btn_money_begin_fight").setVisible(isOpen);
    child("btnMc.cash.btn_begin_fight").setVisible(isOpen);
    child("btnMc.money.begin_money_fight_not_open").setVisible(!isOpen);
    child("btnMc.cash.begin_fight_not_open").setVisible(!isOpen);
    child("btnMc.cash.addDamageMc").setGrey(!isOpen);
    child("btnMc.cash.addDamageMc").setAlpha(isOpen ? 1 : 0.7);
}

// Both ways of attacking draw on the same count, so the two fields must be written together.
void BossFightIndex::setBattleTimes(std::int32_t attacksLeft) {
    setText("btnMc.money.moneyTimes", std::to_string(attacksLeft));
    setText("btnMc.cash.cashTimes", std::to_string(attacksLeft));
}

void BossFightIndex::setMoneyBattleNeedMoney(std::int32_t price) {
    setText("btnMc.money.needMoneyMc", std::to_string(price));
}

void BossFightIndex::setCashBattleNeedCash(std::int32_t price) {
    setText("btnMc.cash.needCashMc", std::to_string(price));
}

void BossFightIndex::setAddDamage(std::int64_t percent) {
    setText("btnMc.cash.addDamageMc.num", "+" + std::to_string(percent) + "%");
}

void BossFightIndex::setBossRewardAmount(int amount) {
    child<ShareBtnNumber>("marks.reward_amount").setNumber(std::to_string(amount));
}

void BossFightIndex::setResultAniDamage(std::int64_t damage) {
    setText("resultAni.damage.words.num", std::to_string(damage));
}

// The callback is stored before the clips start, so it is in place when the end is reported. There
// is room for one only: a second call before the end replaces the first callback.
void BossFightIndex::playResultAni(stage::Callback<void()> ended) {
    resultAniEnded_ = std::move(ended);
    setChildrenTakeTaps(false);
    for (const char* clip : {"resultAni", "resultAni.damage", "portrait"})
        child<stage::Clip>(clip).play(stage::Clip::WhenPlaying::restart);
}

// Taps are given back before the callback runs, so whatever it does to the page has the last word.
void BossFightIndex::onResultAniEnd() {
    setChildrenTakeTaps(true);
    resultAniEnded_();
}

// Rank 1 is written as "1", while 0 and negative values get the text for players without a rank.
void BossFightIndex::showRank(std::string_view field, std::int64_t rank) {
    setText(field,
            rank > 0 ? std::to_string(rank) : StringTable::inst().getStr(StringTable::UI_BOSS_NOT_RANK_TXT));
}

void BossFightIndex::setText(std::string_view field, const std::string& text) {
    child<stage::TextField>(field).setText(text);
}

}  // namespace talvek

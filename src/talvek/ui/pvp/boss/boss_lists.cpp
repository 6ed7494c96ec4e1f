/*
 * Fills three lists about a world boss: the player's attacks, the ranking by damage and the
 * rewards. A caller hands over its records by value, and they are moved into a list description
 * along with the texts, the row type and the back event, which ListPage or RankingPage then shows.
 * Taps travel the other way and leave as PanelBoss events: a report through `onReport`, a ranking
 * card under the event name its row was built with, a reward through the handler that
 * `claimListOf` made.
 */
#include "talvek/ui/pvp/boss/boss_lists.h"

#include "stage/text_field.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/pvp/boss/boss_looks.h"
#include "talvek/ui/pvp/boss/panel_boss.h"
#include "talvek/ui/pvp/claim_list.h"
#include "talvek/ui/pvp/ranking_rows.h"
#include "talvek/ui/share/raising.h"

namespace talvek {

namespace {

struct BossBattleReportItem : ListRowOf<BossBattleReportUiData> {
    BossBattleReportItem() : ListItemOf("BossBattleReportItem") {}

    void initData(BossBattleReportUiData& report) override {
        // Without a picture name the portrait is left as it is, not cleared.
        if (!report.commonResID.empty()) showBossPicture(*this, report.commonResID);
        child<stage::TextField>("vs_boss_name").setText(report.vsBossName);
        // The damage is a double, for which std::to_string would write 1500 as "1500.000000".
        child<stage::TextField>("damage").setText(decimalText(report.damage));
        child("killTxt").setVisible(report.isKill);
    }
};

struct BossDamageRankItem : RankingRowOf<BossDamageRankUiData> {
    BossDamageRankItem() : RankingRowOf(PanelBoss::EVENT_PANEL_BOSS_DAMAGE_RANK_CARD_CLICK) {}

    void initData(BossDamageRankUiData& rank) override {
        showLord(rank);
        showScore(rank.damage);
    }
};

}  // namespace

void BossBattleReport::showReportList(std::vector<BossBattleReportUiData> reports) {
    showList({
        .title = StringTable::inst().getStr(StringTable::UI_BOSS_BATTLE_REPORT_TITLE_TXT),
        .info = StringTable::inst().getStr(StringTable::UI_BOSS_BATTLE_REPORT_TXT01),
        .icon = "lastB_battleReport_title_icon",
        .records = std::move(reports),
        .rows = &rowsOf<BossBattleReportItem>,
        .rowsPerPage = 0,
        .highlight = ListPanel::Highlight::none,
        .onBack = raising(*this, DisplayEvent(PanelBoss::EVENT_PANEL_BOSS_BATTLE_REPORT_BACK_CLICK)),
        .onChoose = {this, &BossBattleReport::onReport},
    });
}

void BossBattleReport::onReport(const std::shared_ptr<Record>& report) {
    // The cast is unchecked. It holds because `showReportList` fills this page with records of
    // just this type.
    invokeCallback(BossBattleReportEvent(PanelBoss::EVENT_PANEL_BOSS_BATTLE_REPORT_CONFIRM_CLICK,
                                         std::static_pointer_cast<BossBattleReportUiData>(report)));
}

BossDamageRank::BossDamageRank()
    : RankingPage({.score = StringTable::UI_BOSS_OWN_SCORE_TXT,
                   .rankNumber = StringTable::UI_BOSS_DAMAGE_RANK_NUMBER_TXT,
                   .rewardTitle = StringTable::UI_BOSS_DAMAGE_RANK_REWARD_TITLE_TXT,
                   .rewardIcon = "lastB_bonus_title_icon"}) {
    setName("BossDamageRank");
}

// `maxDamage` is not worked out from `ranks`: the caller supplies it, and it replaces $damage in
// the second line.
void BossDamageRank::showRankList(std::vector<BossDamageRankUiData> ranks, const std::string& bossName,
                                  double maxDamage) {
    const auto& texts = StringTable::inst();
    // `emptyKey` takes a key of the string table, while the title and both info lines take
    // finished texts.
    showRanking({
        .title = texts.getStr(StringTable::UI_BOSS_DAMAGE_RANK_TITLE_TXT),
        .info = joinWords({"BOSS", bossName}),
        .secondInfo = texts.getStr(StringTable::UI_BOSS_DAMAGE_RANK_TXT01, {{"$damage", maxDamage}}),
        .icon = "lastB_rank_title_icon",
        .records = std::move(ranks),
        .rows = &rowsOf<BossDamageRankItem>,
        .emptyKey = StringTable::UI_RANK_EMPTY_TXT,
        .onBack = raising(*this, DisplayEvent(PanelBoss::EVENT_PANEL_BOSS_DAMAGE_RANK_BACK_CLICK)),
    });
}

BossBonus::BossBonus()
    : RankingPage({.score = StringTable::UI_BOSS_OWN_SCORE_TXT,
                   .rankNumber = StringTable::UI_BOSS_BONUS_NUMBER_TXT,
                   .rewardTitle = StringTable::UI_BOSS_BONUS_REWARD_TITLE_TXT,
                   .rewardIcon = "lastB_bonus_title_icon"}) {
    setName("BossBonus");
}

// The records are rewards and not ranks, so this goes through `showList` instead of `showRanking`
// and has to add the player's own strip itself.
void BossBonus::showBonusList(std::vector<BonusUiData> bonuslist) {
    auto rewards = claimListOf(*this, std::move(bonuslist), PanelBoss::EVENT_PANEL_BOSS_BONUS_ITEM_CLICK,
                               PanelBoss::EVENT_PANEL_BOSS_BONUS_RECEIVE_ALL_CLICK);
    // `claimListOf` leaves `onBack` unset. Both additions must come before the list is moved into
    // `showList`.
    rewards.onBack = raising(*this, DisplayEvent(PanelBoss::EVENT_PANEL_BOSS_BONUS_BACK_CLICK));
    rewards.header = ownStrip();
    showList(std::move(rewards));
}

}  // namespace talvek

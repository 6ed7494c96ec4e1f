/*
 * Fills the last blood's two lists: the fights of a wave and the week's ranking. Each page gets
 * its back callback when it is built and copies it into every list it shows, so `initData` can be
 * called again with new records. The records are moved into the list, whose rows draw themselves
 * from them; a tapped fight leaves as an event that holds its record.
 */
#include "talvek/ui/pvp/lastblood/last_b_lists.h"

#include "stage/text_field.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/pvp/lastblood/panel_last_blood.h"
#include "talvek/ui/pvp/ranking_rows.h"

namespace talvek {

namespace {

class LastBBattleReportItem : public ListRowOf<LastBBattleReportUiData> {
  public:
    LastBBattleReportItem() : ListItemOf("LastBBattleReportItem") {}

    // Any state but REPORT_LOSE counts as won here, for the pictures, the colour and the text
    // alike.
    void initData(LastBBattleReportUiData& report) override {
        text("vs_palyer_name").setText(report.vsPlayerName);
        text("get_exp").setText(std::to_string(report.exp));
        text("get_money").setText(std::to_string(report.money));
        // The combo's points stand beside the others and are not added in: 10 points and 5 from a
        // combo of 3 show as "10+5". With a combo of 1 or less only "10" is shown.
        text("get_pvp_point")
            .setText(std::to_string(report.pvpPoint) +
                     (report.ComboTimes > 1 ? "+" + std::to_string(report.pvpPtComboA) : ""));
        text("round_used").setText(std::to_string(report.roundUsed));
        const bool isLost = report.state == PanelLastBlood::REPORT_LOSE;
        child("won").setVisible(!isLost);
        child("lost").setVisible(isLost);
        text("result_txt").setColour(isLost ? 0xFF0000 : 0x00FF00);
        text("result_txt").setText(outcomeOf(report));
        child("new_icon").setVisible(report.isNew);
    }

  private:
    stage::TextField& text(std::string_view name) const { return child<stage::TextField>(name); }

    // Checks for a loss first, then for a win without a combo; what is left is a combo win, whose
    // count is added, as in " x 3".
    static std::string outcomeOf(const LastBBattleReportUiData& report) {
        const auto& texts = StringTable::inst();
        if (report.state == PanelLastBlood::REPORT_LOSE)
            return texts.getStr(StringTable::UI_LASTB_BATTLE_LOSE_TXT);
        if (report.state != PanelLastBlood::REPORT_COMBO_WIN)
            return texts.getStr(StringTable::UI_LASTB_BATTLE_WIN_TXT);
        return texts.getStr(StringTable::UI_LASTB_BATTLE_COMBO_WIN_TXT) + " x " +
               std::to_string(report.ComboTimes);
    }
};

// The event name goes to the base at construction; the base's `showLord` and `showScore` then draw
// the record.
struct LastBRankItem : RankingRowOf<LastBRankUiData> {
    LastBRankItem() : RankingRowOf(PanelLastBlood::EVENT_PANEL_LAST_BLOOD_RANK_CARD_CLICK) {}

    void initData(LastBRankUiData& rank) override {
        showLord(rank);
        showScore(rank.pvpPoint);
    }
};

}  // namespace

LastBBattleReport::LastBBattleReport(stage::Callback<void()> onBack) : onBack_(std::move(onBack)) {
    setName("LastBBattleReport");
}

void LastBBattleReport::initData(std::vector<LastBBattleReportUiData> reports, std::int32_t lastRound) {
    const auto& texts = StringTable::inst();
    // `lastRound` is set in green by markup inside the text, so the second line must be shown by a
    // field that reads such tags.
    showList({
        .title = texts.getStr(StringTable::UI_LASTB_BATTLE_REPORT_TXT),
        .info = texts.getStr(StringTable::UI_LASTB_BATTLE_REPORT_INTRO_TXT),
        .secondInfo = ">" + texts.getStr(StringTable::UI_LASTB_LAST_BATTLE_TXT) + " <font color='#00ff00'>" +
                      std::to_string(lastRound) + "</font>",
        .icon = "lastB_battleReport_title_icon",
        .records = std::move(reports),
        .rows = &rowsOf<LastBBattleReportItem>,
        .rowsPerPage = 0,
        .onBack = onBack_,
        .onChoose = {this, &LastBBattleReport::onReport},
    });
}

// The cast is unchecked and relies on `initData` putting only LastBBattleReportUiData into this
// list.
void LastBBattleReport::onReport(const std::shared_ptr<Record>& report) {
    invokeCallback(LastBBattleReportEvent(PanelLastBlood::EVENT_PANEL_LAST_BLOOD_BATTLE_REPORT_CONFIRM_CLICK,
                                          std::static_pointer_cast<LastBBattleReportUiData>(report)));
}

// Names no reward title or icon, unlike the boss rankings, so those fields keep their defaults.
LastBRank::LastBRank(stage::Callback<void()> onBack)
    : RankingPage({.score = StringTable::UI_LASTB_OWN_SCORE_TXT,
                   .rankNumber = StringTable::UI_LASTB_PVP_POINT_RANK_NUMBER_TXT}),
      onBack_(std::move(onBack)) {
    setName("LastBRank");
}

void LastBRank::initData(std::vector<LastBRankUiData> ranks) {
    const auto& texts = StringTable::inst();
    // The callback is copied, not moved: a move would leave the next `initData` without a way
    // back.
    showRanking({
        .title = texts.getStr(StringTable::UI_LASTB_PVP_POINT_RANK_TXT),
        .secondInfo = ">" + texts.getStr(StringTable::UI_LASTB_PVP_POINT_INFO_TXT),
        .icon = "lastB_rank_title_icon",
        .records = std::move(ranks),
        .rows = &rowsOf<LastBRankItem>,
        .onBack = onBack_,
    });
}

}  // namespace talvek

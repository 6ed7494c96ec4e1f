/*
 * Runs the fighting-power board on a single RankingPage. Showing the list switches to that page,
 * while the player's line and the rewards go to it through board() without a switch. Later
 * refreshes find a row by its position in the shown list and change it in place.
 */
#include "talvek/ui/pvp/ranking/panel_fight_ranking.h"

#include "talvek/core/util/look_up.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/pvp/ranking/fight_ranking_item.h"
#include "talvek/ui/pvp/ranking_page.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelFightRanking)

constexpr const char* fightRankingIcon = "fight_ranking_title_icon";
// These are keys that the page looks up itself. The reward title is also what makes the button for
// the rewards appear.
constexpr RankingPage::Captions fightRankingCaptions{
    .score = StringTable::UI_FIGHT_RANKING_OWN_SCORE_TXT,
    .rankNumber = StringTable::UI_FIGHT_RANKING_NUMBER_TXT,
    .rewardTitle = StringTable::UI_FIGHT_RANKING_REWARD_TITLE_TXT,
    .rewardIcon = fightRankingIcon};

PanelFightRanking::PanelFightRanking() : PagedPanel("PanelFightRanking") {}

// Takes the same captions as showRankList, so it does not matter which of the two asks for the
// page first.
RankingPage& PanelFightRanking::board() {
    return page<RankingPage>(fightRankingCaptions);
}

void PanelFightRanking::showRankList(std::vector<FightRankingUiData> data, std::int32_t currentNumber) {
    const auto& texts = StringTable::inst();
    // The page is needed before the list is described, because it makes the title button that goes
    // into it.
    auto& ranking = showPage<RankingPage>(fightRankingCaptions);
    ranking.showRanking({
        .title = texts.getStr(StringTable::UI_FIGHT_RANKING_TXT),
        .secondInfo = ">" + texts.getStr(StringTable::UI_FIGHT_RANKING_CUR_NUMBER_TXT) +
                      " <font color='#00ff00'>" + std::to_string(currentNumber) + "</font>",
        .icon = fightRankingIcon,
        .records = std::move(data),
        .rows = &rowsOf<FightRankingItem>,
        .buttons = {ranking.titleButton("BtnSubmitCombatPower", EVENT_SUBMIT_CLICK)},
        .onBack = {this, "back", [this] { invokeCallback(DisplayEvent(EVENT_BACK)); }},
    });
}

void PanelFightRanking::setMyselfCombatPower(std::int32_t num, bool isListed, std::int32_t rankNo) {
    // A power of 0 or less counts as no score, so the page hides the caption and leaves the number
    // blank.
    board().setMyself(num > 0 ? std::optional<double>(num) : std::nullopt, isListed, rankNo);
}

void PanelFightRanking::initViewRewardData(std::vector<RankRewardUiData> data) {
    board().initViewRewardData(std::move(data));
}

// Null when no list has been built or the entry is no FightRankingItem. Both refreshes then do
// nothing, so a late answer from the owner does no harm here.
std::shared_ptr<FightRankingItem> PanelFightRanking::row(int index) {
    const auto& list = board().list();
    if (!list || !list->listPanel()) return nullptr;
    return std::dynamic_pointer_cast<FightRankingItem>(lookUp(list->listPanel()->itemList(), index));
}

void PanelFightRanking::refreshPraiseNum(std::int32_t praiseNum, std::int32_t getMoney, int index) {
    if (const auto item = row(index)) item->refreshPraiseNum(praiseNum, getMoney);
}

void PanelFightRanking::refreshFightNumber(std::int32_t fightNumber, int index) {
    if (const auto item = row(index)) item->refreshFightNumber(fightNumber);
}

}  // namespace talvek

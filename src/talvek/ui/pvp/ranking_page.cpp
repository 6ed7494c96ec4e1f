/*
 * Adds the player's own strip and a view of rewards to a plain list page. The strip is built once
 * and handed to each ranking as its header, so its texts outlive a change of list. The rewards are
 * a second ListPage laid over the first, and opening or closing it swaps which of the two is
 * visible.
 */
#include "talvek/ui/pvp/ranking_page.h"

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/pvp/ranking_rows.h"

namespace talvek {

RankingPage::RankingPage(const Captions& captions, Tabs tabs)
    : ListPage(std::move(tabs)), captions_(captions), rewardView_(stage::make<ListPage>()) {
    ownStrip_ = stage::World::current().get<stage::Symbols>().create("OwnRankStrip");
    ownStrip_->setName("myself_mc");
    ownStrip_->child<stage::TextField>("caption").setText(StringTable::inst().getStr(captions.score));
    // Without a title the button stays hidden, and with it the only way into the rewards.
    ownStrip_->child("btn_view_reward").setVisible(!captions.rewardTitle.empty());
    ownStrip_->child("btn_view_reward").listen(stage::on::tap, this, &RankingPage::openRewardView);
    rewardView_->setName("rewardView");
    rewardView_->setVisible(false);
    addChild(rewardView_);
}

void RankingPage::setSize(double width, double height) {
    ListPage::setSize(width, height);
    // The hidden view is resized too, so it already fits when it is opened.
    rewardView_->setSize(width, height);
}

SingleSelectListPanel& RankingPage::showRanking(List list) {
    // A new ranking must not stay hidden behind rewards that were left open.
    closeRewardView();
    // These three fields replace whatever the caller has set in them.
    list.highlight = ListPanel::Highlight::none;
    list.rowsPerPage = 0;
    list.header = ownStrip_;
    return showList(std::move(list));
}

void RankingPage::setMyself(std::optional<double> score, bool isListed, std::int32_t rankNo) {
    ownStrip_->child<stage::TextField>("score").setText(score ? decimalText(*score) : "");
    ownStrip_->child("caption").setVisible(score.has_value());
    // Listed at rank 7, the player reads the caption with "$rankNo" replaced by 7; otherwise he
    // reads the common text for those not ranked.
    ownStrip_->child<stage::TextField>("tips_txt")
        .setText(StringTable::inst().getStr(isListed ? captions_.rankNumber : StringTable::UI_NOT_IN_RANK_TXT,
                                            {{"$rankNo", rankNo}}));
}

void RankingPage::openRewardView() {
    // The list is built anew at each opening, so ranges that arrive while it is open show the next
    // time. They are not moved out, as a later opening needs them again.
    rewardView_->showList({
        .title = StringTable::inst().getStr(captions_.rewardTitle),
        .icon = std::string(captions_.rewardIcon),
        .records = ranges_,
        .rows = &rowsOf<RankViewRewardItem>,
        .rowHeight = RankViewRewardItem::HEIGHT,
        .highlight = ListPanel::Highlight::none,
        .onBack = {this, &RankingPage::closeRewardView},
    });
    setRewardViewShown(true);
}

void RankingPage::closeRewardView() {
    setRewardViewShown(false);
}

void RankingPage::setRewardViewShown(bool shown) {
    for (const char* part : {"list", "txtEmpty", "strip"}) child(part).setVisible(!shown);
    rewardView_->setVisible(shown);
}

}  // namespace talvek

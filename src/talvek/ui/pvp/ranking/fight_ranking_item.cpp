/*
 * Fills a row of the fighting-power ranking and changes single numbers in it later. Filling goes
 * through the shared parts of RankingRow first, and the refreshes then write straight to the
 * texts, so a new initData shows the record's numbers again.
 */
#include "talvek/ui/pvp/ranking/fight_ranking_item.h"

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/ui/animation/ui_animation.h"

namespace talvek {

FightRankingItem::FightRankingItem() : RankingRowOf(EVENT_ITEM_CLICK, "FightRankingItem") {
    raiseOnOwnTap("praise_mouse", EVENT_PRAISE_CLICK);
    // This row has two lines, so the name and the mark on the player's own row move up.
    child("lord.name_txt").setY(child("name_place").y());
    child("lord.isme").setPosition(child("isme_place").x(), child("isme_place").y());
}

void FightRankingItem::initData(FightRankingUiData& row) {
    showLord(row);
    showScore(row.CombatPowerPoint);
    child<stage::TextField>("OfficialRankName").setText(row.OfficialRankName);
    child<stage::TextField>("praiseNum").setText(std::to_string(row.praiseNum));
}

void FightRankingItem::refreshPraiseNum(std::int32_t praiseNum, std::int32_t getMoney) {
    // A row that has no record yet ignores the refresh.
    if (!data()) return;
    child<stage::TextField>("praiseNum").setText(std::to_string(praiseNum));
    // A second like may come while the last gain is still rising, so that one is stopped first.
    if (const auto earlier = find<UIAnimation>("ani.PraiseAni")) earlier->stopUIAni();

    const auto gain = stage::World::current().get<stage::Symbols>().create<UIAnimation>("PraiseAni");
    // The lookup above finds a running animation by this name.
    gain->setName("PraiseAni");
    gain->child<stage::TextField>("money.num").setText("+" + std::to_string(getMoney));
    gain->registerStopCallback({this, &FightRankingItem::endPraiseAni});
    child("ani").addChild(gain);
}

void FightRankingItem::refreshFightNumber(std::int32_t fightNumber) {
    if (data()) showScore(fightNumber);
}

}  // namespace talvek

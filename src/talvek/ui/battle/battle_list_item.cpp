/*
 * Fills the rows of the campaign's lists from their records and redraws them when a record
 * changes. `CampaignRow` draws what both kinds of row share, and each `initData` puts its own
 * parts on top. The same row can be filled many times, so holders are emptied before they get a
 * picture, and visibility is set to true or false on each pass. Pictures come from the current
 * `World`: vistas and figures are looked up first and may be absent. Taps on a boss's card leave
 * the row as an event, and `showAffordable` refills just the rows whose price changes sides.
 */
#include "talvek/ui/battle/battle_list_item.h"

#include <algorithm>

#include "stage/image.h"
#include "stage/picture.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/core/util/number_text.h"
#include "talvek/game/constant.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/battle/panel_battle.h"
#include "talvek/ui/card/card_events.h"
#include "talvek/ui/card/share_card_large.h"
#include "talvek/ui/card/share_props_card.h"

namespace talvek {

namespace {

using Chapter = BattleListItemUiData;

constexpr stage::Colour openTitleColour{0xA2FF4F}, frozenTitleColour{0xFFFFFF};
constexpr stage::Colour comingColour{0xFF7200}, runningColour{0x00FF00};
constexpr int starsOfAStage = 5;
// Where a chapter's title ends, unless there is a line with the time: then it ends above that.
constexpr double titleFoot = 190;

// Null, as for `TYPE_NONE`, makes `showPicture` leave the status holder empty.
const char* statusArt(Chapter::Type type) {
    switch (type) {
        case Chapter::TYPE_TIME_TO_OPEN:
        case Chapter::TYPE_NO_OPEN:
            return "NoOpen";
        case Chapter::TYPE_TIME_TO_CLOSE:
        case Chapter::TYPE_OPENING:
            return "Opening";
        case Chapter::TYPE_PASS:
            return "Pass";
        case Chapter::TYPE_NEW_OPEN:
            return "NewOpen";
        default:
            return nullptr;
    }
}

// The length is a double so that dividing a time by it keeps the fraction, which `cutToWhole` then
// gets.
struct TimeUnit {
    double milliseconds;
    const char* name;
};

// A time that equals a unit already counts in it: 60 minutes are "Hour", 59 are "Minute". Less
// than a minute is still "Minute", as there is no smaller unit.
TimeUnit largestUnitOf(std::int64_t time) {
    constexpr TimeUnit minute{Constant::MILLISECOND_PER_MINUTE, "Minute"},
        hour{Constant::MILLISECOND_PER_HOUR, "Hour"}, day{Constant::MILLISECOND_PER_DAY, "Day"};
    return time < hour.milliseconds ? minute : time < day.milliseconds ? hour : day;
}

}  // namespace

// Works on its own copy, so the record that the card came from keeps its level and amount.
ShareCardData plainCard(ShareCardData card) {
    card.level = 0;
    card.amount = 1;
    return card;
}

// Only for records of stages: the cast is to a reference and throws `std::bad_cast` for a chapter.
// A boss whose `commonResID` is empty counts as none, so callers must expect null in that case
// too.
stage::NodePointer largeBossCard(const Record& stage) {
    const auto& boss = dynamic_cast<const BattleSubListItemUiData&>(stage).bossCardData;
    if (!boss || boss->commonResID.empty()) return nullptr;
    const auto card = stage::make<ShareCardLarge>();
    card->initByUiData(plainCard(*boss));
    return card;
}

// ---------------------------------------------------------------- both rows

void CampaignRow::showGround(bool isHero, bool isHeroSpecial) {
    // Kept for `setBgIsHighlight`, which has no record at hand when the row is pressed.
    isHero_ = isHero;
    // Exactly one of the three grounds is visible. Special wins over hero, whatever `isHero` says.
    child("bg.normal").setVisible(!isHero && !isHeroSpecial);
    child("bg.hero").setVisible(isHero && !isHeroSpecial);
    child("bg.special").setVisible(isHeroSpecial);
}

void CampaignRow::showVista(const std::string& place) {
    auto& world = stage::World::current();
    const std::string art = "vista_" + place;
    // Emptied even if no new picture follows, or the row would keep the vista of its former
    // record.
    child("vista").removeChildren();
    if (world.get<stage::Pictures>().isKnown(art))
        child("vista").addChild(world.get<stage::Symbols>().createPicture(art));
}

// Tries three ways in turn: a "pressed" child if the row has one, then the hero ground's own
// highlight, then what `ListRow` does for the rest.
void CampaignRow::setBgIsHighlight(bool isHighlight) {
    if (const auto light = find("pressed")) return light->setVisible(isHighlight);
    if (!isHero_) return ListRow::setBgIsHighlight(isHighlight);
    child("bg.heroHighlight").setVisible(isHighlight);
}

void CampaignRow::showTitle(const std::string& name, Look look) {
    auto& title = child<stage::TextField>("title_text");
    title.setText(name);
    title.setColour(look == Look::frozen ? frozenTitleColour : openTitleColour);
    // Set in both directions, so a row that was frozen takes taps again once its record allows it.
    setDisable(look == Look::frozen);
}

void CampaignRow::showPicture(std::string_view holder, const char* art) {
    child(holder).removeChildren();
    if (!art) return;
    const auto picture = stage::World::current().get<stage::Symbols>().createPicture(art);
    picture->setName(art);
    // The pivot is at the right end, halfway down, so pictures of different widths all end at the
    // holder's position and grow to the left.
    picture->centrePivot(1, 0.5);
    child(holder).addChild(picture);
}

// ---------------------------------------------------------------- a chapter

void BattleListItem::initData(Chapter& chapter) {
    // The order below matters: the title's width depends on whether `showFigure` found a picture,
    // and its foot on whether `showRemainTime` shows its line. Both must run before the title is
    // placed.
    const auto type = chapter.remainType;
    showGround(chapter.isHero, chapter.isHeroSpecial);
    showVista(chapter.place);
    showFigure(chapter.dataId);
    showTitle(chapter.itemName, type == Chapter::TYPE_TIME_TO_OPEN || type == Chapter::TYPE_NO_OPEN
                                    ? Look::frozen
                                    : Look::normal);
    showPicture("openStatus", statusArt(type));
    showRemainTime(chapter);
    auto& title = child<stage::TextField>("title_text");
    // It ends before the figure's weapon.
    constexpr double besideFigure = 278, alone = 540;
    // Must come before `textHeight` is read, since a narrower field can break the name into more
    // lines.
    title.setWidth(child("figure").visible() ? besideFigure : alone);
    const double foot = child("timeShow").visible() ? child("timeShow").y() : titleFoot;
    // The title stands on its foot and grows upwards: with a foot of 190 and a text 50 high it
    // begins at 140. The cast keeps it on a whole pixel.
    title.setY(int(foot - title.textHeight()));
    child("newFrame").setVisible(type == Chapter::TYPE_NEW_OPEN || type == Chapter::TYPE_TIME_TO_CLOSE);
}

void BattleListItem::showFigure(const std::string& chapterId) {
    auto& world = stage::World::current();
    const std::string art = "figure_" + chapterId;
    auto& place = child("figure");
    // This flag is also what `initData` reads to choose the title's width.
    place.setVisible(world.get<stage::Pictures>().isKnown(art));
    if (place.visible())
        DisplayUtil::replaceContent(place.child("picture"), world.get<stage::Symbols>().createPicture(art));
}

// The line has three uses: time until an event opens, time until it closes, or the level that a
// closed chapter needs. A `TYPE_NO_OPEN` chapter with a level of 0 gets no line.
void BattleListItem::showRemainTime(const Chapter& chapter) {
    const bool isComing = chapter.remainType == Chapter::TYPE_TIME_TO_OPEN;
    const bool isTimed = isComing || chapter.remainType == Chapter::TYPE_TIME_TO_CLOSE;
    const bool needsLevel = chapter.remainType == Chapter::TYPE_NO_OPEN && chapter.conditionUserLv > 0;
    auto& line = child("timeShow");
    line.setVisible(isTimed || needsLevel);
    if (!line.visible()) return;

    // Means something only for the timed cases; for a level the unit is computed but not used.
    const TimeUnit unit = largestUnitOf(chapter.remainTime);
    auto &clock = line.child("clock"), &tips = line.child("tips");
    auto& value = line.child<stage::TextField>("remainValue");
    clock.setVisible(isTimed);
    value.setText(std::to_string(isTimed ? cutToWhole(chapter.remainTime / unit.milliseconds)
                                         : chapter.conditionUserLv));
    value.setColour(isTimed && !isComing ? runningColour : comingColour);
    // The picture's name is put together from unit and direction: an event that closes in 90
    // minutes takes "HourToClose".
    DisplayUtil::replaceContent(
        tips, stage::World::current().get<stage::Symbols>().createPicture(
                  isTimed ? unit.name + std::string(isComing ? "ToOpen" : "ToClose") : "LevelToOpen"));

    std::vector<stage::Node*> words{&clock, &value, &tips};
    // English puts the words before the number of the level; timed lines keep their order in each
    // language.
    if (needsLevel && StringTable::language() == StringTable::EN) std::ranges::reverse(words);
    double x = 0;
    for (stage::Node* word : words) {
        // A hidden word takes no room. For a level the clock is hidden, so the first visible word
        // starts at 0; if that is 100 wide, the next starts at 104.
        if (!word->visible()) continue;
        word->setX(x);
        x += word->width() + 4;
    }
}

// ---------------------------------------------------------------- a stage

BattleSubListItem::BattleSubListItem(BossCard bossCard) : ListItemOf("BattleSubListItem") {
    // With `partOfRow` the card gets no tap handler of its own here.
    if (bossCard == BossCard::showsDrops) onOwnTap("boss_card", {this, &BattleSubListItem::onBossCard});
}

void BattleSubListItem::initData(BattleSubListItemUiData& stage) {
    showGround(stage.isHero, stage.isHeroSpecial);
    showTries(stage);
    showStars(stage.rank);
    auto& energy = child<stage::TextField>("energy");
    energy.setText(std::to_string(stage.energy));
    // Only reads the flag; `showAffordable` is what brings it up to date when the player's energy
    // changes.
    energy.setColour(stage.energyEnough ? StageColours::energy : StageColours::lacking);
    if (stage.bossCardData) child<SharePropsCard>("boss_card").initByUiData(plainCard(*stage.bossCardData));
}

void BattleSubListItem::showTries(const BattleSubListItemUiData& stage) {
    const bool sellsTries = stage.isHero || stage.isEvent;
    // Exactly 0. A negative amount means that no count is shown, and such a stage isn't used up.
    const bool isUsedUp = stage.remainAmount == 0;
    // A hero stage with 0 tries left and 2 to buy stays open: it shows a 2 in the colour for sale,
    // the price in cash and "CanBuy". With none to buy it is frozen and shows a 0 in red with
    // "WaitOpen".
    const bool canBuy = sellsTries && isUsedUp && stage.canBuyAmount > 0;
    showTitle(stage.itemName, isUsedUp && !canBuy ? Look::frozen : Look::normal);

    auto& tries = child<stage::TextField>("remainAmount");
    tries.setVisible(stage.remainAmount >= 0);
    tries.setText(std::to_string(sellsTries && isUsedUp ? stage.canBuyAmount : stage.remainAmount));
    tries.setColour(canBuy ? StageColours::forSale : isUsedUp ? StageColours::lacking : StageColours::tries);
    child("amountLab").setVisible(tries.visible() && !canBuy);
    child("canBuyTimes").setVisible(canBuy);
    child("buy_times_cash").setVisible(canBuy);
    child<stage::TextField>("buy_times_cash.cash").setText(std::to_string(stage.buyTimesNeedCash));

    // Marks a normal stage that is still to be passed and has tries left.
    child("next").setVisible(!sellsTries && !stage.isPass && !isUsedUp);
    if (!sellsTries) return showPicture("pass", stage.isPass ? "Pass" : "NewOpen");
    // The order of the tests counts: a stage without a count gets no picture, and "CanBuy" must be
    // asked before "WaitOpen", as both are used up.
    showPicture("pass", !tries.visible() ? nullptr : canBuy ? "CanBuy" : isUsedUp ? "WaitOpen" : "Opening");
}

void BattleSubListItem::showStars(int rank) {
    constexpr double titleAboveStars = 16, titleAlone = 28;
    child("stars").setVisible(rank > 0);
    // Without stars the title moves down from 16 to 28 to fill their place. Ranks of 0 and -1 are
    // treated alike.
    child("title_text").setY(rank > 0 ? titleAboveStars : titleAlone);
    for (int star = 1; star <= starsOfAStage; ++star)
        child("stars.rank" + std::to_string(star)).setVisible(star <= rank);
}

void BattleSubListItem::onBossCard() {
    // The event carries the row itself, so the listener can tell which stage was meant.
    CardSmallClickEvent event(PanelBattle::EVENT_SMALL_CARD_CLICK);
    event.item = this;
    invokeCallback(event);
}

void showAffordable(const ListPanel& stages, std::int32_t energy) {
    for (int index = 0; index < stages.totalItemLength(); ++index) {
        const auto stage = std::dynamic_pointer_cast<BattleSubListItemUiData>(stages.itemData()[index]);
        // Skips records whose flag already agrees, so only stages that cross the line are redrawn.
        // Energy equal to the price is enough: going from 9 to 10 lights a stage that costs 10.
        if (!stage || stage->energyEnough == (energy >= stage->energy)) continue;
        stage->energyEnough = !stage->energyEnough;
        // There may be no row for this index. The record is changed all the same, so a row filled
        // from it later shows the right colour.
        if (const auto& row = stages.itemList()[std::size_t(index)]) row->initData(stage);
    }
}

}  // namespace talvek

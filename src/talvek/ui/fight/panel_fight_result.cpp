/*
 * Shows how a battle ended and plays a win step by step. showResult() resets the panel, stores the
 * result and starts it; a loss just brings up an adviser's text. A win runs as a chain in which
 * the end of a step starts the next: the gains clip, the drops one by one, the counting numbers,
 * the level-up box if a level was gained, and last the stars. isUnfolding_ is set while this runs,
 * and decides whether a tap skips to the end or asks to close. skip() has to arrive at the state
 * that the chain would have reached.
 */
#include "talvek/ui/fight/panel_fight_result.h"

#include <algorithm>
#include <cmath>

#include "stage/image.h"
#include "stage/text_field.h"
#include "talvek/core/display/util/share_number.h"
#include "talvek/game/constant.h"
#include "talvek/sound/sound_manager.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/battle/named_card.h"
#include "talvek/ui/home/home_card.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/share/panel_npc_chat_box.h"
#include "talvek/ui/share/share_exp.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

namespace {

using Limits = FightResultData::Limits;

// Ties the name of a row in the level-up box to the limit it shows; showLimits() walks this table,
// so a new limit needs an entry here and a row in the art.
constexpr std::pair<const char*, std::int32_t Limits::*> limitRows[] = {{"energy", &Limits::energy},
                                                                        {"commanding", &Limits::commanding},
                                                                        {"cards", &Limits::cards},
                                                                        {"friends", &Limits::friends}};
constexpr stage::Colour gainColour{0x00FF00}, unchangedColour{0xFFFFFF};
constexpr int levelBarWidth = 222, framesBetweenCards = 10;
constexpr int mostResultStars = 5, firstStarFrame = 20, framesPerStar = 10;
// Six cards share the 600 of cardsWidth, which makes a place 100 wide in a full row. Fewer cards
// move apart, but by no more than widestCardStep.
constexpr std::size_t cardsPerRow = 6;
constexpr double cardsWidth = 600, widestCardStep = 124, mostCardsHeight = 2 * NamedCard::ROW_HEIGHT;

}  // namespace

TALVEK_SYMBOL(PanelFightResult)

void PanelFightResult::showResult(const FightResultData& result) {
    auto& panel = Screen<PanelFightResult>(UiConstant::PANEL_FIGHT_RESULT).open();
    // What an earlier result left behind is stopped and removed first. playAni() comes last
    // because it reads the stored result.
    panel.clear();
    panel.initData(result);
    panel.playAni();
}

PanelFightResult::PanelFightResult()
    : DisplayBase("PanelFightResult"),
      money_(number("have_money.money"), number("get_money.money")),
      loyalty_(number("have_loyalty.loyalty"), number("get_loyalty.loyalty")),
      exp_(nullptr, number("get_exp.exp")),
      levelBar_(find<ShareExp>("content.dataMc.have_exp.exp"), number("have_exp.level")) {
    for (const char* gain : {"get_money.money", "get_loyalty.loyalty", "get_exp.exp"}) {
        number(gain)->setStyle(ShareNumberConst::NUMBER_PIXELS_36);
        number(gain)->setColor(gainColour);
    }
    for (const char* held : {"have_money.money", "have_loyalty.loyalty", "have_exp.level"}) {
        number(held)->setStyle(ShareNumberConst::NUMBER_PIXELS_28);
        number(held)->setAlign(ShareNumberConst::ALIGN_RIGHT);
    }
    part<ShareExp>("dataMc.have_exp.exp").setExpWidth(levelBarWidth);
    // These clips hold still when they come on stage, because the chain starts them itself with
    // playUIAni().
    for (const char* clip : {"dataMc", "lvup_mc", "add_friend_ani"})
        part<UIAnimation>(clip).setWhenAdded(UIAnimation::WhenAdded::wait);
    part("add_friend_ani").setChildrenTakeTaps(true);

    // The stop callbacks here link the steps of a win. Stars have two ways in, the end of the
    // level-up box or, without a level, the end of the experience count.
    part<UIAnimation>("dataMc").registerStopCallback({this, &PanelFightResult::onGainsShown});
    part<UIAnimation>("lvup_mc").registerStopCallback({this, &PanelFightResult::playStars});
    part<UIAutoAnimation>("heading.rank_ani").registerStopCallback({this, "stars", [this](int) {
                                                                        // The stars are the last step, so from here on a tap
                                                                        // closes the panel.
                                                                        isUnfolding_ = false;
                                                                    }});
    exp_.registerStopCallback({this, &PanelFightResult::onExpCounted});
    levelBar_.registerLevelUpCallback({this, &PanelFightResult::onLevelUp});

    child("mouse_mc").listen(stage::on::tap, this, &PanelFightResult::onTap);
    raiseOnTap("content.add_friend_ani.info.btn_confirm", EVENT_PANEL_FIGHT_RESULT_CLICK_CONFIRM_ADD_FRIEND);
    raiseOnTap("content.add_friend_ani.info.btn_cancel", EVENT_PANEL_FIGHT_RESULT_CLICK_CANCEL_ADD_FRIEND);
}

std::shared_ptr<ShareNumber> PanelFightResult::number(const std::string& path) const {
    return find<ShareNumber>("content.dataMc." + path);
}

// ---------------------------------------------------------------- what is shown

void PanelFightResult::clear() {
    // Timers and counts stop before anything is reset, or they could write into the fresh state.
    stopEverything();
    // Frame 1 is more than a first picture: onLevelUp() takes it as the sign that the box has not
    // been played.
    for (const char* clip : {"dataMc", "lvup_mc", "heading.rank_ani"}) part<stage::Clip>(clip).showFrame(1);
    for (const char* holder : {"get_card_mc", "add_friend_ani.cardMc.card"}) part(holder).removeChildren();
    child("adviser.lose_box").removeChildren();
}

void PanelFightResult::initData(const FightResultData& result) {
    // Stored before the rest, since the cards, limits and stranger below are drawn from the copy.
    result_ = result;
    for (const char* gain : {"get_money.money", "get_loyalty.loyalty", "get_exp.exp"})
        number(gain)->setNumber(0);
    number("have_money.money")->setNumber(result.moneyCurr);
    number("have_loyalty.loyalty")->setNumber(result.loyaltyCurr);
    number("have_exp.level")->setNumber(result.levleCurr);
    // An unset fraction is -1, which the bar shows as empty.
    part<ShareExp>("dataMc.have_exp.exp").setCurExp(std::max(result.expCurr, 0.0));
    constexpr double titleFoot = 38;  // a long name takes two lines, clear of the hero's spear
    auto& title = part<stage::TextField>("heading.title_name");
    title.setText(result.battleName);
    // The foot of the title stays at 38 and the text grows upwards: a height of 50 gives y = -12,
    // a height of 25 gives 13. The text has to be set first, as its height is measured here.
    title.setY(titleFoot - title.textHeight());
    child("ground").setGrey(!result.isWin);
    part("triumph").setVisible(result.isWin);
    part("heading.FightResultWin").setVisible(result.isWin);
    part("heading.FightResultLose").setVisible(!result.isWin);
    // The cards are placed at once but invisible; enterCard() brings them in later.
    layOutCards(0);
    showLimits();
    showStranger();
}

// Draws the limits part of the way from old to new. From 20 to 24 at a progress of 0.5 the
// right-hand number reads 22. A limit that doesn't grow keeps its white colour and arrow
// throughout.
void PanelFightResult::showLimits(double progress) {
    for (const auto& [name, limit] : limitRows) {
        const auto& row = part("lvup_mc.lvup." + std::string(name));
        const std::int32_t growth = result_.after.*limit - result_.before.*limit;
        const bool grows = growth > 0;
        row.child<stage::TextField>("cur_num").setText(std::to_string(result_.before.*limit));
        auto& after = row.child<stage::TextField>("after_num");
        after.setText(std::to_string(result_.before.*limit + std::lround(growth * progress)));
        after.setColour(grows ? gainColour : unchangedColour);
        row.child("ArrowGreen").setVisible(grows);
        row.child("ArrowWhite").setVisible(!grows);
    }
}

void PanelFightResult::showStranger() {
    part<stage::TextField>("add_friend_ani.cardMc.user_name").setText(result_.friendName);
    // Somebody who is a friend already needs no card, because playAddFriendAni() makes no offer
    // for that type either.
    if (!result_.friendHero || result_.friendType == Constant::REINFORCEMENT_TYPE_FRIEND) return;
    const auto card = stage::make<HomeCard>();
    card->initByHeroUiData(*result_.friendHero);
    part("add_friend_ani.cardMc.card").addChild(card);
}

// Each card stands in a cell of its own, inside which its entrance moves it.
void PanelFightResult::layOutCards(double alpha) {
    auto& cells = part("get_card_mc");
    cells.removeChildren();
    const auto& cards = result_.getCardList;
    // A few cards stand apart, so that their names don't run into each other.
    const auto columns = double(std::clamp<std::size_t>(cards.size(), 1, cardsPerRow));
    const double cardStep = std::min(widestCardStep, cardsWidth / columns);
    // Centres the row on x = 0, counting a full place for the last card. Three cards: step 124,
    // left = -(248 + 100) / 2 = -174, so they stand at -174, -50 and 74. Six cards: step 100, left
    // = -300. The count is held to at least 1, so that no cards doesn't divide by zero.
    const double left = -(cardStep * (columns - 1) + cardsWidth / double(cardsPerRow)) / 2;
    for (std::size_t index = 0; index < cards.size(); ++index) {
        const auto cell = stage::make("getCard" + std::to_string(index));
        const std::size_t row = index / cardsPerRow;
        cell->setPosition(left + cardStep * double(index % cardsPerRow), NamedCard::ROW_HEIGHT * double(row));
        cell->addChild(stage::make<NamedCard>(cards[index]));
        // The card has to stay the first child of its cell, because enterCard() finds it there.
        cell->children().front()->setAlpha(alpha);
        cells.addChild(cell);
    }
}

// More than two rows of drops become smaller. The level-up follows them, and all stands in the middle.
void PanelFightResult::arrange() {
    auto &cells = part("get_card_mc"), &levelUp = part("lvup_mc");
    // Rounds up: 13 drops make 3 rows, which are scaled by 2/3 to take the height of two.
    const std::size_t rows = (result_.getCardList.size() + cardsPerRow - 1) / cardsPerRow;
    const double height = NamedCard::ROW_HEIGHT * double(rows);
    cells.setScale(height > mostCardsHeight ? mostCardsHeight / height : 1);
    constexpr double air = 18;
    levelUp.setY(cells.y() + std::min(height, mostCardsHeight) + air);

    // With the gains hidden the page ends at a fixed mark. Otherwise it ends at the level-up box,
    // whose height counts just when a level was gained.
    const double used = !part("dataMc").visible()
                            ? part("pageEnd").y()
                            : levelUp.y() + (result_.lvupLevel > 0 ? levelUp.height() : 0);
    const auto& hint = child("click_screen_ani");
    const double spare = hint.y() - used;
    // Where there is room for it, the treasure stands on the floor below.
    constexpr double hoardHeight = 230, leastAir = 70;
    // The hoard needs 230 + 2 * 70 = 370 of free height. With 400 spare it shows, and the content
    // starts at (400 - 230) / 2 = 85; with 300 it stays away, and the content starts at 150.
    const bool hasHoard = result_.isWin && part("dataMc").visible() && spare >= hoardHeight + 2 * leastAir;
    child("hoard").setVisible(hasHoard);
    child("content").setPosition(hint.x(), int((spare - (hasHoard ? hoardHeight : 0)) / 2));
}

void PanelFightResult::present(Presentation presentation) {
    // Sets what is visible for one of the three states: win, loss or the offer to add a friend.
    // The stars follow the result and not the state, so they stay during an offer after a win.
    for (const char* gains : {"get_card_mc", "lvup_mc", "dataMc"})
        part(gains).setVisible(presentation == Presentation::win);
    part("heading.rank_ani").setVisible(result_.isWin);
    child("adviser.lose_box").removeChildren();
    child("adviser").setVisible(presentation == Presentation::lose);
    const bool isOffer = presentation == Presentation::addFriend;
    // The hero stands behind the gains, which hide that he ends at the belt. Without him, the heading has the
    // middle for itself.
    part("triumph.hero").setVisible(!isOffer);
    part("triumph.dropLight").setVisible(!isOffer);
    constexpr double headingAlone = 102, starsAlone = 218, starsBesideHero = 196;
    constexpr stage::Point triumphAroundCard{-120, 290};
    const bool isBesideHero = presentation == Presentation::win;
    part("heading").setX(isBesideHero ? 0 : headingAlone);
    part("heading.rank_ani").setX(isBesideHero ? starsBesideHero : starsAlone);
    const stage::Point triumph = isOffer ? triumphAroundCard : stage::Point();
    part("triumph").setPosition(triumph.x, triumph.y);
    child("click_screen_ani").setVisible(!isOffer);
    // This is the layer whose tap skips or closes. It goes away during the offer, which leaves the
    // confirm and cancel buttons to answer it.
    child("mouse_mc").setVisible(!isOffer);
    part("add_friend_ani").setVisible(isOffer);
    // Has to come last, because arrange() reads the visibility of the gains set above.
    arrange();
}

void PanelFightResult::playAni() {
    // A loss has nothing to unfold, so its first tap already asks to close.
    isUnfolding_ = result_.isWin;
    present(result_.isWin ? Presentation::win : Presentation::lose);
    if (result_.isWin) return part<UIAnimation>("dataMc").playUIAni();
    const auto adviser = stage::make<PanelNPCChatBox>();
    adviser->setText(StringTable::inst().getStr(StringTable::UI_FIGHT_LOSE_TXT));
    child("adviser.lose_box").addChild(adviser);
}

void PanelFightResult::playAddFriendAni() {
    if (result_.friendType == Constant::REINFORCEMENT_TYPE_FRIEND) return;
    present(Presentation::addFriend);
    part<UIAnimation>("add_friend_ani").playUIAni();
}

// ---------------------------------------------------------------- a win unfolds

void PanelFightResult::onGainsShown() {
    // enterCard() reads a cell straight away, so a win without drops has to go past it.
    if (result_.getCardList.empty()) return startCounts();
    enterCard(0);
}

void PanelFightResult::enterCard(std::size_t index) {
    const auto cells = part("get_card_mc").children();
    playWonCard(cells[index]->children().front());
    // The counts start together with the entrance of the last card, without another pause.
    if (index + 1 == cells.size()) return startCounts();
    auto& timer = GlobalTimer::instance();
    // The id is kept so that a skip can cancel the next card. The pause is ten frames in
    // milliseconds: at 25 frames a second, 1000 / 25 * 10 = 400.
    nextCard_ =
        timer.addCallback({this, "next card", [this, index] { enterCard(index + 1); }},
                          int(1000 / timer.frameRate() * framesBetweenCards), GlobalTimer::Repeat::once);
}

void PanelFightResult::startCounts() {
    // All four counts run side by side, but just two lead on: the level bar reports level-ups, and
    // the experience count may start the stars. An unset number of levels, -1, is passed as 0.
    money_.start(result_.getMoney);
    loyalty_.start(result_.getLoyalty);
    exp_.start(result_.getExp);
    levelBar_.start(result_.expCurr, result_.expTarget, std::max(result_.lvupLevel, 0));
}

// The box comes with the first of several levels, and stays.
void PanelFightResult::onLevelUp() {
    SoundManager::instance().play(SoundManager::MUSIC_LEVEL_UP);
    auto& box = part<UIAnimation>("lvup_mc");
    // The sound plays at each level, the box once. The timer id catches a level reached while the
    // limits still count; the frame catches one reached after that, when the id is 0 again.
    if (limitsCount_ != 0 || box.frame() != 1) return;
    box.playUIAni();
    limitsFrame_ = 0;
    // Puts the old values up before the timer's first call, so the box doesn't open with the new
    // ones.
    showLimits(0);
    limitsCount_ = GlobalTimer::instance().addCallback({this, &PanelFightResult::countLimits});
}

void PanelFightResult::countLimits() {
    constexpr int lastFrame = 36;
    showLimits(double(++limitsFrame_) / lastFrame);
    // Call 18 shows half of the growth and call 36 exactly the new values; then the timer removes
    // itself and its id returns to 0, the mark for no timer.
    if (limitsFrame_ == lastFrame) GlobalTimer::instance().removeCallback(std::exchange(limitsCount_, 0));
}

void PanelFightResult::onExpCounted() {
    // With a level gained the stars wait for the level-up box, whose stop callback starts them;
    // starting them here too would play them twice.
    if (result_.lvupLevel <= 0) playStars();
}

// The frame at which a given number of stars is shown: 3 stars give 20 + 2 * 10 = 40, and 5 give
// 60. A rank outside 1 to 5 counts as one star.
int PanelFightResult::starsFrame() const {
    const int stars = result_.rank >= 1 && result_.rank <= mostResultStars ? result_.rank : 1;
    return firstStarFrame + (stars - 1) * framesPerStar;
}

void PanelFightResult::playStars() {
    part<UIAutoAnimation>("heading.rank_ani").playUIAni(0, starsFrame());
}

void PanelFightResult::stopEverything() {
    isUnfolding_ = false;
    // exchange() takes each id and leaves 0 in its place, so a timer is not removed twice.
    for (GlobalTimer::Id* timer : {&nextCard_, &limitsCount_})
        GlobalTimer::instance().removeCallback(std::exchange(*timer, 0));
    for (NumberAnimation* count : {&money_, &loyalty_, &exp_}) count->stop();
    levelBar_.stop();
    for (const char* clip : {"dataMc", "lvup_mc", "heading.rank_ani"}) part<stage::Clip>(clip).stop();
}

void PanelFightResult::skip() {
    // Stops the counts and timers before the final values are written, or a running step would
    // overwrite them.
    stopEverything();
    const auto showEnd = [](stage::Clip& clip) { clip.showFrame(clip.frames()); };
    showEnd(part<stage::Clip>("dataMc"));
    // Without a level gained the box stays on its first frame.
    if (result_.lvupLevel > 0) showEnd(part<stage::Clip>("lvup_mc"));
    showLimits();
    part<stage::Clip>("heading.rank_ani").showFrame(starsFrame());
    // Builds the cards anew at full opacity, which also replaces those caught halfway through
    // their entrance.
    layOutCards(1);

    number("get_money.money")->setNumber(result_.getMoney);
    number("get_loyalty.loyalty")->setNumber(result_.getLoyalty);
    number("get_exp.exp")->setNumber(result_.getExp);
    // Widened before adding, so that a large holding plus the gain can't overflow an int32.
    number("have_money.money")->setNumber(std::int64_t{result_.moneyCurr} + result_.getMoney);
    number("have_loyalty.loyalty")->setNumber(std::int64_t{result_.loyaltyCurr} + result_.getLoyalty);
    number("have_exp.level")->setNumber(result_.levleCurr + result_.lvupLevel);
    part<ShareExp>("dataMc.have_exp.exp").setCurExp(result_.expTarget);
}

void PanelFightResult::onTap() {
    // The first tap during a win jumps to the end, which clears isUnfolding_; the next one raises
    // the event to close.
    if (isUnfolding_) return skip();
    invokeCallback(DisplayEvent(EVENT_PANEL_FIGHT_RESULT_CLICK_HIDE));
}

}  // namespace talvek

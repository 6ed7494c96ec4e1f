/*
 * Runs the practice wheel. A tap becomes a level and an event; the results come back as steps,
 * which wait in steps_ and are shown one after another. When the effects of a step are over,
 * onStopGetReward lights the next level and goes on, or endDisplay reports the end and lets taps
 * in again. Each effect remembers the stepNumber_ it was made under, and one that ends late is
 * ignored. Costs, holdings and book count have to be set before, because the display counts on
 * from them.
 */
#include "talvek/ui/artofwar/art_of_war_practice.h"

#include <cmath>
#include <numbers>

#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/sound/sound_manager.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/animation/move_animation.h"
#include "talvek/ui/animation/ui_animation.h"
#include "talvek/ui/artofwar/art_of_war_event.h"
#include "talvek/ui/artofwar/book_rows.h"
#include "talvek/ui/artofwar/panel_art_of_war.h"
#include "talvek/ui/equip/equip_looks.h"
#include "talvek/ui/hero/card_util.h"
#include "talvek/ui/share/disable_style_simple_button.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/share/share_auto_bottom.h"

namespace talvek {

namespace {

constexpr double sectorDegrees = 72, radiansPerDegree = std::numbers::pi / 180;

// Where the nth card of a level appears. Further cards go round the wheel, a card's width apart.
stage::Point rewardSpot(int level, int nth) {
    constexpr double radius = 190, degreesPerCard = 50;
    constexpr int scatter = 12;
    // The angle counts from the negative y axis. The first card of level 1 stands at 72 degrees,
    // the second at 22; an nth of −1 gives 122, on the other side of the first.
    const double angle = (level * sectorDegrees - nth * degreesPerCard) * radiansPerDegree;
    return {radius * std::sin(angle) + Utility::randomInt(-scatter, scatter),
            -radius * std::cos(angle) + Utility::randomInt(-scatter, scatter)};
}

}  // namespace

ArtOfWarPractice::ArtOfWarPractice() : DisplayBase("ArtOfWarPractice") {
    using Panel = PanelArtOfWar;
    auto& symbols = stage::World::current().get<stage::Symbols>();
    auto& title = child<SelectListTitle>("titleMc");
    title.setShowBackBtn(false);
    const auto back = symbols.create<DisableStyleSimpleButton>("BtnBack");
    const auto bookRoom = symbols.create<DisableStyleSimpleButton>("BtnArtOfWarBookRoom");
    back->listen(stage::on::tap, {this, "back", [this](stage::Event&) {
                                      invokeCallback(DisplayEvent(Panel::EVENT_PRACTICE_BACK_HOME));
                                  }});
    bookRoom->listen(stage::on::tap, this, &ArtOfWarPractice::onBookRoom);
    title.setAutoBtn(back);
    title.setAutoBtn(bookRoom);

    auto& tabs = child<ShareAutoBottom>("strip.bottom");
    tabs.setAutoBtn({symbols.create("ArtOfWarIcon"), symbols.create("LeaderSkillIcon")});
    tabs.registerChangeBtnCallback(
        {this, "tab", [this](int) { invokeCallback(DisplayEvent(Panel::EVENT_CHANGE_LEADER_SKILL)); }});

    child("practice.mouseMc").listen(stage::on::tap, this, &ArtOfWarPractice::onClickPractice);
    raiseOnTap("practice.btn_all_pratice", Panel::EVENT_AUTO_PRACTICE);
    // onGetCardAniStop starts it when a card arrives, so it must not play on coming into view.
    child<UIAnimation>("practice.btnAni").setWhenAdded(UIAnimation::WhenAdded::wait);
}

// ---------------------------------------------------------------- taps

int ArtOfWarPractice::levelAt(double degrees) {
    // Takes degrees from 0 to 360, counted from the positive x axis. 10 gives level 1 and 50 gives
    // level 2. With five levels, 350 rounds up to 5, and the remainder brings it back to level 1,
    // whose sector lies across zero.
    constexpr double endOfFirst = 18;
    return int(std::ceil((degrees - endOfFirst) / sectorDegrees)) % LEVEL_AMOUNT + 1;
}

void ArtOfWarPractice::onClickPractice(stage::Event& tap) {
    const auto* finger = dynamic_cast<stage::PointerEvent*>(&tap);
    if (!finger || finger->hasMoved) return;  // a swipe pays for nothing
    const stage::Point at = child("practice").toLocal(finger->position);
    const double degrees = std::atan2(at.y, at.x) / radiansPerDegree;
    // atan2 gives −180 to 180, so the negative half is moved up to suit levelAt.
    const int level = levelAt(degrees < 0 ? degrees + 360 : degrees);
    if (!isOpen(level)) return;
    // Hidden before the event goes out, so that a second tap can't order another practice. setIdle
    // brings it back.
    child("practice.mouseMc").setVisible(false);
    invokeCallback(ArtOfWarPracticeEvent(PanelArtOfWar::EVENT_PRACTICE, level));
}

void ArtOfWarPractice::onBookRoom() {
    // The step on show still plays to its end; the series stops after it, and endDisplay passes
    // the flag on.
    isCutShort_ = true;
    invokeCallback(DisplayEvent(PanelArtOfWar::EVENT_BOOKROOM));
}

void ArtOfWarPractice::endPractice() {
    // While rewards are on show, the controls come back through endDisplay.
    if (!isShowingRewards()) setIdle(true);
}

void ArtOfWarPractice::setIdle(bool isIdle) {
    child("practice.mouseMc").setVisible(isIdle);
    child<stage::Button>("practice.btn_all_pratice").setEnabled(isIdle);
}

void ArtOfWarPractice::showLeaderSkillOpenAni(std::int32_t level) {
    child<ShareAutoBottom>("strip.bottom").showOpenAni(level, 1);
}

// ---------------------------------------------------------------- numbers

void ArtOfWarPractice::setPracticeNeed(int level, const BookCosts& costs) {
    constexpr double rowHeight = 30;
    // Levels count from 1. The costs are kept because showGetRewardAni takes them off the
    // holdings.
    costs_.at(std::size_t(level - 1)) = costs;
    double y = 0;
    for (const auto& [name, cost] :
         {std::pair{"money", costs.money}, {"cash", costs.cash}, {"energy", costs.energy}}) {
        auto& row = child("practice.practice" + std::to_string(level) + ".costs").child(name);
        row.setVisible(cost > 0);
        row.child<stage::TextField>("num").setText(std::to_string(cost));
        // Closes the gaps: with money and energy but no cash, the rows stand at 0 and 30.
        if (cost > 0) row.setY(std::exchange(y, y + rowHeight));
    }
}

void ArtOfWarPractice::setUserHave(const BookCosts& have, std::int32_t maxEnergy) {
    have_ = have;
    maxEnergy_ = maxEnergy;
    child<stage::TextField>("userHave.money").setText(std::to_string(have.money));
    child<stage::TextField>("userHave.cash").setText(std::to_string(have.cash));
    child<stage::TextField>("userHave.energy")
        .setText(std::to_string(have.energy) + "/" + std::to_string(maxEnergy));
}

void ArtOfWarPractice::setArtOfWarBookNum(std::int32_t amount, std::int32_t bagSize) {
    bookAmount_ = amount;
    bagSize_ = bagSize;
    child<stage::TextField>("practice.artofwar_book_num")
        .setText(std::to_string(amount) + "/" + std::to_string(bagSize));
}

void ArtOfWarPractice::setAllPracticeTimes(std::int32_t times) {
    child<stage::TextField>("practice.practiceTimes")
        .setText(std::to_string(times) + StringTable::inst().getStr(StringTable::UI_LAST_TIMES_TXT));
}

// ---------------------------------------------------------------- light

bool ArtOfWarPractice::isOpen(int level) const {
    // A level that the list doesn't reach counts as closed.
    return level <= std::ssize(openLevels_) && openLevels_[std::size_t(level - 1)];
}

void ArtOfWarPractice::setPracticeIsEnabled(const std::vector<bool>& openLevels) {
    // The old list shows which level is new. It is empty at the first call, so levels that are
    // open from the start appear without the opening effect.
    const std::vector<bool> before = std::exchange(openLevels_, openLevels);
    openLevels_.resize(LEVEL_AMOUNT);
    // The light points at the highest open level, and at level 1 if none is open.
    int highest = 1, newlyOpen = 0;
    for (int level = 1; level <= LEVEL_AMOUNT; ++level) {
        const std::string number = std::to_string(level);
        child("practice.sector" + number).setVisible(isOpen(level));
        child("practice.sector" + number + "_disabled").setVisible(!isOpen(level));
        child("practice.practice" + number).setAlpha(isOpen(level) ? 1 : 0.2);
        if (!isOpen(level)) continue;
        highest = level;
        if (level > 1 && !before.empty() && !before[std::size_t(level - 1)]) newlyOpen = level;
    }
    child("practice.lightAni").setRotation(highest * sectorDegrees);
    child("practice.lightAni").setVisible(newlyOpen == 0);
    if (newlyOpen == 0) return;

    // The former clip has to be halted first: onLightOpenAniStop removes whatever opening_ holds,
    // which by then would be the new one.
    if (opening_) opening_->stop();
    opening_ = stage::make<UIAnimation>("LightOpenAni");
    opening_->setRotation(newlyOpen * sectorDegrees);
    opening_->registerStopCallback({this, &ArtOfWarPractice::onLightOpenAniStop});
    DisplayUtil::replaceContent(child("practice.lightOpenAni"), opening_);
    opening_->playUIAni();
    SoundManager::instance().play(SoundManager::MUSIC_CARD_UPDATED);
}

void ArtOfWarPractice::onLightOpenAniStop() {
    // Emptied at once, since onStopGetReward takes a filled opening_ as a sign to wait.
    std::exchange(opening_, nullptr)->removeFromParent();
    child("practice.lightAni").setVisible(true);
    // An opening outside a series finds the flag unset and starts no rewards.
    if (std::exchange(waitsForOpening_, false)) isCutShort_ ? endDisplay() : showGetRewardAni();
}

// ---------------------------------------------------------------- rewards

void ArtOfWarPractice::setPracticeGetReward(PracticeStep step) {
    isAllPractice_ = false;
    startDisplay({std::move(step)});
}

void ArtOfWarPractice::setAllPracticeGetReward(std::vector<PracticeStep> steps) {
    isAllPractice_ = true;
    startDisplay(std::move(steps));
}

void ArtOfWarPractice::startDisplay(std::vector<PracticeStep> steps) {
    for (auto& step : steps) {
        // The level is later an index into the costs and the open levels, so one out of range
        // becomes 1.
        if (step.level < 1 || step.level > LEVEL_AMOUNT) step.level = 1;
    }
    steps_.assign(steps.begin(), steps.end());
    isCutShort_ = waitsForOpening_ = false;
    setIdle(false);
    // Reads the first step, so the list must not be empty.
    showGetRewardAni();
}

void ArtOfWarPractice::showGetRewardAni() {
    const PracticeStep step = steps_.front();
    ++stepNumber_;
    child("practice.lightAni").setVisible(false);
    int cardsShown = 0;
    std::int32_t money = 0;
    for (const ShareCardData& card : step.cards) {
        if (card.type == Constant::CURRENCY_TYPE_MONEY) {
            money = card.amount;
        } else {
            // Only cards count here: in card, money, card the second card still gets spot 1.
            showCard(card, rewardSpot(step.level, cardsShown++));
        }
    }
    const BookCosts& cost = costs_[std::size_t(step.level - 1)];
    // Reward and cost are settled together: 500 money with a reward of 80 and a cost of 100 shows
    // 480.
    setUserHave({have_.money + money - cost.money, have_.cash - cost.cash, have_.energy - cost.energy},
                maxEnergy_);

    if (money > 0) {
        auto& coins = playOnWheel("GetRewardMoney", rewardSpot(step.level, cardsShown > 0 ? -1 : 0));
        coins.child<stage::TextField>("getMoney.num").setText("+" + std::to_string(money));
        // Coins end the step only if there are no cards; otherwise the hub does. The stop callback
        // can't be used for it, because playOnWheel has it remove the clip.
        if (cardsShown == 0) coins.registerPlayCallback(coins.frames(), endOfThisStep());
    } else if (cardsShown == 0) {
        // A step that brings nothing still needs an effect, or nothing would call for the next
        // one.
        auto& sparks = playOnWheel("GetRewardCardHide", rewardSpot(step.level, 0));
        sparks.registerPlayCallback(sparks.frames(), endOfThisStep());
    }
}

void ArtOfWarPractice::showCard(const ShareCardData& card, stage::Point spot) {
    constexpr double halfCard = 52, plateMargin = 12;
    const auto face = makeSmallCard(card);
    face->setPivot(halfCard, halfCard);
    auto& clip = playOnWheel("GetRewardCard", spot);
    clip.child("card").addChild(face);
    clip.child("rays").setTint(CardUtil::getQualityColor(card.color));
    auto& name = clip.child<stage::TextField>("cardName.text");
    name.setText(card.name);
    name.setColour(CardUtil::getQualityColor(card.color));
    clip.child("cardName.plate").setHeight(name.textHeight() + plateMargin);
    // Replaces the callback from playOnWheel, so it has to remove the clip itself, also when the
    // step is over and the card no longer flies.
    clip.registerStopCallback({this, "arrive", [this, &clip, face, number = stepNumber_] {
                                   if (number == stepNumber_) onGetCardAniStop(clip, face);
                                   clip.removeFromParent();
                               }});
    if (card.type == Constant::CARD_TYPE_ARTOFWAR_BOOK) setArtOfWarBookNum(bookAmount_ + 1, bagSize_);
}

void ArtOfWarPractice::onGetCardAniStop(stage::Node& clip, const stage::NodePointer& face) {
    playOnWheel("GetRewardCardHide", clip.position());
    child("practice.getRewardAni").addChild(face);
    face->setPosition(clip.x(), clip.y());
    // The face flies to the origin of the wheel and is removed there. The run holds itself until
    // then.
    stage::make<MoveAnimation>(face, clip.position(), stage::Point{0, 0})->start();
    auto& hub = child<UIAnimation>("practice.btnAni");
    // Several cards may arrive in one step. The hub plays on undisturbed, with one sound, and its
    // end closes the step for all of them.
    hub.registerStopCallback(endOfThisStep());
    if (!hub.playing() && onStage()) SoundManager::instance().play(SoundManager::MUSIC_CARD_ABSORBED);
    hub.playUIAni();
}

// The clip plays also while the wheel is out of view, and takes itself away at its end.
UIAnimation& ArtOfWarPractice::playOnWheel(const char* symbol, stage::Point spot) {
    const auto clip = stage::make<UIAnimation>(symbol);
    clip->setPosition(spot.x, spot.y);
    clip->registerStopCallback({clip.get(), &stage::Node::removeFromParent});
    // Goes in at the bottom, beneath whatever is on the wheel already.
    child("practice.getRewardAni").addChildAt(clip, 0);
    clip->playUIAni();
    return *clip;
}

stage::Callback<void()> ArtOfWarPractice::endOfThisStep() {
    // The number is taken now, not when the effect ends, and so names the step the effect belongs
    // to.
    return {this, "end of step", [this, number = stepNumber_] {
                if (number == stepNumber_) onStopGetReward();
            }};
}

// During a series the light follows the tries: a level goes dark when it was practised.
void ArtOfWarPractice::onStopGetReward() {
    // Raised first, so that other effects of this step can't end it a second time.
    ++stepNumber_;
    if (isCutShort_ || steps_.size() == 1) return endDisplay();
    // A copy, because setPracticeIsEnabled compares the new list with openLevels_. From level 3 to
    // 4, level 3 closes and 4 opens with its effect. From 3 to 3 it closes and opens within the
    // copy, nothing is new, and the next step starts at once.
    std::vector<bool> open = openLevels_;
    open.resize(LEVEL_AMOUNT);
    if (const int level = steps_.front().level; level > 1) open[std::size_t(level - 1)] = false;
    steps_.pop_front();
    open[std::size_t(steps_.front().level - 1)] = true;
    setPracticeIsEnabled(open);
    waitsForOpening_ = opening_ != nullptr;
    if (!waitsForOpening_) showGetRewardAni();
}

void ArtOfWarPractice::endDisplay() {
    // Made before the steps are cleared, as it needs the level of the last one shown.
    ArtOfWarPracticeEvent event(isAllPractice_ ? PanelArtOfWar::EVENT_ALL_PRACTICE_ANIMATION_STOP
                                               : PanelArtOfWar::EVENT_PRACTICE_ANIMATION_STOP,
                                steps_.front().level);
    event.isShowTips = !isCutShort_;
    steps_.clear();
    setIdle(true);
    // Called last, when the page is idle again, so the receiver can start another display from it.
    invokeCallback(event);
}

}  // namespace talvek

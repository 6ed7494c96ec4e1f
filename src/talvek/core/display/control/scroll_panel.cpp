/*
 * Turns presses, moves and wheel notches into a position of the body, where 0 shows its start and
 * minY() its end. A gesture goes from pressed through follow to endGesture, with gesture_ holding
 * its start, direction and latest steps. A quick vertical release, or a body left beyond an end,
 * then hands over to one timer callback, which rolls or springs back depending on isReturn_.
 * Whether the children take taps doubles as the sign that a gesture is still a tap.
 */
#include "talvek/core/display/control/scroll_panel.h"

#include <algorithm>
#include <cmath>

#include "stage/clock.h"
#include "stage/image.h"
#include "stage/stage.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/core_constant.h"
#include "talvek/core/display/control/list_panel.h"
#include "talvek/core/util/utility.h"

namespace talvek {

namespace {

constexpr int SCROLL_BAR_SPACE = 2;
constexpr double MOUSE_OVER_CLICK_DISTANCE_DPI = 0.1;  // inches
constexpr int RESISTANCE_PARAMETER = 1;                // units that a roll loses more with every frame
constexpr int RETURN_SPEED = 25;                       // units a frame
constexpr double OUT_RESISTANCE_PARAMETER = 0.7;
constexpr int PAGE_NUMBERS_HEIGHT = 40;
constexpr std::size_t MOVE_POINT_RECORD_AMOUNT = 4;
constexpr double wheelStep = 80;                      // units a notch
constexpr double fastestRoll = 3, slowestRoll = 0.2;  // units a millisecond

std::int64_t now() {
    return std::int64_t(stage::World::current().get<stage::Clock>().milliseconds());
}

stage::Node& stageRoot() {
    return stage::World::current().get<stage::Stage>().root();
}

}  // namespace

ScrollPanel::ScrollPanel(stage::NodePointer body, stage::NodePointer bar, int width, int height,
                         const ScrollOptions& options)
    : outerWidth_(width),
      outerHeight_(height),
      inductionZone_(stage::make<stage::Box>(width, height, stage::Colour(), 0)),
      showPageNumber_(options.isShowPageNumber) {
    addChild(inductionZone_);
    // Either early return leaves scrollBody_ null, which is what setSize, hide and destroy test
    // before they touch the other parts.
    if (!body || !bar) {
        Utility::debug(*this, "A scroll panel needs a body and a bar.");
        return;
    }
    if (width <= 0 || height <= 0) {
        Utility::debug(*this, "A scroll panel can't be " + std::to_string(width) + " x " +
                                  std::to_string(height) + " in size.");
        return;
    }
    scrollBody_ = std::move(body);
    scrollBodyContainer_ = stage::make();
    scrollBodyContainerMask_ = stage::make<stage::Box>(width, height);
    scrollBodyContainer_->addChild(scrollBodyContainerMask_);
    scrollBodyContainer_->setMask(scrollBodyContainerMask_);
    scrollBodyContainer_->addChild(scrollBody_);
    addChild(scrollBodyContainer_);

    list_ = dynamic_cast<ListPanel*>(scrollBody_.get());
    if (list_) {
        // Has to come before refreshPageNumber and minY(), since the page size decides how many
        // pages there are and how high one is.
        list_->setAmountPerPage(options.amountPerPage > 0 ? options.amountPerPage : list_->totalItemLength());
        if (options.amountPerPage == 1) list_->cachePageEnable = true;
        list_->backwardShow = options.backwardShow;
        list_->showAll = false;
    }
    showsSingleRecords_ = options.amountPerPage == 1;
    refreshPageNumber();
    // With 20 rows of 100 on the page and a window of 660, the body begins at 660 - 2000 = -1340.
    if (options.backwardShow) scrollBody_->setY(minY());

    const bool isLongList = list_ && list_->totalItemLength() > list_->getDisplayAreaAmount() &&
                            options.amountPerPage != 1 && list_->itemHeight < 200;
    if (CoreConstant::run().CURRENT_QUALITY != CoreConstant::QUALITY_TYPE_HIGH && options.bgOptimize &&
        isLongList)
        addChildAt(stage::make<stage::Box>(width, height, stage::Colour(0x533517)), 0);

    scrollBar_ = std::move(bar);
    scrollBar_->ignoreTaps();
    scrollBar_->setX(width - scrollBar_->width() - SCROLL_BAR_SPACE);
    addChild(scrollBar_);
    calculateScrollBar();

    // A list takes gestures only from bodyBuilt on. Any other body is complete already, so it
    // listens at once.
    if (list_) {
        list_->listen(ListPanelEvent::ANIMATION_FINISHED, this, &ScrollPanel::bodyBuilt);
        list_->listen(ListPanelEvent::PAGE_INDEX_CHANGE, this, &ScrollPanel::refreshPageNumber);
        list_->listen(ListPanelEvent::PAGE_INDEX_CHANGE, this, &ScrollPanel::calculateScrollBar);
    } else {
        scrollBody_->setCached(true);
        awaitGesture();
    }
}

void ScrollPanel::addedToStage() {
    const auto& stage = stage::World::current().get<stage::Stage>();
    pageTurnDis_ = int(stage.width() / 3);
    pageTurnSpeed_ = 0.4 * stage.width() / std::max(outerWidth_, 1);
    clickDistance_ = int(MOUSE_OVER_CLICK_DISTANCE_DPI * stage.unitsPerInch());
}

// Runs for the first build only, then puts calculateScrollBar in its own place. Later builds, as
// after a page turn, must not start listening for presses again while a gesture may be under way.
void ScrollPanel::bodyBuilt() {
    calculateScrollBar();
    list_->unlisten(ListPanelEvent::ANIMATION_FINISHED, this, &ScrollPanel::bodyBuilt);
    list_->listen(ListPanelEvent::ANIMATION_FINISHED, this, &ScrollPanel::calculateScrollBar);
    awaitGesture();
}

void ScrollPanel::setSize(double width, double height) {
    if (!scrollBody_) return;
    outerHeight_ = int(height);
    // Works from outerHeight_, so the new height has to be stored first.
    fitWindow();
    scrollBar_->setX(outerWidth_ - scrollBar_->width() - SCROLL_BAR_SPACE);
    inductionZone_->setSize(width, height);
    calculateScrollBar();
}

void ScrollPanel::hide() {
    if (!scrollBody_) return;
    if (auto* panel = dynamic_cast<DisplayBase*>(scrollBody_.get())) panel->hide();
    // A panel that was hidden while it sprang back takes taps when it is shown again.
    if (isReturn_) scrollBody_->setY(std::clamp(int(scrollBody_->y()), minY(), maxY()));
    // Comes last because it clears isReturn_, on which the clamp above depends.
    stopRoll();
}

void ScrollPanel::destroy() {
    if (!scrollBody_) return;
    // Takes the roll off the timer before the parts leave the tree.
    hide();
    scrollBar_->removeFromParent();
    scrollBodyContainer_->removeFromParent();
    if (auto* panel = dynamic_cast<DisplayBase*>(scrollBody_.get())) panel->destroy();
}

int ScrollPanel::pageIndex() const {
    return list_ ? list_->pageIndex() : 0;
}

int ScrollPanel::pageAmount() const {
    return list_ ? list_->pageAmount() : 0;
}

int ScrollPanel::innerHeight() const {
    // For a list this is the number of records on the page times the row height, so it is right
    // even while rows are still being made.
    if (list_) return list_->getBodyHeight();
    return scrollBody_ ? int(scrollBody_->height()) : 0;
}

// Page dots have a strip of their own below the rows. Pages of one record are laid out around them.
int ScrollPanel::windowHeight() const {
    const bool hasStrip = showPageNumber_ && pageAmount() > 1 && !showsSingleRecords_;
    // A panel 700 high with three pages leaves 660 for the rows.
    return outerHeight_ - (hasStrip ? PAGE_NUMBERS_HEIGHT : 0);
}

// Keeps the mask, the list's display area and the dots in step. It has to run whenever the height
// or the number of pages changes, as both move the lower edge of the window.
void ScrollPanel::fitWindow() {
    scrollBodyContainerMask_->setSize(outerWidth_, windowHeight());
    if (list_) list_->setDisplayArea(0, windowHeight());
    if (pageNumbers_) pageNumbers_->setY(outerHeight_ - PAGE_NUMBERS_HEIGHT);
}

int ScrollPanel::minY() const {
    // A body of 2000 in a window of 700 gives -1300. One of 500 gives 0, the same as maxY(), so it
    // has no room to move.
    return std::min(windowHeight() - innerHeight(), 0);
}

// ---------------------------------------------------------------- a finger

void ScrollPanel::awaitGesture() {
    // Press and wheel are heard only between gestures; pressed takes both off again, so a second
    // finger can't restart a drag.
    listen(stage::on::press, this, &ScrollPanel::pressed);
    listen(stage::on::wheel, this, &ScrollPanel::wheelTurned);
}

void ScrollPanel::pressed(stage::PointerEvent& event) {
    // Must be tested ahead of stopRoll, which would end the return halfway and leave the body
    // beyond its end. A plain roll, in contrast, is caught by the press.
    if (isReturn_) return;
    stopRoll();
    gesture_ = {};
    gesture_.start = gesture_.last = {int(event.position.x), int(event.position.y), now()};
    gesture_.finger = event.finger;
    gesture_.scale = matrixToStage().scale();
    // The drag is reckoned from this position and the finger's start, not from the previous frame,
    // so rounding doesn't add up.
    gesture_.bodyX = int(scrollBody_->x());
    gesture_.bodyY = int(scrollBody_->y());
    unlisten(stage::on::press, this, &ScrollPanel::pressed);
    unlisten(stage::on::wheel, this, &ScrollPanel::wheelTurned);
    listen(stage::on::move, this, &ScrollPanel::moved);
    listen(stage::on::release, this, &ScrollPanel::released);
    listen(stage::on::leave, this, &ScrollPanel::left);
    stageRoot().listen(stage::on::release, this, &ScrollPanel::lifted);
}

void ScrollPanel::moved(stage::PointerEvent& event) {
    // A panel around this one has no part in a vertical drag.
    if (follow({int(event.position.x), int(event.position.y), now()})) event.stop();
}

void ScrollPanel::left(stage::PointerEvent& event) {
    // Moving on to something inside the panel is not leaving it.
    if (contains(event.other)) return;
    // What lies here takes taps again, but a finger that comes back chooses nothing.
    if (list_) list_->moveOutsideListPanel();
    stage::World::current().get<stage::Stage>().refuseTap(event.finger);
    endGesture();
}

// Anywhere. A row that is scrolled away under a quick finger tells nobody here that the finger has left.
void ScrollPanel::lifted(stage::PointerEvent& event) {
    // Another finger that is lifted elsewhere doesn't end this one's drag.
    if (event.finger == gesture_.finger) endGesture();
}

// Leaves gesture_ as it is, because released still reads the direction and steps afterwards, and
// roll the time of the last move.
void ScrollPanel::endGesture() {
    unlisten(stage::on::move, this, &ScrollPanel::moved);
    unlisten(stage::on::release, this, &ScrollPanel::released);
    unlisten(stage::on::leave, this, &ScrollPanel::left);
    stageRoot().unlisten(stage::on::release, this, &ScrollPanel::lifted);
    awaitGesture();
    // Set before startRoll, so that the timer's first call springs back instead of rolling.
    isReturn_ = scrollBody_->y() > maxY() || scrollBody_->y() < minY();
    setChildrenTakeTaps(!isReturn_);  // a row that springs back isn't what the next tap is meant for
    if (isReturn_) startRoll();
    // A sideways drag is undone here whether or not the page then turns.
    scrollBody_->setX(0);
}

void ScrollPanel::wheelTurned(stage::PointerEvent& event) {
    if (innerHeight() <= windowHeight() || isReturn_) return;
    event.stop();  // one that has nothing to scroll leaves the wheel to a panel around it
    stopRoll();
    const double target = scrollBody_->y() + event.wheel * wheelStep;
    // The wheel stops at the ends and never needs a return: from -1280 with minY() at -1300, a
    // notch of -1 aims for -1360 and gets -1300.
    scrollBody_->setY(std::clamp(std::round(target), double(minY()), double(maxY())));
    calculateScrollBar();
}

// Whether it moved the body up or down.
bool ScrollPanel::follow(const Moment& now) {
    gesture_.sumX += std::abs(now.x - gesture_.last.x);
    gesture_.sumY += std::abs(now.y - gesture_.last.y);
    // The direction can change only while this is still a tap. Equal sums, or a direction in which
    // there is nothing to move, leave it at none: such a gesture loses its tap but moves nothing.
    if (isTap()) {
        gesture_.direction = Direction::none;
        if (gesture_.sumY < gesture_.sumX && pageAmount() > 1) gesture_.direction = Direction::horizontal;
        if (gesture_.sumY > gesture_.sumX && innerHeight() > windowHeight())
            gesture_.direction = Direction::vertical;
        if (std::max(gesture_.sumX, gesture_.sumY) <= clickDistance_) return false;
        setChildrenTakeTaps(false);
        // The first step of a calm finger is what the stage has kept to itself. It tells no speed.
        if (std::abs(now.y - gesture_.last.y) < 4 * clickDistance_) gesture_.last.y = now.y;
    }
    if (gesture_.direction == Direction::vertical) {
        // Vertical was chosen for a body higher than the window, so this holds only if one of them
        // has changed size during the drag.
        if (innerHeight() < windowHeight()) return false;
        dragVertically(now);
    }
    if (gesture_.direction == Direction::horizontal)
        scrollBody_->setX(gesture_.bodyX + int((now.x - gesture_.start.x) / gesture_.scale));
    gesture_.last.x = now.x;
    gesture_.last.y = now.y;
    return gesture_.direction == Direction::vertical;
}

void ScrollPanel::dragVertically(const Moment& now) {
    auto& steps = gesture_.steps;
    // Tested before the push, so up to five steps are kept.
    if (steps.size() > MOVE_POINT_RECORD_AMOUNT) steps.pop_front();
    steps.push_back({now.y - gesture_.last.y, now.time - gesture_.last.time, now.time});
    gesture_.last.time = now.time;

    // The body runs a little ahead of a quick finger.
    double ahead = 0;
    for (const Step& step : steps) ahead += step.distance;
    // The average step is added to the finger's way. Steps of 10, 20 and 30 average 20, so a
    // finger 60 below its start moves the body by 80 at a scale of 1.
    const int offset = int(int(now.y - gesture_.start.y + ahead / double(steps.size())) / gesture_.scale);
    int target = gesture_.bodyY + offset;
    if (target > maxY()) {
        // Beyond an end the body follows by only three tenths: a target of 100 past the start
        // becomes 30.
        target = int(target - (target - maxY()) * OUT_RESISTANCE_PARAMETER);
    } else if (target < minY()) {
        target = int(target + (minY() - target) * OUT_RESISTANCE_PARAMETER);
    }
    scrollBody_->setPosition(0, target);
    calculateScrollBar();
}

void ScrollPanel::released(stage::PointerEvent& event) {
    const Moment end{int(event.position.x), int(event.position.y), now()};
    // Kept before follow, which may set the last time to the present and so hide a pause.
    const auto lastMoveTime = gesture_.last.time;
    if (std::abs(end.y - gesture_.last.y) > clickDistance_) follow(end);
    // Read before endGesture, which may let the children take taps again and make every gesture
    // look like one.
    const bool wasTap = isTap();
    endGesture();
    if (wasTap) return;
    // A finger that rests for 100 milliseconds or more before it lifts leaves the body where it
    // is.
    if (gesture_.direction == Direction::vertical && gesture_.steps.size() > 1 &&
        end.time - lastMoveTime < 100) {
        easingSpeed_ = speedOfRelease(end.time);
        // If endGesture has already begun a return, this adds no second callback and the body goes
        // on springing back.
        if (std::abs(easingSpeed_) > slowestRoll) startRoll();
    }
    if (gesture_.direction == Direction::horizontal) turnPage(end);
}

// The speed in units a millisecond; the latest steps count most, and those before a turn of the finger not at
// all.
double ScrollPanel::speedOfRelease(std::int64_t now) const {
    const auto& steps = gesture_.steps;
    // Needs at least one step, which the caller has checked. The latest step is the base, and
    // steps are then added times their index. Distances of 10, 20 and 30 in 16 milliseconds each
    // give 30 + 0 + 20 + 60 = 110 over 16 + 0 + 16 + 32 = 64, about 1.7 units a millisecond at a
    // scale of 1.
    double distance = steps.back().distance, duration = double(steps.back().duration);
    for (std::size_t i = 0; i < steps.size(); ++i) {
        const Step& step = steps[i];
        if (step.distance * distance < 0 || now - step.time > 1000) break;
        distance += step.distance * double(i);
        duration += double(step.duration) * double(i);
    }
    // Moves within the same millisecond have no duration to divide by.
    if (duration == 0) return 0;
    return std::clamp(std::trunc(distance / gesture_.scale) / duration, -fastestRoll, fastestRoll);
}

// Needs list_, which a horizontal direction ensures: it is chosen only with more than one page,
// and without a list there are none. A swipe to the right goes back. At a limit of 0.4, a short
// swipe of 100 turns the page in 200 milliseconds but not in 500.
void ScrollPanel::turnPage(const Moment& now) {
    const int distance = now.x - gesture_.start.x;
    const double speed = distance / std::max(double(now.time - gesture_.start.time), 1.0);
    if (speed > pageTurnSpeed_ || distance > pageTurnDis_) {
        list_->showPreList();
    } else if (speed < -pageTurnSpeed_ || distance < -pageTurnDis_) {
        list_->showNextList();
    }
    calculateScrollBar();
}

// ---------------------------------------------------------------- moving by itself

void ScrollPanel::startRoll() {
    // Rolling and springing back share one callback, and 0 means that there is none.
    if (rolling_ == 0)
        rolling_ = GlobalTimer::instance().addCallback({this, &ScrollPanel::autoRollScrollPanelAni});
}

void ScrollPanel::stopRoll() {
    GlobalTimer::instance().removeCallback(rolling_);
    rolling_ = 0;
    rollAniCount_ = 0;
    // Taps are given back only if a return had taken them.
    if (std::exchange(isReturn_, false)) setChildrenTakeTaps(true);
}

void ScrollPanel::autoRollScrollPanelAni() {
    if (isReturn_) {
        springBack();
    } else {
        roll();
    }
}

void ScrollPanel::roll() {
    const auto time = now();
    // The step follows the time that has passed, and the loss grows by one each frame. At 1 unit a
    // millisecond and 16 milliseconds a frame the steps are 16, 15, 14 and so on, 136 units in
    // all.
    int step = int(easingSpeed_ * double(time - gesture_.last.time));
    const int lost = rollAniCount_++ * RESISTANCE_PARAMETER;
    // Stops at 0 from either side, so the loss can't turn the roll round.
    step = step > 0 ? std::max(step - lost, 0) : std::min(step + lost, 0);
    gesture_.last.time = time;

    const int target = int(scrollBody_->y()) + step, bound = std::clamp(target, minY(), maxY());
    scrollBody_->setY(bound);
    // A roll that meets an end stops there, without running over it.
    if (step == 0 || bound != target) stopRoll();
    calculateScrollBar();
}

void ScrollPanel::springBack() {
    const int y = int(scrollBody_->y());
    // From 60 past the start the body goes to 35, 10 and 0; the last step is cut short so that it
    // doesn't overshoot.
    const int target = y > maxY()   ? std::max(y - RETURN_SPEED, maxY())
                       : y < minY() ? std::min(y + RETURN_SPEED, minY())
                                    : y;
    scrollBody_->setY(target);
    if (target <= maxY() && target >= minY()) stopRoll();
}

// ---------------------------------------------------------------- where the view is

void ScrollPanel::calculateScrollBar() {
    const double inner = innerHeight(), track = windowHeight() - 2 * SCROLL_BAR_SPACE;
    // The bar's height is divided by this, so the bar stays as it was.
    if (inner == 0) {
        Utility::debug(*this, "innerHeight is 0!");
        return;
    }
    // The bar takes the share of the track that the window takes of the body. A window of 700 has
    // a track of 696, so a body of 1392 gets a bar of 348. One of 600 would get 807, more than the
    // window, and the bar is hidden.
    double height = track / inner * track;
    scrollBar_->setVisible(height < windowHeight());
    if (!scrollBar_->visible()) return;
    double y = SCROLL_BAR_SPACE;
    // The test avoids a division by zero. In the same example the body's end, at -692, puts the
    // bar at 2 + 346 = 348, and it reaches just to 696.
    if (inner != track) y -= (track - height) * (scrollBody_->y() / (inner - track));
    if (y + height > track) height = track - y;
    // Past an end the bar shrinks instead of leaving the track: with the body 60 below its start,
    // y would be -28, so the bar stays at 2 with a height of 320.
    if (y < SCROLL_BAR_SPACE) {
        height += y;
        y = SCROLL_BAR_SPACE;
    }
    scrollBar_->setY(y);
    scrollBar_->setHeight(std::max(height, 0.0));
}

void ScrollPanel::refreshPageNumber() {
    if (!list_) return;
    // Comes before the return below, since the strip for the dots may have gone or come even when
    // none are drawn.
    fitWindow();
    const int pages = pageAmount(), current = pageIndex();
    if (pages == 1 || !showPageNumber_) {
        if (pageNumbers_) pageNumbers_->setVisible(false);
        return;
    }
    if (!pageNumbers_) {
        pageNumbers_ = stage::make("pageNumbers");
        pageNumbers_->ignoreTaps();
        pageNumbers_->setY(outerHeight_ - PAGE_NUMBERS_HEIGHT);
        addChild(pageNumbers_);
    }
    pageNumbers_->setVisible(true);
    pageNumbers_->removeChildren();

    // Of many pages only those around the current one have a dot.
    constexpr int most = 20;
    int first = 0, end = pages;
    if (pages > most) {
        // Of 50 pages, index 5 shows 0 to 18, index 25 shows 15 to 34 and index 48 shows 30 to 49.
        // A small dot marks each side where pages are left out.
        end = current <= most / 2 ? most - 1 : std::min(current + most / 2, pages);
        first = std::max(end - most, 0);
    }
    double width = 0;
    // Sets each symbol to the right of the one before; width is the running total.
    const auto add = [&](const char* symbol, double y) {
        const auto dot = stage::World::current().get<stage::Symbols>().create(symbol);
        dot->setPosition(width, y);
        width += dot->width();
        pageNumbers_->addChild(dot);
        return dot;
    };
    if (first > 0) add("PageSmallDot", 15);
    for (int page = first; page < end; ++page) {
        if (page == current) {
            add("PageRound", 4)->child<stage::TextField>("number").setText(std::to_string(page + 1));
        } else {
            add("PageDot", 10);
        }
    }
    if (end < pages) add("PageSmallDot", 15);
    // Centres the row, which is possible only once all symbols have added their width.
    pageNumbers_->setX((outerWidth_ - width) / 2);
}

}  // namespace talvek

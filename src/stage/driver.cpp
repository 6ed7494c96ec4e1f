/*
 * Plays a stage by naming its nodes: a path is looked up among the visible nodes, and what it
 * finds is tapped, read or waited for. Touches and keys go to the stage as input, mostly with a
 * frame after them, so that the stage has dealt with them before the next call. Waiting goes
 * through passUntil, which plays frames by pass until a condition holds or its game time is used
 * up. What can't be done ends in a Failure.
 */
#include "stage/driver.h"

#include <iomanip>
#include <sstream>

#include <SDL_keycode.h>

#include "stage/clock.h"
#include "stage/event_loop.h"
#include "stage/log.h"
#include "stage/node_search.h"
#include "stage/stage.h"
#include "stage/world.h"

namespace stage {

namespace {

// Without a graphics card, a frame takes far longer to draw than to play.
constexpr int framesADrawing = 10, unwatchedFramesADrawing = 120;

Point middle(const Rect& place) {
    return {place.x + place.width / 2, place.y + place.height / 2};
}

std::string unseen(std::string_view path) {
    return "Nothing called \"" + std::string(path) + "\" is to be seen";
}

// A hidden node ends its branch, so nothing below it is listed either. At depth 0 a node gets its
// own line but its children get none.
void describe(const Node& node, int indent, int depth, std::ostream& out) {
    if (!node.visible()) return;
    const Rect place = node.boundsIn(node.topmost());
    out << std::string(size_t(indent) * 2, ' ') << (node.name().empty() ? "-" : node.name()) << "  "
        << std::fixed << std::setprecision(0) << place.x << "," << place.y << " " << place.width << "x"
        << place.height;
    if (node.alpha() < 1) out << " alpha " << std::setprecision(2) << node.alpha();
    if (const auto shown = node.shownText(); !shown.empty()) out << " \"" << shown << "\"";
    out << "\n";
    if (depth <= 0) return;
    for (const auto& child : node.children()) describe(*child, indent + 1, depth - 1, out);
}

}  // namespace

Driver::Driver(Stage& stage, Time time) : stage_(stage), time_(time) {
    if (time == Time::stepped) World::current().get<Clock>().step(0);
    addSteps();
}

// ---------------------------------------------------------------- looking

std::vector<NodePointer> Driver::findAll(std::string_view path) const {
    try {
        return findVisible(stage_.root(), path);
    } catch (const std::invalid_argument& mistake) {
        throw Failure(mistake.what());
    }
}

NodePointer Driver::find(std::string_view path) const {
    const auto found = findAll(path);
    return found.empty() ? nullptr : found.front();
}

Node& Driver::node(std::string_view path) const {
    const auto found = find(path);
    if (!found) throw Failure(unseen(path));
    return *found;
}

std::string Driver::text(std::string_view path) const {
    return visibleTexts(node(path));
}

// Asks sees first because text throws when nothing is there. If the node is still absent at the
// end, text throws its own Failure while the message is being built.
void Driver::expect(std::string_view path, std::string_view wanted) {
    if (passUntil([&] { return sees(path) && text(path).find(wanted) != wanted.npos; }, patience)) return;
    throw Failure("\"" + std::string(path) + "\" says \"" + text(path) + "\"");
}

std::string Driver::tree(std::string_view path, int depth) const {
    std::ostringstream out;
    describe(path.empty() ? stage_.root() : node(path), 0, depth, out);
    return out.str();
}

void Driver::savePicture(const std::string& file) {
    if (World::current().settings.audience == WorldSettings::Audience::nobody)
        return log(LogLevel::info, file + " is not saved: nothing is drawn in this run.");
    World::current().get<EventLoop>().settle();
    // Drawing may ask for sharper pictures, which are there a moment later.
    for (int round = 0; round < 3; ++round) {
        stage_.picture();
        World::current().get<EventLoop>().settle(30'000);
    }
    const auto place = std::filesystem::absolute(picturesFolder / file);
    std::filesystem::create_directories(place.parent_path());
    stage_.savePicture(place.string());
}

// ---------------------------------------------------------------- time

void Driver::frame() {
    drawsNext_ = true;
    pass();
}

// A frame nobody looks at closely: of those, only some are drawn.
void Driver::pass() {
    auto& world = World::current();
    if (time_ == Time::real) {
        stage_.rest();
        return stage_.frame();
    }
    // What has arrived is handled before the clock moves, so the handlers still see the old time.
    world.get<EventLoop>().settle();
    world.get<Clock>().step(1000.0 / stage_.frameRate());
    const bool isWatched = world.settings.audience == WorldSettings::Audience::player;
    // The exchange uses up the request, so it forces one frame only. Otherwise the count decides:
    // with framesADrawing at 10, nine frames go undrawn and the tenth is drawn.
    const bool drawn = std::exchange(drawsNext_, false) ||
                       ++undrawn_ >= (isWatched ? framesADrawing : unwatchedFramesADrawing);
    stage_.frame(drawn ? Stage::Look::drawn : Stage::Look::undrawn);
    if (drawn) undrawn_ = 0;
}

void Driver::step(double milliseconds) {
    drawsNext_ = true;  // what has changed before may need pictures
    auto& clock = World::current().get<Clock>();
    // Whole frames are played, so the time is rounded up: at 50 frames a second, 30 milliseconds
    // take two frames of 20. The 0.001 keeps a rounding error in the sum from costing one more.
    for (const double end = clock.milliseconds() + milliseconds - 0.001; clock.milliseconds() < end;) pass();
}

// What ticks by the second runs once before the jump and once after it, and so can tell how long it was.
void Driver::skip(double milliseconds) {
    // For a day, 86,400,000 milliseconds, 1100 are played on each side and 86,397,800 are jumped
    // over. For 2000, each side plays 1000 and the jump is 0.
    const double played = std::min(milliseconds / 2, 1100.0);
    step(played);
    World::current().get<EventLoop>().settle();
    World::current().get<Clock>().step(milliseconds - 2 * played);
    step(played);
}

// Asks the condition before it looks at the limit, so the last frame still counts, and a limit of
// 0 asks once without playing.
bool Driver::passUntil(const std::function<bool()>& holds, double limit) {
    auto& clock = World::current().get<Clock>();
    for (const double end = clock.milliseconds() + limit; !holds(); pass()) {
        if (clock.milliseconds() >= end) return false;
    }
    return true;
}

void Driver::until(const std::function<bool()>& holds, std::string_view what, double limit) {
    if (!passUntil(holds, limit)) throw Failure("Waited in vain for " + std::string(what));
}

void Driver::waitFor(std::string_view path, double limit) {
    until([&] { return sees(path); }, path, limit);
}

void Driver::waitUntilGone(std::string_view path, double limit) {
    until([&] { return !sees(path); }, std::string(path) + " to go", limit);
}

// ---------------------------------------------------------------- fingers and keys

Point Driver::middleOf(std::string_view path) const {
    const Node& found = node(path);
    return middle(found.boundsIn(found.topmost()));
}

// Takes the middle of the visible part when the centre is cut off. If a node of height 100 shows
// only from 70 to 100, the tap goes to 85 and not to 50.
Point Driver::placeToTap(const Node& node) const {
    const Point centre = middle(node.boundsIn(node.topmost()));
    const Rect shown = node.shownBounds();
    return shown.empty() || shown.contains(centre) ? centre : middle(shown);
}

std::string Driver::obstacle(std::string_view path) const {
    const auto found = find(path);
    if (!found) return unseen(path);
    const std::string refusal = "\"" + std::string(path) + "\" can't be tapped: ";
    if (found->shownBounds().empty()) return refusal + "it is out of view";
    const auto touched = stage_.touchedAt(placeToTap(*found));
    if (!touched) return refusal + "nothing there takes taps";
    // The touch may land on a part of the node or on something that holds it; both count as
    // reaching it.
    if (found->contains(touched.get()) || touched->contains(found.get())) return {};
    // A caption often lies above its button, and not inside it.
    const bool isCaption = path.ends_with('"') && found->parent()->contains(touched.get());
    return isCaption ? "" : refusal + "\"" + touched->name() + "\" takes the tap";
}

Point Driver::tapable(std::string_view path) {
    if (!passUntil([&] { return canTap(path); }, patience)) throw Failure(obstacle(path));
    return placeToTap(node(path));
}

// Lists hide the rows that are far from their window, so the search begins at the top and goes down.
void Driver::scrollTo(std::string_view area, std::string_view path) {
    // Of a height of 100, 95 must show; the width isn't measured. The check for emptiness keeps a
    // node of height 0 from passing with nothing to see.
    const auto isInView = [&] {
        const auto found = find(path);
        return found && found->shownBounds().height >= found->boundsIn(found->topmost()).height * 0.95 &&
               !found->shownBounds().empty();
    };
    passUntil([&] { return sees(area); }, patience);
    step(patience > 0 ? 1000 : 0);  // a list doesn't move before all its rows are there
    if (isInView()) return;
    const Point position = middle(node(area).shownBounds());
    stage_.wheelTurned(position, 1e4);
    for (int notch = 0; notch < 400; ++notch) {
        pass();
        if (isInView()) return;
        stage_.wheelTurned(position, -0.5);
    }
    throw Failure("Scrolling \"" + std::string(area) + "\" doesn't show " + std::string(path));
}

// No finger lies quite still.
void Driver::tap(Point position) {
    press(position);
    // Goes to the stage directly, without a frame of its own, so the slip and the release fall
    // into the same frame.
    stage_.pointerMoved(position + Point{4, 3});
    release(position + Point{4, 3});
}

void Driver::doubleTap(Point position, double pause) {
    tap(position);
    step(pause);
    // Not through press, which would play frames for as long as the stage takes this for a stray
    // press, and so lengthen the pause.
    stage_.pointerPressed(position);
    frame();
    release(position);
}

void Driver::press(Point position) {
    while (stage_.isStrayPress(position)) pass();
    stage_.pointerPressed(position);
    frame();
}

void Driver::move(Point position) {
    stage_.pointerMoved(position);
    frame();
}

void Driver::release(Point position) {
    stage_.pointerReleased(position);
    frame();
}

void Driver::drag(Point from, Point to, double milliseconds) {
    press(from);
    // At 60 frames a second, 200 milliseconds make 12 moves. There is at least one, and the last
    // has a share of 1, so the finger is at its goal before it lifts.
    const int steps = std::max(1, int(milliseconds * stage_.frameRate() / 1000));
    for (int i = 1; i <= steps; ++i) {
        const double share = double(i) / steps;
        move({from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share});
    }
    release(to);
}

// The tap has to come first, as typed text goes to the focused node. It throws a Failure if the
// field can't be tapped within the patience.
void Driver::type(std::string_view path, const std::string& text) {
    tap(path);
    stage_.keyPressed(SDLK_a, false, true);  // in place of what stands there
    stage_.textTyped(text);
    frame();
}

}  // namespace stage

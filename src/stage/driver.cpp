#include "stage/driver.h"

#include <deque>
#include <iomanip>
#include <istream>
#include <ostream>
#include <sstream>

#include <SDL_keycode.h>

#include "stage/clock.h"
#include "stage/event_loop.h"
#include "stage/stage.h"
#include "stage/world.h"

namespace stage {

namespace {

// Without a graphics card, a frame takes far longer to draw than to play.
constexpr int framesADrawing = 10;

NodePointer nearest(const Node& root, std::string_view name) {
    std::deque<const Node*> waiting{&root};
    while (!waiting.empty()) {
        const Node* node = waiting.front();
        waiting.pop_front();
        for (const auto& child : node->children()) {
            if (!child->visible() || child->alpha() <= 0) continue;
            if (child->name() == name) return child;
            waiting.push_back(child.get());
        }
    }
    return nullptr;
}

void collectTexts(const Node& node, std::string& texts) {
    if (!node.visible()) return;
    if (const auto shown = node.shownText(); !shown.empty())
        texts.append(texts.empty() ? "" : "\n").append(shown);
    for (const auto& child : node.children()) collectTexts(*child, texts);
}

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
}

// ---------------------------------------------------------------- looking

NodePointer Driver::find(std::string_view path) const {
    const auto dot = path.find('.');
    auto node = nearest(stage_.root(), path.substr(0, dot));
    while (node && dot != path.npos) {
        path.remove_prefix(path.find('.') + 1);
        const auto next = path.find('.');
        node = nearest(*node, path.substr(0, next));
        if (next == path.npos) break;
    }
    return node;
}

Node& Driver::node(std::string_view path) const {
    const auto found = find(path);
    if (!found) throw Failure("Nothing called \"" + std::string(path) + "\" is to be seen");
    return *found;
}

std::string Driver::text(std::string_view path) const {
    std::string texts;
    collectTexts(node(path), texts);
    return texts;
}

std::string Driver::tree(std::string_view path, int depth) const {
    std::ostringstream out;
    describe(path.empty() ? stage_.root() : node(path), 0, depth, out);
    return out.str();
}

void Driver::savePicture(const std::string& file) {
    World::current().get<EventLoop>().settle();
    // Drawing may ask for sharper pictures, which are there a moment later.
    for (int round = 0; round < 3; ++round) {
        stage_.picture();
        World::current().get<EventLoop>().settle();
    }
    stage_.savePicture(file);
}

// ---------------------------------------------------------------- time

void Driver::frame() {
    undrawn_ = framesADrawing;
    pass();
}

// A frame nobody looks at closely: of those, only some are drawn.
void Driver::pass() {
    auto& world = World::current();
    if (time_ == Time::real) {
        stage_.rest();
        return stage_.frame();
    }
    world.get<EventLoop>().settle();
    world.get<Clock>().step(1000.0 / stage_.frameRate());
    const bool drawn = ++undrawn_ >= framesADrawing;
    stage_.frame(drawn ? Stage::Look::drawn : Stage::Look::undrawn);
    if (drawn) undrawn_ = 0;
}

void Driver::step(double milliseconds) {
    undrawn_ = framesADrawing;  // what has changed before may need pictures
    auto& clock = World::current().get<Clock>();
    for (const double end = clock.milliseconds() + milliseconds - 0.001; clock.milliseconds() < end;) pass();
}

void Driver::until(const std::function<bool()>& holds, std::string_view what, double limit) {
    auto& clock = World::current().get<Clock>();
    const double end = clock.milliseconds() + limit;
    while (!holds()) {
        if (clock.milliseconds() >= end) throw Failure("Waited in vain for " + std::string(what));
        pass();
    }
}

void Driver::waitFor(std::string_view path, double limit) {
    until([&] { return sees(path); }, path, limit);
}

// ---------------------------------------------------------------- fingers and keys

Point Driver::middleOf(std::string_view path) const {
    const Node& found = node(path);
    const Rect shown = found.boundsIn(found.topmost());
    return {shown.x + shown.width / 2, shown.y + shown.height / 2};
}

void Driver::tap(std::string_view path) {
    const Node& found = node(path);
    const Point position = middleOf(path);
    const auto touched = stage_.touchedAt(position);
    if (!touched || !(found.contains(touched.get()) || touched->contains(&found))) {
        throw Failure("\"" + std::string(path) + "\" can't be tapped: " +
                      (touched ? "\"" + touched->name() + "\" takes the tap" : "nothing there takes taps"));
    }
    tap(position);
}

void Driver::tap(Point position) {
    press(position);
    release(position);
}

void Driver::press(Point position) {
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
    const int steps = std::max(1, int(milliseconds * stage_.frameRate() / 1000));
    for (int i = 1; i <= steps; ++i) {
        const double share = double(i) / steps;
        move({from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share});
    }
    release(to);
}

void Driver::type(std::string_view path, const std::string& text) {
    tap(path);
    stage_.keyPressed(SDLK_a, false, true);  // in place of what stands there
    stage_.textTyped(text);
    frame();
}

// ---------------------------------------------------------------- steps in words

std::string Driver::perform(const std::string& line) {
    std::istringstream words(line);
    std::string verb, path;
    words >> verb;
    const auto rest = [&] {
        std::string text;
        std::getline(words >> std::ws, text);
        return text;
    };
    const auto point = [&] {
        Point position;
        if (!(words >> position.x >> position.y)) throw Failure("Two numbers are missing: " + line);
        return position;
    };
    const auto number = [&](double otherwise) {
        double value = 0;
        return words >> value ? value : otherwise;
    };
    if (verb == "tap") {
        // A place is two numbers, anything else a name.
        words >> std::ws;
        if (std::isdigit(words.peek())) {
            tap(point());
        } else {
            tap(rest());
        }
    } else if (verb == "press") {
        press(point());
    } else if (verb == "move") {
        move(point());
    } else if (verb == "release") {
        release(point());
    } else if (verb == "drag") {
        const Point from = point(), to = point();
        drag(from, to, number(200));
    } else if (verb == "type") {
        words >> path;
        type(path, rest());
    } else if (verb == "back") {
        stage_.keyPressed(SDLK_AC_BACK);
        frame();
    } else if (verb == "keyboard") {
        stage_.keyboardShown(number(0));
        frame();
    } else if (verb == "open") {
        stage_.invoked(rest());
        frame();
    } else if (verb == "step") {
        step(number(1000));
    } else if (verb == "wait") {
        words >> path;
        waitFor(path, number(10'000));
    } else if (verb == "expect") {
        words >> path;
        const std::string wanted = rest(), shown = text(path);
        if (shown.find(wanted) == shown.npos) throw Failure("\"" + path + "\" says \"" + shown + "\"");
    } else if (verb == "text") {
        return text(rest());
    } else if (verb == "tree") {
        words >> path;
        return tree(path, int(number(100)));
    } else if (verb == "save") {
        savePicture(rest());
    } else if (verb == "help") {
        return "tap NAME | tap X Y | press X Y | move X Y | release X Y | drag X Y X Y [MS] | type NAME "
               "TEXT\n"
               "back | keyboard HEIGHT | open LINK | step [MS] | wait NAME [MS] | expect NAME TEXT | text "
               "NAME | tree [NAME [DEPTH]] | "
               "save FILE.png";
    } else if (!verb.empty() && verb[0] != '#') {
        throw Failure("Unknown step \"" + verb + "\"; try help");
    }
    return {};
}

int Driver::play(std::istream& steps, std::ostream& answers, OnFailure onFailure) {
    int failures = 0;
    for (std::string line; !stage_.closing() && std::getline(steps, line);) {
        try {
            if (const auto answer = perform(line); !answer.empty()) answers << answer << std::endl;
        } catch (const std::exception& error) {
            ++failures;
            answers << "failed: " << line << "\n  " << error.what() << std::endl;
            if (onFailure == OnFailure::stop) break;
        }
    }
    return failures;
}

}  // namespace stage

/*
 * Measures the time between frames and shows it as a rate, beside the memory in use. Once on the
 * stage, onFrame() runs with the root's frames: it renews the memory text and adds a graph point
 * each time, but the rate text only after every tenth frame. The two time stamps are set when the
 * node is added, so time spent off the stage doesn't count as a slow frame.
 */
#include "talvek/core/display/util/fps.h"

#include <cstdio>

#include "stage/clock.h"
#include "stage/memory.h"
#include "stage/painter.h"
#include "stage/stage.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"

namespace talvek {
namespace {

constexpr int graphWidth = 60, graphHeight = 40;
constexpr double fullMemory = 41943000;
constexpr int framesPerText = 10;

std::string number(double value, int decimals) {
    char text[64];
    std::snprintf(text, sizeof text, "%.*f", decimals, value);
    return text;
}

double now() {
    return stage::World::current().get<stage::Clock>().milliseconds();
}

}  // namespace

// The newest points stand on the left.
class FPS::Graph : public stage::Node {
  public:
    struct Point {
        double rate, memory;  // 0 at the bottom, 1 at the top
    };
    void add(Point point) {
        points_.push_front(point);
        // One point for each column: the oldest drops out once there are more than 60.
        if (points_.size() > graphWidth) points_.pop_back();
        contentChanged();
    }

  protected:
    stage::Rect contentBounds() const override { return {0, 0, graphWidth, graphHeight}; }

    void draw(stage::Painter& painter, const stage::Matrix& toPixels) override {
        painter.box(0xFFFF00, 0x20 / 255.0, contentBounds(), toPixels);
        for (std::size_t i = 0; i < points_.size(); ++i) {
            const auto mark = [&](double height, stage::Colour colour) {
                // A height of 1 gives row 0 and 0.5 gives row 20. A height of 0 gives row 40, just
                // below the graph, so it draws nothing, as does a height far enough above 1 to
                // give a negative row.
                const double y = std::floor(graphHeight * (1 - height));
                if (y >= 0 && y < graphHeight) painter.box(colour, 1, {double(i), y, 1, 1}, toPixels);
            };
            mark(points_[i].rate, 0xCCCCCC);
            mark(points_[i].memory, 0xFF6600);
        }
    }

  private:
    std::deque<Point> points_;
};

FPS::FPS() : Node("FPS"), graph_(stage::make<Graph>()) {
    stage::World::current().get<stage::Symbols>().fill(*this, "FPS");
    child("graph").addChild(graph_);
    ignoreTaps();
}

void FPS::addedToStage() {
    auto& stage = stage::World::current().get<stage::Stage>();
    stage.root().listen(stage::on::frame, this, &FPS::onFrame);
    stage.root().listen(stage::on::resize, this, &FPS::place);
    place();
    lastText_ = lastFrame_ = now();
    // Until ten frames have been measured, the stage's nominal rate stands here.
    child<stage::TextField>("rate").setText("FPS: " + number(stage.frameRate(), 2));
    child<stage::TextField>("memory").setText("MEM: " + memoryText(stage::memoryInUse()));
}

void FPS::place() {
    if (!parent()) return;
    // The spot is turned into the parent's coordinates, so it has to be worked out again when the
    // stage changes its size.
    const auto place = parent()->toLocal({450, 1});
    setPosition(place.x, place.y);
}

void FPS::onFrame() {
    // The listeners sit on the root, not on this node, so frames may still arrive after it has
    // left the stage.
    if (!onStage()) return;
    const double time = now(), memory = stage::memoryInUse();
    const double nominal = stage::World::current().get<stage::Stage>().frameRate();
    if (++frames_ % framesPerText == 0) {
        // Ten frames in 400 ms give 1000 * 10 / 400 = 25. At least 1 ms is assumed, so there is no
        // division by zero.
        const double rate = 1000 * framesPerText / std::max(time - lastText_, 1.0);
        child<stage::TextField>("rate").setText("FPS: " + number(rate, 2));
        lastText_ = time;
    }
    child<stage::TextField>("memory").setText("MEM: " + memoryText(memory));
    // The share of the nominal rate: a frame of 50 ms is 20 a second, which at a nominal 30 gives
    // 0.67. A faster frame is capped at 1 below.
    const double rate = 1000 / std::max(time - lastFrame_, 1.0) / nominal;
    graph_->add({std::min(rate, 1.0), memory / fullMemory});
    lastFrame_ = time;
}

std::string FPS::memoryText(double bytes) {
    constexpr double kilobyte = 1024, megabyte = 1024 * kilobyte;
    if (bytes < kilobyte) return number(bytes, 0) + "b";
    const bool isSmall = bytes < megabyte;
    const double unit = isSmall ? kilobyte : megabyte, size = bytes / unit;
    // About three digits are kept: 1536 bytes read "1.50kb", 15 megabytes "15.0mb" and 200
    // megabytes "200mb". Rounding down keeps sizes just under a megabyte from reading "1024kb".
    return (size < 10    ? number(size, 2)
            : size < 100 ? number(size, 1)
                         : number(std::floor(size), 0)) +
           (isSmall ? "kb" : "mb");
}

}  // namespace talvek

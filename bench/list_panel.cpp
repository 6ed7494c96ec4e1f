// What a long list costs while it opens and while a finger drags it: the longest frame of each, which has to
// stay below the 16 ms that a frame lasts. The graphics driver's share is told apart; without a graphics card
// it draws on the processor.
#include "talvek/core/display/control/list_panel.h"

#include <benchmark/benchmark.h>

#include "stage/clock.h"
#include "stage/event_loop.h"
#include "stage/stage.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/display/control/scroll_panel.h"
#include "talvek/ui/share/ui_scroll_bar.h"

namespace {

struct Officer : talvek::Record {
    explicit Officer(int number) : number(number) {}
    int number;
};

struct OfficerItem : talvek::ListItemOf<Officer> {
    OfficerItem() : ListItemOf("ExampleRow") {}
    void initData(Officer& officer) override {
        child<stage::TextField>("txtName").setText("Officer " + std::to_string(officer.number));
        child<stage::TextField>("txtPay").setText(std::to_string(officer.number * 25 + 100));
    }
};

// The game's thread alone, whatever else the machine is doing.
double milliseconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1000 + double(time.tv_nsec) / 1e6;
}

// The longest frame of each round. Their median counts: now and then the graphics driver compiles something
// or the system takes its time.
struct Longest {
    std::vector<double> rounds;
    void begin() { rounds.push_back(0); }
    void measure(const std::function<void()>& work) {
        const double start = milliseconds();
        work();
        rounds.back() = std::max(rounds.back(), milliseconds() - start);
    }
    double median() {
        std::sort(rounds.begin(), rounds.end());
        return rounds[rounds.size() / 2];
    }
};

void list(benchmark::State& state) {
    stage::World world({TALVEK_GAME, {}});
    auto& stage = world.get<stage::Stage>();
    stage.open({"", 640, 960, stage::Stage::Window::Screen::none});
    talvek::GlobalTimer::instance().initialize(stage);
    std::vector<std::shared_ptr<Officer>> officers;
    for (int i = 0; i < 45; ++i) officers.push_back(std::make_shared<Officer>(i));

    const auto frame = [&] {
        world.get<stage::Clock>().step(1000.0 / 60);
        stage.frame();
    };
    Longest opening, dragging;
    for (auto _ : state) {
        const auto list = stage::make<talvek::ListPanel>(officers, talvek::rowsOf<OfficerItem>);
        const auto scroll =
            stage::make<talvek::ScrollPanel>(list, stage::make<talvek::UIScrollBar>(), 640, 900);
        stage.ui()->addChild(scroll);
        opening.begin();
        dragging.begin();
        opening.measure([&] {
            list->showList();
            frame();
        });
        for (int i = 0; i < 30; ++i) opening.measure(frame);

        stage.pointerPressed({320, 800});
        for (int i = 0; i < 30; ++i) {
            dragging.measure([&] {
                stage.pointerMoved({320, 800.0 - i * 20});
                frame();
            });
        }
        stage.pointerReleased({320, 200});
        scroll->destroy();
        scroll->removeFromParent();
    }
    state.counters["opening_ms"] = opening.median();
    state.counters["dragging_ms"] = dragging.median();
}
BENCHMARK(list)->Unit(benchmark::kMillisecond);

}  // namespace

BENCHMARK_MAIN();

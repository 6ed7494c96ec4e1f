// The battle scene beside what was promised: six against six with a combined skill in real time, then a
// hundred fights on a stepped clock for the memory.
//
// Promises are made to players with a graphics card. On a machine without one, GALLIUM_NOOP=1 in the
// environment leaves the drawing on the processor out. That driver never frees a texture, so the memory
// counts only in a run without it.
//
//     battle [WIDTH HEIGHT]
#include <algorithm>
#include <cstdio>
#include <ctime>

#include <malloc.h>

#include "sandbox/design_data.h"
#include "sandbox/fight.h"
#include "sandbox/random_team.h"
#include "stage/clock.h"
#include "stage/driver.h"
#include "stage/memory.h"
#include "stage/random.h"
#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/battle/scene/gpu_fight_panel.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/symbol_classes.h"

namespace {

using namespace talvek;

// A scene from the server's answer to the end of its outcome.
class Replay : public stage::Listener {
  public:
    Replay(stage::Stage& stage, const sandbox::FightResult& fight, int number)
        : scene(stage::make<GpuFightPanel>(stage.width(), stage.height())) {
        SBattleStart start;
        SBattleSequence sequence;
        fight.fill(start);
        fight.fill(sequence);
        scene->cbFightEnds = {this, "end", [this](bool) { isOver = true; }};
        scene->initFight(start, -1, {this, "show", [this, &stage] { stage.scene()->addChild(scene); }},
                         "bg0" + std::to_string(1 + number % 6), 1);
        scene->processFightSequence(sequence);
    }
    ~Replay() override {
        scene->removeFromParent();
        scene->dispose();
    }

    const std::shared_ptr<GpuFightPanel> scene;
    bool isOver = false;
};

sandbox::FightResult fightWithCombinedSkill(stage::Random& random, int32_t rounds) {
    while (true) {
        const auto own = sandbox::randomTeam(random, 6);
        auto fight = sandbox::fight(own, sandbox::randomTeam(random, 6), 1, rounds);
        const auto isOurs = [](const auto& action) {
            return action->hasCombinedSkill && !action->isAttackerEnemy;
        };
        if (std::ranges::any_of(fight.sequence, isOurs)) return fight;
    }
}

void tell(const char* what, double value, double limit = 0) {
    std::printf("%-56s %8.2f", what, value);
    if (limit > 0) std::printf("   at most %g%s", limit, value > limit ? "   MISSED" : "");
    std::printf("\n");
    std::fflush(stdout);
}

// Of this thread. Unlike the clock, it doesn't count what other programs take from a busy machine.
double processorTime() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1000 + double(time.tv_nsec) / 1e6;
}

void measureFrames(stage::Stage& stage, stage::Random& random) {
    stage::Driver driver(stage, stage::Driver::Time::real);
    const auto& clock = stage::World::current().get<stage::Clock>();
    const auto fight = fightWithCombinedSkill(random, 4);
    const double answered = clock.milliseconds();
    const Replay replay(stage, fight, 0);
    driver.until([&] { return replay.scene->onStage() && stage.lastFrame().drawn; }, "the scene");
    tell("answer to first picture, nothing prepared, ms", clock.milliseconds() - answered, 300);

    driver.waitFor("McRoundText");
    std::vector<double> own, graphics, processor;
    while (!replay.isOver) {
        const double before = processorTime();
        driver.frame();
        const auto& cost = stage.lastFrame();
        own.push_back(cost.work + cost.drawing);
        graphics.push_back(cost.driver);
        processor.push_back(processorTime() - before);
        if (own.back() > 4) {
            std::fprintf(stderr,
                         "frame %zu: %.1f ms work, %.1f drawing, %.1f driver; %.1f on the processor\n",
                         own.size(), cost.work, cost.drawing, cost.driver, processor.back());
        }
    }
    std::ranges::sort(own);
    std::ranges::sort(graphics);
    std::ranges::sort(processor);
    tell("frames", double(own.size()));
    tell("step and hand over: median, ms", own[own.size() / 2], 2);
    tell("step and hand over: 99th percentile, ms", own[own.size() * 99 / 100], 4);
    tell("step and hand over: longest, ms", own.back(), 16);
    tell("graphics driver: median, ms", graphics[graphics.size() / 2]);
    tell("processor time with the driver's: 99th percentile, ms", processor[processor.size() * 99 / 100]);
    tell("processor time with the driver's: longest, ms", processor.back());
}

// Ten fights take turns, so that the first ten have shown all the art that the others show.
void measureMemory(stage::Stage& stage, stage::Random& random) {
    stage::Driver driver(stage);
    std::vector<sandbox::FightResult> fights;
    while (fights.size() < 10) fights.push_back(fightWithCombinedSkill(random, 2));
    for (int number = 1; number <= 100; ++number) {
        {
            const Replay replay(stage, fights[size_t(number % 10)], number % 10);
            driver.until([&] { return replay.isOver; }, "the fight's end", 600'000);
        }
        if (number != 10 && number != 50 && number != 100) continue;
        const std::string when = " after " + std::to_string(number) + " fights, MB";
        tell(("memory" + when).c_str(), stage::memoryInUse() / 1e6);
        tell(("  heap in use" + when).c_str(), double(mallinfo2().uordblks + mallinfo2().hblkhd) / 1e6);
    }
}

}  // namespace

int main(int count, char** words) {
    stage::World world({TALVEK_GAME, {}});
    auto& stage = world.get<stage::Stage>();
    stage.open({"", count > 2 ? std::atoi(words[1]) : 640, count > 2 ? std::atoi(words[2]) : 960,
                stage::Stage::Window::Screen::none});
    GlobalTimer::instance().initialize(stage);
    StringTable::setLanguage(StringTable::EN);
    addSymbolClasses(world.get<stage::Symbols>());
    sandbox::loadDesignData();
    stage::Random random;
    random.seed(1);
    measureFrames(stage, random);
    measureMemory(stage, random);
}

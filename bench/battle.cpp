// The battle scene beside what was promised: six against six with a combined skill in real time, then a
// hundred fights on a stepped clock for the memory.
//
// Promises are made to players with a graphics card. On a machine without one, GALLIUM_NOOP=1 in the
// environment leaves the drawing on the processor out.
//
//     battle [WIDTH HEIGHT]
#include <algorithm>
#include <cstdio>

#include "sandbox/design_data.h"
#include "sandbox/fight.h"
#include "sandbox/random_team.h"
#include "stage/clock.h"
#include "stage/driver.h"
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

void measureFrames(stage::Stage& stage, stage::Random& random) {
    stage::Driver driver(stage, stage::Driver::Time::real);
    const auto& clock = stage::World::current().get<stage::Clock>();
    const auto fight = fightWithCombinedSkill(random, 4);
    const double answered = clock.milliseconds();
    const Replay replay(stage, fight, 0);
    driver.until([&] { return replay.scene->onStage() && stage.lastFrame().drawn; }, "the scene");
    tell("answer to first picture, nothing prepared, ms", clock.milliseconds() - answered, 300);

    driver.waitFor("McRoundText");
    std::vector<double> own, graphics;
    while (!replay.isOver) {
        driver.frame();
        own.push_back(stage.lastFrame().work + stage.lastFrame().drawing);
        graphics.push_back(stage.lastFrame().driver);
    }
    std::ranges::sort(own);
    std::ranges::sort(graphics);
    tell("frames", double(own.size()));
    tell("step and hand over: median, ms", own[own.size() / 2], 2);
    tell("step and hand over: 99th percentile, ms", own[own.size() * 99 / 100], 4);
    tell("step and hand over: longest, ms", own.back(), 16);
    tell("graphics driver: median, ms", graphics[graphics.size() / 2]);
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
        if (number == 10) tell("memory after 10 fights, MB", stage::memoryInUse() / 1e6);
        if (number == 50) tell("memory after 50 fights, MB", stage::memoryInUse() / 1e6);
    }
    tell("memory after 100 fights, MB", stage::memoryInUse() / 1e6);
}

}  // namespace

int main(int count, char** words) {
    stage::prepareMemory();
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

/*
 * Checks how events and messages reach a module's handlers, and when the global timer runs its
 * callbacks. In the module tests an EventDispatcher finds the module by the event's id, the module
 * finds its handler, and the handler notes what it heard. The timer tests move the world's clock
 * and then draw a frame, because callbacks run with the frame. The fixtures build a fresh World
 * first; Reports looks up that world's Errors, so it can't be built before it.
 */
#include "stage/clock.h"
#include "stage/errors.h"
#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/core/display/display_event.h"
#include "talvek/core/system/event_dispatcher.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/core/system/module.h"
#include "talvek/game/constant.h"
#include "tests/talvek/core/sample_records.h"

namespace talvek {
namespace {

using testing::ElementsAre;

// Carries a payload, so that a plain DisplayEvent with the same id can be told from it.
struct NameChosen : DisplayEvent {
    explicit NameChosen(std::string name) : DisplayEvent("name_chosen"), name(std::move(name)) {}
    std::string name;
};

class GreetingModule : public Module {
  public:
    // The handlers differ in what they take: a const message, a mutable event, or nothing. Numbers
    // and names both serve as ids.
    GreetingModule() {
        addCallback(1999001, &GreetingModule::onGreeting);
        addCallback("name_chosen", &GreetingModule::onName);
        addCallback("leave", &GreetingModule::onLeave);
        addCallback("fail", &GreetingModule::onFail);
    }
    std::vector<std::string> heard;

  private:
    void onGreeting(const Greeting& greeting) { heard.push_back(greeting.toString()); }
    void onName(NameChosen& event) { heard.push_back(event.name); }
    void onLeave() { heard.push_back("leave"); }
    void onFail() { throw std::runtime_error("failed"); }
};

struct Reports : stage::Listener {
    Reports() {
        // Needs a current World. The message and the trail of one report share the same index in
        // the two vectors.
        stage::World::current().get<stage::Errors>().listen(
            {this, "note", [this](const std::string& message, const std::string& trail) {
                 messages.push_back(message);
                 trails.push_back(trail);
             }});
    }
    std::vector<std::string> messages, trails;
};

// Members are built in this order, so the world exists before reports asks for it, and it is
// destroyed after those that use it.
struct ModuleTest : testing::Test {
    stage::World world;
    Reports reports;
    GreetingModule module;
    EventDispatcher panel;
};

TEST_F(ModuleTest, HandlersTakeTheMessagesOwnClass) {
    // "nobody" is registered here although the module has no handler for it; such an event must be
    // dropped without harm.
    for (const char* id : {"name_chosen", "leave", "nobody"}) panel.registerCallback(id, &module);
    panel.invokeCallback(NameChosen("Guan"));
    panel.invokeCallback(DisplayEvent("leave"));
    // The id fits, but onName takes a NameChosen, so the handler isn't called and "Guan" stays the
    // only name heard.
    panel.invokeCallback(DisplayEvent("name_chosen"));  // of another class
    panel.invokeCallback(DisplayEvent("nobody"));
    Greeting greeting;
    // Goes to the module without the dispatcher; the message's own number selects onGreeting.
    module.callback(greeting);
    EXPECT_THAT(module.heard, ElementsAre("Guan", "leave", "[1999001] talvek.Greeting"));
}

TEST_F(ModuleTest, TheLastReceiverOfAnIdStaysAndAGoneOneIsNeverReached) {
    auto other = std::make_unique<GreetingModule>();
    panel.registerCallback("leave", &module);
    // Replaces the registration above, so the event reaches this one receiver and not both.
    panel.registerCallback("leave", other.get());
    panel.registerCallback("", &module);
    panel.invokeCallback(DisplayEvent("leave"));
    EXPECT_THAT(other->heard, ElementsAre("leave"));
    EXPECT_TRUE(module.heard.empty());
    // Destroying the receiver is enough to end its registration. The event sent afterwards must
    // not touch the freed module.
    other.reset();
    EXPECT_FALSE(panel.hasCallback("leave"));
    panel.invokeCallback(DisplayEvent("leave"));
    EXPECT_FALSE(panel.hasCallback(""));
}

TEST_F(ModuleTest, AnErrorIsReportedOnceAndPassesOnExceptInDevelopment) {
    panel.registerCallback("fail", &module);
    auto& errors = world.get<stage::Errors>();
    bool passed = false;
    // The exception passes through the dispatcher to this guard, which returns false. Both see the
    // error, yet it is reported once.
    EXPECT_FALSE(errors.guard("tap", [&] {
        panel.invokeCallback(DisplayEvent("fail"));
        passed = true;
    }));
    EXPECT_FALSE(passed);
    EXPECT_THAT(reports.messages, ElementsAre("failed"));
    // The trail runs from the outermost place inwards: the guard's name, then the event's id.
    EXPECT_THAT(reports.trails, ElementsAre("tap > fail"));

    // From here the error is still reported but no longer thrown on; this call has no guard around
    // it, so an exception would fail the test.
    Constant::run().DEVELOPMENT_MODE = true;
    panel.invokeCallback(DisplayEvent("fail"));
    EXPECT_EQ(reports.messages.size(), 2);
}

struct TimerTest : testing::Test, stage::Listener {
    stage::World world;
    GlobalTimer& timer = GlobalTimer::instance();
    std::vector<std::string> runs;

    TimerTest() {
        world.get<stage::Clock>().step(0);
        timer.initialize(world.get<stage::Stage>());
    }
    // The name is both the callback's and the line it adds to runs. Two calls with the same name
    // make different closures, yet removeAllCallback finds entries by such a copy.
    GlobalTimer::Callback note(const std::string& name) {
        return {this, name, [this, name] { runs.push_back(name); }};
    }
    // Steps the clock, draws a frame, and says how many callbacks ran in it.
    std::size_t step(double milliseconds) {
        // Forgets the earlier frames, so that runs holds the callbacks of this one alone.
        runs.clear();
        world.get<stage::Clock>().step(milliseconds);
        world.get<stage::Stage>().frame();
        return runs.size();
    }
};

TEST_F(TimerTest, RunsWhatIsDueAtMostOnceAFrame) {
    using Repeat = GlobalTimer::Repeat;
    timer.addCallback(note("steady"), 100);
    // Counts its 100 ms from its last run: it ran at 110, so it is due at 210. "steady" keeps to
    // multiples of 100 and is due at 200.
    timer.addCallback(note("pausing"), 100, Repeat::loopFromLast);
    timer.addCallback(note("once"), 100, Repeat::once);
    // Even an interval of 0 isn't due after 10 ms, but it runs in each later step, also in those
    // of 0 ms.
    timer.addCallback(note("frame"), 0);
    const std::vector<std::pair<double, std::vector<std::string>>> steps{
        {10, {}},                                      // 10
        {7, {"frame"}},                                // 17: a frame takes 16.67 ms
        {93, {"steady", "pausing", "once", "frame"}},  // 110
        {91, {"steady", "frame"}},                     // 201: due at 200, not at 210
        {9, {"pausing", "frame"}},                     // 210
        {300, {"steady", "pausing", "frame"}},         // 510: after a pause …
        {0, {"steady", "frame"}},                      // … the steady one makes up for 400
        {0, {"steady", "frame"}},                      // and 500
        {0, {"frame"}},
    };
    for (const auto& [milliseconds, expected] : steps) {
        // At 510 "steady" owes its turns of 300, 400 and 500. It gets one a frame, so two steps of
        // 0 ms are needed to catch up.
        step(milliseconds);
        EXPECT_EQ(runs, expected);
    }
}

TEST_F(TimerTest, EntriesComeAndGoWhileItRuns) {
    GlobalTimer::Id second = 0;
    timer.addCallback({this, "first",
                       [&] {
                           runs.push_back("first");
                           // second is captured by reference, because its id is known only after
                           // this callback has been added.
                           timer.removeCallback(second);
                           // Removes both entries of that name, the one due now and the one with
                           // 50 ms, before either has run.
                           timer.removeAllCallback(note("third"));
                           timer.addCallback(note("new"), 0, GlobalTimer::Repeat::once);
                       }},
                      0, GlobalTimer::Repeat::once);
    second = timer.addCallback(note("second"));
    timer.addCallback(note("third"));
    timer.addCallback(note("third"), 50);
    step(20);
    EXPECT_THAT(runs, ElementsAre("first"));
    step(20);
    // "new" was added while the timer was running, so it had to wait for this frame.
    EXPECT_THAT(runs, ElementsAre("new"));
    EXPECT_EQ(step(100), 0);
}

TEST_F(TimerTest, AFailureCostsNobodyElseTheirTurn) {
    Reports reports;
    const auto fail = [] { throw std::runtime_error("failed"); };
    timer.addCallback({this, "fail once", fail}, 0, GlobalTimer::Repeat::once);
    timer.addCallback({this, "fail", fail}, 50);
    timer.addCallback(note("other"));
    // At 60 ms both failing entries throw, which makes two reports, and "other" still runs.
    EXPECT_EQ(step(60), 1);
    EXPECT_EQ(reports.messages.size(), 2);
    // At 80 ms "fail" isn't due again; its next turn is at 100, in the step after this one.
    EXPECT_EQ(step(20), 1);
    EXPECT_EQ(reports.messages.size(), 2);
    step(20);
    EXPECT_EQ(reports.messages.size(), 3);

    Constant::run().DEVELOPMENT_MODE = true;
    // The failure at 150 makes the fourth report and removes the entry, so the step to 200 adds
    // none.
    step(50);
    step(50);
    EXPECT_EQ(reports.messages.size(), 4) << "in development a failing entry goes";
}

TEST(GlobalTimer, TakesNothingBeforeItIsInitialised) {
    stage::World world;
    struct : stage::Listener {
    } owner;
    // Without initialize() nothing is stored, and 0 stands for "no entry" where a valid id would
    // be returned.
    EXPECT_EQ(GlobalTimer::instance().addCallback({&owner, "x", [] {}}), 0);
    EXPECT_EQ(GlobalTimer::instance().frameRate(), -1);
}

}  // namespace
}  // namespace talvek

#include <cstdlib>
#include <fstream>
#include <iostream>
#include <regex>
#include <set>
#include <sstream>

#include <SDL_keycode.h>

#include "talvek/battle/fight_screen.h"
#include "talvek/home/home_module.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/ui/ui_main_bottom.h"
#include "tests/support/game_test.h"
#include "tests/talvek/tapper/curiosity.h"

namespace talvek {
namespace {

using tests::TapTarget;

constexpr int actionsARound = 150;  // then home, and a new login
constexpr int mostTapsHome = 200;

constexpr const char* allPanels[] = {
#define PANEL(constant, id, ...) id,
#include "talvek/ui/panels.inc"
#undef PANEL
};

// The tab that is lit below a screen, if any.
std::optional<UIMainBottom::Tab> tabBelow(std::string_view screen) {
    using Bars = UIMain::Bars;
    using Tab = UIMainBottom::Tab;
    struct Traits {
        std::string_view className = {};
        Bars bars = {};
        std::optional<Tab> tab = {};
    };
    static const std::map<std::string_view, Traits> traits = {
#define PANEL(constant, id, ...) {id, Traits{__VA_ARGS__}},
#include "talvek/ui/panels.inc"
#undef PANEL
    };
    const auto found = traits.find(screen);
    return found == traits.end() ? std::nullopt : found->second.tab;
}

const std::vector<std::string> textsToType = {
    "",
    " ",
    "7",
    "-1",
    "99999999999999999999",
    "Lord Ma",
    "LORD40",
    "PLAY03",
    "WELCOME",
    "GOLD",
    "someone@example.com",
    "<b>&amp;</font>",
    "%s{0}\\",
    "三国志😀",
    std::string(300, 'W'),
};

int numberFromEnvironment(const char* name, int otherwise) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : otherwise;
}

const int actionsWanted = numberFromEnvironment("TALVEK_ACTIONS", 4 * actionsARound);

// Plays like a child who has got hold of the phone, on a bad line. The seed decides everything: the player,
// the device and each action, which is printed before it is done. Whatever happens, the client has no
// complaint, there is a way home, and the player is the server's, both before and after a new login.
class RandomTapper : public tests::GameTest, public testing::WithParamInterface<int> {
  protected:
    void begin();
    void act();
    void goHome();
    void logInAndCompare();
    void TearDown() override;

    int actions_ = 0;

  private:
    using Self = RandomTapper;

    void tap();
    void doubleTap();
    void tapInAHurry();
    void tapAnywhere();
    void drag();
    void turnWheel();
    void pressBack();
    void followSteps();
    void wait();
    void sleep();
    void cutIdleLink();
    void loseAnswer();
    void delayAnswer();
    void endLogin();

    stage::Stage& stage() { return stage::World::current().get<stage::Stage>(); }
    bool isFighting() { return !stage().scene()->children().empty(); }
    TapTarget chooseTarget();
    stage::Point anywhere() { return {dice_.real() * stage().width(), dice_.real() * stage().height()}; }
    void touch(const std::string& how, const TapTarget& target);
    void pause();
    void lookAround();
    void checkTabs();
    void checkHome();
    void logIn();
    bool isAtHome(const std::vector<TapTarget>& targets);
    void say(const std::string& what) const { std::cout << actions_ << " " << what << std::endl; }

    sandbox::Dice dice_{uint64_t(GetParam())};
    tests::Curiosity curiosity_;
    std::string playerName_;
    bool hasSlept_ = false, hasSwept_ = false;  // since the last comparison
    std::set<std::string> panels_, requests_;
};

void RandomTapper::begin() {
    const int seed = GetParam();
    // The recruit makes his lord first, and has the tutorial before him.
    playerName_ = std::array{"new", "master", "practice", "recruit", "master", "practice"}[size_t(seed % 6)];
    const auto [width, height] = dice_.pick<std::pair<int, int>>({{540, 960}, {768, 1024}, {1080, 2340}});
    const bool isPhone = dice_.chance(0.5);
    say("seed " + std::to_string(seed) + ": " + playerName_ + " on a " + (isPhone ? "phone" : "desktop") +
        " of " + std::to_string(width) + "x" + std::to_string(height));
    if (isPhone) setProfile(stage::WorldSettings::Profile::android);
    setWindow(width, height);
    playAs(playerName_);
    server().dice.seed(uint64_t(seed));
    if (playerName_ != "recruit") return start();
    launch();
    driver().enlist(playerName_, dice_.pick<std::string>({"wei", "shu", "wu"}));
}

void RandomTapper::act() {
    static constexpr std::pair<double, void (Self::*)()> shares[] = {
        {73, &Self::tap},        {6, &Self::doubleTap},     {4, &Self::tapInAHurry}, {2, &Self::tapAnywhere},
        {5, &Self::drag},        {3, &Self::turnWheel},     {0.4, &Self::pressBack}, {2, &Self::wait},
        {0.25, &Self::sleep},    {1.5, &Self::followSteps}, {2, &Self::cutIdleLink}, {1.5, &Self::loseAnswer},
        {2, &Self::delayAnswer}, {0.5, &Self::endLogin},
    };
    std::vector<double> weights;
    for (const auto& share : shares) weights.push_back(share.first);
    ++actions_;
    // What ends a login hurts most in the middle of a fight.
    const bool isInterrupted = FightScreen::instance().isOn() && dice_.chance(0.1);
    (this->*(isInterrupted ? &Self::endLogin : shares[dice_.weighted(weights)].second))();
    lookAround();
}

// ---------------------------------------------------------------- fingers

TapTarget RandomTapper::chooseTarget() {
    const auto targets = tests::findTapTargets(stage(), dice_);
    return targets.empty() ? TapTarget{"nothing", anywhere()} : curiosity_.choose(targets, dice_);
}

void RandomTapper::touch(const std::string& how, const TapTarget& target) {
    say(how + " " + target.path);
    driver().tap(target.position);
    if (!target.takesText) return;
    const auto text = dice_.pick(textsToType);
    say("type " + text.substr(0, 30));
    if (dice_.chance(0.8)) stage().keyPressed(SDLK_a, false, true);
    stage().textTyped(text);
    if (dice_.chance(0.2)) stage().keyPressed(SDLK_RETURN);
}

// Long enough for most motions. A fight would use up all actions at that pace.
void RandomTapper::pause() {
    driver().step(isFighting() ? 2500 : dice_.between(250, 700));
}

void RandomTapper::tap() {
    touch("tap", chooseTarget());
    pause();
}

void RandomTapper::doubleTap() {
    const auto target = chooseTarget();
    say("double tap " + target.path);
    driver().doubleTap(target.position, dice_.between(0, 120));
    pause();
}

void RandomTapper::tapInAHurry() {
    touch("tap in a hurry", chooseTarget());
}

void RandomTapper::tapAnywhere() {
    touch("tap", {"anywhere", anywhere()});
    pause();
}

void RandomTapper::drag() {
    const auto targets = tests::findTapTargets(stage(), dice_);
    const auto from = dice_.pick(targets), to = dice_.pick(targets);
    const bool isAimed = dice_.chance(0.5);
    say("drag " + from.path + " to " + (isAimed ? to.path : "anywhere"));
    driver().drag(from.position, isAimed ? to.position : anywhere(), dice_.between(30, 200));
    pause();
}

void RandomTapper::turnWheel() {
    say("turn the wheel");
    stage().wheelTurned(anywhere(), dice_.between(-30, 10));
    driver().step(100);
}

// A phone asks first; a desktop ends the game wherever it is.
void RandomTapper::pressBack() {
    say("back key");
    play("back");
    pause();
}

// Some way along a feature's main road, as far as this player gets. It leads to what chance seldom brings
// about: a fight under way, a full set of cards to feed.
void RandomTapper::followSteps() {
    std::vector<std::filesystem::path> files(std::filesystem::directory_iterator(TALVEK_STEPS), {});
    std::ranges::sort(files);
    const auto file = dice_.pick(files);
    static const std::regex fingerOrPause("(tap|drag|type|scroll|yes|no|step|wait|gone)( .*)?");
    std::vector<std::string> steps;
    std::ifstream lines(file);
    for (std::string line; std::getline(lines, line);) {
        if (std::regex_match(line, fingerOrPause)) steps.push_back(line);
    }
    steps.resize(size_t(dice_.between(0, int(steps.size()))));
    goHome();
    for (const auto& step : steps) {
        if (HasFailure()) return;
        say(file.stem().string() + ": " + step);
        std::stringstream line(step), refusal;
        if (driver().play(line, refusal, stage::Driver::OnFailure::stop) > 0) break;
        lookAround();
    }
}

// ---------------------------------------------------------------- time and the line

void RandomTapper::wait() {
    const int seconds = dice_.chance(0.1) ? 20 : dice_.between(1, 4);
    say("wait " + std::to_string(seconds) + " s");
    driver().step(seconds * 1000);
}

void RandomTapper::sleep() {
    const int hours = dice_.chance(0.5) ? 24 : dice_.between(1, 23);
    say("sleep " + std::to_string(hours) + " h");
    passHours(hours);
    hasSlept_ = true;
}

void RandomTapper::cutIdleLink() {
    say("cut the link");
    cutLink();
}

void RandomTapper::loseAnswer() {
    holdAnswers();
    touch("without an answer, tap", chooseTarget());
    driver().step(dice_.between(0, 400));
    cutLink();
    pause();
}

void RandomTapper::delayAnswer() {
    holdAnswers();
    for (int taps = dice_.between(1, 3); taps > 0; --taps) {
        touch("with a late answer, tap", chooseTarget());
        driver().step(dice_.between(0, 400));
    }
    server().findSession(account()) ? releaseAnswers() : cutLink();
    pause();
}

void RandomTapper::endLogin() {
    // At the cover, or under the notice that leads there, nobody is logged in.
    if (!server().findSession(account())) return tap();
    switch (dice_.between(0, 3)) {
        case 0:
            say("kick the player out");
            return kick();
        case 1:
            say("tell of new data");
            return server().askForNewLogins();
        default: {
            const int status = -dice_.between(0, 8);
            say("answer a login with " + std::to_string(status));
            cutLinkAndAnswerLogin(status);
        }
    }
}

// ---------------------------------------------------------------- what must hold

// The lit tab belongs to the screen above it. It takes no taps, so a wrong one would bar the way to its own.
void RandomTapper::checkTabs() {
    const auto& ui = UIMain::instance();
    const auto bar = ui.getPanel<UIMainBottom>(UiConstant::UIMAIN_BOTTOM);
    const auto tab = tabBelow(ui.currentPanel());
    if (bar && bar->onStage() && tab)
        EXPECT_EQ(bar->currentEvent(), UIMainBottom::eventOf(*tab)) << "below " << ui.currentPanel();
}

// Whatever has happened elsewhere, home shows what would be counted now.
void RandomTapper::checkHome() {
    if (hasSlept_ || HasFailure()) return;
    const std::string shown = driver().text("PanelHome");
    HomeModule::instance().refresh();
    EXPECT_EQ(driver().text("PanelHome"), shown);
}

void RandomTapper::lookAround() {
    checkComplaints();
    checkTabs();
    for (const auto& request : std::exchange(server().received, {})) {
        requests_.emplace(request->recordClass().name);
        hasSwept_ |= request->msgNum == MessageType::C_BATTLE_SWEEP_CHAPTER_REQUEST;
    }
    if (isFighting()) panels_.insert(UiConstant::PANEL_FIGHT);
    for (const char* id : allPanels) {
        if (const auto panel = UIMain::instance().getPanel(id); panel && panel->onStage()) panels_.insert(id);
    }
    if (!stage().closing()) return;
    say("the game has ended, and is started again");
    relaunch();
    driver().waitFor("PanelCover.aniStartGame", 30'000);
    curiosity_.loseTrack();
}

// The tutorial may let nothing but its pointer be tapped there.
bool RandomTapper::isAtHome(const std::vector<TapTarget>& targets) {
    return driver().sees("PanelHome") && std::ranges::any_of(targets, [](const TapTarget& target) {
               return target.path.starts_with("PanelHome") || target.path.starts_with("PanelGuide");
           });
}

// By taps alone: mostly on what looks like a way out, and else on anything.
void RandomTapper::goHome() {
    static const std::regex wayOut("(back|close|leave|return|cancel|exit|btn_home|ButtonGo)[^.]*$",
                                   std::regex::icase);
    curiosity_.loseTrack();
    for (int taps = 0; taps < mostTapsHome; ++taps) {
        const auto targets = tests::findTapTargets(stage(), dice_);
        if (isAtHome(targets) || HasFailure()) return checkHome();
        auto waysOut = targets;
        std::erase_if(waysOut,
                      [](const TapTarget& target) { return !std::regex_search(target.path, wayOut); });
        if (driver().canTap("PanelCover.btnSelect")) {
            logIn();
        } else if (!targets.empty()) {
            touch("homewards, tap", dice_.pick(waysOut.empty() || dice_.chance(0.1) ? targets : waysOut));
        } else {
            touch("homewards, tap", {"nothing", anywhere()});
        }
        pause();
        lookAround();
    }
    FAIL() << "There is no way home from\n" << driver().tree("", 6);
}

// The tapper may have logged out, become a guest, or chosen a server that is closed.
void RandomTapper::logIn() {
    say("log in");
    driver().goToCover();
    play("tap PanelCover.btnSelect\n step 1000\n tap SelectServerItem:\"Practice Yard\"");
    driver().logIn(playerName_);
}

void RandomTapper::logInAndCompare() {
    say("compare the players");
    // The client renews what is daily only when its screen is opened, and a sweep doesn't tell what it has
    // used up.
    if (!hasSlept_ && !hasSwept_) checkPlayer(server(), driver());
    hasSlept_ = hasSwept_ = false;
    logIn();
    checkPlayer(server(), driver());
    lookAround();
}

void RandomTapper::TearDown() {
    GameTest::TearDown();
    if (HasFailure()) {
        const auto seed = std::to_string(GetParam());
        driver().savePicture("tapper_" + seed + ".png");
        std::cout << "To see it again: tools/tap-at-random " << seed << " " << seed << " " << actionsWanted
                  << "\n";
    }
    std::cout << "actions: " << actions_ << "\npanels reached:";
    for (const char* id : allPanels) std::cout << (panels_.contains(id) ? std::string(" ") + id : "");
    std::cout << "\nrequests sent:";
    for (const auto& name : requests_) std::cout << " " << name;
    std::cout << std::endl;
}

TEST_P(RandomTapper, FindsNoFault) {
    begin();
    while (actions_ < actionsWanted && !HasFailure()) {
        act();
        if (actions_ % actionsARound != 0 && actions_ != actionsWanted) continue;
        if (!HasFailure()) goHome();
        if (!HasFailure()) logInAndCompare();
    }
}

std::vector<int> seeds() {
    const int asked = numberFromEnvironment("TALVEK_SEED", 0);
    return asked > 0 ? std::vector{asked} : std::vector{1, 2, 3, 6};
}

INSTANTIATE_TEST_SUITE_P(, RandomTapper, testing::ValuesIn(seeds()), testing::PrintToStringParamName());

}  // namespace
}  // namespace talvek

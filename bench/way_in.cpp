// The way in as a player has it: in real time, from the first frame over logo, cover and login to the home
// screen, and a card dragged there. Each round is a program of its own, and so are the servers. The table
// shows the best round and the median beside what was promised; a busy machine makes both worse. Frames that
// took too long are told one by one on the error stream.
//
// Promises are made to players with a graphics card. A machine without one draws on its processor, which
// takes longer than all the rest; so half of the rounds leave the drawing out, as Mesa can, and half do it
// all.
//
//     way_in [--rounds 5] [--size 640x960] [--minutes 0]
//
// With minutes it stays at home for so long and tells what that costs a phone: processor time and memory.
#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstdio>
#include <functional>
#include <iostream>
#include <map>
#include <sstream>
#include <thread>

#include "installation.h"
#include <SDL.h>
#include <unistd.h>

#include "stage/clock.h"
#include "stage/driver.h"
#include "stage/memory.h"
#include "stage/picture.h"
#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/core/net/tcp_link.h"
#include "talvek/game/game_main.h"
#include "talvek/login/credential_store.h"
#include "talvek/login/login_module.h"
#include "talvek/msg/login.h"
#include "talvek/talvek_shell.h"

namespace {

namespace fs = std::filesystem;

// What is told, in this order, and what was promised: milliseconds where nothing else stands.
struct Promise {
    const char* name;
    double limit = 0;  // 0: no limit was given
};
constexpr Promise promises[] = {
    {"program to first picture"},
    {"logo"},
    {"logo's end to loaded cover", 300},
    {"  of it: until the servers have answered"},
    {"  of it: longest frame"},
    {"login answer to complete home screen", 300},
    {"  of that: longest frame"},
    {"home, still: step and hand over", 2},
    {"home, still: graphics driver"},
    {"home, dragging: step and hand over", 2},
    {"home, dragging: graphics driver"},
    {"frames over 16 ms on the way"},
    {"home, still: frames drawn a second"},
    {"home, still: processor time, % of one core"},
    {"memory at home, MB"},
    {"memory at the end, MB"},
};

struct Options {
    int rounds = 5, width = 640, height = 960;
    double minutes = 0;
    fs::path folder;  // of one round
    double started = 0;
};

double uptime() {
    return double(std::chrono::duration_cast<std::chrono::microseconds>(
                      std::chrono::steady_clock::now().time_since_epoch())
                      .count()) /
           1000;
}

double processorTime() {
    timespec time{};
    clock_gettime(CLOCK_PROCESS_CPUTIME_ID, &time);
    return double(time.tv_sec) * 1000 + double(time.tv_nsec) / 1e6;
}

double median(std::vector<double> values) {
    if (values.empty()) return 0;
    const auto middle = values.begin() + ptrdiff_t(values.size() / 2);
    std::nth_element(values.begin(), middle, values.end());
    return *middle;
}

// ---------------------------------------------------------------- one round

// Hears the server's answer to the login before the game does.
struct LoginListener : talvek::Module {
    void callback(talvek::Message& message) override {
        heard = true;
        talvek::LoginModule::instance().callback(message);
    }
    bool heard = false;
};

class Round : public stage::Listener {
  public:
    explicit Round(const Options& options)
        : options_(options),
          world_({options.folder / "game", options.folder / "storage"}),
          stage_(world_.get<stage::Stage>()) {
        stage_.open({"", options.width, options.height, stage::Stage::Window::Screen::none});
        world_.put(std::make_shared<talvek::CredentialStore>());
        stage_.root().listen(stage::on::frame, this, &Round::note);
    }

    void play() {
        const talvek::TalvekShell shell;
        until([&] { return driver_.sees("PanelLogo") && stage_.lastFrame().drawn; });
        tell("program to first picture", uptime() - options_.started);
        const double logo = now();
        until([&] { return driver_.sees("PanelCover"); });
        const double cover = stage_.lastFrame().start;
        tell("logo", cover - logo);
        until([&] { return driver_.sees("PanelCover.aniStartGame"); });
        tell("  of it: until the servers have answered", stage_.lastFrame().start - cover);
        until([&] { return isComplete(); });
        tell("logo's end to loaded cover", now() - cover);
        tell("  of it: longest frame", longest(cover));

        logIn();
        until([&] { return login_.heard; });
        // Its bytes arrived in the frame before the one that hands it to the game.
        const double answered = frames_.back().start;
        until([&] { return driver_.sees("PanelHome") && isComplete(); });
        tell("login answer to complete home screen", now() - answered);
        tell("  of that: longest frame", longest(answered));
        double late = 0;
        for (const auto& frame : frames_) {
            if (frame.start < cover || time(frame) <= 16) continue;
            ++late;
            std::fprintf(
                stderr, "%4.0f ms after the logo, a frame of %.0f ms: %.0f work, %.0f drawing, %.0f driver\n",
                frame.start - cover, time(frame), frame.work, frame.drawing, frame.driver);
        }
        tell("frames over 16 ms on the way", late);
        beAtHome();
    }

  private:
    using Cost = stage::Stage::Cost;

    static void tell(const char* name, double value) { std::cout << name << "\t" << value << std::endl; }
    static double time(const Cost& frame) { return frame.work + frame.drawing + frame.driver; }
    static double now() { return stage::World::current().get<stage::Clock>().milliseconds(); }

    void note() { frames_.push_back(stage_.lastFrame()); }
    void until(const std::function<bool()>& holds) { driver_.until(holds, "the next screen", 20'000); }
    static bool isComplete() { return !stage::World::current().get<stage::Pictures>().busy(); }

    double longest(double since) const {
        double longest = time(stage_.lastFrame());
        for (const auto& frame : frames_) {
            if (frame.start >= since) longest = std::max(longest, time(frame));
        }
        return longest;
    }

    void logIn() {
        talvek::GameMain::instance().link().addCallback(talvek::MessageType::S_LOGIN_RESPONSE, &login_);
        driver_.step(500);
        driver_.tap("btn_login");
        driver_.type("inputAccount", "practice@example.com");
        driver_.type("inputPassword", "practice");
        driver_.tap("PanelAccountInput.login");
        driver_.step(500);
        driver_.tap(stage::Point{stage_.width() / 2, stage_.height() / 3});
    }

    void tellFrames(const std::string& what) {
        std::vector<double> own, driver;
        for (const auto& frame : frames_) {
            if (frame.drawn) own.push_back(frame.work + frame.drawing), driver.push_back(frame.driver);
        }
        tell((what + ": step and hand over").c_str(), median(own));
        tell((what + ": graphics driver").c_str(), median(driver));
    }

    void beAtHome() {
        driver_.step(1000);
        tell("memory at home, MB", stage::memoryInUse() / 1e6);
        frames_.clear();
        const double before = processorTime(), start = now();
        driver_.step(std::max(2000.0, options_.minutes * 60'000));
        tell("home, still: processor time, % of one core",
             (processorTime() - before) / (now() - start) * 100);
        tell("home, still: frames drawn a second",
             double(std::ranges::count_if(frames_, &Cost::drawn)) / (now() - start) * 1000);
        tellFrames("home, still");

        frames_.clear();
        const auto from = driver_.middleOf("posCard2"), to = driver_.middleOf("posCard0");
        driver_.drag(from, to, 1000);
        tellFrames("home, dragging");
        tell("memory at the end, MB", stage::memoryInUse() / 1e6);
    }

    const Options options_;
    stage::World world_;
    stage::Stage& stage_;
    stage::Driver driver_{stage_, stage::Driver::Time::real};
    LoginListener login_;
    std::vector<Cost> frames_;
};

// ---------------------------------------------------------------- the rounds one by one

using Results = std::map<std::string, std::vector<double>>;
enum class Drawing { leftOut, done };

void playRound(const Options& options, Drawing drawing, Results& results) {
    std::ostringstream command;  // names the program by its process: a path may hold anything
    command << (drawing == Drawing::leftOut ? "GALLIUM_NOOP=1 " : "") << "/proc/" << getpid()
            << "/exe --size " << options.width << "x" << options.height << " --minutes " << options.minutes
            << " --started " << std::fixed << uptime() << " --folder '" << options.folder.string() << "'";
    const std::unique_ptr<FILE, int (*)(FILE*)> round(popen(command.str().c_str(), "r"), pclose);
    for (char line[200]; round && std::fgets(line, sizeof line, round.get());) {
        const std::string_view said(line);
        if (const auto tab = said.find('\t'); tab != said.npos) {
            results[std::string(said.substr(0, tab))].push_back(std::atof(line + tab));
        }
    }
}

int playAll(Options options) {
    options.folder = bench::installWithServers("way-in");

    Results alone, whole, warmUp;
    Options first = options;
    first.minutes = 0;
    playRound(first, Drawing::leftOut, warmUp);  // the very first start stores versions and settings
    double load = 0;
    for (int i = 0; i < options.rounds; ++i) {
        playRound(options, Drawing::leftOut, alone);
        playRound(options, Drawing::done, whole);
        double now = 0;
        getloadavg(&now, 1);
        load = std::max(load, now);
    }
    fs::remove_all(options.folder);

    int missed = 0;
    std::printf("%-46s %-19s %-19s\n%-46s %9s %9s %9s %9s %9s\n", "", " without drawing",
                " drawn by processor", "", "best", "median", "best", "median", "promised");
    for (const auto& [name, limit] : promises) {
        std::printf("%-46s", name);
        for (auto* results : {&alone, &whole}) {
            const auto& values = (*results)[name];
            std::printf(" %9.2f %9.2f", values.empty() ? NAN : *std::ranges::min_element(values),
                        median(values));
        }
        const auto& values = alone[name];
        const bool isKept = limit == 0 || (!values.empty() && *std::ranges::min_element(values) <= limit);
        if (limit > 0) std::printf(" %9.4g", limit);
        std::printf("%s\n", isKept ? "" : "  MISSED");
        if (!isKept) ++missed;
    }
    std::printf("%d rounds of each; up to %.0f programs wanted the %u processors\n", options.rounds, load,
                std::thread::hardware_concurrency());
    return missed > 0;
}

Options read(int count, char** arguments) {
    Options options;
    for (int i = 1; i + 1 < count; i += 2) {
        const std::string_view name = arguments[i];
        const char* value = arguments[i + 1];
        if (name == "--rounds") options.rounds = std::atoi(value);
        if (name == "--minutes") options.minutes = std::atof(value);
        if (name == "--size") std::sscanf(value, "%dx%d", &options.width, &options.height);
        if (name == "--folder") options.folder = value;
        if (name == "--started") options.started = std::atof(value);
    }
    return options;
}

}  // namespace

int main(int count, char** arguments) {
    try {
        const auto options = read(count, arguments);
        if (options.folder.empty()) return playAll(options);
        Round(options).play();
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << "\n";
        return 1;
    }
}

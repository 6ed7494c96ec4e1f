/*
 * Runs the whole game for a test: a world, local servers and a client that a driver plays. What
 * belongs to one start of the client lives in a run, which is thrown away and built anew for a
 * restart; the folder, the credentials and the settings stay with the fixture. Tests prepare
 * accounts on the server, start the client, play steps, and may hold, replace or drop messages on
 * the line. Before most things that would refresh the client's data, and at the end, its player is
 * compared with the server's.
 */
#include "tests/support/game_test.h"

#include <fstream>
#include <iostream>
#include <sstream>

#include "sandbox/device.h"
#include "sandbox/local_servers.h"
#include "stage/browser.h"
#include "stage/button.h"
#include "stage/clock.h"
#include "stage/random.h"
#include "talvek/core/data/amf_serializer.h"
#include "talvek/login/credential_store.h"
#include "talvek/login/login_module.h"
#include "talvek/talvek_shell.h"
#include "tests/support/test_world.h"

namespace tests {

namespace {

// A fixed start, so that no result depends on the day a test is run.
constexpr double wednesdayNoon = 1'799'236'800'000;  // 6 January 2027
constexpr double millisecondsAnHour = 3'600'000;

}  // namespace

// The members are destroyed from last to first: the shell goes before the driver, then the
// servers, and the world last.
struct GameTest::Run {
    Run(const std::filesystem::path& folder, stage::WorldSettings::Profile profile)
        : world({TALVEK_GAME, folder / "storage", profile, usualAudience()}) {}

    stage::World world;
    std::optional<sandbox::LocalServers> servers;
    std::optional<talvek::GameDriver> driver;
    std::optional<talvek::TalvekShell> shell;
};

// The folder must be there before the run is made, since its world keeps its storage inside. The
// credentials are created once and handed to each run, so they outlast a restart.
GameTest::GameTest() : folder_(freshFolder()), secrets_(std::make_shared<talvek::CredentialStore>()) {
    std::filesystem::create_directories(folder_ / "storage");
    makeRun(wednesdayNoon);
}

GameTest::~GameTest() {
    // The run must end before its folder is removed.
    run_.reset();
    std::error_code ignored;
    std::filesystem::remove_all(folder_, ignored);
}

void GameTest::TearDown() {
    // There is no driver if the test never launched the client, and then nothing to compare.
    if (run_->driver) checkPlayer(server(), driver());
    // A forged answer left over is reported only if nothing else failed, as it may be a mere
    // result of that failure.
    checkComplaints();
    if (!HasFailure() && !forged_.empty())
        ADD_FAILURE() << "A request that was to be intercepted never came.";
}

void GameTest::makeRun(double wallTime) {
    // Ends the old run before the new one is built; the assignment alone would have both alive at
    // once.
    run_.reset();
    run_ = std::make_unique<Run>(folder_, profile_);
    watchForComplaints();
    auto& clock = run_->world.get<stage::Clock>();
    clock.step(0);
    clock.setTimeZone("UTC");
    clock.setWallTime(wallTime);
    // The same seed for each run, so chance repeats itself.
    run_->world.get<stage::Random>().seed(1);
    run_->world.put(secrets_);
    // No page is really opened, but the game is told that it was.
    run_->world.get<stage::Browser>().opener = [](const std::string&) { return true; };
    run_->servers.emplace();
    // The servers are new with each run, so they have to be connected to the fixture again.
    server().interceptRequest = std::bind_front(&GameTest::onRequest, this);
    server().interceptAnswer = std::bind_front(&GameTest::onAnswer, this);
}

// ---------------------------------------------------------------- before the start

void GameTest::setWindow(int width, int height) {
    width_ = width;
    height_ = height;
}

void GameTest::setProfile(stage::WorldSettings::Profile profile) {
    profile_ = profile;
    // The profile is needed to build the world, so the run is made anew. Accounts prepared before
    // this call are lost with the old one.
    makeRun(wednesdayNoon);
}

sandbox::Account& GameTest::account(const std::string& name) {
    const auto found = server().accounts.findByName(talvek::GameDriver::accountOf(name));
    if (!found) throw std::runtime_error("There is no player " + name);
    return *found;
}

talvek::SHeroInfo& GameTest::hero(const std::string& id) {
    for (const auto& card : player().allheros) {
        // The list may have empty places. The reference leads to the server's own record, so a
        // test changes what the server knows.
        if (card && card->id == id) return *card;
    }
    throw std::runtime_error("The server knows no hero " + id);
}

talvek::SHeroInfo& GameTest::addHero(const std::string& dataId, int level) {
    auto& card = *player().allheros.emplace_back(std::make_shared<talvek::SHeroInfo>());
    // Heroes and equipment share one counter, so their ids never meet: after a hero "added1" comes
    // a piece "added2".
    card.id = "added" + std::to_string(++cardsAdded_);
    card.dataId = dataId;
    card.lvCurr = level;
    card.combatSkillLv = card.specialSkillLv = 1;
    return card;
}

talvek::SEquipInfo& GameTest::addEquip(const std::string& dataId) {
    const std::string id = "added" + std::to_string(++cardsAdded_);
    auto& piece = player().equips[id];
    piece = std::make_shared<talvek::SEquipInfo>();
    piece->id = id;
    piece->dataId = dataId;
    return *piece;
}

void GameTest::launch() {
    if (usualAudience() != Audience::nobody) keepDriver();
    auto& stage = run_->world.get<stage::Stage>();
    stage.open({"", width_, height_, stage::Stage::Window::Screen::none});
    // The purchases are kept in the test's folder, not in the run, so a relaunched client finds
    // them again.
    sandbox::addPracticeDevice(folder_ / "purchases.json");
    run_->driver.emplace(stage).picturesFolder = picturesFolder();
    // The shell comes last, when the stage is open and the driver is in place.
    run_->shell.emplace("", language_);
}

void GameTest::start() {
    launch();
    driver().logIn(playerName_);
    // Forgets the requests of the login, so that a test sees only those it causes itself.
    server().received.clear();
}

// ---------------------------------------------------------------- playing

talvek::GameDriver& GameTest::driver() {
    if (!run_->driver) throw std::logic_error("The client has not been started");
    return *run_->driver;
}

sandbox::GameServer& GameTest::server() {
    return run_->servers->game;
}

// A new login would cover up what the client has got wrong. It also brings what a game master has given:
// until then, the client can know all but that.
void GameTest::play(const std::string& steps) {
    // Each line is played on its own, so that checks can come between steps. The first word is
    // read from a separate stream, as the driver needs the line from its beginning.
    std::istringstream lines(steps);
    for (std::string line; std::getline(lines, line);) {
        std::string verb;
        std::istringstream(line) >> verb;
        if (verb == "gm" || verb == "login" || verb == "relogin" || verb == "enlist")
            checkPlayer(server(), driver());
        std::istringstream step(line);
        // Collects what the step says: the text of the exception if it fails, otherwise output of
        // the test.
        std::ostringstream answers;
        if (driver().play(step, answers, stage::Driver::OnFailure::stop) > 0)
            throw stage::Driver::Failure(answers.str());
        std::cout << answers.str();
        if (verb == "gm") excuseGifts(server());
    }
}

void GameTest::playFile(const std::string& name) {
    std::ifstream file(std::filesystem::path(TALVEK_STEPS) / name);
    if (!file) throw std::runtime_error("There are no steps " + name);
    play({std::istreambuf_iterator<char>(file), {}});
}

bool GameTest::isEnabled(std::string_view button) {
    // Throws if the node is there but is no button.
    return dynamic_cast<stage::Button&>(driver().node(button)).enabled();
}

void GameTest::passHours(double hours) {
    driver().skip(hours * millisecondsAnHour);
}

void GameTest::passUntil(int hourOfDay) {
    const auto& clock = server().clock;
    const double next = clock.todayAt(hourOfDay, 1);
    // If that time is past or just now, the next day's is meant: at 12:00, a time of 9:00 is 21
    // hours ahead.
    passHours((next + (next > clock.now() ? 0 : sandbox::ServerClock::day) - clock.now()) /
              millisecondsAnHour);
}

void GameTest::logInAgain() {
    checkPlayer(server(), driver());
    driver().logInAgain();
}

void GameTest::logInAs(const std::string& name) {
    checkPlayer(server(), driver());
    // Comes after the check, which is still about the former player.
    playAs(name);
    driver().logIn(name);
}

void GameTest::restart() {
    checkPlayer(server(), driver());
    relaunch();
    driver().logInAgain();
}

void GameTest::relaunch() {
    // Copied before the new run is made, since the old servers end there, and put back before the
    // client launches. The wall time goes on from where it was. Unlike restart, this neither
    // compares the player nor logs in.
    const auto accounts = server().accounts;
    makeRun(run_->world.get<stage::Clock>().wallTime());
    server().accounts = accounts;
    launch();
}

// ---------------------------------------------------------------- the line

bool GameTest::onRequest(sandbox::Session& session, const talvek::NetMessage& request) {
    // An entry serves one request of its class and is then gone. Its answer is copied out first,
    // because erasing destroys the entry. Without an answer, the request is swallowed in silence.
    const auto found = std::ranges::find(forged_, &request.recordClass(), &Forged::request);
    if (found == forged_.end()) return false;
    const auto answer = found->answer;
    forged_.erase(found);
    if (answer) session.send(*answer);
    return true;
}

// A copy is kept: the answer may share records with the player, who goes on changing.
bool GameTest::onAnswer(sandbox::Session& session, const talvek::NetMessage& answer) {
    // Other players' answers pass. A session that has no account yet is held as well, since it may
    // be the player's own login.
    if (!isHolding_ || (session.account && session.account.get() != &account())) return false;
    using talvek::AMFSerializer;
    held_.push_back(
        AMFSerializer::deserialize(AMFSerializer::serialize(answer)).record<talvek::NetMessage>());
    return true;
}

void GameTest::releaseAnswers() {
    // Lets what is under way arrive while answers are still being held, so that it keeps its place
    // in the order.
    settle();
    isHolding_ = false;
    // The list is emptied before the first is sent, so nothing that happens meanwhile can disturb
    // the loop.
    for (const auto& answer : std::exchange(held_, {})) send(*answer);
}

void GameTest::dropAnswers() {
    // Settling first catches late answers, which are then dropped with the others.
    settle();
    isHolding_ = false;
    held_.clear();
}

void GameTest::send(talvek::NetMessage& message) {
    const auto session = server().findSession(account());
    if (!session) throw std::runtime_error("The player is not logged in");
    session->send(message);
    // Gives the client time to receive the message and act on it.
    driver().step(50);
}

void GameTest::cutLink() {
    dropAnswers();
    if (const auto session = server().findSession(account())) session->disconnect();
    driver().step(50);
}

void GameTest::cutLinkAndAnswerLogin(std::int32_t status) {
    talvek::SLoginResponse answer;
    answer.msgNum = talvek::MessageType::S_LOGIN_RESPONSE;
    answer.stats = status;
    answer.systemTime = server().clock.now();
    answer.user = account().user;
    answer.loginId = account().name;
    // Laid ready before the link is cut, so that it is there for the very next login, whoever
    // starts it.
    answerNext<talvek::CMsgLogin>(std::move(answer));
    cutLink();
    talvek::LoginModule::instance().connectServer();
    driver().step(100);
    // A server under maintenance is only tried if the player insists.
    if (driver().sees("PanelCommonConfirm") &&
        driver().text("PanelCommonConfirm").find("maintenance") != std::string::npos)
        driver().yes();
    // onRequest removes the entry when the login arrives, so an empty list tells that it was
    // answered.
    driver().until([this] { return forged_.empty(); }, "the login");
    driver().step(100);
}

void GameTest::kick() {
    const auto session = server().findSession(account());
    if (session) server().kick(*session, talvek::SLoginDisconnet::KICK_BY_OTHER_USER_LOGIN);
    driver().step(100);
}

void GameTest::settle() {
    run_->world.get<stage::EventLoop>().settle();
}

}  // namespace tests

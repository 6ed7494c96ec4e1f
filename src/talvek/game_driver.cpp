/*
 * Plays the client as a person would: it logs in, answers dialogs, follows the tutorial and sends
 * game master commands. The constructor offers each of these as a step in words, and the methods
 * behind them wait until a node can be tapped or read before they act. Both kinds of login pass
 * through goToCover and then goHome, which needs the cover to be showing when it starts. The
 * result of a command arrives through a network callback, which leaves it in commandResult_ for
 * the waiting method.
 */
#include "talvek/game_driver.h"

#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/battle/instance.h"
#include "talvek/core/net/tcp_link.h"
#include "talvek/core/util/look_up.h"
#include "talvek/game/game_main.h"
#include "talvek/game/net_message_helper.h"
#include "talvek/login/login_module.h"
#include "talvek/msg/gm.h"
#include "talvek/platform/platform_manager.h"
#include "talvek/user/user.h"

namespace talvek {

namespace {

constexpr const char* dialogPath = "PanelCommonConfirm";
constexpr const char* toastPath = "PanelSimpleConfirm.mc.txt";
constexpr double dialogMotion = 500;  // milliseconds in which a dialog has come or gone

// What may come between the cover and the home screen, by the button that leads on.
constexpr const char* buttonsOnTheWayHome[] = {
    "PanelSystemAnnouncement.btn_confirm",
    "LoginBonusListPanel.btn_close",
};

// The tutorial's overlays, and what it leaves to the player between them.
constexpr const char* tapsOfTheTutorial[] = {
    "PanelGuideBossChat",
    "PanelGuideCircle.mouse",
    "PanelGuideRectangle.mouse",
    "PanelGuideNoClick.circleMouse",
    "ButtonGo",
    "PanelFightResult",
    "PanelLotteryResult",
    "PanelCommonConfirm.BtnConfirm",
};
constexpr double overlayMotion = 900;  // milliseconds until a pointer's hand has come to rest

}  // namespace

GameDriver::GameDriver(stage::Stage& stage, Time time) : Driver(stage, time) {
    // The methods that read or answer a dialog or a toast wait up to this many milliseconds for it
    // to appear.
    patience = 3000;
    addStep("login NAME [PASSWORD]", [this](Words& words) {
        // Declarators run from left to right, so the name is taken off before the rest becomes the
        // password.
        const auto name = words.next(), password = words.rest();
        logIn(name, password.empty() ? samplePassword : password);
    });
    addStep("relogin", [this](Words&) { logInAgain(); });
    addStep("dialog TEXT", [this](Words& words) { expect(dialogPath, words.rest()); });
    addStep("yes", [this](Words&) { yes(); });
    addStep("no", [this](Words&) { no(); });
    addStep("toast TEXT", [this](Words& words) { expect(toastPath, words.rest()); });
    addStep("enlist NAME KINGDOM", [this](Words& words) {
        // Taken in a statement of its own, because C++ doesn't fix the order in which a call's
        // arguments are evaluated.
        const auto name = words.next();
        enlist(name, words.rest());
    });
    addStep("follow [GUIDE STEP]", [this](Words& words) {
        const auto guideId = words.next();
        // Without a guide there is one tap. With one, the taps go on until the step saved for it
        // has reached the number.
        guideId.empty() ? followGuide() : followGuide(guideId, int(words.number(1)));
    });
    addStep("gm COMMAND", [this](Words& words) { command(words.rest()); });
}

std::string GameDriver::accountOf(const std::string& name) {
    return name.find('@') == name.npos ? name + "@example.com" : name;
}

void GameDriver::logIn(const std::string& name, const std::string& password) {
    enterAccount(name, password);
    goHome();
}

void GameDriver::enlist(const std::string& name, const std::string& kingdom) {
    enterAccount(name, samplePassword);
    // goHome would be wrong here, as it waits for a home screen that comes only after the name and
    // the kingdom are chosen.
    tap("PanelCover.hit");
    // Waits up to 30 seconds for the node to become tappable, then lets two more seconds run
    // before the tap.
    const auto tapOnceThere = [this](const std::string& path) {
        until([&] { return canTap(path); }, path, 30'000);
        step(2000);
        tap(path);
    };
    tapOnceThere("btn_name_random");
    type("txt_name", name);
    tapOnceThere("btn_name_confirm");
    waitFor("PanelCreateUser.prompt", 30'000);
    tap(middleOf("PanelCreateUser.prompt"));
    tapOnceThere("alliance_" + kingdom);
    tapOnceThere("btn_alliance_confirm");
    waitFor("PanelHome");
}

void GameDriver::followGuide() {
    // Yields the first path in the list that can be tapped at this moment, so the list's order
    // decides when several can.
    const auto due = [this] {
        return std::ranges::find_if(tapsOfTheTutorial, [this](const char* path) { return canTap(path); });
    };
    until([&] { return due() != std::end(tapsOfTheTutorial); }, "the tutorial's next step", 180'000);
    // Searches again instead of keeping the earlier find, since the wait reports only that there
    // is one.
    tap(*due());
    step(overlayMotion);
}

void GameDriver::followGuide(const std::string& guideId, std::int32_t lastStep) {
    // The saved step is checked before each tap, so a guide that has already come far enough costs
    // none. Counts 0 to 499 allow 500 taps, and the next round fails instead of looping for ever.
    for (int taps = 0; lookUp(User::instance().guideStep, guideId) < lastStep; ++taps) {
        if (taps == 500) throw Failure("The tutorial goes in circles");
        followGuide();
    }
}

void GameDriver::enterAccount(const std::string& name, const std::string& password) {
    goToCover();
    // A cover without the login button is taken for one that still holds an account, so the logout
    // handler is called directly to bring the button back.
    if (!sees("PanelCover.btn_login")) GameMain::instance().platformManager().onPanelCoverLogoutBtnClick();
    tap("PanelCover.btn_login");
    type("inputAccount", accountOf(name));
    type("inputPassword", password);
    // A login that follows the last one at once is taken for a double tap.
    until(
        [&] {
            // Tried on each check until the panel has gone, so a tap that was swallowed is simply
            // repeated.
            if (canTap("PanelAccountInput.login")) tap("PanelAccountInput.login");
            return !sees("PanelAccountInput");
        },
        "the account to be taken");
}

void GameDriver::logInAgain() {
    goToCover();
    goHome();
}

void GameDriver::goToCover() {
    // While the logo or the cover is up, the client is already on its way, and no new login is
    // forced.
    if (stage::World::current().has<LoginModule>() && !sees("PanelCover") && !sees("PanelLogo"))
        LoginModule::instance().forceReLogin();
    waitFor("PanelCover.aniStartGame", 30'000);
}

void GameDriver::goHome() {
    // An unfinished battle goes on instead.
    const auto hasArrived = [this] { return sees("PanelHome") || sees("GpuFightPanel"); };
    tap("PanelCover.hit");
    until(
        [&] {
            // Each check tries every button, so these screens may come in any order or not at all.
            // A button beneath a dialog can't be tapped, so its event is raised on the node
            // itself, and the shared pointer keeps that node alive until its listeners are done.
            for (const char* button : buttonsOnTheWayHome) {
                if (canTap(button)) {
                    tap(button);
                } else if (sees(button) && sees(dialogPath)) {
                    // A dialog that the login has brought stays open, for whoever comes to read it.
                    node(button).shared_from_this()->raise(stage::on::tap);
                }
            }
            // A dialog over the cover ends the wait too. Otherwise a refused login would use up
            // the 30 seconds, and the failure below couldn't quote the dialog.
            return hasArrived() || (sees("PanelCover") && sees(dialogPath));
        },
        "the home screen", 30'000);
    if (!hasArrived()) throw Failure("The login ends with \"" + text(dialogPath) + "\"");
    step(500);
}

std::string GameDriver::dialog() {
    waitFor(dialogPath, patience);
    return text(dialogPath);
}

void GameDriver::answer(const std::string& button) {
    waitFor(dialogPath, patience);
    // The dialog gets time to come in before the tap, and time to leave after it, so that a
    // following dialog() doesn't read the one just answered.
    step(dialogMotion);
    tap(std::string(dialogPath) + "." + button);
    step(dialogMotion);
}

std::string GameDriver::toast() {
    waitFor(toastPath, patience);
    return text(toastPath);
}

void GameDriver::command(const std::string& words) {
    auto& link = GameMain::instance().link();
    // Kept so that the answer's callback can put it back, after which the console hears the
    // results again.
    const auto console = link.getCallback(MessageType::S_GM_COMMAND_RESULT);
    link.addCallback(MessageType::S_GM_COMMAND_RESULT,
                     {this, "result", [this, &link, console](SGmCommandResult& answer) {
                          commandResult_ = answer.result;
                          link.addCallback(MessageType::S_GM_COMMAND_RESULT, console);
                      }});
    // Cleared before the request goes out, so that the wait below can't end on the result of an
    // earlier command.
    commandResult_.reset();
    CGmCommand request;
    request.command = words;
    link.sendMsg(request);
    // A wait holds the stepped clock for a server in another program.
    const auto wait = NetMessageHelper::startConnectWatchDog(NetMessageHelper::noOverlay);
    until([&] { return commandResult_.has_value(); }, "the command's result");
    NetMessageHelper::removeConnectWatchDog(wait, NetMessageHelper::Overlay::keep);
    // The wait has ended on a value, so it can be read for the message.
    if (commandResult_ != SGmCommandResult::SUCESS)
        throw Failure("The server refuses \"" + words + "\" with " + std::to_string(*commandResult_));
}

}  // namespace talvek

#pragma once

#include <optional>

#include "stage/driver.h"

namespace talvek {

// The driver that knows this game: its way in, its dialog, its game master's commands. Like a player, it
// waits a moment for what it is to tap or read. Tests and `--steps` use it.
class GameDriver : public stage::Driver {
  public:
    static constexpr const char* samplePassword = "practice";

    explicit GameDriver(stage::Stage& stage, Time time = Time::stepped);

    // From wherever the client is, through the cover and past the news, to the home screen. A name without
    // "@" is a sample player's: "practice", "master", "new".
    void logIn(const std::string& name, const std::string& password = samplePassword);
    // The same player once more, so that all that is shown comes from the server.
    void logInAgain();
    void goToCover();
    static std::string accountOf(const std::string& name);

    // A new account and a new lord of that name, to the home screen. The kingdom is "wei", "shu" or "wu".
    void enlist(const std::string& name, const std::string& kingdom);
    // Waits for the tutorial's next line or pointer, or for a tap that its battles and results need, and
    // taps.
    void followGuide();
    void followGuide(const std::string& guideId, std::int32_t lastStep);  // until that step is saved

    // The dialog's texts, once it is open.
    std::string dialog();
    // Each taps the dialog's button, and waits until that dialog has gone or given way to the next one.
    void yes() { answer("BtnConfirm"); }
    void no() { answer("BtnCancel"); }
    void answer(const std::string& button);
    // The short notice that goes by itself, once one is shown.
    std::string toast();

    // Fails unless the server has carried it out.
    void command(const std::string& words);

  private:
    void enterAccount(const std::string& name, const std::string& password);
    void goHome();

    std::optional<std::int32_t> commandResult_;
};

}  // namespace talvek

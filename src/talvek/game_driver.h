#pragma once

#include <optional>

#include "stage/driver.h"

namespace talvek {

// The driver that knows this game: its way in, its dialog, its game master's commands. Like a player, it
// waits a moment for what it is to tap or read. Tests and `--steps` use it.
class GameDriver : public stage::Driver {
  public:
    static constexpr const char* samplePassword = "practice";

    explicit GameDriver(stage::Stage& stage);

    // From wherever the client is, through the cover and past the news, to the home screen. A name without
    // "@" is a sample player's: "practice", "master", "new".
    void logIn(const std::string& name, const std::string& password = samplePassword);
    // The same player once more, so that all that is shown comes from the server.
    void logInAgain();
    static std::string accountOf(const std::string& name);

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
    void goToCover();
    void goHome();

    std::optional<std::int32_t> commandResult_;
};

}  // namespace talvek

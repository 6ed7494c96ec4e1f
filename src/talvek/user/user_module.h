#pragma once

#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

struct DisplayEvent;
struct SUserCreateResponse;
struct UserCreateDisplayEvent;

// Creates the player of an account that has none yet. The login starts it; with the player made, the game
// begins.
class UserModule : public Module {
  public:
    static UserModule& instance();
    UserModule();
    void initModule(DisplayBase& ui) override;

    void showCreateUserUiPanel();
    // A player has been asked for, and nobody knows yet whether there is one.
    bool isWaitingForAnswer() const { return isWaitingForAnswer_; }

  private:
    void showPanel(const std::string& name);
    void useRandomName();
    void onNameConfirm(const UserCreateDisplayEvent& event);
    void onFinish(const UserCreateDisplayEvent& event);
    void onUserCreateResponse(const SUserCreateResponse& answer);
    void refuse(std::int32_t status);

    bool isWaitingForAnswer_ = false;
    std::string requestedName_;
};

}  // namespace talvek

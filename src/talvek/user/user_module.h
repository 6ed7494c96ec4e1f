#pragma once

#include <string>

#include "talvek/core/system/module.h"

namespace talvek {

struct SUserCreateResponse;
struct UserCreateDisplayEvent;

// Creates the player of an account that has none yet: the name, the story, the kingdom, and then home.
class UserModule : public Module {
  public:
    static UserModule& instance();
    UserModule();

    void showCreateUserUiPanel();

  private:
    void showPanel(const std::string& name);
    void onNameRandom();
    void onOtherAccount();
    void onNameInputConfirm(const UserCreateDisplayEvent& event);
    void onFinish(const UserCreateDisplayEvent& event);
    void onUserCreateResponse(const SUserCreateResponse& answer);
    void tryAgain();

    std::string askedName_;
};

}  // namespace talvek

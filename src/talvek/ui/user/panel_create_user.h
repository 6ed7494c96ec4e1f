#pragma once

#include "talvek/core/display/display_base.h"

namespace talvek {

class UserCreate;
class UserCreateOpening;

// A new player enters a name, sees how the war began, and chooses a kingdom. UserModule checks the name and
// asks the server to create the player.
class PanelCreateUser : public DisplayBase {
  public:
    static constexpr const char* EVENT_PANEL_CREATE_USER_FINISH = "PanelCreateUser_create_user_finish";
    static constexpr const char* EVENT_PANEL_CREATE_USER_NAME_RANDOM =
        "PanelCreateUser_create_user_name_random";
    static constexpr const char* EVENT_PANEL_CREATE_USER_NAME_INPUT_CONFIRM =
        "PanelCreateUser_create_user_name_input_confirm";
    static constexpr const char* EVENT_PANEL_CREATE_USER_OTHER_ACCOUNT =
        "PanelCreateUser_create_user_other_account";

    PanelCreateUser() : DisplayBase("PanelCreateUser") {}
    void setSize(double width, double height) override;
    void show() override;  // from the beginning
    void hide() override;

    void inputNameFinish();
    void showAlliance();
    void inputAllianceFinish();
    const std::shared_ptr<UserCreate>& userCreate() const { return userCreate_; }  // null while hidden

  private:
    void centre();

    std::shared_ptr<UserCreate> userCreate_;
    std::shared_ptr<UserCreateOpening> opening_;
    double width_ = 640, height_ = 960;
};

}  // namespace talvek

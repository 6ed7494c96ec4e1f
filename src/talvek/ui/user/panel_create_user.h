#pragma once

#include <memory>

#include "talvek/core/display/display_base.h"

namespace talvek {

class UserCreate;
class UserCreateOpening;

// How an account gets its player: a name, a story, a kingdom. Each time it is shown it begins anew. UserModule
// decides whether a name will do, and asks the server for the player.
class PanelCreateUser : public DisplayBase {
  public:
    static constexpr const char* EVENT_PANEL_CREATE_USER_FINISH = "PanelCreateUser_create_user_finish";
    static constexpr const char* EVENT_PANEL_CREATE_USER_NAME_RANDOM =
        "PanelCreateUser_create_user_name_random";
    static constexpr const char* EVENT_PANEL_CREATE_USER_NAME_INPUT_CONFIRM =
        "PanelCreateUser_create_user_name_input_confirm";

    PanelCreateUser();
    std::vector<std::string> eventList() const override;
    void setSize(double width, double height) override;
    void show() override;
    void hide() override;

    void inputNameFinish();      // now comes the story
    void showAlliance();         // and then the choice of a kingdom
    void inputAllianceFinish();  // that is all

    const std::shared_ptr<UserCreate>& userCreate() const { return userCreate_; }  // none while hidden

  private:
    void showOnly(const stage::NodePointer& part);

    std::shared_ptr<UserCreate> userCreate_;
    std::shared_ptr<UserCreateOpening> opening_;
    double width_ = 640, height_ = 960;
};

}  // namespace talvek

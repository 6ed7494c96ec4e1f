#pragma once

#include <string>

#include "talvek/ui/animation/ui_animation.h"

namespace talvek {

class PanelCreateUser;

// Where a new player enters a name and, after the story, chooses a kingdom. One long clip holds both; each
// step plays a stretch of it.
class UserCreate : public UIAutoAnimation {
  public:
    explicit UserCreate(PanelCreateUser& panel);

    // Once: whoever has mistyped his address sees why he is asked for a name.
    void showAccount(const std::string& account);
    void setUserName(const std::string& name);
    void onNameConfirmContinue();  // the name may be used
    void showAlliance();
    void sendCreateUserEvent();  // once

  private:
    using Step = void (UserCreate::*)();

    void play(int from, int to, Step then = nullptr);

    void waitForName();
    void onNameTap();
    void onTextInput(stage::TextEvent& event);
    void onNameChange();
    void onNameRandom();
    void onNameConfirm();
    void onOtherAccount();

    void waitForKingdom();
    void choose(std::size_t kingdom);
    void fadeOthers();
    void fly();
    void onFlown();
    void waitForConfirm();
    void onConfirm();
    void onReselect();
    void onReselected();
    UIAutoAnimation& kingdom(std::size_t index) const;

    PanelCreateUser& panel_;
    std::string userName_, suggestedName_;
    std::size_t chosen_ = 0;
    double chosenY_ = 0;  // where it stood before it flew
    bool mayChoose_ = false, mayConfirm_ = false, isSent_ = false;
};

}  // namespace talvek

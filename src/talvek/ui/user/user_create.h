#pragma once

#include <array>
#include <string>

#include "talvek/core/system/message.h"
#include "talvek/ui/animation/ui_animation.h"

namespace stage {
struct TextEvent;
}

namespace talvek {

struct DisplayEvent;

// Where a new player enters his name and, after the story, chooses his kingdom. Its layout is one long clip;
// each step plays a stretch of it and begins where the last one has ended. PanelCreateUser shows it.
class UserCreate : public UIAutoAnimation {
  public:
    static constexpr int longestName = 12;  // a Chinese character counts 2

    // What it tells the panel: the name is confirmed and gone from view, the kingdom is, something has
    // happened that a module should know.
    struct Told {
        stage::Callback<void()> inputNameFinish, inputAllianceFinish;
        stage::Callback<void(DisplayEvent&)> event;
    };
    explicit UserCreate(Told told);

    void setSize(double width, double height);
    void setUserName(const std::string& name);
    void onNameConfirmContinue();  // the name may be used
    void showAlliance();
    void sendCreateUserEvent();  // once; later calls do nothing
    void callback(Message& message);  // the chosen kingdom has arrived

  protected:
    void addedToStage() override;

  private:
    struct Kingdom;
    static const std::array<Kingdom, 3> kingdoms;

    void stretchEnded(int frame);
    void checkInput(stage::TextEvent& event);
    void trimName();
    void onRandom();
    void onNameConfirm();
    void choose(const Kingdom& kingdom);
    void fadeOthers();
    void flyToPlace();
    void onConfirm();
    void onReselect();
    const Kingdom* chosen() const;
    Clip& clip(const Kingdom& kingdom) const;

    enum class Step { name, kingdoms, chosen, deciding, confirmed, reselecting };
    Step step_ = Step::name;
    bool mayChoose_ = false, mayDecide_ = false, sent_ = false;
    std::string userName_;
    int alliance_ = 0;
    double formerY_ = 0;  // of the chosen kingdom, before it moved
    Told told_;
};

}  // namespace talvek

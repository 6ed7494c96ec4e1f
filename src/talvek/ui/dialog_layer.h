#pragma once

#include <memory>
#include <string_view>

#include "talvek/core/display/display_base.h"

namespace talvek {

class CommonBg;
class UIAnimation;

// The layer of the UI root that holds one thing at a time: a dialog over its ground, a short notice, a
// result, a boss who speaks. Whatever comes next takes its place without a word.
//
// Dialogs come and go with a motion. While one comes, nobody can send it away. One that is asked for while
// another goes waits for that, and only the last of several is shown.
//
// One panel may have the layer to itself: the player can't go on without it. Whatever else is asked for
// meanwhile isn't shown.
class DialogLayer : public DisplayBase {
  public:
    using Answer = stage::Callback<void()>;

    // What stands in the layer decides whether it takes taps; a notice doesn't.
    DialogLayer() { setTakesTaps(false); }

    // The panel is filled already.
    void showCommonAni(stage::Node& panel);
    bool hideCommonAni(stage::Node& panel);  // false, and nothing done, while one comes or waits
    // The player has answered the dialog on show. The answer runs, and then that dialog goes: at once, or as
    // soon as it has arrived. False when the answer has put something else in its place, which stays, and for
    // a second answer, which doesn't count.
    bool answer(stage::Node& panel, const Answer& answer);
    bool hasDialog() const;                // also while it comes or goes
    stage::Callback<void(bool)> onDialog;  // told whether there is one, whenever that may have changed

    void reserveFor(const stage::Node* panel) { owner_ = panel; }  // null: for everybody again
    bool isReserved() const { return owner_ != nullptr; }

    void showAlone(const stage::NodePointer& panel);  // without ground and motion
    void clear();                                     // even what was reserved

    void setSize(double width, double height) override;  // of the ground

  private:
    using AnimationPointer = std::shared_ptr<UIAnimation>;

    AnimationPointer put(stage::Node& panel, std::string_view clip);
    void play(const AnimationPointer& clip);
    void onShown();
    void onHidden();
    void closeAnswered();
    void tell() { onDialog(hasDialog()); }

    AnimationPointer showAni_;     // the dialog that comes or waits
    AnimationPointer hideAni_;     // the one that goes
    stage::NodePointer answered_;  // the dialog on show, once it has been answered
    std::shared_ptr<CommonBg> commonBg_;
    const stage::Node* owner_ = nullptr;  // only compared
    double width_ = 640, height_ = 960;
};

}  // namespace talvek

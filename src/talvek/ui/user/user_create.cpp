/*
 * Plays stretches of one long clip, and the stop callback of each stretch opens the next step. The
 * name goes to the panel as an event, and onNameConfirmContinue is the answer that moves on; after
 * the opening, showAlliance begins the second half. There a tap leads through choose, fadeOthers,
 * fly and onFlown to the two buttons, which either confirm or go back to the choice. mayChoose_
 * and mayConfirm_ keep taps from acting while a stretch is still on its way.
 */
#include "talvek/ui/user/user_create.h"

#include <algorithm>
#include <utility>

#include "stage/button.h"
#include "stage/input_field.h"
#include "stage/text_field.h"
#include "talvek/core/display/animation/flyout_animation.h"
#include "talvek/core/display/util/text_util.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/ui/user/panel_create_user.h"
#include "talvek/ui/user/user_create_display_event.h"
#include "talvek/user/user_data.h"

namespace talvek {

using stage::Button;
using stage::InputField;

namespace {

constexpr int chosenLine = 218;
constexpr const char *nameArea = "name_input_area", *nameField = "name_input_area.txt_name",
                     *btnRandom = "name_input_area.btn_name_random",
                     *btnName = "name_input_area.btn_name_confirm",
                     *btnOtherAccount = "name_input_area.btn_other_account",
                     *btnConfirm = "alliance_select_area.btn_alliance_confirm",
                     *btnReselect = "alliance_select_area.btn_alliance_reselect";

// The beginning of the text that is no longer than a name may be.
std::string fitting(std::string text, int length) {
    // Here end is always the end of the last character that fits. The inner loop passes over the
    // following bytes of a UTF-8 character, so none is cut in the middle. If each letter counts
    // one, "abc" with a length of 2 stops at the c, before end moves on, and gives "ab".
    std::size_t end = 0;
    for (std::size_t next = 0; end < text.size(); end = next) {
        for (next = end + 1; next < text.size() && (text[next] & 0xC0) == 0x80;) ++next;
        length -= Utility::getStringLength(std::string_view(text).substr(end, next - end));
        if (length < 0) break;
    }
    return text.substr(0, end);
}

// The one whose fading the flight waits for comes first.
constexpr struct {
    const char* clip;
    std::int32_t alliance;
    int speed;  // at the start of its flight
} kingdoms[] = {
    {"alliance_wu", Constant::ALLIANCE_WU, 100},
    {"alliance_wei", Constant::ALLIANCE_WEI, 10},
    {"alliance_shu", Constant::ALLIANCE_SHU, 10},
};

}  // namespace

UserCreate::UserCreate(PanelCreateUser& panel) : UIAutoAnimation("UserCreate"), panel_(panel) {
    auto& name = child<InputField>(nameField);
    TextUtil::setTextFormat(name, TextUtil::FONT_CLASS_CHINESE);
    name.listen(stage::on::tap, this, &UserCreate::onNameTap);
    name.listen(stage::on::textInput, this, &UserCreate::onTextInput);
    name.listen(stage::on::change, this, &UserCreate::onNameChange);
    name.listen(stage::on::submit, this, &UserCreate::onNameConfirm);
    child(btnRandom).listen(stage::on::tap, this, &UserCreate::onNameRandom);
    child(btnName).listen(stage::on::tap, this, &UserCreate::onNameConfirm);
    child(btnOtherAccount).listen(stage::on::tap, this, &UserCreate::onOtherAccount);
    child(btnConfirm).listen(stage::on::tap, this, &UserCreate::onConfirm);
    child(btnReselect).listen(stage::on::tap, this, &UserCreate::onReselect);
    // Both buttons stay off until onFlown, when a kingdom has been chosen.
    child<Button>(btnConfirm).setEnabled(false);
    child<Button>(btnReselect).setEnabled(false);
    for (std::size_t i = 0; i < std::size(kingdoms); ++i) {
        kingdom(i).listen(stage::on::tap, {this, kingdoms[i].clip, [this, i](stage::Event&) { choose(i); }});
    }
    child(nameArea).setChildrenTakeTaps(false);  // it is still transparent
    play(2, 80, &UserCreate::waitForName);
}

UIAutoAnimation& UserCreate::kingdom(std::size_t index) const {
    return child<UIAutoAnimation>(kingdoms[index].clip);
}

// Sets the callback before playing. Without a step it clears the old one, which would otherwise
// run at the end of this stretch.
void UserCreate::play(int from, int to, Step then) {
    if (then) {
        registerStopCallback({this, then});
    } else {
        registerStopCallback({});
    }
    playUIAni(from, to);
}

// ---------------------------------------------------------------- the name

void UserCreate::waitForName() {
    child(nameArea).setChildrenTakeTaps(true);
}

void UserCreate::showAccount(const std::string& account) {
    auto& line = child<stage::TextField>("name_input_area.account");
    line.setText(line.text() + " " + account);
    line.setVisible(!account.empty());
}

void UserCreate::setUserName(const std::string& name) {
    // The suggestion is remembered apart from the name, so that onNameTap can tell whether the
    // field still holds it.
    userName_ = suggestedName_ = name;
    child<InputField>(nameField).setText(name);
}

// What the player types takes the place of a suggested name. The next tap sets the caret, as anywhere.
void UserCreate::onNameTap() {
    auto& field = child<InputField>(nameField);
    // The suggestion is forgotten whether it matches or not, so only the first tap after
    // setUserName can select the whole text.
    if (field.text() == std::exchange(suggestedName_, "")) field.select(0, field.text().size());
}

void UserCreate::onOtherAccount() {
    panel_.invokeCallback(DisplayEvent(PanelCreateUser::EVENT_PANEL_CREATE_USER_OTHER_ACCOUNT));
}

void UserCreate::onTextInput(stage::TextEvent& event) {
    const auto& field = child<InputField>(nameField);
    auto kept = field.text();
    // The selected part will be replaced by the new text, so it does not count. If 12 were allowed
    // and 10 remained, the new text could take up 2; if nothing of it fits, the input is refused.
    kept.erase(field.selectionBegin(), field.selectionEnd() - field.selectionBegin());
    const int left = UserManager::USERNAME_MAX_LENGTH - Utility::getStringLength(kept);
    event.text = fitting(event.text, std::max(left, 0));
    event.refused = event.text.empty();
}

void UserCreate::onNameChange() {
    auto& field = child<InputField>(nameField);
    const auto text = field.text(), name = fitting(text, UserManager::USERNAME_MAX_LENGTH);
    // Written back only if something was cut. Should that raise another change, the next round
    // finds a name that fits and ends.
    if (name != text) field.setText(name);
}

void UserCreate::onNameRandom() {
    panel_.invokeCallback(DisplayEvent(PanelCreateUser::EVENT_PANEL_CREATE_USER_NAME_RANDOM));
}

void UserCreate::onNameConfirm() {
    if (!child<Button>(btnName).enabled()) return;  // Enter, after the name has been accepted
    // This is the name that sendCreateUserEvent sends at the end. The clip does not move on from
    // here; that waits for onNameConfirmContinue.
    userName_ = child<InputField>(nameField).text();
    UserCreateDisplayEvent event(PanelCreateUser::EVENT_PANEL_CREATE_USER_NAME_INPUT_CONFIRM);
    event.name = userName_;
    panel_.invokeCallback(event);
}

void UserCreate::onNameConfirmContinue() {
    child<Button>(btnName).setEnabled(false);
    child<Button>(btnOtherAccount).setEnabled(false);
    child(nameArea).setChildrenTakeTaps(false);  // a random name would replace this one
    registerStopCallback({this, "name", [this](int) { panel_.inputNameFinish(); }});
    playUIAni(81, 145);
}

// ---------------------------------------------------------------- the kingdom

void UserCreate::showAlliance() {
    play(146, 242, &UserCreate::waitForKingdom);
}

void UserCreate::waitForKingdom() {
    mayChoose_ = true;
}

void UserCreate::choose(std::size_t index) {
    // Lets one tap through. Others, on the same kingdom or another, do nothing until
    // waitForKingdom opens the choice again.
    if (!std::exchange(mayChoose_, false)) return;
    chosen_ = index;
    kingdom(index).registerStopCallback({this, &UserCreate::fadeOthers});
    kingdom(index).playUIAni(1, 22);
}

void UserCreate::fadeOthers() {
    kingdom(chosen_).registerStopCallback({});
    bool isFirst = true;
    for (std::size_t i = 0; i < std::size(kingdoms); ++i) {
        if (i == chosen_) continue;
        // A callback from an earlier choice may be left. After Wu, it is on Wei; if Shu is chosen
        // next, Wu gets the new one, and without this line the old one on Wei would start a second
        // flight.
        kingdom(i).registerStopCallback({});
        if (std::exchange(isFirst, false)) kingdom(i).registerStopCallback({this, &UserCreate::fly});
        kingdom(i).playUIAni(22, 42);
    }
}

void UserCreate::fly() {
    auto& clip = kingdom(chosen_);
    chosenY_ = clip.y();
    // From a y of 300 the way is -82, so the clip flies 82 north; from 100 it flies 118 south. The
    // old place is kept for onReselect.
    const int way = chosenLine - int(chosenY_);
    const auto flight = std::make_shared<FlyoutAnimation>(
        clip.shared_from_this(),
        way > 0 ? FlyoutAnimation::ORIENTATION_SOUTH : FlyoutAnimation::ORIENTATION_NORTH,
        kingdoms[chosen_].speed, std::abs(way));
    flight->addCallback(AnimationBase::EFFECT_EVENT_STOPED, {this, "flown", [this](Message&) { onFlown(); }});
    flight->start();
}

void UserCreate::onFlown() {
    // The buttons are switched on before the stretch that follows, but a tap on them has no effect
    // until waitForConfirm.
    child<Button>(btnConfirm).setEnabled(true);
    child<Button>(btnReselect).setEnabled(true);
    play(242, 263, &UserCreate::waitForConfirm);
}

void UserCreate::waitForConfirm() {
    mayConfirm_ = true;
}

void UserCreate::onConfirm() {
    if (!mayConfirm_) return;
    child<Button>(btnConfirm).setEnabled(false);
    // The panel hears of the choice only when this stretch has ended, and then calls
    // sendCreateUserEvent.
    registerStopCallback({this, "kingdom", [this](int) { panel_.inputAllianceFinish(); }});
    playUIAni(264, 310);
}

// Until the buttons are gone, the player may still confirm what he had chosen.
void UserCreate::onReselect() {
    if (!mayConfirm_) return;
    child<Button>(btnReselect).setEnabled(false);
    kingdom(chosen_).setVisible(false);
    // Back to where it stood, so that the next flight is measured from there and not from the
    // chosen line.
    kingdom(chosen_).setY(chosenY_);
    play(264, 310, &UserCreate::onReselected);
}

void UserCreate::onReselected() {
    for (std::size_t i = 0; i < std::size(kingdoms); ++i) {
        kingdom(i).showFrame(1);
    }
    // Starts at 163 and not at 146 as in showAlliance, so the beginning of that stretch is not
    // played a second time.
    play(163, 242, &UserCreate::waitForKingdom);
}

void UserCreate::sendCreateUserEvent() {
    // Never set back: one object sends one event, and a new try needs a new UserCreate, which the
    // panel makes in show.
    if (std::exchange(isSent_, true)) return;
    UserCreateDisplayEvent event(PanelCreateUser::EVENT_PANEL_CREATE_USER_FINISH);
    event.name = userName_;
    event.alliance = kingdoms[chosen_].alliance;
    panel_.invokeCallback(event);
}

}  // namespace talvek

#include "talvek/ui/user/user_create.h"

#include <algorithm>
#include <cmath>

#include "stage/button.h"
#include "stage/input_field.h"
#include "talvek/core/display/animation/flyout_animation.h"
#include "talvek/core/display/util/text_util.h"
#include "talvek/core/util/utility.h"
#include "talvek/ui/user/panel_create_user.h"
#include "talvek/ui/user/user_create_display_event.h"

namespace talvek {

using stage::Button;
using stage::InputField;

namespace {

constexpr double chosenY = 218;

constexpr const char *nameField = "name_input_area.txt_name", *nameConfirm = "name_input_area.btn_name_confirm",
                     *confirm = "alliance_select_area.btn_alliance_confirm",
                     *reselect = "alliance_select_area.btn_alliance_reselect";

// Stretches of the clip.
struct Stretch {
    int from, to;
};
constexpr Stretch nameComes{2, 80}, nameGoes{81, 145}, kingdomsCome{146, 242}, buttonsCome{242, 263},
    allGoes{264, 310}, kingdomsReturn{163, 242};
// And of each kingdom.
constexpr Stretch isChosen{1, 22}, fades{22, 42};

// The characters at the beginning that fit.
std::string fitting(std::string text, int length) {
    while (!text.empty() && Utility::getStringLength(text) > length) {
        while ((text.back() & 0xC0) == 0x80) text.pop_back();  // the rest of a character of several bytes
        text.pop_back();
    }
    return text;
}

bool isOneCharacter(const std::string& text) {
    return std::ranges::count_if(text, [](char byte) { return (byte & 0xC0) != 0x80; }) == 1;
}

}  // namespace

struct UserCreate::Kingdom {
    int alliance;
    const char* name;
    int speed;
};

// In the order in which the others are asked to fade; the first one's end counts.
const std::array<UserCreate::Kingdom, 3> UserCreate::kingdoms{{
    {UserCreateDisplayEvent::ALLIANCE_WU, "alliance_wu", 100},
    {UserCreateDisplayEvent::ALLIANCE_WEI, "alliance_wei", 10},
    {UserCreateDisplayEvent::ALLIANCE_SHU, "alliance_shu", 10},
}};

UserCreate::UserCreate(Told told) : UIAutoAnimation("UserCreate"), told_(std::move(told)) {
    registerStopCallback({this, &UserCreate::stretchEnded});
    auto& field = child<InputField>(nameField);
    TextUtil::setTextFormat(field, TextUtil::FONT_CLASS_CHINESE);
    field.listen(stage::on::textInput, this, &UserCreate::checkInput);
    field.listen(stage::on::change, this, &UserCreate::trimName);
    child("name_input_area.btn_name_random").listen(stage::on::tap, this, &UserCreate::onRandom);
    child(nameConfirm).listen(stage::on::tap, this, &UserCreate::onNameConfirm);
    for (const auto& kingdom : kingdoms) {
        clip(kingdom).setChildrenTakeTaps(false);
        clip(kingdom).listen(stage::on::tap, {this, kingdom.name, [this, &kingdom](stage::Event&) {
                                                  if (mayChoose_) choose(kingdom);
                                              }});
    }
    for (const auto* button : {confirm, reselect}) child<Button>(button).setEnabled(false);
    child(confirm).listen(stage::on::tap, this, &UserCreate::onConfirm);
    child(reselect).listen(stage::on::tap, this, &UserCreate::onReselect);
}

void UserCreate::setSize(double width, double height) {
    setPosition((width - 640) / 2, (height - 960) / 2);
}

void UserCreate::addedToStage() {
    UIAutoAnimation::addedToStage();
    if (step_ == Step::name) playUIAni(nameComes.from, nameComes.to);
}

void UserCreate::stretchEnded(int frame) {
    if (frame == nameGoes.to) {
        told_.inputNameFinish();
    } else if (frame == kingdomsCome.to) {
        mayChoose_ = true;
    } else if (frame == buttonsCome.to) {
        mayDecide_ = true;
    } else if (frame == allGoes.to && step_ == Step::confirmed) {
        told_.inputAllianceFinish();
    } else if (frame == allGoes.to && step_ == Step::reselecting) {
        for (const auto& kingdom : kingdoms) clip(kingdom).showFrame(1);
        step_ = Step::kingdoms;
        mayDecide_ = false;
        playUIAni(kingdomsReturn.from, kingdomsReturn.to);
    }
}

// ---------------------------------------------------------------- name

void UserCreate::setUserName(const std::string& name) {
    userName_ = name;
    child<InputField>(nameField).setText(name);
}

// What is typed replaces a selection first, and the change is trimmed then. Otherwise a letter too many is
// refused, and of a longer text the beginning is added that still fits.
void UserCreate::checkInput(stage::TextEvent& event) {
    auto& field = child<InputField>(nameField);
    if (field.selectionBegin() != field.selectionEnd()) return;
    const std::string text = field.text();
    const int room = longestName - Utility::getStringLength(text);
    if (Utility::getStringLength(event.text) <= room) return;
    event.refused = true;
    if (isOneCharacter(event.text)) return;
    const std::string added = fitting(event.text, std::max(room, 0));
    if (added.empty()) return;
    field.setText(text + added);
    field.select(field.text().size(), field.text().size());
}

void UserCreate::trimName() {
    auto& field = child<InputField>(nameField);
    const std::string text = fitting(field.text(), longestName);
    if (text != field.text()) field.setText(text);
}

void UserCreate::onRandom() {
    DisplayEvent event(PanelCreateUser::EVENT_PANEL_CREATE_USER_NAME_RANDOM);
    told_.event(event);
}

void UserCreate::onNameConfirm() {
    userName_ = child<InputField>(nameField).text();
    UserCreateDisplayEvent event(PanelCreateUser::EVENT_PANEL_CREATE_USER_NAME_INPUT_CONFIRM);
    event.name = userName_;
    told_.event(event);
}

void UserCreate::onNameConfirmContinue() {
    child<Button>(nameConfirm).setEnabled(false);
    playUIAni(nameGoes.from, nameGoes.to);
}

// ---------------------------------------------------------------- kingdom

stage::Clip& UserCreate::clip(const Kingdom& kingdom) const {
    return child<Clip>(kingdom.name);
}

const UserCreate::Kingdom* UserCreate::chosen() const {
    const auto found = std::ranges::find(kingdoms, alliance_, &Kingdom::alliance);
    return found == kingdoms.end() ? nullptr : &*found;
}

void UserCreate::showAlliance() {
    step_ = Step::kingdoms;
    playUIAni(kingdomsCome.from, kingdomsCome.to);
}

void UserCreate::choose(const Kingdom& kingdom) {
    mayChoose_ = false;
    step_ = Step::chosen;
    alliance_ = kingdom.alliance;
    clip(kingdom).whenEnded({this, &UserCreate::fadeOthers});
    clip(kingdom).play(isChosen.from, isChosen.to);
}

void UserCreate::fadeOthers() {
    bool isFirst = true;
    for (const auto& kingdom : kingdoms) {
        if (kingdom.alliance == alliance_) continue;
        clip(kingdom).whenEnded(isFirst ? Clip::Told(this, &UserCreate::flyToPlace) : Clip::Told());
        clip(kingdom).play(fades.from, fades.to);
        isFirst = false;
    }
}

void UserCreate::flyToPlace() {
    const auto* kingdom = chosen();
    auto& flying = clip(*kingdom);
    formerY_ = flying.y();
    const auto flight = std::make_shared<FlyoutAnimation>(
        flying.shared_from_this(),
        formerY_ < chosenY ? FlyoutAnimation::ORIENTATION_SOUTH : FlyoutAnimation::ORIENTATION_NORTH,
        kingdom->speed, int(std::abs(chosenY - formerY_)));
    flight->addCallback(AnimationBase::EFFECT_EVENT_STOPED, this);
    flight->start();
}

void UserCreate::callback(Message&) {
    step_ = Step::deciding;
    for (const auto* button : {confirm, reselect}) child<Button>(button).setEnabled(true);
    playUIAni(buttonsCome.from, buttonsCome.to);
}

void UserCreate::onConfirm() {
    if (!mayDecide_) return;
    step_ = Step::confirmed;
    child<Button>(confirm).setEnabled(false);
    playUIAni(allGoes.from, allGoes.to);
}

// The confirm button goes on working until everything has gone; it then takes the kingdom after all.
void UserCreate::onReselect() {
    if (!mayDecide_ || step_ != Step::deciding) return;
    step_ = Step::reselecting;
    child<Button>(reselect).setEnabled(false);
    auto& former = clip(*chosen());
    former.setVisible(false);
    former.setY(formerY_);
    playUIAni(allGoes.from, allGoes.to);
}

void UserCreate::sendCreateUserEvent() {
    if (std::exchange(sent_, true)) return;
    UserCreateDisplayEvent event(PanelCreateUser::EVENT_PANEL_CREATE_USER_FINISH);
    event.name = userName_;
    event.alliance = alliance_;
    told_.event(event);
}

}  // namespace talvek

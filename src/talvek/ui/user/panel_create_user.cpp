#include "talvek/ui/user/panel_create_user.h"

#include "talvek/core/display/util/display_util.h"
#include "talvek/ui/user/user_create.h"
#include "talvek/ui/user/user_create_opening.h"

namespace talvek {

PanelCreateUser::PanelCreateUser() : DisplayBase("PanelCreateUser") {}

std::vector<std::string> PanelCreateUser::eventList() const {
    return {EVENT_PANEL_CREATE_USER_FINISH, EVENT_PANEL_CREATE_USER_NAME_RANDOM,
            EVENT_PANEL_CREATE_USER_NAME_INPUT_CONFIRM};
}

void PanelCreateUser::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    width_ = width;
    height_ = height;
    DisplayUtil::coverArea(child("bg"), width, height);
    if (userCreate_) userCreate_->setSize(width, height);
    if (opening_) opening_->setSize(width, height);
}

void PanelCreateUser::show() {
    if (!userCreate_) {
        userCreate_ = stage::make<UserCreate>(
            UserCreate::Told{{this, &PanelCreateUser::inputNameFinish},
                             {this, &PanelCreateUser::inputAllianceFinish},
                             {this, "event", [this](DisplayEvent& event) { invokeCallback(event); }}});
    }
    if (!opening_) {
        opening_ = stage::make<UserCreateOpening>();
        opening_->registerTapCallback({this, &PanelCreateUser::showAlliance});
    }
    userCreate_->setSize(width_, height_);
    opening_->setSize(width_, height_);
    showOnly(userCreate_);
}

void PanelCreateUser::hide() {
    showOnly(nullptr);
    userCreate_.reset();
    opening_.reset();
}

void PanelCreateUser::showOnly(const stage::NodePointer& part) {
    if (userCreate_) userCreate_->removeFromParent();
    if (opening_) opening_->removeFromParent();
    if (part) addChild(part);
}

void PanelCreateUser::inputNameFinish() {
    if (!opening_) return;
    showOnly(opening_);
    opening_->playAuto();
}

void PanelCreateUser::showAlliance() {
    if (!userCreate_) return;
    showOnly(userCreate_);
    userCreate_->showAlliance();
}

void PanelCreateUser::inputAllianceFinish() {
    if (userCreate_) userCreate_->sendCreateUserEvent();
}

}  // namespace talvek

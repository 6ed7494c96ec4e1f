#include "talvek/ui/user/panel_create_user.h"

#include "talvek/ui/user/user_create.h"
#include "talvek/ui/user/user_create_opening.h"

namespace talvek {

std::vector<std::string> PanelCreateUser::eventList() const {
    return {EVENT_PANEL_CREATE_USER_FINISH, EVENT_PANEL_CREATE_USER_NAME_RANDOM,
            EVENT_PANEL_CREATE_USER_NAME_INPUT_CONFIRM};
}

void PanelCreateUser::setSize(double width, double height) {
    width_ = width;
    height_ = height;
    centre();
}

void PanelCreateUser::centre() {
    for (stage::Node* part :
         {static_cast<stage::Node*>(userCreate_.get()), static_cast<stage::Node*>(opening_.get())}) {
        if (part) part->setPosition((width_ - 640) / 2, (height_ - 960) / 2);
    }
}

void PanelCreateUser::show() {
    if (!userCreate_) userCreate_ = stage::make<UserCreate>(*this);
    if (!opening_)
        opening_ =
            stage::make<UserCreateOpening>(stage::Callback<void()>(this, &PanelCreateUser::showAlliance));
    centre();
    addChild(userCreate_);
}

void PanelCreateUser::hide() {
    removeChildren();
    userCreate_.reset();
    opening_.reset();
}

void PanelCreateUser::inputNameFinish() {
    userCreate_->removeFromParent();
    addChild(opening_);
    opening_->playAuto();
}

void PanelCreateUser::showAlliance() {
    opening_->removeFromParent();
    addChild(userCreate_);
    userCreate_->showAlliance();
}

void PanelCreateUser::inputAllianceFinish() {
    userCreate_->sendCreateUserEvent();
}

}  // namespace talvek

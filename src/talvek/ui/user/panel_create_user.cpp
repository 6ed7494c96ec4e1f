/*
 * Leads a new player through the steps by putting one of two nodes on the screen at a time. show
 * makes both and begins with UserCreate; inputNameFinish swaps it for the opening, whose callback
 * showAlliance swaps it back for the choice of a kingdom. inputAllianceFinish then has UserCreate
 * send the result. hide lets go of both, and the steps take an empty userCreate_ as the sign to do
 * nothing.
 */
#include "talvek/ui/user/panel_create_user.h"

#include "talvek/core/display/util/display_util.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/user/user_create.h"
#include "talvek/ui/user/user_create_opening.h"

namespace talvek {

TALVEK_SYMBOL(PanelCreateUser)

void PanelCreateUser::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    width_ = width;
    height_ = height;
    DisplayUtil::coverArea(child("bg"), width, height);
    centre();
}

void PanelCreateUser::centre() {
    for (stage::Node* part :
         {static_cast<stage::Node*>(userCreate_.get()), static_cast<stage::Node*>(opening_.get())}) {
        // The steps are laid out for 640 by 960; an area of 1136 by 960 puts them at 248, 0. A
        // size may arrive before show, when neither part exists.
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
    if (userCreate_) {
        userCreate_->registerStopCallback({});  // its clip plays on unseen, and would end the next one's step
        userCreate_->removeFromParent();
    }
    if (opening_) opening_->removeFromParent();
    userCreate_.reset();
    opening_.reset();
}

// A step fades out before the next one comes. A login may have ended the screen in the meantime.
void PanelCreateUser::inputNameFinish() {
    if (!userCreate_) return;
    userCreate_->removeFromParent();
    addChild(opening_);
    opening_->playAuto();
}

void PanelCreateUser::showAlliance() {
    if (!userCreate_) return;
    opening_->removeFromParent();
    addChild(userCreate_);
    userCreate_->showAlliance();
}

void PanelCreateUser::inputAllianceFinish() {
    if (userCreate_) userCreate_->sendCreateUserEvent();
}

}  // namespace talvek

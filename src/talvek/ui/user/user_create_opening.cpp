#include "talvek/ui/user/user_create_opening.h"

#include "stage/stage.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/util/display_util.h"

namespace talvek {

UserCreateOpening::UserCreateOpening() : UIAnimation("UserCreateOpening") {
    setWhenAdded(WhenAdded::wait);
    registerStopCallback({this, &UserCreateOpening::finished});
    DisplayUtil::setClipMask(*this);
}

void UserCreateOpening::setSize(double width, double height) {
    setPosition((width - 640) / 2, (height - 960) / 2);
}

void UserCreateOpening::finished() {
    if (!onStage()) return;  // the player has left, or is already further
    const auto prompt = stage::World::current().get<stage::Symbols>().create("ClickScreen");
    prompt->setPosition(320, 900);
    addChild(prompt);
    stage::World::current().get<stage::Stage>().root().listen(stage::on::tap, this, &UserCreateOpening::onTap);
}

void UserCreateOpening::onTap() {
    stage::World::current().get<stage::Stage>().root().unlistenAll(this);
    if (onStage()) tapped_();
}

}  // namespace talvek

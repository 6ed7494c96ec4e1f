/*
 * Switches between the team page and a list of offered heroes, hiding the page while the list is
 * up. The list is built anew for each showing and dropped afterwards, so friendList_ also tells
 * which of the two is shown. Events of the list are raised here, those of the team by
 * FightTactical.
 */
#include "talvek/ui/tactical/panel_tactical.h"

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/share/disable_style_simple_button.h"
#include "talvek/ui/share/share_text.h"
#include "talvek/ui/share/single_select_list_panel.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/tactical/friend_hero_item.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

TALVEK_SYMBOL(PanelTactical)

PanelTactical::PanelTactical() : DisplayBase("PanelTactical") {}

void PanelTactical::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    height_ = height;
    tactical().setSize(width, height);
}

// If the list was up, the team page stays invisible until setPanelType shows it again.
void PanelTactical::hide() {
    removeFriendList();
    tactical().clear();
}

void PanelTactical::setPanelType(int type) {
    removeFriendList();
    tactical().setPanelType(type);
    tactical().setVisible(true);
}

void PanelTactical::showTacticalFriendList(std::vector<std::shared_ptr<TacticalFriendUiData>> offers,
                                           bool isRefreshEnabled) {
    // A call while a list is up, as after a refresh, replaces it instead of stacking a second one
    // above it.
    removeFriendList();
    auto& symbols = stage::World::current().get<stage::Symbols>();
    friendList_ = stage::make<SingleSelectListPanel>();
    child("friend_list").addChild(friendList_);

    const auto refresh = symbols.create<DisableStyleSimpleButton>("BtnRefreshFriends");
    refresh->setName("btnRefresh");
    refresh->setEnabled(isRefreshEnabled);
    friendList_->setAutoBtn(refresh);
    refresh->listen(stage::on::tap, this, &PanelTactical::onRefresh);

    friendList_->setTitleText(StringTable::inst().getStr(StringTable::UI_SELECT_FIREND_TXT));
    friendList_->txt01().setText(StringTable::inst().getStr(StringTable::UI_SELECT_FIREND_INFO_TXT));
    friendList_->setPic(symbols.createPicture("friend_list_title_icon"));
    // The height is fixed when the list is built: 960 leaves 960 - 128 = 832 above the bottom bar.
    friendList_->initData({.data = std::move(offers),
                           .dispClazz = &rowsOf<FriendHeroItem>,
                           .height = int(height_) - UiConstant::UI_BOTTOM_HEIGHT,
                           .p = this,
                           .itemHeightDefault = FriendHeroItem::HEIGHT});
    friendList_->registerBackCallback(
        {this, "back", [this] { invokeCallback(DisplayEvent(EVENT_FRIEND_LIST_BACK_CLICK)); }});
    friendList_->registerConfirmCallback({this, &PanelTactical::onFriendPicked});
    friendList_->show();
    tactical().setVisible(false);
}

void PanelTactical::removeFriendList() {
    // The member is cleared first, so showsFriendList is already false while the list is torn
    // down. The local pointer keeps the list alive until both calls are done.
    if (const auto list = std::exchange(friendList_, nullptr)) {
        list->destroy();
        list->removeFromParent();
    }
}

void PanelTactical::onRefresh() {
    invokeCallback(DisplayEvent(EVENT_REFRESH_FRIEND_LIST_CLICK));
}

void PanelTactical::onFriendPicked(const std::shared_ptr<Record>& offer) {
    // The list hands back a plain Record; a null one or one of another type raises nothing.
    if (auto own = std::dynamic_pointer_cast<TacticalFriendUiData>(offer))
        invokeCallback(TacticalFriendEvent(EVENT_SELECT_FRIEND_CLICK, std::move(own)));
}

}  // namespace talvek

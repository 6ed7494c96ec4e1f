/*
 * Builds a fresh list of servers for each showServerList call and turns the player's choice, or
 * the return button, into a SelectServerEvent. Both ways out drop the list before the event is
 * sent. setSize just stores the size, so it must come before showServerList to affect the list.
 */
#include "talvek/ui/pregame/panel_select_server.h"

#include "talvek/ui/pregame/select_server_item.h"
#include "talvek/ui/share/single_select_list_panel.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelSelectServer)

PanelSelectServer::PanelSelectServer() : DisplayBase("PanelSelectServer") {
    child("btn_return").listen(stage::on::tap, this, &PanelSelectServer::onReturn);
}

void PanelSelectServer::setSize(double width, double height) {
    DisplayBase::setSize(width, height);
    width_ = width;
    height_ = height;
}

void PanelSelectServer::showServerList(std::vector<std::shared_ptr<SelectServerUIData>> data) {
    constexpr int listWidth = 640, titleHeight = 132, footHeight = 118;
    removeList();
    list_ = stage::make<SingleSelectListPanel>(SingleSelectListPanel::Buttons::own);
    list_->hideTitle();
    // The list fills what title and foot leave: at a height of 960 that is 960 - 132 - 118 = 710.
    list_->initData({.data = std::move(data),
                     .dispClazz = &rowsOf<SelectServerItem>,
                     .width = listWidth,
                     .height = int(height_) - titleHeight - footHeight,
                     .p = this,
                     .isHighlight = false,
                     .topMenuHeight = 0});
    list_->registerConfirmCallback({this, &PanelSelectServer::onServer});
    list_->setPosition((width_ - listWidth) / 2, titleHeight);
    addChild(list_);
    list_->show();
}

void PanelSelectServer::removeList() {
    if (list_) list_->removeFromParent();
    list_.reset();
}

void PanelSelectServer::onReturn() {
    removeList();
    invokeCallback(SelectServerEvent(EVENT_TYPE_RETURN_PANEL_COVER));
}

void PanelSelectServer::onServer(const std::shared_ptr<Record>& server) {
    SelectServerEvent event(EVENT_TYPE_SELECTED_SERVER);
    // The id is copied into the event before removeList, so the event needs nothing more from the
    // list or its record.
    event.serverId = std::static_pointer_cast<SelectServerUIData>(server)->id;
    removeList();
    invokeCallback(event);
}

}  // namespace talvek

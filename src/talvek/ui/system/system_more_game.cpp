/*
 * Lists other games, one row each with icon, name and description, on top of the general list
 * page. That page hands back the tapped record, which is turned into a game again to open its
 * address; the back button becomes an event for the owner.
 */
#include "talvek/ui/system/system_more_game.h"

#include "stage/browser.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/clip/loader_clip.h"
#include "talvek/ui/share/list_row.h"
#include "talvek/ui/system/panel_system.h"

namespace talvek {

namespace {

class SystemMoreGameItem : public ListRowOf<SystemMoreGameUiData> {
  public:
    static constexpr int HEIGHT = 144;

    SystemMoreGameItem() : ListItemOf("SystemMoreGameItem") {}

    void initData(SystemMoreGameUiData& game) override {
        child<stage::TextField>("gameName").setText(game.gameName);
        child<stage::TextField>("gameDescription").setText(game.gameDescription);
        auto& holder = child("iconClip");
        // Emptied before the checks below, so a row filled a second time can't keep the icon of an
        // earlier game. A game without a usable icon leaves the place bare.
        holder.removeChildren();
        if (game.iconFile.empty()) return;
        if (const auto icon = LoaderClip::loaderUrl(game.iconFile)) holder.addChild(icon);
    }
};

}  // namespace

void SystemMoreGame::initData(std::vector<SystemMoreGameUiData> games) {
    showList({.title = "更多游戏",  // in every language
              .icon = "system_more_game_icon",
              .records = std::move(games),
              .rows = &rowsOf<SystemMoreGameItem>,
              .rowHeight = SystemMoreGameItem::HEIGHT,
              .onBack = {this, &SystemMoreGame::onBack},
              .onChoose = {this, &SystemMoreGame::onChoose}});
}

void SystemMoreGame::onBack() {
    invokeCallback(DisplayEvent(PanelSystem::EVENT_MORE_GAME_BACK));
}

void SystemMoreGame::onChoose(const std::shared_ptr<Record>& record) {
    const auto game = std::dynamic_pointer_cast<SystemMoreGameUiData>(record);
    // A game without an address can be tapped, but nothing happens.
    if (game && !game->gameUrl.empty()) stage::World::current().get<stage::Browser>().open(game->gameUrl);
}

}  // namespace talvek

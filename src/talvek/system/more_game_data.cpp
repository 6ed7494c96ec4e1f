/*
 * Turns the design data of the promoted games into rows for the system screen, leaving out ids
 * without a record.
 */
#include "talvek/system/more_game_data.h"

#include "stage/files.h"
#include "talvek/ui/system/system_more_game_ui_data.h"

namespace talvek {

SystemMoreGameUiData MoreGameData::readUiData() const {
    SystemMoreGameUiData view;
    view.gameName = name;
    view.gameDescription = description;
    view.gameUrl = gameUrl;
    const std::string icon = "game/" + iconClipName + ".clip";
    // An iconClipName of chess gives game/chess.clip. If that file isn't found, iconFile keeps its
    // default.
    if (stage::World::current().get<stage::Files>().exists(icon)) view.iconFile = icon;
    return view;
}

std::vector<SystemMoreGameUiData> MoreGameManager::readMapUiData() const {
    std::vector<SystemMoreGameUiData> views;
    for (const auto& [id, game] : mapDesignData) {
        if (game) views.push_back(game->readUiData());
    }
    return views;
}

}  // namespace talvek

/*
 * Draws a stretch of the arena's map, either as an opponent with his tower and plate or as clouds.
 * Whether the record has a hero decides between the two. The first fill also picks a place for the
 * tower; later updates go through the same drawing code but leave that place alone.
 */
#include "talvek/ui/pvp/arena/arena_map_item.h"

#include "stage/image.h"
#include "stage/random.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/game/constant.h"
#include "talvek/ui/hero/card_small.h"
#include "talvek/ui/pvp/kingdom_emblem.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(ArenaPlayerBlock)

namespace {

// The first match wins, so a beaten opponent gets the same tower whatever else he is. After that
// come the enemies, and only the remaining ones are told apart by their index.
const char* towerArt(const ArenaMapUiData& row) {
    if (row.isDisable) return "tower05";
    if (row.isBattle) return "tower01";
    return row.index == 0 ? "tower04" : row.index == 1 ? "tower03" : "tower02";
}

}  // namespace

void ArenaPlayerBlock::setPlayer(const ArenaMapUiData& player) {
    child<stage::TextField>("rankName").setText(player.rankName);
    child<stage::TextField>("playerName").setText(player.playerName);
    child<stage::TextField>("rankNo").setText(std::to_string(player.prestigeRankNo));
    showKingdomEmblem(child("allianceMc"), player.alliance);
    child("card").setVisible(player.hero.has_value());
    if (player.hero) child<CardSmall>("card").initByHeroUiData(*player.hero);
}

void ArenaMapItem::initData(ArenaMapUiData& row) {
    // The place is drawn by lot here and not in `showRow`, or the tower would jump with each
    // update.
    child("tower").setX(double(stage::World::current().get<stage::Random>().integer(120, 543)));
    showRow(row);
}

// The item is given the new record before it is drawn, so that its data and its looks agree.
void ArenaMapItem::updateData(const std::shared_ptr<ArenaMapUiData>& row) {
    setData(row);
    showRow(*row);
}

void ArenaMapItem::showOrHidePanlyerMc(bool shown) {
    isPlayerShown_ = shown;
    child("playerMc").setVisible(shown);
}

void ArenaMapItem::showRow(const ArenaMapUiData& row) {
    // Three backgrounds take turns down the map: indexes 0, 1, 2, 3 give 0, 1, 2 and 0 again.
    showArt("bg", "MapBg" + std::to_string(row.index % 3));
    child("playerMc").setVisible(row.hero && isPlayerShown_);
    child("tower").setVisible(row.hero.has_value());
    child("clouds").setVisible(!row.hero);
    child("beaten").setVisible(row.hero && row.isDisable);
    child("attackable").setVisible(row.hero && !row.isDisable);
    showKingdomEmblem(child("tower.flag"), row.isDisable ? Constant::ALLIANCE_ALL : row.alliance, "banner_");
    // A cloud row ends here, since the plate and the tower below would have no leader to show.
    if (!row.hero) return showArt("clouds", row.cloudsIndex == 1 ? "clouds02" : "clouds01");
    child<ArenaPlayerBlock>("playerMc").setPlayer(row);
    showArt("tower.towerMc", towerArt(row));
}

void ArenaMapItem::showArt(std::string_view holder, const std::string& art) {
    DisplayUtil::replaceContent(child(holder),
                                stage::World::current().get<stage::Symbols>().createPicture(art));
}

}  // namespace talvek

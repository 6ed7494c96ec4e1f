/*
 * Fills one row of the reinforcement list from an offer, writing texts into named fields and
 * putting pictures into named holders. The parts for friends and for others are switched both ways
 * on each call, so a row can be filled again with another kind of offer.
 */
#include "talvek/ui/tactical/friend_hero_item.h"

#include <algorithm>

#include "stage/image.h"
#include "stage/text_field.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/game/constant.h"
#include "talvek/ui/hero/card_small.h"
#include "talvek/ui/hero/card_util.h"

namespace talvek {

void FriendHeroItem::initData(TacticalFriendUiData& offer) {
    const auto write = [this](std::string_view name, const std::string& text) {
        child<stage::TextField>(name).setText(text);
    };
    const auto hold = [this](std::string_view name, const stage::NodePointer& picture) {
        DisplayUtil::replaceContent(child(name), picture);
    };
    const HeroUiData& hero = offer.heroCard;
    child<CardSmall>("cardSmall").initByHeroUiData(hero);
    hold("strengthenRound", CardUtil::getStrengthenSmallRound(hero.strengthenLv));
    hold("profession", CardUtil::getProfessionSmallPic(hero.profession));
    hold("item_name", CardUtil::getTextBgColor(hero.color));
    write("hero_name", offer.name);
    write("user_level", std::to_string(offer.levelCurr));
    write("loyalty", "+" + std::to_string(offer.getLoyalty));

    const bool isFriend = offer.type == Constant::REINFORCEMENT_TYPE_FRIEND;
    for (const char* part : {"FriendItemTxt", "attackMc", "hpMc"}) child(part).setVisible(isFriend);
    child("NotFriendItemTxt").setVisible(!isFriend);
    // The higher of the two attacks counts, plus the equipment: magical 300, physical 450 and
    // equipment 50 give 500. The first operand is widened to 64 bits before the addition, so large
    // values don't overflow an int.
    write("attackMc.num", std::to_string(std::int64_t{std::max(hero.magicalAttack, hero.physicalAttack)} +
                                         hero.equipAddAttack));
    write("hpMc.num", std::to_string(std::int64_t{hero.hpMax} + hero.equipAddHp));
}

}  // namespace talvek

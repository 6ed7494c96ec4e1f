/*
 * Draws the card's layers from the public fields, through a CardFace made for the large size.
 * initByHeroUiData copies a view record into those fields and then calls init, so both ways of
 * filling a card end in the same drawing code. The level is the exception: it goes straight to its
 * number.
 */
#include "talvek/ui/hero/card_large.h"

#include "stage/image.h"
#include "talvek/core/display/util/share_number.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/card/card_face.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

// By kingdom.
constexpr std::array badges{"card_qun", "card_wei", "card_shu", "card_wu", "card_han"};

}  // namespace

TALVEK_SYMBOL(CardLarge)

CardLarge::CardLarge() : DisplayBase("CardLarge") {
    setName("CardLarge");
    child<ShareNumber>("lvTextInput").setStyle(ShareNumberConst::NUMBER_PIXELS_36);
}

void CardLarge::initByHeroUiData(const HeroUiData& hero) {
    heroID = hero.id;
    setHeroLv(hero.lvCurr);
    alliance = hero.alliance;
    heroName = hero.name;
    heroResID = hero.commonResID;
    strengthenLv = hero.strengthenLv;
    highStrengthenIsOpen = hero.highStrengthenIsOpen;
    highStrengthenLv = hero.highStrengthenLv;
    color = hero.color;
    profession = hero.profession;
    init();
}

void CardLarge::init() {
    const CardFace face(*this, CardUtil::Size::large);
    ShareCardData art;
    // A record with just the resource id, made to borrow its picture lookup.
    art.commonResID = heroResID;
    face.fill("cardHeroPic", art.initCommonPic());

    // The sign is tested before the cast, which would turn -1 into a huge index. Codes 0 to 4 have
    // a badge; 5 gives a warning and an empty place, and the rest of the card is still drawn.
    const bool hasBadge = alliance >= 0 && size_t(alliance) < badges.size();
    if (!hasBadge) Utility::warn(*this, "There is no badge of kingdom " + std::to_string(alliance));
    face.fill("cardKingdom",
              hasBadge ? ResManager::instance().getDispResByClassName(badges[size_t(alliance)]) : nullptr);
    face.drawFrame("cardRankBg", color);
    face.reachOverFrame("overFrame", heroResID);
    face.fill("proBg", CardUtil::getStrengthenRound(strengthenLv));
    face.drawStars("starBasePos", "highStrengthenBg", CardProgress::of(*this));
    face.fill("proIcon", CardUtil::getProfessionPic(profession));
    // Comes last, once all the layers are in place.
    setCached(true);
}

// No field keeps the level and init doesn't draw it, so whoever sets the fields by hand must call
// this as well.
void CardLarge::setHeroLv(int32_t level) {
    child<ShareNumber>("lvTextInput").setNumber(level);
}

}  // namespace talvek

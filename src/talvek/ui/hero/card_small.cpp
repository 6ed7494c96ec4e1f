/*
 * Fills a small card straight from a view record and keeps no copy of its values. The frame has
 * its own method, so it can be redrawn in another colour without touching the rest.
 */
#include "talvek/ui/hero/card_small.h"

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/util/share_number.h"
#include "talvek/shareCard/share_card_data.h"
#include "talvek/ui/card/card_face.h"
#include "talvek/ui/hero/hero_ui_data.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(CardSmall)

CardSmall::CardSmall() : Node("CardSmall") {
    // This class derives from Node directly and loads its own symbol; "level" can't be looked up
    // before that.
    stage::World::current().get<stage::Symbols>().fill(*this, "CardSmall");
    child<ShareNumber>("level").setStyle(ShareNumberConst::NUMBER_PIXELS_24);
}

void CardSmall::initByHeroUiData(const HeroUiData& hero) {
    const CardFace face(*this, CardUtil::Size::small);
    face.drawStars("strengthenList", "highStrengthenBg", CardProgress::of(hero));
    initColor(hero.color);
    // Needed just for its lookup of the small picture.
    ShareCardData art;
    art.smallResID = hero.smallResID;
    face.fill("heroIcon", art.initSmallPic());
    child<ShareNumber>("level").setNumber(hero.lvCurr);
}

void CardSmall::initColor(int32_t color) {
    CardFace(*this, CardUtil::Size::small).drawFrame("cardRank", color);
}

}  // namespace talvek

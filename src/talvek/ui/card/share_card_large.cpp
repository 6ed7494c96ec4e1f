/*
 * Builds the large card from its symbol and draws it from a copy of the data. CardFace does stars,
 * frame and level, while drawKind adds the sign of a profession or a kind of equipment. The
 * picture comes through a callback that may run after a later card has been drawn, so each drawing
 * has its number.
 */
#include "talvek/ui/card/share_card_large.h"

#include "stage/image.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/util/share_number.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/game/constant.h"
#include "talvek/ui/card/card_face.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(ShareCardLarge)

ShareCardLarge::ShareCardLarge() : Node("ShareCardLarge") {
    stage::World::current().get<stage::Symbols>().fill(*this, "ShareCardLarge");
    child<ShareNumber>("level").setStyle(ShareNumberConst::NUMBER_PIXELS_36);
}

void ShareCardLarge::initByUiData(const ShareCardData& data) {
    data_ = data;
    const CardFace face(*this, CardUtil::Size::large);
    face.drawStars("starBasePos", "highStrengthenBg", CardProgress::of(data_));
    face.drawFrame("cardRankBg", data_.color);
    // Other kinds pass an empty name, which clears the overhang that a hero may have left.
    face.reachOverFrame("overFrame", data_.type == Constant::CARD_TYPE_HERO ? data_.commonResID : "");
    drawKind();
    face.drawLevel("lv_icon", "level", data_.level);
    child("fragment_mask").setVisible(data_.isFragment);

    // If the picture of drawing 1 arrives after drawing 2 has begun, 1 no longer equals drawing_
    // and the picture is dropped.
    const unsigned drawing = ++drawing_;
    const auto picture = data_.initCommonPic(
        {this, "picture " + std::to_string(drawing), [this, drawing](stage::Image& shown) {
             if (drawing == drawing_) onPicture(shown);
         }});
    // With no picture at hand the holder is emptied, so the last card's picture doesn't stand in a
    // new frame.
    if (!picture) face.fill("cardPic", nullptr);
}

void ShareCardLarge::drawKind() {
    const CardFace face(*this, CardUtil::Size::large);
    // All three are emptied first, since each way through fills only some of them.
    for (const char* holder : {"proBg", "proIcon", "equip_type"}) face.fill(holder, nullptr);
    auto& pictures = ResManager::instance();
    const int32_t profession = data_.profession;
    if (data_.type == Constant::CARD_TYPE_EQUIP) {
        // Equipment counts its kinds from 1: profession 2 gives 2 + 31 - 1 = 32, armour. Other
        // numbers leave the holder empty.
        const int32_t kind = profession + EQUIP_HELMET - 1;
        const char* const art = kind == EQUIP_HELMET   ? "EquipHelmet"
                                : kind == EQUIP_ARMOR  ? "EquipArmor"
                                : kind == EQUIP_WEAPON ? "EquipWeapon"
                                                       : nullptr;
        if (art) face.fill("equip_type", pictures.getDispResByClassName(art));
        return;
    }
    const bool isBook = profession == Constant::CARD_TYPE_ARTOFWAR_BOOK;
    // Items carry a profession too: the default one, or for a scroll the kind of its equipment.
    const bool showsHero =
        data_.type == Constant::CARD_TYPE_HERO || data_.type == Constant::CARD_TYPE_HERO_FRAGMENTS;
    const bool isHero =
        showsHero && profession >= Constant::PROFESSION_TANK && profession <= Constant::PROFESSION_ARCHER;
    if (!isBook && !isHero) return;
    face.fill("proBg", CardUtil::getStrengthenRound(data_.strengthenLv));
    face.fill("proIcon", isBook ? pictures.getDispResByClassName("card_artofwar")
                                : CardUtil::getProfessionPic(profession));
}

void ShareCardLarge::onPicture(stage::Image& picture) {
    // The picture is on the card before the listener is called, so the listener can draw the card
    // whole.
    CardFace(*this, CardUtil::Size::large).fill("cardPic", picture.shared_from_this());
    complete_(picture);
}

}  // namespace talvek

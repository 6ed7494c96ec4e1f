/*
 * Builds the star rows, rings, profession signs and name grounds of the hero cards from art names
 * that it puts together out of codes and levels. The public calls turn a level or code into a name
 * or number, and picture() then asks ResManager for the art, writing a warning and passing on null
 * when there is none. Codes and levels are checked before they become an array index or part of a
 * name. Nothing is kept between calls.
 */
#include "talvek/ui/hero/card_util.h"

#include <algorithm>
#include <array>
#include <string>

#include "talvek/core/display/util/display_util.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/core/util/bounded.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"

namespace talvek {

namespace {

constexpr int32_t mostHighStars = 6;
constexpr int32_t mostStars = 50;  // far more than any card has: levels come from the server
constexpr int32_t levelsPerRing = 3, mostRings = 4;

// The index is the profession code less one, so the order has to follow the codes from
// PROFESSION_TANK to PROFESSION_ARCHER. The words are also the endings of art names.
constexpr std::array professions{"tank", "ranger", "mage", "healer", "archer"};  // from code 1 on
constexpr std::array<uint32_t, 6> qualityColors{0xFFFFFF, 0x42983A, 0x497EEB, 0xC068CF, 0xE8A94E, 0xC24C4C};

void log(const std::string& message) {
    Utility::warnStatic("CardUtil", message);
}

CardUtil::ImagePointer picture(const std::string& art) {
    auto image = ResManager::instance().getDispResByClassName(art);
    if (!image) log("There is no picture " + art);
    return image;
}

// A count of zero or less gives an empty node, not null, so callers can add the result without a
// check.
CardUtil::Stars column(const std::string& art, int32_t count, double xStep, double yStep) {
    auto stars = stage::make();
    for (int32_t i = 0; i < std::min(count, mostStars); ++i) {
        const auto star = picture(art);
        // Every star has the same art, so if one is missing the rest would be too. Stopping here
        // also keeps the log to one line.
        if (!star) break;
        // The first star's size replaces a negative step and then holds for the whole row. A step
        // of 0 is kept, which is how a row stays purely horizontal or vertical.
        if (xStep < 0) xStep = star->width();
        if (yStep < 0) yStep = star->height();
        star->setPosition(i * xStep, i * yStep);
        stars->addChild(star);
    }
    return stars;
}

std::string starArt(CardUtil::Size size) {
    return size == CardUtil::Size::small ? "cardStarSmall" : "cardStarLarge";
}

CardUtil::ImagePointer ring(const std::string& art, int32_t strengthenLv) {
    // Rounds up, so three levels share a ring: levels 1 to 3 give ring 1, level 4 gives (4 + 2) /
    // 3 = 2, and level 12 gives 4. Level 13 would give 5, which is past mostRings, and so ends in
    // the log and null.
    const int32_t number = (boundedCount(strengthenLv) + levelsPerRing - 1) / levelsPerRing;
    if (number <= mostRings) return picture(art + std::to_string(number));
    log("There is no ring for strengthen level " + std::to_string(strengthenLv));
    return nullptr;
}

CardUtil::ImagePointer professionPicture(const std::string& art, int32_t profession) {
    if (profession >= Constant::PROFESSION_TANK && profession <= Constant::PROFESSION_ARCHER)
        return picture(art + professions[size_t(profession) - 1]);
    log("There is no picture of profession " + std::to_string(profession));
    return nullptr;
}

// Writes to the log whenever it says no, so it isn't a silent test.
bool isQuality(int32_t color) {
    if (color >= Constant::COLOR_WHITE && color <= Constant::COLOR_RED) return true;
    log(" quality color not found: " + std::to_string(color));
    return false;
}

}  // namespace

CardUtil::Stars CardUtil::getStrengthenStartList(int32_t strengthenLv, double xStep, double yStep,
                                                 Size size) {
    return column(starArt(size), strengthenLv, xStep, yStep);
}

CardUtil::Stars CardUtil::getHighStrengthenStartList(int32_t highStrengthenLv, double xStep, double yStep,
                                                     Size size) {
    const bool isRed = isRedStage(highStrengthenLv);
    // Level 65 gives 6 blue stars. Level 85 gives 8 - 7 = 1 red star.
    const int32_t tier = highStrengthenLv / 10 - (isRed ? 7 : 0);
    return column(starArt(size) + (isRed ? "Red" : "Blue"), std::min(tier, mostHighStars), xStep, yStep);
}

CardUtil::ImagePointer CardUtil::getStrengthenRound(int32_t strengthenLv) {
    return ring("card_probg", strengthenLv);
}

CardUtil::ImagePointer CardUtil::getStrengthenSmallRound(int32_t strengthenLv) {
    return ring("card_small_probg", strengthenLv);
}

CardUtil::ImagePointer CardUtil::getProfessionPic(int32_t profession) {
    return professionPicture("card_", profession);
}

CardUtil::ImagePointer CardUtil::getProfessionSmallPic(int32_t profession) {
    return professionPicture("card_small_", profession);
}

CardUtil::ImagePointer CardUtil::getTextBgColor(int32_t color) {
    // The art is numbered from 0 and the qualities from 1, so quality 1 uses "item_name_bg0".
    return isQuality(color) ? picture("item_name_bg" + std::to_string(color - 1)) : nullptr;
}

uint32_t CardUtil::getQualityColor(int32_t color) {
    return isQuality(color) ? qualityColors[size_t(color) - 1] : 0;
}

void CardUtil::showRowQuality(stage::Node& row, int32_t color) {
    DisplayUtil::replaceContent(row.child("item_name"), getTextBgColor(color));
    // A colour outside the range hides the sheen, so the black that getQualityColor returns for it
    // is never seen there.
    row.child("sheen").setVisible(isQuality(color));
    row.child("sheen").setTint(getQualityColor(color));
}

}  // namespace talvek

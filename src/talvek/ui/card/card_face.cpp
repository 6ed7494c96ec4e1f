/*
 * Draws what surrounds a card's picture into holders that the card names. Content goes in through
 * fill, which replaces what the holder had, so a card drawn again keeps nothing of the last one.
 * The size picks the step between stars and the art of frames and borders.
 */
#include "talvek/ui/card/card_face.h"

#include "stage/image.h"
#include "talvek/core/display/util/display_util.h"
#include "talvek/core/display/util/share_number.h"
#include "talvek/core/res/res_manager.h"
#include "talvek/core/util/bounded.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

namespace {

constexpr double smallStarStep = 14, largeStarStep = 35;

}  // namespace

void CardFace::fill(const char* holder, stage::NodePointer picture) const {
    auto& place = card_.child(holder);
    DisplayUtil::replaceContent(place, std::move(picture));
}

void CardFace::drawStars(const char* stars, const char* border, const CardProgress& progress) const {
    const double step = size_ == CardUtil::Size::small ? smallStarStep : largeStarStep;
    const bool isHigh = progress.highStrengthenIsOpen && progress.highStrengthenLv > 0;
    // Tempered equipment has more stars than the six that fit, so they move closer together.
    const double goldStep = step * 5 / std::max(boundedCount(progress.strengthenLv) - 1, 5);
    // High stars take the place of the gold ones. Eleven small gold stars stand 14 * 5 / 10 = 7
    // apart and so span 70, as six do at the full step; fewer than six aren't spread out.
    const auto column = isHigh
                            ? CardUtil::getHighStrengthenStartList(progress.highStrengthenLv, 0, step, size_)
                            : CardUtil::getStrengthenStartList(progress.strengthenLv, 0, goldStep, size_);
    fill(stars, column);
    // Gold stars can't be counted on gold.
    if (const auto ribbon = card_.find("starBg")) {
        ribbon->setVisible(!column->children().empty());
        ribbon->setHeight(column->height() + 4);
    }
    // Without high stars the border is emptied, or that of an earlier card would stay.
    if (!isHigh) return fill(border, nullptr);
    const std::string art = size_ == CardUtil::Size::small ? "cardStarSmallBorder" : "cardStarLargeBorder";
    const char* const stage = CardUtil::isRedStage(progress.highStrengthenLv) ? "2" : "1";
    fill(border, ResManager::instance().getDispResByClassName(art + stage));
}

void CardFace::drawFrame(const char* holder, int32_t color) const {
    // Emptied ahead of the check, so that a colour out of range leaves no frame instead of the old
    // one.
    fill(holder, nullptr);
    if (color < Constant::COLOR_WHITE || color > Constant::COLOR_RED) {
        Utility::warn(card_, "There is no frame of the colour " + std::to_string(color));
        return;
    }
    const std::string art = size_ == CardUtil::Size::small ? "CardSmallRank" : "CardRank";
    fill(holder, ResManager::instance().getDispResByClassName(art + std::to_string(color)));
}

void CardFace::reachOverFrame(const char* holder, const std::string& heroPicture) const {
    auto& pictures = ResManager::instance();
    const std::string path =
        UiConstant::CARD_PATH_ART_ASSETS + heroPicture + "_over" + UiConstant::CARD_RES_POSTFIX;
    // An empty name is ruled out before the path is looked up, and a picture that isn't there
    // empties the holder.
    fill(holder, !heroPicture.empty() && pictures.checkRes(path) ? pictures.getDisplayRes(path) : nullptr);
}

void CardFace::drawLevel(const char* label, const char* number, int32_t level) const {
    card_.child(label).setVisible(level >= 1);
    card_.child(number).setVisible(level >= 1);
    card_.child<ShareNumber>(number).setNumber(level);
}

}  // namespace talvek

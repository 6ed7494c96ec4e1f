/*
 * Stacks the layers of a win or a defeat, each a picture with a motion file of its own. The base
 * constructor adds the black box and the upper background first, then the derived constructor adds
 * its lights or title.
 */
#include "talvek/battle/scene/fight_outcome.h"

#include "talvek/core/util/utility.h"

namespace talvek {

void FightOutcome::initClasses() {
    BattleArt::prepare({"WinBgUpper", "WinLight", "WinSpotLight", "WinTitle", "LoseTitle"});
}

// Width and height are scaled apart from 640 by 960: a 1280 by 960 screen gives 2 and 1.
FightOutcome::FightOutcome(std::string name, double width, double height)
    : MotionShow(std::move(name), MotionFolder::winLose, {width / 640, height / 960}),
      scale_(Utility::calculateScaleFactor(width, height)) {
    addLayer(stage::make<stage::Box>(width, height, stage::Colour(0x000000)), "blk_lower.xml");
    addPicture("WinBgUpper", "blk_upper.xml");
}

void FightOutcome::addPicture(const char* picture, const char* motionFile) {
    addLayer(BattleArt::image(picture, scale_), motionFile);
}

GpuFightWin::GpuFightWin(double width, double height) : FightOutcome("GpuFightWin", width, height) {
    addPicture("WinLight", "light_lower.xml");
    addPicture("WinLight", "light_upper.xml");
    addPicture("WinSpotLight", "spot_light.xml");
    addPicture("WinTitle", "win_title.xml");
}

GpuFightLose::GpuFightLose(double width, double height) : FightOutcome("GpuFightLose", width, height) {
    addPicture("LoseTitle", "lose_title.xml");
}

}  // namespace talvek

/*
 * Fits a battle's ground to the screen and slides it down between waves. `load` places the picture
 * once it has settled; `march` sets a goal, and `step` nears it on each tick of the global timer,
 * telling `moved_` every distance. Both take their places from `placeAfter`, so a march from wave
 * 1 ends where loading wave 2 would put the ground.
 */
#include "talvek/battle/scene/fight_background.h"

#include "talvek/core/res/res_manager.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {
namespace {

constexpr int mostMarches = 3;
constexpr double marchSeconds = 0.5;

}  // namespace

FightBackground::FightBackground(double screenWidth, double screenHeight)
    : screenWidth_(screenWidth), screenHeight_(screenHeight), march_(screenHeight / 3) {
    setName("background");
}

void FightBackground::load(const std::string& name, int32_t currentWave) {
    auto& resources = ResManager::instance();
    const std::string folder = "art_assets/background/";
    std::string url = folder + name;
    if (name.find('.') == name.npos) url += UiConstant::CARD_RES_POSTFIX;
    if (!resources.checkRes(url)) url = folder + DEFAULT + UiConstant::CARD_RES_POSTFIX;
    const auto image = resources.getDisplayRes(url);
    if (!image) return;
    resources.unloadRes(url);
    setPicture(image->picture());

    // The picture keeps its shape, fills the width and reaches through all marches.
    const auto place = [this, currentWave](stage::Picture& art) {
        if (art.width() <= 0 || art.height() <= 0) return;
        // On a screen of 640 by 960, art of 640 by 1600 gets max(1, 1.2) = 1.2. It is then 768
        // wide, and 64 pixels hang over on each side.
        setScale(std::max(screenWidth_ / art.width(), 2 * screenHeight_ / art.height()));
        setPosition((screenWidth_ - width()) / 2, placeAfter(currentWave));
    };
    picture()->whenSettled({this, "place", place});
}

bool FightBackground::isLoaded() const {
    return !picture() || picture()->state() != stage::Picture::State::loading;
}

double FightBackground::placeAfter(int64_t marches) const {
    // With a screen of 960 and a ground of 1920, no march gives -960, one gives -640, and three or
    // more give 0.
    const auto covered = double(std::clamp<int64_t>(marches, 0, mostMarches)) * march_;
    return std::min(0.0, screenHeight_ - height() + covered);
}

void FightBackground::march(int32_t currentWave, stage::Callback<void(double)> moved) {
    goal_ = placeAfter(int64_t(currentWave) + 1);
    moved_ = std::move(moved);
    // A march that begins during another replaces its goal and callback but shares its timer, so
    // the speed doesn't double.
    if (timer_ == 0) timer_ = GlobalTimer::instance().addCallback({this, &FightBackground::step});
}

void FightBackground::step() {
    auto& timer = GlobalTimer::instance();
    const double stride = march_ / (marchSeconds * timer.frameRate());
    const double left = std::max(0.0, goal_ - y());
    setY(y() + std::min(stride, left));
    moved_(std::min(stride, left));
    if (left <= stride) timer.removeCallback(std::exchange(timer_, 0));
}

}  // namespace talvek

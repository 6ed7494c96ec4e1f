/*
 * Spreads the reading of the battle's resources over many frames. `startLoading` fixes scale and
 * quality and registers `prepareNext` with the timer, which reads one part at a call until none is
 * left, then takes itself off the timer and, on Android, fills the effect pool.
 */
#include "talvek/battle/scene/res_initializer.h"

#include "stage/world.h"
#include "talvek/battle/scene/gpu_fight_panel.h"
#include "talvek/battle/scene/gpu_skill_effect.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"

namespace talvek {

ResInitializer& ResInitializer::instance() {
    return stage::World::current().get<ResInitializer>();
}

void ResInitializer::startLoading(double width, double height) {
    // The flag is set in the same step as it is tested, so a second call can't register the
    // callback again.
    if (std::exchange(isStarted_, true)) return;
    scale_ = Utility::calculateScaleFactor(width, height);
    quality_ = Constant::run().CURRENT_QUALITY;
    Utility::debug(*this, "Preparing the battle's resources.");
    GlobalTimer::instance().addCallback({this, &ResInitializer::prepareNext}, 0);
}

void ResInitializer::prepareNext() {
    if (GpuFightPanel::initNextClass()) return;
    GlobalTimer::instance().removeAllCallback({this, &ResInitializer::prepareNext});
    if (Utility::isAndroid()) {
        // The pool comes last, when the art is read; one or three effects of an id stay below its
        // limit of six.
        for (const char* id : {"eff_997", "eff_998", "eff_999"})
            GpuSkillEffect::initSkillEffect(id, scale_, 1);
        for (const char* id :
             {"eff_888", "eff_001", "eff_002", "eff_003", "eff_cb", "eff_cb_magic", "eff_cb_range"}) {
            GpuSkillEffect::initSkillEffect(id, scale_, 3);
        }
    }
    Utility::debug(*this, "The battle's resources are prepared.");
}

}  // namespace talvek

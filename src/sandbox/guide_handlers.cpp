/*
 * Notes the step that a client reports for a guide, over any earlier one, and answers nothing.
 */
#include "sandbox/handlers.h"
#include "talvek/msg/guide.h"

namespace sandbox {

namespace {

void onGuideStep(Player& player, const talvek::CGuideStepRequest& request) {
    player.info().guideStep[request.guideId] = request.step;
}

}  // namespace

SANDBOX_FEATURE(Guide, handlers) {
    handlers.on(&onGuideStep);
}

}  // namespace sandbox

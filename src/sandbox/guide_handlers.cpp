#include "sandbox/account.h"
#include "sandbox/features.h"
#include "talvek/msg/guide.h"

namespace sandbox {

namespace {

void onGuideStep(Session& session, const talvek::CGuideStepRequest& request) {
    session.account->user->guideStep[request.guideId] = request.step;
}

}  // namespace

void addGuideHandlers(Handlers& handlers) {
    handlers.on(&onGuideStep);
}

}  // namespace sandbox

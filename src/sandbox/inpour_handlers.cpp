#include "sandbox/features.h"
#include "talvek/msg/inpour.h"

namespace sandbox {

using namespace talvek;

namespace {

// Nothing is sold yet. The shop keeps the purchase open and reports it again.
void onPurchase(Session& session, const CGoogleplayUncompletePurchase&) {
    SInpourErrorCode answer;
    answer.code = SInpourErrorCode::INPOUR_CLOSED;
    session.send(answer);
}

}  // namespace

void addInpourHandlers(Handlers& handlers) {
    handlers.on(&onPurchase);
}

}  // namespace sandbox

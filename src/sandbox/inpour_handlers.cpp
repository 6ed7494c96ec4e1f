#include "sandbox/handlers.h"
#include "talvek/msg/inpour.h"

namespace sandbox {

using namespace talvek;

namespace {

// Nothing is sold yet. The shop keeps the purchase open and reports it again.
SInpourErrorCode onPurchase(Player&, const CGoogleplayUncompletePurchase&) {
    SInpourErrorCode answer;
    answer.code = SInpourErrorCode::INPOUR_CLOSED;
    return answer;
}

}  // namespace

SANDBOX_FEATURE(Inpour, handlers) {
    handlers.on(&onPurchase);
}

}  // namespace sandbox

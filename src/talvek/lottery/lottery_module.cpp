#include "talvek/lottery/lottery_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

LotteryModule& LotteryModule::instance() {
    return stage::World::current().get<LotteryModule>();
}

void LotteryModule::refreshByReconnect() {
    notBuilt("LotteryModule.refreshByReconnect");
}

}  // namespace talvek

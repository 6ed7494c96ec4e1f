#include "talvek/lottery/lottery_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(LotteryModule)

void LotteryModule::refreshByReconnect() {
    notBuilt("LotteryModule.refreshByReconnect");
}

void LotteryModule::showLotteryPanel() {
    notBuilt("LotteryModule.showLotteryPanel");
}

int LotteryModule::lotteryTimes() {
    return notBuilt("LotteryModule.lotteryTimes");
}

}  // namespace talvek

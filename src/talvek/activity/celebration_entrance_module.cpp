#include "talvek/activity/celebration_entrance_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(CelebrationEntranceModule)

void CelebrationEntranceModule::showCelebrationEntrancePanel() {
    notBuilt("CelebrationEntranceModule.showCelebrationEntrancePanel");
}

std::int32_t CelebrationEntranceModule::activityAmount() {
    return notBuilt("CelebrationEntranceModule.activityAmount");
}

}  // namespace talvek

#include "talvek/skill/leader_skill_module.h"

#include "talvek/core/util/not_built.h"

namespace talvek {

TALVEK_MODULE(LeaderSkillModule)

void LeaderSkillModule::showPanel() {
    notBuilt("LeaderSkillModule.showPanel");
}

}  // namespace talvek

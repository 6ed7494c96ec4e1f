#include "talvek/skill/leader_skill_module.h"

#include "stage/world.h"
#include "talvek/core/util/not_built.h"

namespace talvek {

LeaderSkillModule& LeaderSkillModule::instance() {
    return stage::World::current().get<LeaderSkillModule>();
}

void LeaderSkillModule::showPanel() {
    notBuilt("LeaderSkillModule.showPanel");
}

}  // namespace talvek

#pragma once

namespace talvek {
struct SHeroInfo;
}

namespace sandbox {

// Gives a card the slots for leader skills that its quality has.
void openLeaderSkillSlots(talvek::SHeroInfo& hero);

}  // namespace sandbox

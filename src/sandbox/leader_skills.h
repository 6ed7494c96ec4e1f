#pragma once

namespace talvek {
struct SHeroInfo;
}

namespace sandbox {

// Gives a card the slots for leader skills that its quality has. The client makes a new card without any, and
// learns of them only from a whole record of the card: at a login, or when the card has evolved.
void openLeaderSkillSlots(talvek::SHeroInfo& hero);

}  // namespace sandbox

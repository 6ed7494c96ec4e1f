#pragma once

namespace talvek {

struct FightResultData;
struct SBattleSequence;

// Books a wave of a campaign battle on the player. Its drops wait in `User::dropCache` until the battle is
// won; then they are credited with money, loyalty and experience. A lost battle forfeits them. The result
// gets the values before and after.
void bookWave(const SBattleSequence& wave, FightResultData& result);

}  // namespace talvek

#pragma once

#include <optional>

#include "talvek/battle/scene/fight_boss_words.h"
#include "talvek/battle/scene/fight_field.h"
#include "talvek/battle/scene/steps.h"

namespace talvek {

// All that happens in a wave before the first blow: the player's cards enter and march, a boss speaks, the
// enemies enter, the banner shows.
class WaveOpening : public stage::Listener {
  public:
    struct Plan {
        int32_t currentWave = 0;  // from 0
        int32_t totalWave = 1;
        std::optional<FightBossWords> bossWords;
        stage::Callback<void()> marchStarts, finished;
    };

    WaveOpening(FightField& field, Plan plan) : field_(field), plan_(std::move(plan)) {}

    void startFirstWave();
    // The player's cards stand again, the dead ones too.
    void startLaterWave();
    // Does nothing unless the boss is speaking.
    void closeBossSpeech();

  private:
    using Cards = std::vector<FightField::CardPointer>;

    void playOnAll(const Cards& cards, GpuFightCard::AniType motion, Steps::Step then);
    void march();
    void showEnemies();
    void showBossSpeech(const GpuFightCard& boss, const Cards& followers);
    void showBanner();

    FightField& field_;
    const Plan plan_;
    Steps steps_;
    bool isBossSpeaking_ = false;
};

}  // namespace talvek

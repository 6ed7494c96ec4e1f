#pragma once

#include <cstdint>

#include "talvek/core/system/module.h"

namespace talvek {

struct SRankGainSalaryResponse;
struct SRankPatrolResponse;
struct SRankPromoteResponse;

// The player's office: its daily salary, free and paid patrols, and the promotion to the next one. The server
// decides everything; the pages only disable what can't succeed. All state is in `User`.
class RankModule : public Module {
  public:
    static RankModule& instance();
    RankModule();

    void showRankPanel();
    std::int32_t paradeAmount() const;  // patrols left today, of both kinds; it may be negative

  private:
    void refreshPages();
    void refreshIndex();
    void onUIClickBackHome();
    void onUIClickPromotion();
    void onUIClickParadeResult();

    void onPromoteResponse(const SRankPromoteResponse& answer);
    void onGainSalaryResponse(const SRankGainSalaryResponse& answer);
    void onPatrolResponse(const SRankPatrolResponse& answer);
    void applyPromotion(const SRankPromoteResponse& answer);
    void applyPatrol(const SRankPatrolResponse& answer);
};

}  // namespace talvek

#pragma once

#include "stage/callback.h"
#include "talvek/bonus/bonus_dynamic_data.h"
#include "talvek/game/reward_grant.h"

// What the claims of bonuses, premiums and top-up tiers have in common: their answers differ only in class.
namespace talvek {

// The gains of a granted claim.
//
//     BonusClaim(answer).credit(Constant::CHANGE_CASH_TYPE_BONUS, {this, &Self::onResultConfirmed});
class BonusClaim {
  public:
    template <class Answer>
    explicit BonusClaim(const Answer& answer)
        : cash_(answer.cash), money_(answer.money), energy_(answer.energy) {
        for (const auto& card : answer.cardRewardList) cards_.push_back(card);
    }

    // Gives them to the player and shows them in one dialog.
    void credit(const std::string& cashSource, stage::Callback<void()> confirmed) const;

  private:
    std::int32_t cash_, money_, energy_;
    std::vector<std::shared_ptr<const SRewardInfo>> cards_;
};

void markReceived(BonusDynamicData::Received& received, const BonusDynamicData::Received& granted);
// Says why a claim has failed. False for the code 0, which is no failure.
bool tellBonusRefusal(std::int32_t code);

}  // namespace talvek

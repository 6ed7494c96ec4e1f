/*
 * Carries out what follows a claim's answer: credit() books the gains and shows them,
 * markReceived() records the claimed lines, and tellBonusRefusal() explains a failure.
 */
#include "talvek/bonus/bonus_claim.h"

#include "talvek/confirm/confirm_module.h"
#include "talvek/monster/monster_data.h"
#include "talvek/msg/bonus.h"
#include "talvek/text/join_words.h"
#include "talvek/text/string_table.h"
#include "talvek/user/user.h"

namespace talvek {

void BonusClaim::credit(const std::string& cashSource, stage::Callback<void()> confirmed) const {
    ConfirmUiData result;
    result.titleStr = StringTable::inst().getStr(StringTable::BONUS_MSG_TITLE_CLAIM_RESULT);
    result.isReward = true;
    // Negative amounts show as 0 and, by the checks below, leave the balance alone: with money_ at
    // -5 nothing is taken.
    result.money = std::max(money_, 0);
    result.cash = std::max(cash_, 0);
    result.energy = std::max(energy_, 0);
    result.yesCallBack = std::move(confirmed);

    User& user = User::instance();
    if (money_ > 0) user.changeMoney(money_);
    if (cash_ > 0) user.changeCash(cash_, cashSource);
    if (energy_ > 0) user.changeEnergy(energy_);
    RewardGrant grant;
    grant.addAll(cards_);
    // The dialog lists the grant's totals, not the single entries of the answer.
    for (const auto& total : grant.totals()) result.cardAry.push_back(total->readShareCardData());
    ConfirmModule::instance().showConfirmPanel(result);
}

void markReceived(BonusDynamicData::Received& received, const BonusDynamicData::Received& granted) {
    for (const auto& [id, lines] : granted) {
        for (const std::string& line : lines) {
            // Lines already recorded are skipped, so marking the same grant twice changes nothing.
            if (std::ranges::count(received[id], line) == 0) received[id].push_back(line);
        }
    }
}

bool tellBonusRefusal(std::int32_t code) {
    if (code == SBonusError::SUCCESS) return false;
    // Stands for each failure code that has no text of its own below.
    std::string_view reason = StringTable::BONUS_ERROR_MSG_PROCESS_FAIL;
    if (code == SBonusError::FAIL_TYPE_REPEAT) reason = StringTable::BONUS_ERROR_MSG_REPEAT;
    if (code == SBonusError::FAIL_TYPE_UNCOMPLETE_CONDITION) reason = StringTable::BONUS_ERROR_MSG_UNCOMPLETE;
    const auto& texts = StringTable::inst();
    ConfirmModule::instance().showSimpleConfirmPanel(
        texts.getStr(StringTable::BONUS_ERROR_TITLE),
        joinWords({texts.getStr(StringTable::BONUS_ERROR_MSG_PREFIX), texts.getStr(reason)}));
    return true;
}

}  // namespace talvek

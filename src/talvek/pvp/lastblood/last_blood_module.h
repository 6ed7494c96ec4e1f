#pragma once

#include <optional>

#include "talvek/core/system/module.h"
#include "talvek/game/held_answer.h"
#include "talvek/msg/last_blood.h"
#include "talvek/pvp/threshold_rewards.h"
#include "talvek/ui/pvp/lastblood/last_blood_ui_data.h"

namespace talvek {

class LastBIndex;
class PanelLastBlood;
class PanelLastBloodBonus;
struct BonusEvent;
struct PanelTacticalEvent;
template <class Panel>
class Screen;

// The last-blood melee. The player raises his team's morale and applies for a wave; the server fights its
// rounds against other lords and tells each result. The points that they bring unlock rewards and count for
// the week's ranking. Rewards, reports and the ranking are in last_blood_module_lists.cpp.
class LastBloodModule : public Module {
  public:
    static LastBloodModule& instance();
    LastBloodModule();

    void showPanel();
    void resetAfterConnection();

    // For the hub: the level that the first event of the design data asks for, empty without any event;
    // whether there are reports that the player hasn't seen; and the waves left plus the rewards that are
    // due.
    std::optional<std::int32_t> readOpenLevel() const;
    bool isHaveNewInfo() const;
    std::int32_t lastBloodAmount() const;

    // Asks the server for the state of the event; `open` shows it when it has come.
    enum class Panel { open, keep };
    void requestBasicData(Panel panel = Panel::open);

  private:
    // Extra hit points for the next wave, as fractions.
    struct Morale {
        std::int32_t times = 1;  // the step that the next roll is for
        double total = 0;
        double totalLast = 0;      // before its last change
        bool totalChanged = true;  // since the page last showed it
        double unsaved = 0;
    };

    // Passes an answer that has succeeded to its handler, and any other to `processErrorCode`.
    template <class Answer, void (LastBloodModule::*handler)(const Answer&)>
    void onAnswer(const Answer& answer);
    void processErrorCode(std::int32_t code);

    static Screen<PanelLastBlood> screen();  // kept from its first use on
    static Screen<PanelLastBloodBonus> rewardScreen();
    static LastBIndex* indexPage();  // null before it

    void onNewDay();
    void onBasicData(const SLastBBasicDataResp& answer);
    void timerNextEvent();
    std::int32_t minutesToOpening() const;
    void showCounts() const;

    void onUIBeginFight();
    void offerWave();
    void buyWave(double offered);
    void buyLastBloodResponse(const SLastBBuyTimeResponse& answer);

    std::int32_t moraleTimes() const;
    bool hasMoraleStepLeft() const;
    void showMoralePage();
    void refreshUIMoraleUp();
    void resetBuff();
    void onMoraleData(const SLastBMoraleDataResp& answer);
    void onUIMoraleUp();
    void onMoraleUp(const SLastBMoraleUpResp& answer);
    void onUIMoraleSave();
    void onSaveMorale(const SLastBSaveMoraleResp& answer);
    void onBuyBuff(const SLastBBuyBuffResp& answer);
    void onUIMoraleCancel();

    void onUITacticalBack(const PanelTacticalEvent& event);
    void onUITacticalStartFight(const PanelTacticalEvent& event);
    void onApplyFight(const SLastBApplyResp& answer);
    void onFightResult(const SLastBFightResultResp& news);
    void takeStanding(const SLastBFightResultInfo& latest);

    ThresholdRewards rewards() const;  // empty while the event is unknown
    void setRewardCount(std::int32_t count);
    void onUIRewardClick();
    void refreshUIReward();
    void onUIRewardClaim(const BonusEvent& event);
    void onGetReward(const SLastBGetRewardResp& answer);
    void onUIRewardClaimAll();
    void onGetAllRewards(const SLastBGetAllRewardResp& answer);
    void markClaimed(RewardKey key);

    void onUIRecordClick();
    void onRecordList(const SLastBRecordListResp& answer);
    void refreshUIRecordList();
    void onUIGetRecord(const LastBBattleReportEvent& event);
    void onGetRecord(const SLastBGetRecordResp& answer);

    void onUIRankClick();
    void onRankList(const SLastBRankListResp& answer);
    void refreshUIRankList();
    void onUIRankShowDetail(const LastBRankItemCardClickEvent& event);
    void onUserDetail(const SLastBShowUserDetailResp& answer);

    std::string eventDataId_;
    bool isActive_ = false;
    bool lvCondition_ = false;
    std::int32_t nextTime_ = 0;  // seconds until the event opens or closes
    std::int32_t purchasedWaveTimes_ = 0;
    std::int32_t pvpPtCurrent_ = 0, pvpPtCurrentWeek_ = 0;
    std::int32_t rewardCount_ = 0;
    mutable ThresholdRewards::Claimed claimedRewardKeys_;  // `rewards` is a view that can also claim
    LastBWaveUiData wave_;
    Morale morale_;

    bool basicDataRequested_ = false, moraleDataRequested_ = false;  // on this connection
    bool lvConditionFullfilled_ = false;
    bool needShowMainPanel_ = false;
    bool needShowMoralePage_ = false;
    bool isWaveUncertain_ = false;  // applied for, and no answer came

    using Records = std::vector<SLastBFightResultInfo>;
    HeldAnswer<Records> fightRecords_{30'000, NewConnection::ends};  // of the current wave
    bool hasNewRecord_ = false;                                      // since their page was last filled

    HeldAnswer<SLastBRankListResp> msgRankList_{60'000, NewConnection::keeps};
    bool hasNewRankList_ = false;
};

}  // namespace talvek

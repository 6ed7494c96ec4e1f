#pragma once

#include <optional>

#include "talvek/core/system/module.h"
#include "talvek/game/constant.h"
#include "talvek/game/held_answer.h"
#include "talvek/msg/arena.h"
#include "talvek/pvp/threshold_rewards.h"
#include "talvek/ui/pvp/arena/arena_ui_data.h"

namespace talvek {

class PanelArena;
struct BonusEvent;
template <class Panel>
class Screen;

// The arena, where the player attacks other players' lineups for points, and is attacked in turn. The server
// picks the opponents, fights every battle and checks every limit. The module holds the pages that it was
// sent last, keeps them up to date between two answers, and asks for each at most every ten seconds.
//
// The map and its fights are in arena_module.cpp; reports, rank list and rewards in arena_module_lists.cpp.
class ArenaModule : public Module {
  public:
    static constexpr double MIN_REQUEST_INTERVAL = 10'000;

    static ArenaModule& instance();
    ArenaModule();

    void showPanel();
    void refreshAfterReconnect();  // what belongs to a connection is forgotten

    // The attacks left, as the arena shows them. Until the main page has come, the number that the login
    // brought.
    std::int32_t attackTimesLeft() const;

  private:
    static Screen<PanelArena> screen();  // kept until the player goes back to the hub
    PanelArena& reopen();                // for an answer: if the player has left, the arena opens again
    void onNewDay();
    void refreshMap();
    void askAgain();
    void onAnswerLost();
    void askForOpenReports();
    void onMainPage(const SArenaShowMainPageResp& answer);
    void showMainPage();
    void fillMainPage(PanelArena& panel);
    void showStanding(PanelArena& panel);
    void backToIndex();
    void onUIBack();
    void onUIRefresh();
    void onRefreshEnemy(const SArenaRefreshEnemy& answer);
    void askToPay(std::int32_t cash, stage::Callback<void()> agreed);

    bool hasCooledDown() const;
    bool beginCooldown();  // false, and a dialog, while the last one runs
    void onUIStartFight(const ArenaBattleEvent& event);
    void sendAttack();
    void onAttackRefused(std::int32_t code, std::int32_t updateBuyTimes);
    void onFightResult(const SArenaFightResult& answer);
    void applyFight(const std::shared_ptr<SArenaFightInfo>& fight);
    void onFightFinished();

    void offerAttacks();
    void buyAttacks(double offered);
    void onBuyAttack(const SArenaBuyAttack& answer);
    void tell(std::int32_t code);     // and asks for a new main page if this one is out of date
    void explain(std::int32_t code);  // no more than that

    void onUIRecordList();
    void onRecordList(const SArenaGetRecordList& answer);
    void showRecordList();
    void onUIReplay(const ArenaBattleReportEvent& event);
    void onFightRecord(const SArenaFightRecord& answer);
    void onUIRevengeFromList(const ArenaBattleReportEvent& event);
    void onUIRevengeFromResult();
    void revenge(const std::string& recordId, const SArenaFightInfo* defence);
    std::shared_ptr<SArenaFightInfo> findDefence(const std::string& recordId) const;
    void onRevenge(const SArenaRevenge& answer);

    void onUIRankList();
    void onRankList(const SArenaGetRankList& answer);
    void onUIChangeAlliance(const ArenaRankChangeAllianceEvent& event);
    void showRankList();
    void onUIUserDetail(const ArenaRankItemEvent& event);
    void onUserDetail(const SArenaGetUserDetail& answer);

    ThresholdRewards dailyRewards();
    std::int32_t winsToday() const;
    std::int32_t dueRewardCount();
    void onUIRewardList();
    void fillRewardList(PanelArena& panel);
    void onUIClaimReward(const BonusEvent& event);
    void onDailyReward(const SArenaGetDailyReward& answer);

    HeldAnswer<SArenaShowMainPageResp> mainPage_{MIN_REQUEST_INTERVAL, NewConnection::ends};
    HeldAnswer<SArenaGetRecordList> recordList_{MIN_REQUEST_INTERVAL, NewConnection::ends};
    HeldAnswer<SArenaGetRankList> rankList_{MIN_REQUEST_INTERVAL, NewConnection::ends};
    std::int32_t rankedAlliance_ = Constant::ALLIANCE_ALL;  // whose ranks are shown, or asked for
    ThresholdRewards::Claimed claimedRewardKeys_;
    bool opensMainPage_ = false;  // the main page is shown as soon as it has come

    // Whom the latest attack was for, and the defence that it avenges, if any.
    struct Attack {
        double time = -1;  // by the running clock; -1 while no cooldown runs
        std::optional<ArenaMapUiData> opponent;
        std::optional<std::string> revengeRecordId;
    };
    Attack attack_;
    // The fight that is being replayed, and then shown on the result page. A replay outlasts a reconnection.
    std::shared_ptr<SArenaFightInfo> lastFight_;
    std::string lastFightUuid_;
};

}  // namespace talvek

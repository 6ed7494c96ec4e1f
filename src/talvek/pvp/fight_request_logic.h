#pragma once

#include "talvek/battle/common_fight_module.h"

namespace talvek {

// A module's request for a fight, a new one or a recorded one. The connecting overlay is there from the send
// until the battle scene is ready, or until the module says that no fight will come.
//
//     fightRequest_.send(request);
//     …
//     if (answer.code != 0) { fightRequest_.end(); return refusals.tell(answer.code); }
//     FightRequest::replay(answer);
class FightRequest {
  public:
    template <std::derived_from<NetMessage> Request>
    void send(const Request& request) {
        send(std::make_shared<const Request>(request));
    }
    void end();  // does nothing when no wait is running

    // For a record with the members of SArenaFightRecord; others go to CommonFightModule themselves.
    template <class FightRecord>
    static void replay(const FightRecord& record, stage::Callback<void()> finished = {}) {
        auto& fight = CommonFightModule::instance();
        fight.cbFinished = std::move(finished);
        fight.enterFight(record.selfInfos, record.enemyInfos, record.bWin, record.sequence,
                         record.leaderSequence, record.maxRound);
    }

  private:
    void send(std::shared_ptr<const NetMessage> request);

    NetMessageHelper::WatchDog watchDog_ = 0;
};

}  // namespace talvek

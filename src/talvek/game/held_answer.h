#pragma once

#include <optional>

#include "stage/clock.h"
#include "stage/world.h"
#include "talvek/game/game_util.h"
#include "talvek/user/user_notices.h"

namespace talvek {

// An answer of the server that may be shown again for some seconds. The question goes out once in that time,
// which counts from the question, whatever comes of it. Only an answer that was lost with the line may be
// asked for again at once.
//
//     HeldAnswer<SArenaGetRankList> rankList_{10'000, NewConnection::ends};
//
//     if (rankList_.mayAsk()) return NetMessageHelper::sendMsg(CArenaGetRankList());
//     if (rankList_) showRankList(*rankList_);
//
// A login either leaves it alone or ends it: then nothing is held, and the next question goes out at once.
enum class NewConnection { keeps, ends };

template <class Answer>
class HeldAnswer : public stage::Listener {
  public:
    HeldAnswer(double interval, NewConnection effect) : interval_(interval) {
        auto& notices = stage::World::current().get<UserNotices>();
        if (effect == NewConnection::ends) {
            notices.loggedIn.add({this, &HeldAnswer::drop}, UserNotices::KEPT_ANSWERS);
        } else {
            notices.answerLost.add({this, &HeldAnswer::outdate});
        }
    }

    // True once the interval is over. Whoever gets this answer has to ask.
    bool mayAsk() { return GameUtil::checkTime(questionTime_, interval_); }

    void hold(Answer answer) { answer_ = std::move(answer); }
    // The server knows better by now. Until it has been asked, the old answer still serves.
    void outdate() { questionTime_ = -1; }
    void drop() {
        outdate();
        answer_.reset();
    }

    explicit operator bool() const { return answer_.has_value(); }
    Answer& operator*() { return *answer_; }
    const Answer& operator*() const { return *answer_; }
    Answer* operator->() { return &*answer_; }
    const Answer* operator->() const { return &*answer_; }

  private:
    const double interval_;  // milliseconds
    double questionTime_ = -1;
    std::optional<Answer> answer_;
};

}  // namespace talvek

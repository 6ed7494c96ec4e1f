/*
 * Checks how the client waits for answers: when the overlay appears, when it goes, and what is
 * told when no answer comes. The fixture writes the notices and the numbers of received messages
 * into one list, events, so that the tests can compare their order. Time is moved by hand with
 * pass, which lets them meet the limits exactly: 150 for the overlay and 18'000 for giving up. A
 * typical test sends a question, passes some time, answers or cuts the link, and compares the
 * list.
 */
#include "talvek/game/net_message_helper.h"

#include "talvek/game/connection_notices.h"
#include "talvek/user/user_notices.h"
#include "tests/talvek/core/link_fixture.h"

namespace talvek {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Two questions that share an answer, and one that shares none with them.
struct AskName : NetMessage {
    static constexpr std::array answers{11, 12};
    TALVEK_RECORD(AskName, NetMessage, "1999011")
};
struct AskAge : NetMessage {
    static constexpr std::array answers{12, 13};
    TALVEK_RECORD(AskAge, NetMessage, "1999012")
};
struct AskWay : NetMessage {
    static constexpr std::array answers{14};
    TALVEK_RECORD(AskWay, NetMessage, "1999013")
};
// Stands for any message of the server, and for a request that expects nothing.
struct Remark : NetMessage {
    // It names no answers, so sending it starts no wait.
    TALVEK_RECORD(Remark, NetMessage, "1999014")
};

// Remark alone is registered, as it is the record that the server's side sends here; the questions
// only go out.
TALVEK_DESCRIBE(Remark)
TALVEK_DESCRIBE(AskName)
TALVEK_DESCRIBE(AskAge)
TALVEK_DESCRIBE(AskWay)
const RecordRegistration remarkRegistration(&Remark::classDescription);

struct NetMessageHelperTest : LinkFixture {
    NetMessageHelperTest() {
        auto& notices = world.get<ConnectionNotices>();
        notices.showConnecting = note("show");
        notices.hideConnecting = note("hide");
        notices.askToReconnect = note("ask");
        // Kept as a flag and not noted, so that the blocking doesn't turn up in the compared
        // lists.
        notices.blockTaps = {this, "taps", [this](bool isBlocked) { areTapsBlocked = isBlocked; }};
        for (const int number : {11, 12, 13, 14}) link->addCallback(number, this);
        connect();
        // Drops what connecting has noted, so that a test starts with an empty list.
        events.clear();
    }
    // Notes the number first, so that it stands in the list before whatever the handler or the
    // failure brings about.
    void callback(Message& message) {
        events.push_back(message.id());
        if (handler) handler();
        if (failing) throw std::runtime_error("failed");
    }
    // The first pass lets the message arrive, the second is one frame. Sums of time have to count
    // these 17.
    void answerWith(int number) {
        Remark remark;
        remark.msgNum = number;
        answer(remark);
        pass(0);
        pass(17);
    }
    std::function<void()> handler;
    bool failing = false;
    bool areTapsBlocked = false;
};

TEST_F(NetMessageHelperTest, ShowsAWaitOnlyWhenItTakesLonger) {
    NetMessageHelper::sendMsg(AskName());
    pass(100);
    answerWith(11);
    // The hide comes although there was no show: it is told at the end of a wait, whether or not
    // the overlay was up.
    EXPECT_THAT(events, ElementsAre("11", "hide"));
    pass(18'000);
    EXPECT_THAT(events, ElementsAre("11", "hide"));

    events.clear();
    NetMessageHelper::sendMsg(AskName());
    pass(149);
    EXPECT_THAT(events, IsEmpty());
    pass(1);
    answerWith(12);
    // The second 12 finds no wait, so it brings no second hide.
    answerWith(12);
    EXPECT_THAT(events, ElementsAre("show", "12", "hide", "12"));
    NetMessageHelper::sendMsg(Remark());  // expects nothing
    pass(18'000);
    EXPECT_EQ(events.size(), 4);
}

TEST_F(NetMessageHelperTest, GivesUpAServerThatDoesNotAnswer) {
    NetMessageHelper::sendMsg(AskName());
    pass(17'999);
    EXPECT_TRUE(link->isConnected());
    pass(1);
    EXPECT_THAT(events, ElementsAre("show", "hide", "ask"));
    EXPECT_FALSE(link->isConnected());
}

TEST_F(NetMessageHelperTest, AnAnswerEndsAllWaitsThatHangTogether) {
    NetMessageHelper::sendMsg(AskName());
    NetMessageHelper::sendMsg(AskAge());
    // 11 answers AskName alone, but both questions know 12, so it ends AskAge's wait too. AskWay
    // below shares no number with them and goes on waiting: 17 + 1000 + 17'000 is past its 18'000.
    answerWith(11);
    pass(18'000);
    EXPECT_THAT(events, ElementsAre("11", "hide"));

    events.clear();
    NetMessageHelper::sendMsg(AskName());
    NetMessageHelper::sendMsg(AskWay());
    answerWith(11);
    pass(1000);
    EXPECT_THAT(events, ElementsAre("11", "hide")) << "nor is the other's overlay shown";
    pass(17'000);
    EXPECT_THAT(events, ElementsAre("11", "hide", "hide", "ask")) << "but it still waits";
}

TEST_F(NetMessageHelperTest, AFailingModuleStillHadItsAnswer) {
    failing = true;
    NetMessageHelper::sendMsg(AskName());
    answerWith(11);
    pass(18'000);
    EXPECT_THAT(events, ElementsAre("11", "hide"));
    EXPECT_TRUE(link->isConnected());
}

TEST_F(NetMessageHelperTest, TellsOnceThatNoAnswerWillCome) {
    const struct {
        const char* name;
        std::function<void()> mishap;
        std::vector<std::string> expected;
    } cases[] = {
        {"silence", [&] { pass(18'000); }, {"show", "hide", "unanswered", "ask"}},
        {"cut", [&] { connections.clear(); }, {"hide", "unanswered", "ask"}},
        {"closed on purpose", [&] { link->disconnect(); }, {"hide", "unanswered"}},
        {"another player", [&] { NetMessageHelper::dropAll(); }, {"hide", "unanswered"}},
        {"answered, then cut",
         [&] {
             // answerWith would pass a frame as well. Here the link is cut before that frame, and
             // the answer that has arrived still counts.
             Remark remark;
             remark.msgNum = 11;
             answer(remark);
             pass(0);
             connections.clear();
         },
         {"11", "hide"}},
    };
    for (const auto& row : cases) {
        connect();
        events.clear();
        NetMessageHelper::sendMsg(AskName(), note("unanswered"));
        row.mishap();
        pass(17);
        // Time enough for a second telling, if the first hadn't ended the wait.
        pass(18'000);
        EXPECT_EQ(events, row.expected) << row.name;
        EXPECT_FALSE(areTapsBlocked) << row.name;
    }
}

TEST_F(NetMessageHelperTest, TheNextLoginTellsOnceThatAnAnswerWasLost) {
    // A lost answer is not the same as an open wait: in the last case 11 has ended both waits, yet
    // AskAge never had its answer, so the loss is told. A wait started with noOverlay doesn't
    // count.
    const struct {
        const char* name;
        std::function<void()> before;
        int told;
    } cases[] = {
        {"nothing was asked", [] {}, 0},
        {"the login itself", [] { NetMessageHelper::startConnectWatchDog(NetMessageHelper::noOverlay); }, 0},
        {"a request", [] { NetMessageHelper::sendMsg(AskName()); }, 1},
        {"a fight", [] { NetMessageHelper::startConnectWatchDog(0); }, 1},
        {"answered", [&] { NetMessageHelper::sendMsg(AskName()), answerWith(11); }, 0},
        {"another's answer",
         [&] { NetMessageHelper::sendMsg(AskName()), NetMessageHelper::sendMsg(AskAge()), answerWith(11); },
         1},
    };
    auto& notices = world.get<UserNotices>();
    notices.answerLost.add(note("lost"));
    for (const auto& row : cases) {
        connect();
        row.before();
        connections.clear();
        pass(17);
        events.clear();
        notices.loggedIn();
        notices.loggedIn();
        EXPECT_EQ(std::ranges::count(events, "lost"), row.told) << row.name;
    }
}

TEST_F(NetMessageHelperTest, AQueuedRequestIsWatchedOnceItGoesOutAndEndsWhenItIsDropped) {
    link->disconnect();
    NetMessageHelper::sendMsg(AskName(), note("dropped"));
    // The first request never goes out, so its callback is told as the queue is emptied. For the
    // second, the 18'000 are passed after flushMsgs.
    link->clearMsgQueue();
    NetMessageHelper::sendMsg(AskName(), note("unanswered"));
    pass(17);
    link->flushMsgs();
    pass(18'000);
    EXPECT_THAT(events, ElementsAre("down", "hide", "dropped", "down", "connected", "show", "show", "hide",
                                    "unanswered", "ask"));
}

TEST_F(NetMessageHelperTest, BlocksTapsForAMomentHoweverSoonTheAnswerComes) {
    NetMessageHelper::sendMsg(AskName());
    pass(149);
    EXPECT_THAT(events, testing::Not(testing::Contains("show")));
    pass(1);
    EXPECT_EQ(events.back(), "show");
    answerWith(11);
    // 149 + 1 + 17 + 82 = 249, and taps come back at 250, counted from the sending.
    pass(82);
    EXPECT_TRUE(areTapsBlocked);
    pass(1);
    EXPECT_FALSE(areTapsBlocked);
}

TEST_F(NetMessageHelperTest, ARequestFromAnAnswersHandlerHasAWaitOfItsOwn) {
    NetMessageHelper::sendMsg(AskName());
    // Sent while 11 is being handled, so the new wait already exists when the old one ends. The
    // same 11 must not end it, although the number would fit.
    handler = [] { NetMessageHelper::sendMsg(AskName()); };
    answerWith(11);
    EXPECT_TRUE(areTapsBlocked);
    pass(18'000);
    EXPECT_THAT(events, ElementsAre("11", "hide", "show", "hide", "ask"));
}

TEST_F(NetMessageHelperTest, EndingAWaitTwiceLeavesTheOthersAlone) {
    const auto ended = NetMessageHelper::startConnectWatchDog();
    NetMessageHelper::removeConnectWatchDog(ended);
    NetMessageHelper::sendMsg(AskName());
    events.clear();
    // AskName's wait has to survive both calls: the first number is used up, and 0 names no wait.
    NetMessageHelper::removeConnectWatchDog(ended);
    NetMessageHelper::removeConnectWatchDog(0);
    pass(150);
    EXPECT_THAT(events, ElementsAre("show"));
}

TEST_F(NetMessageHelperTest, AWaitEndsWithItsConnectionAndNotWithTheNext) {
    NetMessageHelper::sendMsg(AskName(), note("unanswered"));
    connections.clear();
    world.get<stage::EventLoop>().settle();
    link->connect("127.0.0.1", server.port());  // before the frame in which the cut is told
    world.get<stage::EventLoop>().settle();
    // AskWay shares no answer with AskName, so neither wait can be ended by the other's answer.
    NetMessageHelper::sendMsg(AskWay(), note("the next one's"));
    pass(17);
    EXPECT_THAT(events, testing::Contains("unanswered"));
    EXPECT_THAT(events, testing::Not(testing::Contains("ask")));
    answerWith(14);
    pass(18'000);
    EXPECT_TRUE(link->isConnected());
    EXPECT_THAT(events, testing::Not(testing::Contains("the next one's")));
}

TEST_F(NetMessageHelperTest, AModuleMayWatchARequestOfItsOwn) {
    const auto watchDog = NetMessageHelper::startConnectWatchDog(0);
    EXPECT_THAT(events, ElementsAre("show"));
    // With keep the wait ends without a hide, and the overlay stays up.
    NetMessageHelper::removeConnectWatchDog(watchDog, NetMessageHelper::Overlay::keep);
    pass(18'000);
    EXPECT_THAT(events, ElementsAre("show"));

    link->disconnect();
    NetMessageHelper::sendMsg(AskName());
    link->clearMsgQueue();
    pass(18'000);
    pass(18'000);
    EXPECT_TRUE(link->isConnected()) << "what waits for the connection can't time out on it";
}

}  // namespace
}  // namespace talvek

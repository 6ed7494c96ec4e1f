/*
 * Runs a real server against plain socket clients inside a test world, whose clock, event loop and
 * disk faults the tests steer by hand. A client signs and frames a message, lets the event loop
 * settle, and then takes the answers one by one from what has arrived. The tests of saving destroy
 * the server and start another on the same file of players, so only what reached that file is
 * known to the second one. The old server must be gone before the new one starts, because a
 * running server keeps others off its file.
 */
#include "sandbox/game_server.h"

#include <fstream>

#include "stage/clock.h"
#include "stage/digest.h"
#include "stage/event_loop.h"
#include "stage/fault_injection.h"
#include "talvek/core/data/amf_reader.h"
#include "talvek/core/data/amf_writer.h"
#include "talvek/core/net/big_endian.h"
#include "talvek/msg/battle_array.h"
#include "talvek/msg/friend.h"
#include "talvek/msg/gm.h"
#include "talvek/msg/guide.h"
#include "talvek/msg/hero.h"
#include "talvek/msg/inpour.h"
#include "talvek/msg/login.h"
#include "talvek/msg/mail.h"
#include "talvek/msg/ping.h"
#include "talvek/msg/tactical.h"
#include "talvek/msg/user.h"
#include "tests/support/test_world.h"

namespace sandbox {

using namespace talvek;

// A feature that notes when it is called, for the players who have such a diary.
struct HookDiary : Record {
    std::vector<std::string> entries;
    // The name given here is the key under which the diary is kept. `noteInDiary` and the test
    // that edits the saved file look for the same text, so they must change together.
    TALVEK_RECORD(HookDiary, Record, "sandbox.HookDiary", entries)
};
SANDBOX_RECORD(HookDiary)

namespace {

// Looks for the key first, because `memory` creates a diary where there is none. Without the check
// each player would get one, and the tests couldn't choose who keeps a diary.
void noteInDiary(Player& player, const std::string& entry) {
    if (player.account().memories.contains("sandbox.HookDiary"))
        player.memory<HookDiary>().entries.push_back(entry);
}

SANDBOX_FEATURE(HookDiary, handlers) {
    using Moment = Handlers::Moment;
    handlers.at(Moment::login, [](Player& player) { noteInDiary(player, "login"); });
    handlers.at(Daily::game, [](Player& player) { noteInDiary(player, "day"); });
    // Notes the level that was reached, so the entries show whether each level is reported by
    // itself.
    handlers.at(Moment::levelUp,
                [](Player& player) { noteInDiary(player, std::to_string(player.info().level)); });
    // The server's own diary needs no opening by a test: the first new day creates it.
    handlers.at(Handlers::ServerMoment::newDay,
                [](GameServer& server) { server.memory<HookDiary>().entries.emplace_back("day"); });
}

// Speaks the protocol with a plain socket, so that a mistake in the client's own link can't hide one here.
class PlainClient : public stage::Listener {
  public:
    explicit PlainClient(const GameServer& server) {
        // Set before connecting, so that no bytes can arrive without being kept.
        socket_.onData = {this, "data", [this](std::span<const std::uint8_t> bytes) {
                              received_.insert(received_.end(), bytes.begin(), bytes.end());
                          }};
        socket_.connect("127.0.0.1", server.port());
        settle();
        // The link opens with the length 16 and sixteen bytes, which go out as they are. Messages
        // are signed with what `keyOf` makes of these bytes, so the server has to derive the same
        // key from the opening.
        stage::Bytes opening;
        appendBigEndian(opening, 16);
        opening.insert(opening.end(), 16, 7);
        socket_.write(opening);
        key_.fill(7);
        key_ = stage::World::current().get<LinkSettings>().keyOf(key_);
    }

    // A frame is the length of what follows, the payload and the signature. The signature also
    // covers a counter that isn't sent, so both ends must count the messages alike, starting at 0.
    // A payload of 20 bytes is signed as 24 with the counter and gets 16 bytes of HMAC-MD5, so the
    // length sent is 36. By the return the loop has settled, and answers can be read at once.
    void send(const NetMessage& message) {
        auto payload = AmfWriter::write(message);
        auto counted = payload;
        appendBigEndian(counted, counter_++);
        const auto signature = stage::hmacMd5(key_, counted);
        stage::Bytes frame;
        appendBigEndian(frame, static_cast<std::int32_t>(payload.size() + signature.size()));
        frame.insert(frame.end(), payload.begin(), payload.end());
        frame.insert(frame.end(), signature.begin(), signature.end());
        socket_.write(frame);
        settle();
    }

    // The oldest message that has arrived; null when nothing has come, or a message of another class.
    template <class Message>
    std::shared_ptr<Message> next() {
        // Fewer than four bytes can't hold a length. Beyond that the frame is taken to be
        // complete, since `send` lets the loop settle first.
        if (received_.size() < 4) return nullptr;
        const auto length = static_cast<size_t>(readBigEndian(received_.data()));
        // The whole frame is payload here: unlike the frames that go out, those that come in have
        // no signature to cut off.
        const stage::Bytes payload(received_.begin() + 4, received_.begin() + 4 + static_cast<long>(length));
        // Removes the message before its class is looked at, so one of another class is used up as
        // well. The loops below that call this up to 20 times rely on it to get past messages they
        // don't want.
        received_.erase(received_.begin(), received_.begin() + 4 + static_cast<long>(length));
        const Value message = AmfReader(payload).read();
        // These follow a login unasked.
        if (message.record<STacticalReinforcementResponse>() || message.record<SFriendListResponse>())
            return next<Message>();
        // Since the two classes above are passed over, asking for one of them finds nothing, and
        // null for `NetMessage` can still mean that some of them had arrived.
        return message.record<Message>();
    }

    // Returns the oldest message, not the one that belongs to the question. If something unread is
    // waiting, that is used up instead and the result is usually null, so a test must first take
    // what it doesn't need.
    template <class Answer>
    std::shared_ptr<Answer> ask(const NetMessage& message) {
        send(message);
        return next<Answer>();
    }

    bool isConnected() const { return socket_.state() == stage::Socket::State::connected; }

  private:
    // A function of its own because `ASSERT_TRUE` needs one that returns void, which a constructor
    // can't offer. A failure leaves only this function, and the test goes on.
    static void settle() { ASSERT_TRUE(stage::World::current().get<stage::EventLoop>().settle()); }

    stage::Socket socket_;
    LinkSettings::Key key_{};
    std::int32_t counter_ = 0;
    stage::Bytes received_;
};

// The order of the members matters: the world and its folder are there before the server starts
// and are destroyed after it. The server is optional so that a test can end it and start another
// on the same file.
struct GameServerTest : testing::Test {
    tests::TestWorld home;
    const std::filesystem::path players = home.folder / "players.json";
    std::optional<GameServer> server{std::in_place, 0, players};

    // The password is made from the device's id, so the id has to be set first.
    static CMsgLogin byDevice(const std::string& deviceId) {
        CMsgLogin login;
        login.deviceId = deviceId;
        login.encryptDevicePassword();
        return login;
    }
    static CMsgLogin byAccount(const std::string& password) {
        CMsgLogin login;
        login.account = "practice@example.com";
        login.passwd = password;
        login.encrypt();
        return login;
    }
    static CUserCreateRequest create(const std::string& name) {
        CUserCreateRequest request;
        request.userName = name;
        request.alliance = 2;
        return request;
    }
};

TEST_F(GameServerTest, ANewDeviceGetsAPlayerThatOutlivesTheServer) {
    {
        PlainClient client(*server);
        auto login = client.ask<SLoginResponse>(byDevice("device 1"));
        ASSERT_TRUE(login);
        EXPECT_EQ(login->stats, SLoginResponse::SUCCESS);
        // The login succeeds although there is no player yet: a new device has to create one by
        // the next request.
        EXPECT_EQ(login->user, nullptr);
        EXPECT_FALSE(login->backToLogin);

        EXPECT_EQ(client.ask<SUserCreateResponse>(create(""))->status,
                  SUserCreateResponse::ERROR_NAME_IS_NULL);
        const auto created = client.ask<SUserCreateResponse>(create("Lin"));
        ASSERT_TRUE(created && created->user);
        EXPECT_EQ(created->user->nickname, "Lin");
        EXPECT_EQ(created->user->alliance, 2);
        EXPECT_FALSE(created->user->allheros.empty());

        CGuideStepRequest step;
        step.guideId = "step_n01";
        step.step = 3;
        client.send(step);
    }
    // No test code asks for a save here, so what the second server knows was written by the first
    // on its own, at the latest while it was being destroyed.
    server.reset();
    server.emplace(0, players);
    PlainClient client(*server);
    const auto login = client.ask<SLoginResponse>(byDevice("device 1"));
    ASSERT_TRUE(login && login->user);
    EXPECT_EQ(login->user->nickname, "Lin");
    EXPECT_EQ(login->user->guideStep["step_n01"], 3);
}

TEST_F(GameServerTest, OnlyTheRightPasswordOpensAnAccount) {
    PlainClient client(*server);
    EXPECT_EQ(client.ask<SLoginResponse>(byAccount("wrong"))->stats, SLoginResponse::WRONG_PASSWD);
    // The refused login leaves the connection without an account, so there is nothing for which a
    // player could be created.
    EXPECT_EQ(client.ask<SUserCreateResponse>(create("Lin"))->status,
              SUserCreateResponse::ERROR_ACCOUNT_NOT_EXIST);

    // Changes the id after the password was made, so the message names device 2 with the password
    // of device 1.
    auto stolen = byDevice("device 1");
    stolen.deviceId = "device 2";
    EXPECT_EQ(client.ask<SLoginResponse>(stolen)->stats, SLoginResponse::WRONG_PASSWD);

    const auto login = client.ask<SLoginResponse>(byAccount("practice"));
    ASSERT_TRUE(login && login->user);
    EXPECT_EQ(login->user->level, 30);

    // Ends the server first, so that the file is complete when it is read.
    server.reset();
    std::ifstream file(players);
    const std::string saved(std::istreambuf_iterator<char>(file), {});
    EXPECT_THAT(saved, testing::HasSubstr("practice@example.com"));
    // Not even the encrypted form that the client sends may stand in the file, as that form is
    // what opens the account.
    EXPECT_THAT(saved, testing::Not(testing::HasSubstr(byAccount("practice").passwd)));
}

TEST_F(GameServerTest, TheSecondLoginOfAnAccountEndsTheFirst) {
    PlainClient first(*server), second(*server);
    first.ask<SLoginResponse>(byAccount("practice"));
    second.ask<SLoginResponse>(byAccount("practice"));
    const auto kick = first.next<SLoginDisconnet>();
    ASSERT_TRUE(kick);
    EXPECT_EQ(kick->code, SLoginDisconnet::KICK_BY_OTHER_USER_LOGIN);
    // The answer to the second login was taken by `ask`, so this shows that the kick went only to
    // the first client.
    EXPECT_EQ(second.next<NetMessage>(), nullptr);
}

TEST_F(GameServerTest, AGameMasterCommandsTheServer) {
    PlainClient master(*server), other(*server);
    master.ask<SLoginResponse>(byAccount("practice"));
    other.ask<SLoginResponse>(byDevice("device 1"));
    other.ask<SUserCreateResponse>(create("Lin"));

    // Gives -100 for a missing answer, so that the comparison fails with the line at hand instead
    // of following a null pointer.
    const auto result = [](PlainClient& client, const std::string& line) {
        CGmCommand command;
        command.command = line;
        const auto answer = client.ask<SGmCommandResult>(command);
        return answer ? answer->result : -100;
    };
    EXPECT_EQ(result(other, "set money 7"), SGmCommandResult::AUTHORITY_FAIL);
    EXPECT_EQ(result(master, "dance"), SGmCommandResult::INVALID_COMMAND);
    EXPECT_EQ(result(master, "set mony 7"), SGmCommandResult::PROCESS_FAIL);
    EXPECT_EQ(result(master, "set dataId x"), SGmCommandResult::PROCESS_FAIL);
    EXPECT_EQ(result(master, "set money 7"), SGmCommandResult::SUCESS);
    // A value that isn't a number, no value at all, a list and a record: each must be refused.
    for (const char* line : {"set money x", "set money", "set allheros 5", "set bonusData 5"})
        EXPECT_EQ(result(master, line), SGmCommandResult::PROCESS_FAIL) << line;
    // The two refused commands named the heroes and the bonus data, which must still be there
    // afterwards.
    const auto practice = server->accounts.findByNickname("Practice")->user;
    EXPECT_TRUE(!practice->allheros.empty() && practice->bonusData);
    EXPECT_EQ(master.ask<SLoginResponse>(byAccount("practice"))->user->money, 7);

    EXPECT_EQ(result(master, "kick Lin"), SGmCommandResult::SUCESS);
    EXPECT_TRUE(other.next<SLoginDisconnet>());
    // Sent without `result`, which would look for a command's answer and use up the message that
    // is expected here.
    master.send([] {
        CGmCommand command;
        command.command = "relogin";
        return command;
    }());
    EXPECT_TRUE(master.next<SForceReLogin>());
}

TEST_F(GameServerTest, FeaturesHearOfLoginsDaysAndLevelsAndKeepWhatTheyNote) {
    // Opens the diary. Without it the handlers would note nothing for this player.
    server->accounts.findByNickname("Practice")->memory<HookDiary>();
    {
        PlainClient client(*server);
        client.ask<SLoginResponse>(byAccount("practice"));
        for (const char* line : {"time 3 days", "give 25000 experience"}) {
            CGmCommand command;
            command.command = line;
            client.send(command);
        }
    }
    server.reset();
    server.emplace(0, players);
    // The three days pass in one step and count as one new day. The experience lifts the player
    // from level 30 to 32, and both levels are reported, each with its own number. The entries
    // also have to survive the restart.
    EXPECT_THAT(server->findPlayerByNickname("Practice")->memory<HookDiary>().entries,
                testing::ElementsAre("login", "day", "31", "32"));
    EXPECT_THAT(server->memory<HookDiary>().entries, testing::ElementsAre("day"));
}

TEST_F(GameServerTest, AChangedLineupIsPushedAsTheFormationAfterTheAnswer) {
    PlainClient client(*server);
    client.ask<SLoginResponse>(byAccount("practice"));
    while (client.next<NetMessage>()) continue;  // what features push at login
    CHeroExChangeHero exchange;
    exchange.pos = 0;
    exchange.targetPos = 1;
    // The answer must be the first message and the formation the next. The other order would make
    // `ask` return null.
    EXPECT_TRUE(client.ask<SHeroExChangeHeroResponse>(exchange));
    const auto refresh = client.next<SBattleArrayRefreshResponse>();
    ASSERT_TRUE(refresh);
    EXPECT_THAT(refresh->bAInfo->heroSlots, testing::ElementsAre("", "h1", "h2", "h3", ""));
    // The equipment is listed by the same places as the heroes, so that of h1 is expected at place
    // 1.
    EXPECT_THAT(refresh->bAInfo->equipSlots[1], testing::ElementsAre("e1", "e2", "e3"));

    // The same exchange again is answered too, but this time no formation may follow.
    EXPECT_TRUE(client.ask<SHeroExChangeHeroResponse>(exchange));
    EXPECT_EQ(client.next<NetMessage>(), nullptr) << "a refusal changes nothing";
}

TEST_F(GameServerTest, PingsByTheClockAndSurvivesNonsense) {
    PlainClient client(*server), odd(*server);
    // Correctly framed and signed, so the message gets through to the server, which must do
    // without it and keep the connection.
    odd.send(SPing());  // no client sends this
    EXPECT_TRUE(odd.isConnected());

    home.world.get<stage::Clock>().step(30'000);
    // Moving the clock isn't enough: the loop has to run for the timers that are now due.
    ASSERT_TRUE(home.world.get<stage::EventLoop>().settle());
    EXPECT_TRUE(client.next<SPing>());
}

TEST_F(GameServerTest, APlayersFileThatCantBeReadIsKeptAndThePlayerIsTold) {
    server.reset();
    std::ifstream file(players);
    // Read after the server has ended, so this is a complete file. Half of it, JSON of the wrong
    // shape and no text at all must be treated alike, and so must the good text on a disk that
    // won't give it out.
    const std::string good(std::istreambuf_iterator<char>(file), {});
    using Disk = stage::FaultInjection::Disk;
    const std::pair<std::string, Disk> cases[] = {
        {good.substr(0, good.size() / 2), Disk::sound},
        {"{}", Disk::sound},
        {"", Disk::sound},
        {R"({"all": 5})", Disk::sound},
        {good, Disk::unreadable},
    };
    std::vector<std::string> kept;
    for (const auto& [text, disk] : cases) {
        SCOPED_TRACE(text.substr(0, 20));
        std::filesystem::remove(players);
        std::ofstream(players) << text;
        // The fault lasts only while the server starts, so the loading meets it and the copy that
        // is checked below can be read.
        home.world.get<stage::FaultInjection>() = {disk, "players", 0};
        server.emplace(0, players);
        home.world.get<stage::FaultInjection>() = {};
        kept.push_back(text);
        std::vector<std::string> found;
        for (const auto& entry : std::filesystem::directory_iterator(home.folder)) {
            if (entry.path().string().find("unreadable") == std::string::npos) continue;
            std::ifstream copy(entry.path());
            found.emplace_back(std::istreambuf_iterator<char>(copy), std::istreambuf_iterator<char>());
        }
        // Each round adds a copy and none may replace an earlier one, so after the third round
        // there are three, one of them empty.
        EXPECT_THAT(found, testing::UnorderedElementsAreArray(kept));

        PlainClient client(*server);
        // The login shows that the server started with its sample players in place of those it
        // couldn't read.
        ASSERT_TRUE(client.ask<SLoginResponse>(byAccount("practice"))->user);
        client.send(CMailListRequest());
        std::shared_ptr<SMailNew> mails;
        // The limit ends the loop when no such mail comes, as `next` returns null for an empty
        // buffer and for other messages alike.
        for (int i = 0; i < 20 && !mails; ++i) mails = client.next<SMailNew>();
        ASSERT_TRUE(mails);
        const auto tells = [](const auto& mail) {
            return mail->textContent.find("unreadable") != std::string::npos;
        };
        // Exactly one in each round, since the players start anew each time and bring no mail from
        // the round before.
        EXPECT_EQ(std::ranges::count_if(mails->mailList, tells), 1);
        // Gives the file free for the next round, which then removes whatever this server wrote to
        // it.
        server.reset();
    }
}

TEST_F(GameServerTest, AGameThatNobodyPlaysIsNotSavedAgain) {
    auto& clock = home.world.get<stage::Clock>();
    clock.setWallTime(clock.wallTime({.year = 2027, .month = 1, .day = 6, .hour = 12}));  // midnight has news
    PlainClient client(*server);
    ASSERT_TRUE(client.ask<SLoginResponse>(byAccount("practice"))->user);
    ASSERT_TRUE(server->saveNow());
    // With the file gone, any later save would show by bringing it back.
    std::filesystem::remove(players);
    clock.step(31'000);
    std::shared_ptr<SPing> ping;
    // The ping proves that the server's timers ran in these 31 seconds, so the missing file
    // doesn't just mean that nothing happened.
    for (int i = 0; i < 20 && !ping; ++i) {
        ASSERT_TRUE(home.world.get<stage::EventLoop>().settle());
        ping = client.next<SPing>();
    }
    EXPECT_TRUE(ping);
    // Ending the server is the last chance to save, and it must not write either when nothing has
    // changed.
    server.reset();
    EXPECT_FALSE(std::filesystem::exists(players));
}

TEST_F(GameServerTest, PlayersOutliveWhatTheServerNoLongerRemembers) {
    server->findPlayerByNickname("Practice")->info().money = 4321;
    // Creates the server's diary, so that its key is in the file for the search below.
    server->memory<HookDiary>();
    ASSERT_TRUE(server->saveNow());
    server.reset();
    std::ifstream file(players);
    std::string text(std::istreambuf_iterator<char>(file), {});
    const std::string memory = R"("sandbox.HookDiary":)", money = R"("money":4321)";
    // Puts a memory of an unknown class in front of the diary, and then a member that the player's
    // class doesn't have in front of the money. Each ends with a comma, so the text stays valid
    // JSON. If one of the keys weren't found, `insert` would throw and fail the test.
    text.insert(text.find(memory), R"("sandbox.Gone":{"class":"sandbox.Gone","days":[1]},)");
    text.insert(text.find(money), R"("oldMember":{"class":"none"},)");
    std::ofstream(players) << text;
    server.emplace(0, players);
    EXPECT_EQ(server->findPlayerByNickname("Practice")->info().money, 4321);
}

TEST_F(GameServerTest, ProgressOnABadDiskIsSavedAsSoonAsItCanBe) {
    // Restarts the server and reads the level from what it loaded, so only saved progress counts.
    const auto level = [this] {
        server.reset();
        server.emplace(0, players);
        return server->findPlayerByNickname("Practice")->info().level;
    };
    const auto grow = [this] {
        PlainClient client(*server);
        client.ask<SLoginResponse>(byAccount("practice"));
        CGmCommand command;
        command.command = "give 25000 experience";
        client.send(command);
    };
    auto& faults = home.world.get<stage::FaultInjection>();
    int expected = 30;
    for (const auto disk : {stage::FaultInjection::Disk::full, stage::FaultInjection::Disk::readOnly}) {
        faults = {disk, "players", 0};
        grow();
        EXPECT_FALSE(server->saveNow());
        // The disk must work again before `level` ends the server, because that is when the
        // progress gets another chance to be saved.
        faults = {};
        const int reached = level();
        // `std::exchange` hands out the old level and stores the new one. The first round has to
        // pass 30, and the second has to pass what the first one reached, so each kind of fault
        // must keep its own progress.
        EXPECT_GT(reached, std::exchange(expected, reached));
    }
}

TEST_F(GameServerTest, ASecondFullDiskIsToldLikeTheFirst) {
    PlainClient client(*server);
    ASSERT_TRUE(client.ask<SLoginResponse>(byAccount("practice"))->user);
    for (const std::ptrdiff_t count : {1, 2}) {
        home.world.get<stage::FaultInjection>() = {stage::FaultInjection::Disk::full, "players", 0};
        EXPECT_FALSE(server->saveNow());
        home.world.get<stage::FaultInjection>() = {};
        // Logs in again after each failed save and then asks for the list of mails, which holds
        // the earlier mail too: one after the first round, two after the second.
        client.ask<SLoginResponse>(byAccount("practice"));
        client.send(CMailListRequest());
        std::shared_ptr<SMailNew> mails;
        for (int i = 0; i < 20 && !mails; ++i) mails = client.next<SMailNew>();
        ASSERT_TRUE(mails);
        const auto tells = [](const auto& mail) {
            return mail->textContent.find("disk is full") != std::string::npos;
        };
        EXPECT_EQ(std::ranges::count_if(mails->mailList, tells), count);
        // The save that works in between ends the first trouble. That is what makes the next full
        // disk a new one to be told.
        EXPECT_TRUE(server->saveNow());
    }
}

TEST_F(GameServerTest, WhereNothingCanBeSavedAPurchaseIsRefusedBeforeItIsPaid) {
    PlainClient client(*server);
    ASSERT_TRUE(client.ask<SLoginResponse>(byAccount("practice"))->user);
    CInpourRequest purchase;
    purchase.inpourId = "practice.gold.60";
    // The fault covers only the handling of the request, as `send` returns after the loop has
    // settled.
    home.world.get<stage::FaultInjection>() = {stage::FaultInjection::Disk::full, "players", 0};
    client.send(purchase);
    home.world.get<stage::FaultInjection>() = {};
    std::shared_ptr<SInpourErrorCode> refusal;
    for (int i = 0; i < 20 && !refusal; ++i) refusal = client.next<SInpourErrorCode>();
    ASSERT_TRUE(refusal);
    EXPECT_EQ(refusal->code, SInpourErrorCode::INPOUR_CLOSED);
}

TEST_F(GameServerTest, TwoServersDontShareAFileOfPlayers) {
    // Starts a server and destroys it at once, so nothing of it is left for the checks that
    // follow.
    const auto start = [this] { GameServer(0, players); };
    // The fixture's own server still holds the file here. The message has to name the file, so
    // that the user knows which one is taken.
    EXPECT_THAT(start, testing::ThrowsMessage<std::exception>(testing::HasSubstr(players.string())));
    server.reset();
    EXPECT_NO_THROW(start());

    const auto lock = home.folder / "players.json.lock";
    std::filesystem::remove(lock);
    // The link points into a folder that doesn't exist, so the lock can neither be opened nor
    // created. Then the second server starts even though the first is running.
    std::filesystem::create_symlink("nowhere/lock", lock);
    server.emplace(0, players);
    EXPECT_NO_THROW(start()) << "where nothing can be locked";
}

TEST_F(GameServerTest, AFolderIsNotTakenForTheFileOfPlayers) {
    const auto documents = home.folder / "documents";
    std::filesystem::create_directory(documents);
    // One path is a folder that exists, the other only looks like one by its slash at the end.
    for (const auto& place : {documents, home.folder / "new/"}) {
        EXPECT_THAT([&] { GameServer(0, place); },
                    testing::ThrowsMessage<std::exception>(testing::HasSubstr(place.string())));
    }
    // The refused start must leave the folder as it was and not put a file in its place.
    EXPECT_TRUE(std::filesystem::is_directory(documents));
}

TEST_F(GameServerTest, ADayThatOnceStoodAheadStopsNoNewDays) {
    server->accounts.findByNickname("Practice")->memory<HookDiary>();
    // Belongs to the server of this moment. After the restart below, the player is looked up again
    // instead.
    const auto& practice = server->accounts.findByNickname("Practice");
    auto& clock = home.world.get<stage::Clock>();
    const auto days = [&](double count) { clock.setWallTime(clock.wallTime() + count * ServerClock::day); };
    // The call matters here, not its result: looking a player up lets a new day be counted for
    // them.
    server->findPlayerByNickname("Practice");
    days(365);
    server->findPlayerByNickname("Practice");
    days(-365);
    // Clears what the trip to the next year noted. Back on the old day nothing new may be noted,
    // but the day after must count although the player was already seen a year later.
    practice->memory<HookDiary>().entries.clear();
    server->findPlayerByNickname("Practice");
    EXPECT_THAT(practice->memory<HookDiary>().entries, testing::IsEmpty());
    days(1);
    server->findPlayerByNickname("Practice");
    EXPECT_THAT(practice->memory<HookDiary>().entries, testing::ElementsAre("day"));

    days(365);
    // Saves a time that lies a year ahead once the clock is set back, so the loading has to bring
    // it down to the present.
    server->findPlayerByNickname("Practice")->info().patrolLastTime = clock.wallTime();
    ASSERT_TRUE(server->saveNow());
    days(-365);
    server.reset();
    server.emplace(0, players);
    EXPECT_LE(server->findPlayerByNickname("Practice")->info().patrolLastTime, clock.wallTime());

    // The clock is an hour ahead, and corrected while the server runs.
    days(1 / 24.0);
    server->findPlayerByNickname("Practice")->info().patrolLastTime = clock.wallTime();
    days(-1 / 24.0);
    clock.step(1000);
    // Here the running server has to notice the correction by itself. The check therefore reads
    // the account directly and doesn't look the player up.
    ASSERT_TRUE(home.world.get<stage::EventLoop>().settle());
    EXPECT_LE(server->accounts.findByNickname("Practice")->user->patrolLastTime, clock.wallTime());

    // A machine without a battery for its clock starts here.
    server->findPlayerByNickname("Practice")->info().money = 850'000;
    ASSERT_TRUE(server->saveNow());
    server.reset();
    clock.setWallTime(60'000);
    server.emplace(0, players);
    const auto& info = server->accounts.findByNickname("Practice")->user;
    // The money shows that the players were really loaded under the early clock, and not replaced
    // by new ones that would pass the next check as well.
    EXPECT_EQ(info->money, 850'000);
    EXPECT_LE(info->patrolLastTime, clock.wallTime());

    // The next time, too.
    server->findPlayerByNickname("Practice");
    // Goes back once more, to before the time at which this server started, so times taken since
    // then lie ahead again.
    clock.setWallTime(30'000);
    clock.step(1000);
    ASSERT_TRUE(home.world.get<stage::EventLoop>().settle());
    EXPECT_LE(server->accounts.findByNickname("Practice")->energyCountedUntil, clock.wallTime());
}

}  // namespace
}  // namespace sandbox

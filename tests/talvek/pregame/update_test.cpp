/*
 * Plays updates of the installed game from a local resource server: which files are fetched, which
 * are refused, and what happens when the network, the disk or a stored file is bad. A test usually
 * offers files, publishes a version that lists them, starts the client and compares the downloads
 * with the files in storage. Starting again in the same test keeps the storage, so a later start
 * shows what an earlier one left behind. Faults are set after start(), once there is a client to
 * set them on.
 */
#include "stage/browser.h"
#include "stage/clock.h"
#include "stage/fault_injection.h"
#include "stage/file_lock.h"
#include "stage/picture.h"
#include "talvek/core/display/animation/motion.h"
#include "talvek/game/game_main.h"
#include "talvek/hero/hero_data.h"
#include "talvek/msg/login.h"
#include "talvek/server/server_data.h"
#include "talvek/user/user_data.h"
#include "tests/support/start_fixture.h"

namespace talvek {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

struct UpdateTest : tests::StartFixture {
    // The value 700 is made to be recognised: tests look for it in the design data, and for "/7"
    // in the energy shown at the top.
    std::string easierLife() const {
        return changed<UserManager>("data_bin/UserManager", [](UserManager& users) {
            for (const auto& [id, rules] : users.mapDesignData) rules->energyMax = 700;
        });
    }
    // Files that stand ready on the resource server become the newest version.
    void publish(const std::string& version, std::string_view files) {
        // The list grows with each call: after v2 and v3 it reads v1, v2, v3. A version published
        // twice stands in it twice.
        versions_ += version + "\n";
        offer("versions/" + version, files);
        offer("versions/version", versions_);
    }
    // Waits up to 60 seconds for the dialog and lets it settle for 500 ms before its text is read.
    // The dialog stays open; without confirm() a later call would find the same one.
    std::string notice() {
        auto& driver = client->driver;
        driver.until([&] { return driver.sees("PanelCommonConfirm"); }, "a dialog", 60'000);
        driver.step(500);
        return shown("PanelCommonConfirm");
    }
    void confirm() { client->driver.tap("BtnConfirm"); }
    // In seconds, while a server is silent. The driver would wait for it in each frame, in vain.
    double timeUntilNotice() {
        // Each turn moves the clock by 250 ms and draws one frame, so a dialog that comes after 88
        // turns gives 22. If none comes the result is 100, which is beyond the limits the callers
        // set.
        double waited = 0;
        for (; waited < 100 && !client->driver.sees("PanelCommonConfirm"); waited += 0.25) {
            client->world.get<stage::Clock>().step(250);
            client->stage.frame();
        }
        return waited;
    }

  private:
    std::string versions_ = "v1\n";
};

TEST_F(UpdateTest, FetchesOnlyWhatHasChanged) {
    expectComplaint("which is skipped");
    startToCover();
    // Mixes a comment, both kinds of line ends and two entries that must be refused: one leads out
    // of the storage folder, the other would replace the player's own settings.
    publish("v2",
            "# new words\r\ntext/new.json\r\nclips/new.clip\r\nart/new.svg\n../outside\ntalvek_properties\n");
    offer("art/new.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='30' height='8'/>");
    offer("text/new.json", "{}");
    offer("clips/new.clip", "clip");
    offer("talvek_properties", "harm");
    startToCover();
    EXPECT_THAT(downloads(), ElementsAre("art/new.svg", "clips/new.clip", "text/new.json",
                                         "versions/codeVersion", "versions/v2", "versions/version"));
    // Pictures are known by their bare name, without folder and extension.
    EXPECT_TRUE(client->world.get<stage::Pictures>().isKnown("new"));
    EXPECT_EQ(stored("text/new.json"), "{}");
    EXPECT_FALSE(std::filesystem::exists(folder / "outside"));
    EXPECT_NE(stored("talvek_properties"), "harm");

    startToCover();
    EXPECT_THAT(downloads(), ElementsAre("versions/codeVersion", "versions/version"));
    EXPECT_EQ(stored("clips/new.clip"), "clip") << "downloads stay as long as the program is the same";
}

// Neither an older server nor a network's own page says anything about the installed game.
TEST_F(UpdateTest, DownloadsStayAsLongAsTheGameIsTheSame) {
    offer("text/new.json", "{}");
    publish("v2", "text/new.json\n");
    startToCover();
    const std::string page = "<html>\nPlease log in to this network\n</html>\n";
    // The installed program is 1.0.7. The answers are an older version, a page that is no list at
    // all, and the right one; after none of them may a download be dropped or fetched again.
    const std::pair<std::string, std::string> answers[] = {
        {"googleplay_en=1.0.6\n", "v1\nv2\n"}, {page, page}, {"googleplay_en=1.0.7\n", "v1\nv2\n"}};
    for (const auto& [codeVersion, versions] : answers) {
        offer("versions/codeVersion", codeVersion);
        offer("versions/version", versions);
        startToCover();
        EXPECT_THAT(downloads(), ElementsAre("versions/codeVersion", "versions/version"));
        EXPECT_EQ(stored("text/new.json"), "{}");
    }
    std::filesystem::remove(storage / "versions/installed");
    startToCover();
    EXPECT_EQ(stored("text/new.json"), "{}") << "a game from before there was such a note has left none";

    // With v2 gone from the list nothing can fetch the file again, so its absence below shows that
    // it was dropped.
    offer("versions/version", "v1\n");
    // The text is the one already installed, so it takes no change of content for the game to
    // count as another build.
    install("data_bin/list.txt", *stage::Files(game, {}).readText("data_bin/list.txt"));
    startToCover();
    EXPECT_EQ(stored("text/new.json"), "") << "it was made for the game before this build";
}

TEST_F(UpdateTest, DoesntSayWhereThePasswordGoes) {
    start();
    offer("data_bin/ServerManager",
          changed<ServerManager>("data_bin/ServerManager", [](ServerManager& servers) {
              for (const auto& [id, server] : servers.mapDesignData) server->ip = "192.0.2.1";
          }));
    // The list names ServerManager too, so that neither the downloaded file nor its entry in the
    // list is enough to lead the login to another address.
    offer("data_bin/list.txt", *stage::Files(game, {}).readText("data_bin/list.txt") + "\nServerManager\n");
    publish("v2", "data_bin/ServerManager\ndata_bin/list.txt\n");
    client->driver.waitFor("aniStartGame");
    EXPECT_EQ(GameMain::instance().serverInfo().serverIP, "127.0.0.1");
}

TEST_F(UpdateTest, NamesAreFree) {
    startToCover();
    // Blanks, "#", "?", "%" and letters beyond ASCII mean something else in an address, or can't
    // stand there as they are. Each file contains its own name, so a mix-up would show.
    const std::string names[] = {"x/a b.txt", "x/c#d.txt", "x/e?f.txt", "x/100%.txt", "x/\u6625.txt"};
    std::string list;
    for (const auto& name : names) {
        offer(name, name);
        list += name + "\n";
    }
    offer("x/g h.txt", "escaped");
    // The listed name "x/g%20h.txt" is fetched as "x/g h.txt" but stored as it was listed. In
    // "x/100%.txt" no two hex digits follow the sign, so it stands for itself. The version's name
    // is part of an address as well.
    publish("spring sale #2?", list + "x/g%20h.txt\n");
    startToCover();
    for (const auto& name : names) EXPECT_EQ(stored(name), name);
    EXPECT_EQ(stored("x/g%20h.txt"), "escaped") << "as lists had to say it so far";
    EXPECT_THAT(stored("versions/version"), HasSubstr("spring sale #2?"));
}

TEST_F(UpdateTest, AnOutdatedProgramGoesNoFurther) {
    // Versions are compared number by number: 10 is more than the installed 7, although "1.0.10"
    // sorts before "1.0.7" as text.
    offer("versions/codeVersion", "googleplay_en=1.0.10\n");
    start();
    std::string page;
    // Catches the address in place of opening a browser.
    client->world.get<stage::Browser>().opener = [&](const std::string& address) {
        page = address;
        return true;
    };
    EXPECT_THAT(notice(), HasSubstr("Version Update"));
    confirm();
    EXPECT_EQ(page, "https://example.com/talvek");
    client->driver.step(1000);
    EXPECT_THAT(notice(), HasSubstr("Version Update")) << "for whoever comes back without a new program";
    EXPECT_FALSE(client->driver.sees("aniStartGame"));
}

TEST_F(UpdateTest, TellsThatItFailedAndFetchesTheRest) {
    expectComplaint("The update has failed. text/new.json");
    publish("v2", "text/arrived.json\ntext/new.json\n");
    offer("text/arrived.json", "[2]");
    offer("text/new.json", "{}");
    start();
    client->resources.faults().failing = {"text/new.json"};
    notice();
    confirm();
    client->driver.step(1000);
    EXPECT_THAT(notice(), HasSubstr("Unstable network!"));
    EXPECT_EQ(stored("versions/version"), "") << "the old version counts";
    EXPECT_EQ(stored("text/arrived.json"), "");
    // Two tries, one request: what arrived the first time is kept for the next try, but apart from
    // the storage, where nothing may change until the whole version is there.
    EXPECT_EQ(std::ranges::count(downloads(), "text/arrived.json"), 1);
    client->resources.faults().failing.clear();
    // The kept copy still says "[2]". It was fetched for v2, so with v3 in the list the file has
    // to be requested anew.
    offer("text/arrived.json", "[3]");
    publish("v3", "text/arrived.json\n");
    confirm();
    client->driver.waitFor("aniStartGame");
    EXPECT_EQ(stored("text/new.json"), "{}");
    EXPECT_EQ(stored("text/arrived.json"), "[3]") << "what belongs to another version doesn't count";
}

TEST_F(UpdateTest, AListThatWouldFillTheMemoryIsNotTakenIn) {
    expectComplaint("The file is too large");
    for (const char* list : {"versions/version", "versions/v2"}) {
        SCOPED_TRACE(list);
        // Has to come before the endless list is offered: in the second round it puts a proper
        // list of versions back, so that only the list of v2 is too large.
        publish("v2", "text/new.json\n");
        // 3 << 20 is 3145728 characters in lines of two, so it is the sum that is too large and
        // not a single line.
        std::string endless;
        while (endless.size() < 3 << 20) endless += "a\n";
        offer(list, endless);
        start();
        EXPECT_THAT(notice(), HasSubstr("Unstable network!"));
    }
}

TEST_F(UpdateTest, OfTwoWindowsOneUpdatesAndTheOtherWaits) {
    startToCover();
    publish("v2", "text/new.json\n");
    // Plays the other window by holding the lock on the storage. It is optional so that reset()
    // can release it in the middle of the test.
    std::optional<stage::FileLock> other(std::in_place, storage / "");
    start();
    client->driver.waitFor("PanelCover.ani_check");
    client->driver.step(1000);
    EXPECT_THAT(downloads(), ElementsAre("versions/codeVersion"));
    // What the other window would have done is put in place before the lock is released. The
    // client then has to read the stored version anew: had it kept what it knew before waiting, it
    // would fetch v2 once more.
    store("text/new.json", "{}");
    store("versions/version", "v1\nv2\n");
    std::filesystem::remove(storage / "versions/version_digests");
    other.reset();
    client->driver.waitFor("aniStartGame");
    EXPECT_THAT(downloads(), ElementsAre("versions/codeVersion", "versions/version"));
    EXPECT_EQ(stored("text/new.json"), "{}");
}

TEST_F(UpdateTest, ABackupStandsInForTheWholeUpdate) {
    expectComplaint("The update has failed. text/new.json");
    publish("v2", "text/new.json\n");
    offer("text/new.json", "{}");
    start();
    client->resources.faults().failing = {""};
    // Serves the same folder as the first server, but can't deliver the new file at first, so the
    // update fails here too.
    const sandbox::ResourceServer backup(resources);
    backup.faults().failing = {"text/new.json"};
    const auto address = "http://127.0.0.1:" + std::to_string(backup.port()) + "/";
    install("data_bin/ServerManager",
            changed<ServerManager>("data_bin/ServerManager",
                                   [&](ServerManager& servers) { servers.cdn->backupCdnList = {address}; }));
    EXPECT_THAT(notice(), HasSubstr("Unstable network!"));
    // The first server is tried four times for the very first file and then left alone; the
    // remaining requests go to the backup and don't appear in this list.
    EXPECT_THAT(downloads(), ElementsAre("versions/codeVersion", "versions/codeVersion",
                                         "versions/codeVersion", "versions/codeVersion"));
    backup.faults().failing.clear();
    confirm();
    client->driver.waitFor("aniStartGame");
    EXPECT_EQ(stored("text/new.json"), "{}");
    // The backup stays the current server after the update, not just for the file that failed.
    EXPECT_EQ(ServerManager::instance().currentCdnUrl, address);
}

TEST_F(UpdateTest, ABadDiskLosesNothing) {
    // 9 << 20 is 9437184 characters. The full disk below is given 12 << 20, which is 12582912: one
    // copy of this file stays under that, two don't.
    const std::string old = "old", large(9 << 20, 'x');
    publish("v2", "clips/a.clip\nclips/b.clip\n");
    offer("clips/a.clip", old);
    offer("clips/b.clip", old);
    startToCover();
    offer("clips/a.clip", "new");
    offer("clips/b.clip", large);
    using Disk = stage::FaultInjection::Disk;
    // Each case brings its own version and its own fault, with the words the player is told and
    // the complaint that names the file or folder.
    const struct {
        const char* version;
        stage::FaultInjection fault;
        const char *told, *complaint;
    } cases[] = {
        {"v3", {Disk::full, "", 12 << 20}, "No room for the update", "clips/b.clip: The disk is full"},
        {"v4", {Disk::readOnly, "downloads", 0}, "The update can't be saved", "can't be written to"},
        {"v5", {Disk::readOnly, "clips/", 0}, "The update can't be saved", "can't be stored: clips/"},
    };
    for (const auto& [version, fault, told, complaint] : cases) {
        SCOPED_TRACE(version);
        expectComplaint(complaint);
        publish(version, "clips/a.clip\nclips/b.clip\n");
        start();
        auto& faults = client->world.get<stage::FaultInjection>();
        faults = fault;
        EXPECT_THAT(notice(), HasSubstr(told));
        confirm();
        client->driver.step(1000);
        // Trying again while the fault lasts ends in the same message, and must not do harm that
        // the first try didn't.
        EXPECT_THAT(notice(), HasSubstr(told));
        // The first file is small and could have been stored by itself. Both have to stay old,
        // since half an update would mix two versions.
        EXPECT_EQ(stored("clips/a.clip"), old);
        EXPECT_EQ(stored("clips/b.clip"), old);
        EXPECT_THAT(stored("versions/version"), Not(HasSubstr(version)));
        faults = {};
        confirm();
        client->driver.waitFor("aniStartGame");
        EXPECT_EQ(stored("clips/a.clip"), "new");
        EXPECT_EQ(stored("clips/b.clip").size(), large.size());
        EXPECT_THAT(stored("versions/version"), HasSubstr(version));
        // The folder for files on their way must not outlast a finished update.
        EXPECT_FALSE(std::filesystem::exists(storage / "downloads"));
        // Puts the old contents back so that the next round starts from the same state and can
        // tell old from new again.
        store("clips/a.clip", old);
        store("clips/b.clip", old);
    }
}

TEST_F(UpdateTest, AFolderInAListAndAFileInAFoldersPlaceStopNoUpdate) {
    expectComplaint("which is skipped");
    startToCover();
    // A plain file now has the name of the folder that data_bin/UserManager needs, so the update
    // has to clear it away first.
    store("data_bin", "where a folder has to be");
    const auto life = easierLife();
    offer("data_bin/UserManager", life);
    offer("clips/new.clip", "clip");
    // Besides two real files this lists two folders, the list of versions itself and a path below
    // the list of v2, none of which can be stored as a download.
    publish("v2",
            "data_bin\nclips\nclips/new.clip\ndata_bin/UserManager\nversions/version\nversions/v2/file\n");
    startToCover();
    EXPECT_EQ(stored("data_bin/UserManager"), life);
    EXPECT_EQ(stored("clips/new.clip"), "clip");
    EXPECT_THAT(stored("versions/version"), HasSubstr("v2"));
    startToCover();
    // The skipped entries don't count as outstanding, or each start would ask for them again.
    EXPECT_THAT(downloads(), ElementsAre("versions/codeVersion", "versions/version"));
}

TEST_F(UpdateTest, WhoeverSendsHardlyAnythingIsGivenUpSoon) {
    expectComplaint("The update has failed.");
    publish("v2", "text/new.json\n");
    offer("text/new.json", "{}");
    const struct {
        const char* silent;
        double longest;  // until the player is asked, in seconds
    } cases[] = {{"versions/version", 25}, {"versions/v2", 42}, {"text/new.json", 42}};
    // The limit of 25 leaves room for the 22 seconds that four tries take at first, as the next
    // test reckons them.
    for (const auto& [silent, longest] : cases) {
        SCOPED_TRACE(silent);
        start();
        client->resources.faults().failing = {silent};
        client->resources.faults().failure = sandbox::ResourceServer::FaultInjection::Failure::silence;
        auto& driver = client->driver;
        // Time is counted from the request that gets no answer, so the start before it doesn't use
        // up the limit.
        driver.until([&] { return std::ranges::count(downloads(), silent) > 0; }, silent, 20'000);
        EXPECT_LT(timeUntilNotice(), longest);
        EXPECT_THAT(notice(), HasSubstr("Unstable network!"));
    }
}

// Else nobody gets in over a line that delays everything by some seconds.
TEST_F(UpdateTest, EachTryWaitsLongerForASilentServer) {
    expectComplaint("code version check fail");
    start();
    client->resources.faults().failing = {""};
    client->resources.faults().failure = sandbox::ResourceServer::FaultInjection::Failure::silence;
    client->driver.until([&] { return !downloads().empty(); }, "the first request", 20'000);
    // Four tries and 6 seconds besides: the wait for one try goes from 4 to 8 to 16 seconds and
    // stays there, which makes 22, 38, 70 and 70 in all.
    for (const int seconds : {4 * 4 + 6, 4 * 8 + 6, 4 * 16 + 6, 4 * 16 + 6}) {
        EXPECT_NEAR(timeUntilNotice(), seconds, 3);
        notice();
        confirm();
        // The old dialog has to be gone first, or timeUntilNotice() would see it and return 0.
        client->driver.until([&] { return !client->driver.sees("PanelCommonConfirm"); }, "another try");
    }
}

TEST_F(UpdateTest, ADamagedDownloadIsFetchedAgain) {
    expectComplaint("data_bin/UserManager");
    const auto life = easierLife();
    offer("data_bin/UserManager", life);
    publish("v2", "data_bin/UserManager\n");
    startToCover();
    store("data_bin/UserManager", "damaged");
    start();
    // This is a panel of another kind, which notice() doesn't look for.
    client->driver.until([&] { return client->driver.sees("PanelSimpleConfirm"); }, "a notice");
    EXPECT_THAT(shown("PanelSimpleConfirm"), HasSubstr("are being loaded again"));
    client->driver.waitFor("aniStartGame");
    EXPECT_EQ(stored("data_bin/UserManager"), life);
    EXPECT_EQ(UserManager::instance().mapDesignData.begin()->second->energyMax, 700);

    store("data_bin/UserManager", "damaged");
    // Now the server's copy is bad as well. Fetching it again can't help, so the game has to start
    // with the installed data, whose limit is below 700.
    offer("data_bin/UserManager", "damaged");
    startToCover();
    client->driver.step(3000);
    EXPECT_TRUE(client->driver.sees("aniStartGame"));
    EXPECT_LT(UserManager::instance().mapDesignData.begin()->second->energyMax, 700) << "as installed";
}

// What the installation has must never be missing, and each of these must have come again a start later.
TEST_F(UpdateTest, WrongDesignDataIsFetchedAgainAndNeverPlayedWith) {
    // Nothing is changed here; this only yields the installed data as a file that can be offered.
    const auto heroes = changed<HeroManager>("data_bin/HeroManager", [](HeroManager&) {});
    const auto users = easierLife();
    const std::string list = *stage::Files(game, {}).readText("data_bin/list.txt");
    offer("data_bin/HeroManager", heroes);
    offer("data_bin/list.txt", list);
    publish("v2", "data_bin/HeroManager\ndata_bin/list.txt\n");
    startToCover();
    // The wrong contents are a foreign page, a file cut in half, an empty one, and data that is
    // whole but belongs to another manager, which only a look at its meaning can tell.
    const struct {
        std::string path, content, right;
    } cases[] = {
        {"data_bin/list.txt", "<html>Please log in to this network</html>", list},
        {"data_bin/list.txt", list.substr(0, list.size() / 2), list},
        {"data_bin/list.txt", "", list},
        {"data_bin/HeroManager", heroes.substr(0, heroes.size() / 2), heroes},
        {"data_bin/HeroManager", users, heroes},
        {"data_bin/HeroManager", "", heroes},
    };
    for (const auto& [path, content, right] : cases) {
        SCOPED_TRACE(path + ": " + content.substr(0, 20));
        expectComplaint(path);
        store(path, content);
        startToCover();
        client->driver.waitFor("aniStartGame");
        // The heroes are there even in the start that finds the damage, since the installed data
        // fills the gap.
        EXPECT_FALSE(HeroManager::instance().mapDesignData.empty());
        EXPECT_EQ(stored(path), right);
        // Once the file has come again it must leave the list of damaged ones, or it would be
        // fetched at each start.
        EXPECT_THAT(stored("versions/damaged"), Not(HasSubstr(path)));
    }
    // A damaged installation is no reason to doubt what was downloaded.
    install("data_bin/HeroManager", "damaged");
    // Now the installed files are the bad ones and the downloads are good, the reverse of the
    // cases above.
    install("data_bin/list.txt", "damaged");
    startToCover();
    EXPECT_FALSE(HeroManager::instance().mapDesignData.empty());
    EXPECT_EQ(stored("data_bin/HeroManager"), heroes);
    EXPECT_EQ(stored("data_bin/list.txt"), list);
}

TEST_F(UpdateTest, ADamagedPictureIsFetchedAgainWhileTheGameRuns) {
    expectComplaint("is damaged and fetched again");
    expectComplaint("Picture swfs/news.svg");
    const std::string picture = "<svg xmlns='http://www.w3.org/2000/svg' width='30' height='8'/>";
    offer("swfs/news.svg", picture);
    publish("v2", "swfs/news.svg\n");
    startToCover();
    store("swfs/news.svg", "half a pic");
    startToCover();
    // Asking for the picture is what brings the damage to light; the start before it doesn't read
    // the file.
    const auto shown = client->world.get<stage::Pictures>().file("swfs/news.svg");
    client->driver.step(1000);
    EXPECT_EQ(stored("swfs/news.svg"), picture);
    // The object handed out before the repair has the new size, so whoever holds it need not ask
    // for the picture again.
    EXPECT_EQ(shown->width(), 30);
}

TEST_F(UpdateTest, ANewProgramShowsItsOwnArt) {
    store("art/ArrowGreen.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='3' height='3'/>");
    // A note of 1.0.6 makes the stored art look like a download for an older program than the
    // installed 1.0.7.
    store("versions/codeVersion_tmp", "googleplay_en=1.0.6\n");
    start();
    // Taken before the versions have been checked, so it still shows the stored picture, 3 wide.
    // The same object has to change to the installed one later.
    const auto shown = client->world.get<stage::Pictures>().named("ArrowGreen");
    EXPECT_EQ(shown->width(), 3);
    client->driver.waitFor("aniStartGame");
    client->driver.step(500);
    EXPECT_GT(shown->width(), 3);
}

// The cover shows the clip by itself.
TEST_F(UpdateTest, InPlaceOfADamagedDownloadTheInstalledFileServes) {
    expectComplaint("is damaged and fetched again");
    expectComplaint("the clip file ends too early");
    expectComplaint("fight_card/dead.xml");
    const char *clip = "clips/logo.clip", *motion = "art_assets/action/fight_card/dead.xml";
    std::map<std::string, std::string> files;
    // Offers the installed content and keeps it in files at the same time, to cut it in half and
    // compare with it later.
    for (const char* path : {clip, motion}) offer(path, files[path] = *stage::Files(game, {}).readText(path));
    offer("text/new.json", "{}");
    publish("v2", std::string(clip) + "\n" + motion + "\ntext/new.json\n");
    startToCover();
    for (const auto& [path, content] : files) store(path, content.substr(0, content.size() / 2));
    // An earlier run without a network has left one more to be fetched.
    std::filesystem::remove(storage / "text/new.json");
    // The file is missing and noted as damaged. Since the list of versions is up to date, this
    // note is the only reason to fetch it.
    store("versions/damaged", "text/new.json\n");
    startToCover();
    EXPECT_EQ(stored("text/new.json"), "{}");
    // The motion has to be asked for here. Half a file can't be read, so a result at this point
    // comes from the installed one.
    EXPECT_TRUE(Motion::file(motion));
    client->driver.step(1000);
    for (const auto& [path, content] : files) EXPECT_EQ(stored(path), content) << path;
}

TEST_F(UpdateTest, ADamagedListOfVersionsEndsNoUpdates) {
    expectComplaint("The list of versions is damaged");
    offer("text/old.json", "{}");
    offer("text/new.json", "{}");
    publish("v2", "text/old.json\n");
    startToCover();
    int next = 3;
    // A list cut off within a name, an empty one, and one with a version the server has never had.
    for (const char* list : {"v1\nv", "", "v1\nv2\nv9\n"}) {
        SCOPED_TRACE(list);
        store("versions/version", list);
        std::filesystem::remove(storage / "text/new.json");
        // The rounds publish v3, v4 and v5. The file was removed just before, so it can be there
        // afterwards only if the new version was really fetched.
        publish("v" + std::to_string(next++), "text/new.json\n");
        startToCover();
        EXPECT_EQ(stored("text/new.json"), "{}");
    }
}

TEST_F(UpdateTest, ChangedDataCountsAfterTheNewLogin) {
    startToCover();
    logIn("practice@example.com", "practice");
    auto& driver = client->driver;
    driver.waitFor("PanelHome");
    driver.step(1000);
    EXPECT_THAT(shown("ui_top_energynum"), Not(HasSubstr("/7")));
    // Kept for comparison: tripling the heroes' hit points has to change this number after the new
    // login.
    const auto power = shown("PanelHome.fighting");

    offer("data_bin/UserManager", easierLife());
    offer("data_bin/HeroManager", changed<HeroManager>("data_bin/HeroManager", [](HeroManager& heroes) {
              for (const auto& [id, hero] : heroes.mapDesignData) hero->hpInit *= 3;
          }));
    publish("v2", "data_bin/UserManager\ndata_bin/HeroManager\n");
    // From here on this name hides the helper changed() used above, so changed files have to be
    // made before it.
    SForceReLogin changed;
    client->server.sessions().front()->send(changed);
    EXPECT_THAT(notice(), HasSubstr("Data has been updated."));
    confirm();
    driver.waitFor("PanelCover.aniStartGame");
    driver.step(500);
    // The login data is still known, so a tap on the cover leads back into the game, now with the
    // data fetched on the way.
    driver.tap(stage::Point{320, 300});
    driver.waitFor("PanelHome");
    driver.step(1000);
    EXPECT_THAT(shown("ui_top_energynum"), HasSubstr("/7"));
    EXPECT_NE(shown("PanelHome.fighting"), power);
}

TEST_F(UpdateTest, AListedFileThatNobodyHasIsSkipped) {
    expectComplaint("There is no usable file");
    const auto list = stage::Files(game, {}).readText("data_bin/list.txt");
    offer("data_bin/list.txt", *list + "\nNoSuchManager\n");
    publish("v2", "data_bin/list.txt\n");
    startToCover();
    // The second start must not fetch the list again: a name without a file is the list's own
    // affair and no sign of a damaged download.
    startToCover();
    EXPECT_THAT(downloads(), testing::ElementsAre("versions/codeVersion", "versions/version"));
}

}  // namespace
}  // namespace talvek

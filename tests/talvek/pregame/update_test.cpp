#include <csignal>

#include <sys/resource.h>

#include "stage/browser.h"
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

// No file can grow beyond this size, as on a disk that is nearly full.
class FullDisk {
  public:
    explicit FullDisk(rlim_t bytes) {
        getrlimit(RLIMIT_FSIZE, &former_);
        const rlimit limit{bytes, former_.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
    }
    ~FullDisk() {
        setrlimit(RLIMIT_FSIZE, &former_);
        std::signal(SIGXFSZ, formerSignal_);
    }

  private:
    rlimit former_{};
    void (*const formerSignal_)(int) = std::signal(SIGXFSZ, SIG_IGN);  // a write fails, and that is all
};

struct UpdateTest : tests::StartFixture {
    std::string easierLife() const {
        return changed<UserManager>("data_bin/UserManager", [](UserManager& users) {
            for (const auto& [id, rules] : users.mapDesignData) rules->energyMax = 700;
        });
    }
    // Files that stand ready on the resource server become the newest version.
    void publish(const std::string& version, std::string_view files) {
        versions_ += version + "\n";
        offer("versions/" + version, files);
        offer("versions/version", versions_);
    }
    std::string notice() {
        auto& driver = client->driver;
        driver.until([&] { return driver.sees("PanelCommonConfirm"); }, "a dialog", 60'000);
        driver.step(500);
        return shown("PanelCommonConfirm");
    }
    void confirm() { client->driver.tap("BtnConfirm"); }

  private:
    std::string versions_ = "v1\n";
};

TEST_F(UpdateTest, FetchesOnlyWhatHasChanged) {
    startToCover();
    publish("v2", "# new words\r\ntext/new.json\r\nclips/new.clip\r\n../outside\ntalvek_properties\n");
    offer("text/new.json", "{}");
    offer("clips/new.clip", "clip");
    offer("talvek_properties", "harm");
    startToCover();
    EXPECT_THAT(downloads(), ElementsAre("clips/new.clip", "text/new.json", "versions/codeVersion",
                                         "versions/v2", "versions/version"));
    EXPECT_EQ(stored("text/new.json"), "{}");
    EXPECT_FALSE(std::filesystem::exists(folder / "outside"));
    EXPECT_NE(stored("talvek_properties"), "harm");

    startToCover();
    EXPECT_THAT(downloads(), ElementsAre("versions/codeVersion", "versions/version"));
    EXPECT_EQ(stored("clips/new.clip"), "clip") << "downloads stay as long as the program is the same";
}

TEST_F(UpdateTest, AnOutdatedProgramGoesNoFurther) {
    offer("versions/codeVersion", "googleplay_en=1.0.10\n");
    start();
    std::string page;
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

TEST_F(UpdateTest, TellsThatItFailedAndTriesAgain) {
    expectComplaint("The update has failed. text/new.json");
    publish("v2", "text/new.json\n");
    offer("text/new.json", "{}");
    start();
    client->resources.day().failing = {"text/new.json"};
    EXPECT_THAT(notice(), HasSubstr("Unstable network!"));
    EXPECT_EQ(stored("versions/version"), "") << "the old version counts";
    client->resources.day().failing.clear();
    confirm();
    client->driver.waitFor("aniStartGame");
    EXPECT_EQ(stored("text/new.json"), "{}");
}

TEST_F(UpdateTest, ABackupStandsInForTheWholeUpdate) {
    expectComplaint("The update has failed. text/new.json");
    publish("v2", "text/new.json\n");
    offer("text/new.json", "{}");
    start();
    client->resources.day().failing = {""};
    const sandbox::ResourceServer backup(resources);
    backup.day().failing = {"text/new.json"};
    const auto address = "http://127.0.0.1:" + std::to_string(backup.port()) + "/";
    install("data_bin/ServerManager",
            changed<ServerManager>("data_bin/ServerManager",
                                   [&](ServerManager& servers) { servers.cdn->backupCdnList = {address}; }));
    EXPECT_THAT(notice(), HasSubstr("Unstable network!"));
    EXPECT_THAT(downloads(), ElementsAre("versions/codeVersion", "versions/codeVersion",
                                         "versions/codeVersion", "versions/codeVersion"));
    backup.day().failing.clear();
    confirm();
    client->driver.waitFor("aniStartGame");
    EXPECT_EQ(stored("text/new.json"), "{}");
    EXPECT_EQ(ServerManager::instance().currentCdnUrl, address);
}

TEST_F(UpdateTest, AFullDiskLosesNothing) {
    expectComplaint("can't be stored: clips/b.clip");
    const std::string old = "old", large(9 << 20, 'x');
    publish("v2", "clips/a.clip\nclips/b.clip\n");
    offer("clips/a.clip", old);
    offer("clips/b.clip", old);
    startToCover();
    publish("v3", "clips/a.clip\nclips/b.clip\n");
    offer("clips/b.clip", large);
    {
        const FullDisk disk(8 << 20);
        start();
        EXPECT_THAT(notice(), HasSubstr("No room for the update"));
        confirm();
        EXPECT_THAT(notice(), HasSubstr("No room for the update"));
        EXPECT_EQ(stored("clips/b.clip"), old);
        EXPECT_THAT(stored("versions/version"), Not(HasSubstr("v3")));
    }
    confirm();
    client->driver.waitFor("aniStartGame");
    EXPECT_EQ(stored("clips/b.clip").size(), large.size());
    EXPECT_THAT(stored("versions/version"), HasSubstr("v3"));
}

TEST_F(UpdateTest, ADamagedDownloadIsFetchedAgain) {
    expectComplaint("data_bin/UserManager");
    const auto life = easierLife();
    offer("data_bin/UserManager", life);
    publish("v2", "data_bin/UserManager\n");
    startToCover();
    store("data_bin/UserManager", "damaged");
    start();
    client->driver.until([&] { return client->driver.sees("PanelSimpleConfirm"); }, "a notice");
    EXPECT_THAT(shown("PanelSimpleConfirm"), HasSubstr("are being loaded again"));
    client->driver.waitFor("aniStartGame");
    EXPECT_EQ(stored("data_bin/UserManager"), life);
    EXPECT_EQ(UserManager::instance().mapDesignData.begin()->second->energyMax, 700);

    store("data_bin/UserManager", "damaged");
    offer("data_bin/UserManager", "damaged");
    startToCover();
    client->driver.step(3000);
    EXPECT_TRUE(client->driver.sees("aniStartGame"));
    EXPECT_LT(UserManager::instance().mapDesignData.begin()->second->energyMax, 700) << "as installed";
}

TEST_F(UpdateTest, ChangedDataCountsAfterTheNewLogin) {
    startToCover();
    logIn("practice@example.com", "practice");
    auto& driver = client->driver;
    driver.waitFor("PanelHome");
    driver.step(1000);
    EXPECT_THAT(shown("ui_top_energynum"), Not(HasSubstr("/7")));
    const auto power = shown("PanelHome.fighting");

    offer("data_bin/UserManager", easierLife());
    offer("data_bin/HeroManager", changed<HeroManager>("data_bin/HeroManager", [](HeroManager& heroes) {
              for (const auto& [id, hero] : heroes.mapDesignData) hero->hpInit *= 3;
          }));
    publish("v2", "data_bin/UserManager\ndata_bin/HeroManager\n");
    SForceReLogin changed;
    client->server.sessions().front()->send(changed);
    EXPECT_THAT(notice(), HasSubstr("Data has been updated."));
    confirm();
    driver.waitFor("PanelCover.aniStartGame");
    driver.step(500);
    driver.tap(stage::Point{320, 300});
    driver.waitFor("PanelHome");
    driver.step(1000);
    EXPECT_THAT(shown("ui_top_energynum"), HasSubstr("/7"));
    EXPECT_NE(shown("PanelHome.fighting"), power);
}

TEST_F(UpdateTest, AListedFileThatNobodyHasIsSkipped) {
    const auto list = stage::Files(game, {}).readText("data_bin/list.txt");
    offer("data_bin/list.txt", *list + "\nNoSuchManager\n");
    publish("v2", "data_bin/list.txt\n");
    startToCover();
    startToCover();
    EXPECT_THAT(downloads(), testing::ElementsAre("versions/codeVersion", "versions/version"));
}

}  // namespace
}  // namespace talvek

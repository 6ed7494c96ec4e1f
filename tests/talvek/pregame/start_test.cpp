#include "stage/browser.h"
#include "talvek/core/data/amf_serializer.h"
#include "talvek/core/net/tcp_link.h"
#include "talvek/core/util/properties.h"
#include "talvek/game/game_main.h"
#include "talvek/global/project_setting_manager.h"
#include "talvek/user/user.h"
#include "tests/support/start_fixture.h"

namespace talvek {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

struct StartTest : tests::StartFixture {};

TEST_F(StartTest, DISABLED_Pictures) {
    start();
    auto& driver = client->driver;
    const auto save = [&](const char* name) { driver.savePicture(std::string("/tmp/startup-") + name + ".png"); };
    driver.waitFor("PanelLogo");
    driver.step(500);
    save("logo1");
    driver.step(800);
    save("logo2");
    driver.waitFor("PanelCover.ani_check");
    save("check");
    driver.waitFor("PanelCover.aniStartGame");
    driver.step(500);
    save("cover");
    driver.tap("btnSelect");
    driver.step(1000);
    save("servers");
    driver.tap("btn_return");
    driver.step(300);
    driver.tap("btn_login");
    driver.step(300);
    save("account");
}

TEST_F(StartTest, LeadsFromTheLogoToTheNewestServer) {
    start();
    auto& driver = client->driver;
    driver.waitFor("PanelLogo");
    driver.waitFor("PanelCover.ani_check");
    driver.waitFor("PanelCover.aniStartGame");
    EXPECT_EQ(shown("serverName"), "Server fresh");
    EXPECT_EQ(shown("version"), "1.0.7");
    EXPECT_TRUE(driver.sees("btn_login"));
    EXPECT_THAT(downloads(), ElementsAre("versions/codeVersion", "versions/version"));
}

TEST_F(StartTest, FetchesOnlyWhatHasChanged) {
    startToCover();
    offer("versions/version", "v1\nv2\n");
    offer("versions/v2", "# new words\r\ntext/new.json\r\nclips/new.clip\r\n../outside\ntalvek_properties\n");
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

TEST_F(StartTest, RemembersTheServerThatWasChosen) {
    startToCover();
    auto& driver = client->driver;
    driver.tap("btnSelect");
    driver.step(500);
    EXPECT_THAT(shown("PanelSelectServer"), HasSubstr("Server fresh(Current)"));
    driver.tap(driver.middleOf("PanelSelectServer.title") + stage::Point{0, 190});  // the second row
    driver.step(200);
    EXPECT_EQ(shown("PanelCover.serverName"), "Server good");
    startToCover();
    EXPECT_EQ(shown("PanelCover.serverName"), "Server good");
}

TEST_F(StartTest, AnOutdatedProgramGoesNoFurther) {
    offer("versions/codeVersion", "googleplay_en=1.0.10\n");
    start();
    std::string page;
    client->world.get<stage::Browser>().opener = [&](const std::string& address) {
        page = address;
        return true;
    };
    client->driver.waitFor("PanelCommonConfirm");
    client->driver.step(500);
    EXPECT_THAT(shown("PanelCommonConfirm"), HasSubstr("Version Update"));
    client->driver.tap("BtnConfirm");
    EXPECT_EQ(page, "https://example.com/talvek");
    client->driver.step(5000);
    EXPECT_FALSE(client->driver.sees("aniStartGame"));
}

TEST_F(StartTest, TellsThatTheUpdateFailedAndTriesAgain) {
    offer("versions/version", "v1\nv2\n");
    offer("versions/v2", "text/new.json\n");
    offer("text/new.json", "{}");
    start();
    client->resources.day().failing = {"text/new.json"};
    auto& driver = client->driver;
    driver.until([&] { return driver.sees("PanelCommonConfirm"); }, "a dialog", 60'000);
    driver.step(500);
    EXPECT_THAT(shown("PanelCommonConfirm"), HasSubstr("Unstable network!"));
    EXPECT_EQ(stored("versions/version"), "") << "the old version counts";
    client->resources.day().failing.clear();
    driver.tap("BtnConfirm");
    driver.waitFor("aniStartGame");
    EXPECT_EQ(stored("text/new.json"), "{}");
}

TEST_F(StartTest, ADamagedDownloadLeavesTheInstalledData) {
    ProjectSettingManager settings;
    settings.guideDisable = true;
    const auto bytes = AMFSerializer::serialize(settings);
    install("data_bin/list.txt", "Settings\r\nMissing\n");
    install("data_bin/Settings", {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
    startToCover();
    store("data_bin/Settings", "damaged");
    startToCover();
    EXPECT_TRUE(ProjectSettingManager::instance().guideDisable);
    EXPECT_EQ(stored("data_bin/Settings"), "damaged");
}

TEST_F(StartTest, LogsInAndComesBack) {
    startToCover();
    logIn("practice@example.com", "practice");
    auto& driver = client->driver;
    driver.until([] { return User::instance().nickname == "Practice"; }, "logged in");
    EXPECT_EQ(client->server.sessions().size(), 1);
    EXPECT_THAT(stored("talvek_properties"), Not(HasSubstr("practice\x04")));

    // A request that meets a dead link is sent after the next login.
    client->server.disconnectAll();
    driver.step(100);
    client->server.received.clear();
}

}  // namespace
}  // namespace talvek

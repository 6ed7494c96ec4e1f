#include "stage/detours.h"
#include "talvek/core/system/module.h"
#include "talvek/home/home_module.h"
#include "talvek/server/server_data.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "tests/support/game_test.h"

namespace talvek {
namespace {

// Watches one of each kind of thing that belongs to the first player.
struct PlayerChangeTest : tests::GameTest {
    struct Noted {
        int value = 0;
    };

    PlayerChangeTest() {
        start();
        PlayerScope::get<Noted>().value = 7;
        user().dropCache.resize(1);  // no login writes to it
        panel = UIMain::instance().getPanel(UiConstant::PANEL_HOME);
        module = {&HomeModule::instance(), "alive", [] {}};
    }

    // Whether each is still there: the scope's object, the user's state, the module, the panel.
    std::vector<bool> kept() {
        return {PlayerScope::get<Noted>().value == 7, !user().dropCache.empty(), bool(module),
                !panel.expired()};
    }

    std::weak_ptr<stage::Node> panel;
    stage::Callback<void()> module;
};

TEST_F(PlayerChangeTest, AnotherIdLeavesNothing) {
    logInAs("master");
    EXPECT_THAT(kept(), testing::Each(false));
    driver().expect("UIMainTop", "Master");
}

TEST_F(PlayerChangeTest, TheSameIdOnAnotherServerLeavesNothing) {
    constexpr std::uint16_t otherPort = 7101;
    stage::World::current().get<stage::Detours>().ports[otherPort] = server().port();
    for (const auto& [id, entry] : ServerManager::instance().mapDesignData) entry->port = otherPort;
    logInAgain();
    EXPECT_THAT(kept(), testing::Each(false));
}

TEST_F(PlayerChangeTest, AReconnectionDropsNothing) {
    cutLink();
    driver().command("set money 1");
    playerMayDiffer("money");
    EXPECT_THAT(kept(), testing::Each(true));
    logInAgain();
    EXPECT_THAT(kept(), testing::Each(true));
}

}  // namespace
}  // namespace talvek

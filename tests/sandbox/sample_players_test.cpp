/*
 * Logs sample players in over a real connection and compares what the client then shows with
 * numbers worked out by hand. The fixture loads the design data into the managers first, since the
 * client's figures are computed from it. logIn() fills User from the server's answer, and
 * describe() turns User into text, so one comparison covers a whole team.
 */
#include <sstream>

#include "sandbox/game_server.h"
#include "stage/clock.h"
#include "stage/event_loop.h"
#include "stage/files.h"
#include "talvek/core/data/amf_serializer.h"
#include "talvek/core/data/data_manager.h"
#include "talvek/core/net/tcp_link.h"
#include "talvek/hero/hero.h"
#include "talvek/msg/login.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/card/card_prop_info_data.h"
#include "talvek/ui/ui_main_top_data.h"
#include "talvek/user/user.h"
#include "tests/support/test_world.h"

namespace sandbox {
namespace {

using namespace talvek;

// The practice players as the client knows them once they have logged in, with the game's real design data.
struct SamplePlayersTest : testing::Test, stage::Listener {
    tests::TestWorld home;
    stage::Stage& stage = home.world.get<stage::Stage>();
    GameServer server;
    User& user = User::instance();

    SamplePlayersTest() {
        // The expected texts are English, so the language is set before anything is read.
        StringTable::setLanguage(StringTable::EN);
        GlobalTimer::instance().initialize(stage);
        // The list has one file name to a line. Both reads are dereferenced unchecked, so the
        // tests need data_bin with the listed files in place.
        std::istringstream list(*stage::Files().readText("data_bin/list.txt"));
        for (std::string name; std::getline(list, name);) {
            const auto file = stage::Files().read("data_bin/" + name);
            const auto manager = AMFSerializer::deserialize(*file).record<ISingletonManager>();
            // The manager is handed a shared pointer to itself, which makes it the instance that
            // the rest of the code finds.
            manager->setInstance(manager);
        }
    }

    void logIn(const std::string& account) {
        auto& link = home.world.get<TCPLink>();
        // The callback runs later, during the frames below, and builds the login there. It keeps
        // its own copy of the account but refers to the link, which belongs to the world.
        link.cbConnected = {this, "connected", [&link, account] {
                                CMsgLogin login;
                                login.account = account;
                                login.passwd = "practice";
                                login.encrypt();
                                link.sendMsg(login);
                            }};
        link.addCallback(MessageType::S_LOGIN_RESPONSE, {this, "login", [this](SLoginResponse& answer) {
                                                             // A fatal failure here leaves just the callback, so
                                                             // a test would go on with a User that hasn't been
                                                             // filled.
                                                             ASSERT_TRUE(answer.user);
                                                             user.initByMsgData(*answer.user);
                                                         }});
        link.connect("127.0.0.1", server.port());
        // Connecting, the login and its answer have to fit into these five frames, as nothing
        // waits any longer for them.
        for (int frame = 0; frame < 5; ++frame) {
            home.world.get<stage::Clock>().step(20);
            stage.frame();
            ASSERT_TRUE(home.world.get<stage::EventLoop>().settle());
        }
    }

    std::string describe() const {
        std::ostringstream text;
        const auto top = user.readUiMainTopData();
        text << top.nickname << ", " << top.rank << ", level " << top.level << " with " << top.experience
             << " of " << top.experienceMax << "; energy " << top.energy << " of " << top.energyMax
             << "; money " << top.money << ", cash " << top.cash << ", loyalty " << top.loyalty << '\n';
        // Empty slots are written as "-", so the text also tells where in the formation a hero
        // stands.
        for (const auto& hero : user.heroSlots) {
            if (!hero) {
                text << "-\n";
                continue;
            }
            const auto sheet = hero->readHeroCardInfoUiData();
            text << sheet.cardName << ": hp " << sheet.propHp << ", attack " << sheet.propAttackPhysical
                 << "/" << sheet.propAttackMagical << ", armour " << sheet.propArmorPhysical << "/"
                 << sheet.propArmorMagical << ", power " << sheet.propFightingNumber << ", commanding "
                 << sheet.propCommandingPt << '\n';
        }
        text << "power " << user.readFightingNumber() << ", commanding " << user.getInSlotCommanding()
             << " of " << user.commanding() << '\n';
        return text.str();
    }
};

// Luo Kaiyan is a tank whom players meet in orange, so all her line is worth 1.16 of the profession's values:
// 640 × 1.16 = 742 hit points, attack 60 × 1.16 = 70 and 23, armour 46 and 35. Her power is 742 × 0.24 +
// 70 × 1.05 × 1.5 × 0.95 + (46 + 35) × 2 × 1.1 × 1.02 × 1.05 + 200 × 2 = 873.67. Shen Beilu, a ranger met in
// purple, is worth 1.12: 134.4 + 163.39 + 123.48 + 400 = 821.27.
TEST_F(SamplePlayersTest, ANewOneHasThreeCompanionsOfHisKingdom) {
    logIn("new@example.com");
    // Just the names, the places and the commanding points are fixed here. The heroes' values are
    // left open, so a change to those shows in the two tests below.
    EXPECT_THAT(describe(), testing::MatchesRegex("Newcomer, Commoner, level 1 with 0 of 60; .*\n"
                                                  "-\nKe Dalu: .*\nBai Qingsong: .*\nTan Ruoxi: .*\n-\n"
                                                  "power [0-9]+, commanding 6 of 12\n"));
}

// The numbers of these two come from the rules worked through outside the game, step by step: level, stars,
// bodyguards and their equipment, then the equipment of the slot, rank, books and formation. Reals are cut as
// they are: Shen Beilu's 30 levels of 8.2 attack are a hair below 246, and count 245.
TEST_F(SamplePlayersTest, AtLevel30ThereAreBodyguardsAndEquipment) {
    logIn("practice@example.com");
    // The commanding points add up: 10 + 9 + 6 = 25. The powers shown make 6608 + 3649 + 3365 =
    // 13622, one less than the total, so the total can't be taken from the numbers already cut for
    // each hero.
    EXPECT_EQ(describe(),
              "Practice, Magistrate, level 30 with 1200 of 11400; energy 84 of 126; money 850000, cash 3200, "
              "loyalty 640\n"
              "Luo Kaiyan: hp 7338, attack 651/279, armour 462/333, power 6608, commanding 10\n"
              "-\n"
              "Shen Beilu: hp 2906, attack 539/120, armour 165/114, power 3649, commanding 9\n"
              "Bai Qingsong: hp 2545, attack 459/158, armour 139/111, power 3365, commanding 6\n"
              "-\n"
              "power 13623, commanding 25 of 74\n");
}

TEST_F(SamplePlayersTest, AtLevel60EverythingIsOpen) {
    logIn("master@example.com");
    // With no level to follow, the experience reads 0 of 0. Here too the powers shown add up to
    // 150902, two below the total, while the commanding points give exactly 36 + 21 + 21 + 20 + 20
    // = 118.
    EXPECT_EQ(describe(),
              "Master, Grand Marshal, level 60 with 0 of 0; energy 140 of 140; money 88000000, cash 26000, "
              "loyalty 12000\n"
              "Lan Jinhe: hp 47798, attack 6408/4400, armour 1356/923, power 33283, commanding 36\n"
              "Zhu Heming: hp 40536, attack 4188/6164, armour 1052/1142, power 31189, commanding 21\n"
              "Jiang Lieyan: hp 44219, attack 5749/4323, armour 1199/880, power 30688, commanding 21\n"
              "Feng Yulian: hp 40086, attack 4016/5088, armour 914/930, power 26393, commanding 20\n"
              "Tuo Menglie: hp 46155, attack 4741/3706, armour 1587/1127, power 29349, commanding 20\n"
              "power 150904, commanding 118 of 140\n");
}

}  // namespace
}  // namespace sandbox

// Every screen as the master player opens it, with all his bags full and in real time: how long a tap takes
// to the complete screen, the longest frame on the way, what frames cost at rest and while a list is dragged,
// and the memory after each tour. The first tour finds nothing prepared, and is the one that is judged.
//
// Promises are made to players with a graphics card. On a machine without one, GALLIUM_NOOP=1 in the
// environment leaves the drawing on the processor out. That driver never frees a texture, so the memory
// counts only in a run without it.
//
//     screens [TOURS [WORD]]      WORD: only the roads whose first tap contains it
#include <algorithm>
#include <cstdio>

#include "installation.h"

#include "sandbox/design_data.h"
#include "sandbox/player.h"
#include "stage/clock.h"
#include "stage/memory.h"
#include "stage/picture.h"
#include "stage/stage.h"
#include "talvek/artofwar/art_of_war_data.h"
#include "talvek/equip/equip_data.h"
#include "talvek/game/constant.h"
#include "talvek/game/main_module.h"
#include "talvek/game_driver.h"
#include "talvek/hero/hero_data.h"
#include "talvek/home/home_module.h"
#include "talvek/login/credential_store.h"
#include "talvek/talvek_shell.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"
#include "talvek/user/user_data.h"

namespace {

using namespace talvek;

constexpr double completeLimit = 300, longestLimit = 16, medianLimit = 2, percentileLimit = 4,
                 memoryLimit = 450;

// Each road begins at home. `drag` moves the list that is shown.
constexpr std::string_view drag = "drag";
const std::vector<std::vector<std::string_view>> roads = {
    {"btnCardsBag", drag, "tabs.mouse1", "tabs.mouse2", "tabs.mouse3", "ListPage.btn_back"},
    {"btnCardsBag", "tabs.mouse0", "ListPage.BtnSell", "BtnAutoSell", drag},
    {"btnCardsBag", "tabs.mouse0", "CardsBagHeroItem#1", "tabs.mouse1"},
    {"PanelHome.posCard2", "tabs.mouse1", "tabs.mouse2", "tabs.mouse0", "btn_change_hero", drag},
    {"PanelHome.posCard2", "gear.helmet_mouse", "helmet_item.btn_change"},
    {"btnLevelup", "card_mouse", "HeroListItem#6", "swallow.mouse_mc", drag},
    {"btnUpgrade", "before_mc.card_mouse", "HeroDevelopRow#1"},
    {"btnStrengthen", "before_mc.card_mouse", "HeroDevelopRow#1"},
    {"btnEquipment", drag, "tabs.mouse1", "EquipListItem#1", "btn_strength_equip"},
    {"btnFragments", "tabs.mouse1", "BtnDecompositionCard"},
    {"btnHeroSkill", "BtnArtOfWarBookRoom", "ArtOfWarBookItem#1", "btn_lvup_book", "swallow.mouse_mc"},
    {"btnHeroSkill", "mouse1", "hero.card_mouse", "HeroListItem#1"},
    {"btnReward", drag, "PanelBonus.mouse1", "PanelBonus.mouse2", "PanelBonus.mouse3"},
    {"btnOfficialRank"},
    {"btnCelebration", "btn_inpour_sum", "PanelInpourBonus.BtnBack", "btn_activity_info",
     "PanelActivityInfo.btn_back", "btn_login_bonus", "btn_close"},
    {"PanelHome.battleArrayMc", "DefaultMouse", "PanelHome.battleArrayMc", "DragonMouse"},
    {"btn_battle", "BattleListItem#1", "BattleSubListItem#1", "FriendHeroItem#1"},
    {"btn_battle", "btnEvent", "btnHero", "sweepAwayMc"},
    {"btn_mall", "lotteryBtn", "return_btn", "randomShopBtn", "return_btn", "storeBtn", "backBtn",
     "exchangeBtn", "ExchangeShopItem#1"},
    {"btn_mall", "vipBtn", "PanelVIP.mouse1", "btn_back", "inpourBtn"},
    {"btn_crown", "arenaBtn", drag, "btn_bonus", "ArenaBonus.BtnBack", "btn_prestige_rank", drag},
    {"btn_crown", "CombatPowerRankBtn", "FightRankingItem#2.small_card"},
    {"btn_crown", "lastBloodBtn", "btn_rank"},
    {"btn_crown", "BossBtn", "BossListItem#1", "btn_rank"},
    {"btn_friends", "BtnAddFriend", "ApplyList.btn_back", "BtnMyInfo"},
    {"btn_system", "btn_system_settings", "btn_back", "btn_system_guides", "btn_back", "btn_hand_book",
     "card_2"},
};

// With all the room that can be bought, and as many different cards as there are. One place stays free, for a
// full bag bars the way to battle.
void fillBags(sandbox::GameServer& server) {
    sandbox::ensureDesignData();
    sandbox::Player master(server, server.accounts.findByName("master@example.com"));
    auto& bought = *master.info().storeData;
    bought.buyHeroBagTimes = master.rules().heroListMaxCount;
    bought.buyEquipBagTimes = master.rules().equipListMaxBuyTimes;
    bought.buyArtOfWarBagTimes = master.rules().artOfWarBookListMaxBuyTimes;
    const auto fill = [&](std::int32_t type, const auto& designs) {
        std::string last;
        for (auto design = designs.rbegin(); !master.isBagFull(type); ++design) {
            if (design == designs.rend()) design = designs.rbegin();
            last = master.grant(sandbox::thing(type, design->first)).cardIds.at(0);
        }
        master.removeCard(last);
    };
    fill(Constant::CARD_TYPE_HERO, HeroManager::instance().mapDesignData);
    fill(Constant::CARD_TYPE_EQUIP, EquipManager::instance().mapDesignData);
    fill(Constant::CARD_TYPE_ARTOFWAR_BOOK, ArtOfWarManager::instance().mapDesignData);
}

class Tour : public stage::Listener {
  public:
    explicit Tour(stage::Stage& stage) : stage_(stage), driver_(stage, stage::Driver::Time::real) {
        stage.root().listen(stage::on::frame, this, &Tour::note);
        driver_.logIn("master");
        driver_.patience = 0;  // a wait would count as the tap's time
    }

    enum class Telling { eachTap, nothing };
    void walk(const std::vector<std::string_view>& road, Telling telling) {
        for (const std::string_view path : road) {
            frames_.clear();
            if (path == drag) {
                driver_.drag({320, 700}, {320, 480}, 500);
                driver_.step(700);
                driver_.drag({320, 300}, {320, 800}, 200);
                driver_.step(1200);
            } else {
                driver_.tap(path);
                driver_.step(1000);
            }
            if (telling == Telling::eachTap) tell(path);
        }
        HomeModule::instance().showPanelHome();
        MainModule::instance().setBtnSelected(UiConstant::EVENT_UIBOTTOM_SHOW_HOME);
        driver_.step(200);
    }

    void tellAll() {
        std::ranges::sort(steady_);
        judge("frames at rest and dragged: median, ms", steady_[steady_.size() / 2], medianLimit);
        judge("frames at rest and dragged: 99th percentile, ms", steady_[steady_.size() * 99 / 100],
              percentileLimit);
        judge("slowest tap to its complete screen, ms", slowest_, completeLimit);
        judge("longest frame, ms", longest_, longestLimit);
    }

    void judge(const std::string& what, double value, double limit) {
        std::printf("%-52s %8.1f   at most %g%s\n", what.c_str(), value, limit,
                    value > limit ? "   MISSED" : "");
        std::fflush(stdout);
        hasMissed = hasMissed || value > limit;
    }
    bool hasMissed = false;

  private:
    struct Frame {
        double start, own;
        bool isDrawn, awaitsPictures;
    };

    void note() {
        const auto& cost = stage_.lastFrame();
        frames_.push_back({cost.start, cost.work + cost.drawing, cost.drawn,
                           stage::World::current().get<stage::Pictures>().busy()});
    }

    // A screen is complete when, for a while, no frame waits for a picture or builds anything. The first
    // frame is the finger's press.
    void tell(std::string_view path) {
        constexpr double calm = 200;
        double complete = 0, longest = 0;
        for (const Frame& frame : frames_) {
            longest = std::max(longest, frame.own);
            const double since = frame.start - frames_[1].start;
            if (path != drag && since < complete + calm && (frame.awaitsPictures || frame.own > medianLimit))
                complete = since + frame.own;
        }
        for (const Frame& frame : frames_) {
            if (frame.isDrawn && (path == drag || frame.start > frames_[1].start + complete))
                steady_.push_back(frame.own);
        }
        slowest_ = std::max(slowest_, complete);
        longest_ = std::max(longest_, longest);
        std::printf("  %-32s %-28s %6.0f ms, longest frame %5.1f%s\n", std::string(path).c_str(),
                    UIMain::instance().currentPanel().c_str(), complete, longest,
                    complete > completeLimit || longest > longestLimit ? "   MISSED" : "");
    }

    stage::Stage& stage_;
    GameDriver driver_;
    std::vector<Frame> frames_;
    std::vector<double> steady_;
    double slowest_ = 0, longest_ = 0;
};

bool playTours(const std::filesystem::path& folder, int tours, std::string_view word) {
    stage::World world({folder / "game", folder / "storage"});
    auto& stage = world.get<stage::Stage>();
    stage.open({"", 640, 960, stage::Stage::Window::Screen::none});
    world.put(std::make_shared<CredentialStore>());
    const TalvekShell shell;
    Tour tour(stage);
    for (int number = 1; number <= tours; ++number) {
        for (const auto& road : roads) {
            if (road.front().find(word) != word.npos)
                tour.walk(road, number == 1 ? Tour::Telling::eachTap : Tour::Telling::nothing);
        }
        if (number == 1) tour.tellAll();
        if (!std::getenv("GALLIUM_NOOP"))
            tour.judge("memory after tour " + std::to_string(number) + ", MB", stage::memoryInUse() / 1e6,
                       memoryLimit);
    }
    return !tour.hasMissed;
}

}  // namespace

int main(int count, char** words) {
    const auto folder = bench::installWithServers("screens", fillBags);
    bool isKept = false;
    try {
        isKept = playTours(folder, count > 1 ? std::atoi(words[1]) : 1, count > 2 ? words[2] : "");
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
    }
    std::filesystem::remove_all(folder);
    return isKept ? 0 : 1;
}

// Plays a fight between two random teams on the battle scene: in a window, or into a strip of pictures.
// docs/battle.md has examples.
#include <iostream>
#include <map>

#include "sheet.h"

#include "sandbox/design_data.h"
#include "sandbox/fight.h"
#include "sandbox/random_team.h"
#include "stage/driver.h"
#include "stage/random.h"
#include "stage/stage.h"
#include "talvek/battle/scene/gpu_fight_panel.h"
#include "talvek/battle/scene/res_initializer.h"
#include "talvek/game/game_main.h"
#include "talvek/hero/hero_data.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/ui_main.h"

namespace {

using namespace talvek;

constexpr const char* usage = R"(watch_fight GAME-FOLDER [STRIP.png] [OPTION VALUE]…
  --seed 1         chooses the teams and the dice
  --skill ID       only one use of this skill, combined skill or leader skill
  --by own         or enemy: who uses it
  --waves 1        up to 3; a boss speaks in the last of several
  --strength 1     how many times as strong both sides are, to see long numbers
  --size 540x960   of the screen
  --fps 60         or 30
 for a strip:
  --from action    or start, or outcome: the moment that the pictures count from
  --after 0        milliseconds from then to the first picture
  --every 100      milliseconds between two pictures
  --count 12       pictures
  --columns 6      pictures in a row
)";

// The default values are also the list of known options: main accepts an option only if it is a
// key here. Values stay text until they are used, so a number that can't be read throws only then,
// and main prints the error.
struct Options {
    std::string game, strip;
    std::map<std::string, std::string> values{{"--seed", "1"},     {"--skill", ""},       {"--by", "own"},
                                              {"--waves", "1"},    {"--size", "540x960"}, {"--fps", "60"},
                                              {"--strength", "1"}, {"--from", "action"},  {"--after", "0"},
                                              {"--every", "100"},  {"--count", "12"},     {"--columns", "6"}};

    const std::string& text(const char* name) const { return values.at(name); }
    int number(const char* name) const { return std::stoi(text(name)); }
    // The reading stops at the first character that is no digit, so "540x960" gives 540.
    int width() const { return number("--size"); }
    // Reads what follows the x. Without an x, find gives npos, adding 1 makes that 0, and the
    // whole text is read: "540" means a square.
    int height() const { return std::stoi(text("--size").substr(text("--size").find('x') + 1)); }
};

// ---------------------------------------------------------------- the fight

// A hero who has this combined skill, if it is one.
std::string ownerOf(const std::string& combinedSkill) {
    for (const auto& [id, hero] : HeroManager::instance().mapDesignData) {
        for (const auto& skill : hero->combinedSkillList) {
            if (skill->combinedSkillId == combinedSkill) return id;
        }
    }
    return {};
}

// Fights until the chosen side uses the skill, and keeps only that.
sandbox::FightResult fightWithSkill(const Options& options, stage::Random& random) {
    const std::string& id = options.text("--skill");
    const bool byEnemy = options.text("--by") == "enemy";
    const auto skill = SkillManager::instance().readSkillData(id);
    const auto leaderSkill = SkillManager::instance().readPassiveSkillData(id);
    const std::string owner = ownerOf(id);
    // The ID may be a skill, a leader skill or a combined skill, and the last is known only by a
    // hero who has it.
    if (!skill && !leaderSkill && owner.empty()) throw std::runtime_error("There is no skill " + id);
    if (skill) {
        // All heroes get the skill in the shared design data, so any random team can use it. This
        // lasts for the rest of the run.
        for (const auto& [heroId, hero] : HeroManager::instance().mapDesignData) hero->combatSkillID = id;
    }

    // Each try has new teams and other dice. The limit turns a skill that doesn't come up into an
    // error instead of an endless search.
    for (int tries = 0; tries < 1000; ++tries) {
        auto users = sandbox::randomTeam(random, 6, owner), others = sandbox::randomTeam(random, 6);
        // Places in a team can be empty. All the others get the leader skill, so it doesn't matter
        // which of them leads.
        for (auto& fighter : users.fighters) {
            if (fighter) fighter->leader = {leaderSkill};
        }
        // The own team is the first argument and the enemy the second, so the users change places
        // with the others for --by enemy.
        auto result = byEnemy ? fight(others, users, tries) : fight(users, others, tries);
        const auto leader =
            std::ranges::find(result.leaderSequence, byEnemy, &SBattleLeaderSkillInfo::isAttackerEnemy);
        const auto action = std::ranges::find_if(result.sequence, [&](const auto& one) {
            // For a leader skill no action may match, as it is looked for in leaderSequence alone.
            // A normal skill counts only when it isn't part of a combined one, a combined skill
            // only by its own ID.
            if (one->isAttackerEnemy != byEnemy || one->isStunning || leaderSkill) return false;
            return skill ? one->skillType == SBattleResultInfo::SKILL_TYPE_NORMAL && !one->hasCombinedSkill
                         : one->cbSkillDataId == id;
        });
        if (leaderSkill && leader != result.leaderSequence.end()) {
            // One list keeps a single entry and the other is emptied, so the scene has nothing
            // else to play.
            result.leaderSequence = {*leader};
            result.sequence = {};
            return result;
        }
        if (action != result.sequence.end()) {
            result.leaderSequence = {};
            result.sequence = {*action};
            return result;
        }
    }
    throw std::runtime_error("Nobody has used " + id);
}

// Stands in for the game's controllers: it gives the scene its waves.
class Battle : public stage::Listener {
  public:
    // The seed and the callbacks must be set before startWave, which draws the teams from random_
    // and hands the scene its first wave. Later waves come through cbNextWave, and the end of the
    // fight closes the stage.
    explicit Battle(const Options& options) : options_(options) {
        random_.seed(uint64_t(options.number("--seed")));
        scene_->cbSkipPressed = {scene_.get(), &GpuFightPanel::skip};
        scene_->cbNextWave = {this, &Battle::startWave};
        scene_->cbFightEnds = {this, "end", [this](bool) { stage_.close(); }};
        startWave();
    }

  private:
    void startWave() {
        const int waves = options_.number("--waves"), more = options_.number("--strength") - 1;
        SBattleStart start;
        // The scene counts waves from 0, while wave_ is now the number of waves begun. In the
        // third of three, currentWave is 2 and wave_ is 3, which is how the last wave is known
        // below.
        start.currentWave = wave_++;
        // The own team is drawn and raised only once. It gets 0.2 more for each further wave, as
        // it has to last through them all: strength 1 and three waves give 0.4.
        if (start.currentWave == 0) own_ = sandbox::randomTeam(random_, 6).raiseAll(more + 0.2 * (waves - 1));
        const auto result = options_.text("--skill").empty()
                                ? fight(own_, sandbox::randomTeam(random_, 6).raiseAll(more),
                                        uint64_t(random_.integer(0, 1'000'000)))
                                : fightWithSkill(options_, random_);
        // What is left of the own team goes into the next wave; the enemies are drawn anew.
        own_ = result.own;
        SBattleSequence sequence;
        result.fill(start);
        result.fill(sequence);
        // The place for the boss can be empty, and then nobody speaks. A fight of a single wave
        // has no boss either.
        if (const auto& boss = start.monsters.at(1); boss && waves > 1 && wave_ == waves) {
            boss->type = MonsterGroupData::TYPE_BOSS;
            scene_->bossWords = {boss->dataId, "Turn back, while you still have a horse to turn."};
        }
        // The remainder picks one of six pictures: seed 1 gives bg02, seed 6 gives bg01.
        const std::string background = "bg0" + std::to_string(1 + options_.number("--seed") % 6);
        scene_->initFight(start, -1, {this, "show", [this] { stage_.scene()->addChild(scene_); }}, background,
                          waves);
        scene_->processFightSequence(sequence);
    }

    // Only a reference is kept, so the options must outlive the battle.
    const Options& options_;
    stage::Stage& stage_ = stage::World::current().get<stage::Stage>();
    // Members are set up in the order of their declaration, so stage_ has to stay above scene_,
    // which takes its size from it.
    const std::shared_ptr<GpuFightPanel> scene_ = stage::make<GpuFightPanel>(stage_.width(), stage_.height());
    stage::Random random_;
    sandbox::Team own_;
    int wave_ = 0;
};

// ---------------------------------------------------------------- watching it

std::vector<stage::Pixels> takePictures(const Options& options, stage::Stage& stage) {
    stage::Driver driver(stage);
    const auto play = [&](const std::function<bool()>& isOver) {
        driver.until(
            [&] {
                // On the way to the outcome the button is tapped whenever it shows, as nobody else
                // is there to do it.
                if (driver.sees("ButtonGo") && options.text("--from") == "outcome") driver.tap("ButtonGo");
                return isOver();
            },
            "the first picture", 600'000);
    };
    const std::string& from = options.text("--from");
    play([&] {
        if (from == "start") return driver.sees("GpuFightPanel");
        if (from == "outcome") return driver.sees("GpuFightWin") || driver.sees("GpuFightLose");
        // This also serves any --from other than start and outcome, so a misspelt one counts as
        // action.
        return driver.sees("acting") || driver.sees("GpuCombinedSkill");
    });
    driver.step(options.number("--after"));

    std::vector<stage::Pixels> pictures;
    for (int taken = 0; taken < options.number("--count"); ++taken) {
        // Drawing asks for art at the size that it is shown at.
        stage.picture();
        // The first drawing only asks for the art. The event loop then gets to finish what is
        // waiting, and the second drawing is the one kept.
        stage::World::current().get<stage::EventLoop>().settle();
        pictures.push_back(stage.picture());
        // The tap comes after the picture, so the button can still be seen in it.
        if (driver.sees("ButtonGo")) driver.tap("ButtonGo");
        driver.step(options.number("--every"));
    }
    return pictures;
}

void saveStrip(const Options& options, const std::vector<stage::Pixels>& pictures) {
    constexpr double sheetWidth = 2000, margin = 16;
    const int columns = options.number("--columns");
    // Whole pixels for each picture, with a margin around all of them. Six columns give floor(1984
    // / 6 - 16) = 314, so a screen 540 wide is scaled by about 0.58, and the row ends at 16 + 6 *
    // 330 = 1996, within the 2000.
    const double scale = std::floor((sheetWidth - margin) / columns - margin) / options.width();
    // Rounds up, so a last row that isn't full counts too: 12 pictures in 6 columns need 2 rows,
    // 13 need 3.
    const int rows = (int(pictures.size()) + columns - 1) / columns;

    // The sheet gets a world and a stage of its own, since its size differs from the fight's. The
    // pictures are plain pixels by now and need nothing from the fight.
    stage::World world({options.game, {}});
    auto& stage = world.get<stage::Stage>();
    // The 20 for a caption and the margin repeat the values inside Sheet and must change together
    // with them, or the last row is cut off or leaves a gap.
    stage.open({"", int(sheetWidth), int(rows * (options.height() * scale + 20 + margin) + margin),
                stage::Stage::Window::Screen::none});
    Sheet sheet(sheetWidth);
    int time = options.number("--after");
    for (const auto& pixels : pictures) {
        const std::string caption = std::to_string(time) + " ms";
        const auto image =
            stage::make<stage::Image>(world.get<stage::Pictures>().fromPixels(caption, pixels));
        image->setScale(scale);
        sheet.place(image, caption);
        time += options.number("--every");
    }
    stage.setBackground(0x2C1A0F);
    stage.ui()->addChild(sheet.node);
    stage::Driver(stage).savePicture(options.strip);
}

void watch(const Options& options) {
    stage::World world({options.game, {}});
    auto& stage = world.get<stage::Stage>();
    using Screen = stage::Stage::Window::Screen;
    stage.open(
        {"A fight", options.width(), options.height(), options.strip.empty() ? Screen::real : Screen::none});
    // This generator starts the same in each run, whatever --seed says; the teams and dice come
    // from the battle's own.
    world.get<stage::Random>().seed(1);
    GlobalTimer::instance().initialize(stage);
    StringTable::setLanguage(StringTable::EN);
    addSymbolClasses(world.get<stage::Symbols>());
    sandbox::loadDesignData();
    UIMain::instance().setSize(stage.width(), stage.height());
    stage.ui()->addChild(UIMain::instance().shared_from_this());
    UIMain::instance().hideAllChildren();
    if (options.number("--fps") == 30) GameMain::instance().setQuality(1);
    ResInitializer::instance().startLoading(stage.width(), stage.height());
    stage.setFrameRate(ResInitializer::instance().frameRate());

    // The constructor starts the first wave at once, so all the setting up above must be done. The
    // battle has to live until the end of this function, because the scene's callbacks point to
    // it.
    const Battle battle(options);
    // In a window the stage runs by itself; for a strip, takePictures moves the time on step by
    // step.
    if (options.strip.empty()) return stage.run();
    saveStrip(options, takePictures(options, stage));
}

}  // namespace

int main(int count, char** words) {
    Options options;
    bool isUnderstood = count > 1;
    for (int i = 1; i < count; ++i) {
        // An option takes the next word as its value, whatever that is, and a repeated option
        // keeps the last one. Without a value it falls through to the usage text. Of the other
        // words the first is the game folder, the second the strip, and a third isn't understood.
        if (options.values.contains(words[i]) && i + 1 < count) {
            options.values[words[i]] = words[i + 1];
            ++i;
        } else if (words[i][0] != '-' && options.strip.empty()) {
            (options.game.empty() ? options.game : options.strip) = words[i];
        } else {
            isUnderstood = false;
        }
    }
    if (!isUnderstood) {
        std::cerr << usage;
        return 2;
    }
    try {
        watch(options);
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}

/*
 * Lists the files that the battle scene needs but the game folder lacks. For each of the two frame
 * rates a BattleChecker goes through the fixed motions, the scene's own effects and the effects of
 * skills, and puts missing paths into one common set. An effect's map leads on to further files,
 * so it is read as well as looked for.
 */
#include <fstream>
#include <sstream>

#include "make_data/check.h"

namespace make_data {

namespace {

namespace fs = std::filesystem;

// What the battle scene plays without any design data naming it.
constexpr struct {
    // The folder is put before each motion as it stands, so it may also be the start of a file
    // name: "ef_fightstart_" and "left1" give ef_fightstart_left1.xml. Spaces part the motions.
    const char *set, *folder, *motions;
} battleMotions[] = {
    {"fight_card", "", "enter_fight enemy_enter_fight fightmove01 fightmove02 cast dead"},
    {"panel_fight", "", "showfightnum critical_num critical_foreground drop_card ctrl_btn_go"},
    {"panel_fight", "ef_fightstart_", "left1 left2 right1 right2 round1 round2 round3"},
    {"panel_fight", "combined_skill/",
     "bg1 bg2 bg3 bg4 title title_bg user_light card_higher card_lower hero_higher hero_lower "
     "hero_higher_fly hero_lower_fly"},
    {"panel_fight", "win_lose/",
     "blk_lower blk_upper light_lower light_upper spot_light win_title lose_title"},
    {"skill", "", "text_buff text_debuff eff_cb/hit eff_cb_magic/hit eff_cb_range/hit"},
};
constexpr const char* sceneEffects[] = {"eff_cb", "eff_cb_magic", "eff_cb_range", "buff_blocking",
                                        "buff_reflection"};

class BattleChecker {
  public:
    BattleChecker(fs::path game, std::string twin, std::set<std::string>& missing)
        : game_(std::move(game)), twin_(std::move(twin)), missing_(missing) {}

    void check(const EffectsInUse& effects) {
        for (const auto& [set, folder, motions] : battleMotions) {
            std::istringstream names(motions);
            for (std::string name; names >> name;) require(folderOf(set) + folder + name + ".xml");
        }
        for (const char* id : sceneEffects) checkEffect(id);
        for (const std::string& id : effects.lasting) checkEffect(id);
        // Effects from card to card need these two motions besides what their map names.
        for (const std::string& id : effects.cast) {
            checkEffect(id);
            for (const char* file : {"/attack.xml", "/hit.xml"}) require(folderOf("skill") + id + file);
        }
    }

  private:
    std::string folderOf(const std::string& set) const { return "art_assets/action/" + set + twin_ + "/"; }

    void checkEffect(const std::string& id) {
        const std::string folder = folderOf("skill") + id + "/";
        require(folder + "map");
        std::ifstream map(game_ / folder / "map");
        // Each line reads motion=picture. For an effect "fire", "burn.xml=flame" asks for burn.xml
        // in its folder and for talvek.skill.res.fire.flame.svg. Without a map the loop doesn't
        // run, and only the map is reported.
        for (std::string motion, picture; std::getline(map, motion, '=') && std::getline(map, picture);) {
            require(folder + motion);
            require("art/effects/talvek.skill.res." + id + "." + picture + ".svg");
        }
    }

    void require(const std::string& file) {
        if (!fs::exists(game_ / file)) missing_.insert(file);
    }

    const fs::path game_;
    // Ends the name of a set's folder: "skill" becomes "skill_30". Pictures don't depend on it.
    const std::string twin_;
    std::set<std::string>& missing_;
};

}  // namespace

std::set<std::string> missingBattleFiles(const fs::path& game, const EffectsInUse& effects) {
    std::set<std::string> missing;
    for (const char* twin : {"", "_30"}) BattleChecker(game, twin, missing).check(effects);
    return missing;
}

}  // namespace make_data

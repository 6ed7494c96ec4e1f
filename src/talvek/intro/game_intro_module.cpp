#include "talvek/intro/game_intro_module.h"

#include <map>

#include "stage/files.h"
#include "talvek/pvp/lastblood/last_blood_module.h"
#include "talvek/ui/clip/panel_loader_clip.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"

namespace talvek {

TALVEK_LASTING_MODULE(GameIntroModule)

GameIntroModule::GameIntroModule() {
    addCallback(PanelLoaderClip::EVENT_PANEL_LOADER_CLIP_CONFIRM_CLICK, &GameIntroModule::onConfirm);
}

void GameIntroModule::showGameIntroPanel(const std::string& file, int source) {
    source_ = source;
    UIMain::instance()
        .showPanel<PanelLoaderClip>(UiConstant::PANEL_LOADER_CLIP)
        .setClipFile(stage::Files().exists(file) ? file : "");
}

void GameIntroModule::onConfirm() {
    if (source_ == PREVIOUS_PANEL_LAST_BLOOD) return LastBloodModule::instance().showPanel();
    static const std::map<int, const char*> panels{
        {PREVIOUS_PANEL_BATTLE_LIST, UiConstant::PANEL_BATTLE},
        {PREVIOUS_PANEL_ARENA, UiConstant::PANEL_ARENA},
        {PREVIOUS_PANEL_LEADER_SKILL, UiConstant::PANEL_LEADER_SKILL},
        {PREVIOUS_PANEL_BOSS, UiConstant::PANEL_BOSS},
        {PREVIOUS_PANEL_TEMPLE, UiConstant::PANEL_TEMPLE},
    };
    const auto panel = panels.find(source_);
    if (panel == panels.end()) return;
    const bool hasBars = source_ == PREVIOUS_PANEL_BATTLE_LIST;
    UIMain::instance().showPanel(panel->second, hasBars ? UIMain::Bars::both : UIMain::Bars::none);
}

}  // namespace talvek

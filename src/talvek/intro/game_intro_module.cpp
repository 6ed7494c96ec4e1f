#include "talvek/intro/game_intro_module.h"

#include "stage/files.h"
#include "stage/world.h"
#include "talvek/pvp/lastblood/last_blood_module.h"
#include "talvek/ui/clip/panel_loader_clip.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"

namespace talvek {

GameIntroModule& GameIntroModule::instance() {
    return stage::World::current().get<GameIntroModule>();
}

GameIntroModule::GameIntroModule() {
    addCallback(PanelLoaderClip::EVENT_PANEL_LOADER_CLIP_CONFIRM_CLICK, &GameIntroModule::onConfirm);
}

void GameIntroModule::initModule(DisplayBase& ui) {
    ui.addCallback(PanelLoaderClip::EVENT_PANEL_LOADER_CLIP_CONFIRM_CLICK, this);
}

void GameIntroModule::showGameIntroPanel(const std::string& file, Source source) {
    source_ = source;
    auto& ui = UIMain::instance();
    ui.showPanel(UiConstant::PANEL_LOADER_CLIP);
    ui.getClientPanel<PanelLoaderClip>(UiConstant::PANEL_LOADER_CLIP)
        .setClipFile(stage::Files().exists(file) ? file : "");
}

void GameIntroModule::onConfirm() {
    auto& ui = UIMain::instance();
    switch (source_) {
        case PREVIOUS_PANEL_LAST_BLOOD:
            return LastBloodModule::instance().showPanel();
        case PREVIOUS_PANEL_BATTLE_LIST:
            return ui.showPanel(UiConstant::PANEL_BATTLE, UIMain::Bars::both);
        case PREVIOUS_PANEL_ARENA:
            return ui.showPanel(UiConstant::PANEL_ARENA);
        case PREVIOUS_PANEL_LEADER_SKILL:
            return ui.showPanel(UiConstant::PANEL_LEADER_SKILL);
        case PREVIOUS_PANEL_BOSS:
            return ui.showPanel(UiConstant::PANEL_BOSS);
        case PREVIOUS_PANEL_TEMPLE:
            return ui.showPanel(UiConstant::PANEL_TEMPLE);
    }
}

}  // namespace talvek

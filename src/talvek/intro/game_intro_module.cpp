#include "talvek/intro/game_intro_module.h"

#include "stage/files.h"
#include "talvek/ui/clip/panel_loader_clip.h"
#include "talvek/ui/ui_constant.h"
#include "talvek/ui/ui_main.h"

namespace talvek {

TALVEK_LASTING_MODULE(GameIntroModule)

GameIntroModule::GameIntroModule() {
    addCallback(PanelLoaderClip::EVENT_PANEL_LOADER_CLIP_CONFIRM_CLICK, [] { UIMain::instance().back(); });
}

void GameIntroModule::showGameIntroPanel(const std::string& file, stage::Callback<void()> back) {
    auto& ui = UIMain::instance();
    ui.showPanel<PanelLoaderClip>(UiConstant::PANEL_LOADER_CLIP, back ? back : ui.wayHere())
        .setClipFile(stage::Files().exists(file) ? file : "");
}

}  // namespace talvek

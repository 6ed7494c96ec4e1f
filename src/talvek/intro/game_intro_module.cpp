/*
 * Opens the clip page for a game mode's explanation and leaves it by the way back given to the
 * page.
 */
#include "talvek/intro/game_intro_module.h"

#include "stage/files.h"
#include "talvek/ui/clip/panel_loader_clip.h"
#include "talvek/ui/screen.h"
#include "talvek/ui/ui_constant.h"

namespace talvek {

TALVEK_LASTING_MODULE(GameIntroModule)

GameIntroModule::GameIntroModule() {
    addCallback(PanelLoaderClip::EVENT_PANEL_LOADER_CLIP_CONFIRM_CLICK, [] { UIMain::instance().back(); });
}

void GameIntroModule::showGameIntroPanel(const std::string& file, stage::Callback<void()> back) {
    // wayHere is evaluated before open runs, while the asking screen is still the current one.
    Screen<PanelLoaderClip>(UiConstant::PANEL_LOADER_CLIP)
        .open(back ? back : UIMain::instance().wayHere())
        .setClipFile(stage::Files().exists(file) ? file : "");
}

}  // namespace talvek

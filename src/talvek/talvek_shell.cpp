/*
 * Holds the game back until the stage has stopped changing size. The constructor registers the
 * symbol classes and listens for frames and resizes. A resize sets the countdown back, and the
 * frame that finds it used up drops both listeners and runs start() once.
 */
#include "talvek/talvek_shell.h"

#include "stage/fonts.h"
#include "stage/stage.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/util/debug_message_panel.h"
#include "talvek/game/constant.h"
#include "talvek/gpu_main.h"
#include "talvek/pregame/pre_game_module.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {
namespace {

stage::Node& root() {
    return stage::World::current().get<stage::Stage>().root();
}

// The language by its name in fonts.xml.
std::string_view fontLanguage(std::int32_t language) {
    switch (language) {
        case StringTable::CHS:
            return "zh-cn";
        case StringTable::CHT:
            return "zh-tw";
        case StringTable::JP:
            return "ja";
        default:
            return "en";
    }
}

}  // namespace

TalvekShell::TalvekShell(std::string link, std::int32_t language)
    : link_(std::move(link)), language_(language) {
    addSymbolClasses(stage::World::current().get<stage::Symbols>());
    Constant::run().CLIENT_CURRENT_PLATFORM = Constant::CLIENT_PLATFORM_GOOGLEPLAY_EN;
    root().listen(stage::on::resize, this, &TalvekShell::onResize);
    root().listen(stage::on::frame, this, &TalvekShell::onFrame);
}

void TalvekShell::onFrame() {
    // With the count at 1, the first frame lowers it to 0 and the second starts the game. A resize
    // between them costs one more frame.
    if (framesBeforeStart_-- > 0) return;
    root().unlisten(stage::on::frame, this, &TalvekShell::onFrame);
    start();
}

void TalvekShell::onResize() {
    framesBeforeStart_ = MAX_FRAMES_BEFORE_START;
}

void TalvekShell::start() {
    auto& stage = stage::World::current().get<stage::Stage>();
    root().unlisten(stage::on::resize, this, &TalvekShell::onResize);
    // This comes before GpuMain because the first look-up keeps its table for the run; a later
    // change of language alone wouldn't reach the texts.
    StringTable::setLanguage(language_);
    stage::World::current().get<stage::Fonts>().setLanguage(fontLanguage(language_));
    GpuMain::instance();
    stage.keepLayout();
    if (!link_.empty()) PreGameModule::instance().onInvokeEvent(link_);
}

}  // namespace talvek

#include "talvek/talvek_shell.h"

#include "stage/stage.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/core/display/util/debug_message_panel.h"
#include "talvek/game/constant.h"
#include "talvek/gpu_main.h"
#include "talvek/pregame/pre_game_module.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {
namespace {

stage::Node& root() {
    return stage::World::current().get<stage::Stage>().root();
}

}  // namespace

TalvekShell::TalvekShell(std::string link) : link_(std::move(link)) {
    addSymbolClasses(stage::World::current().get<stage::Symbols>());
    Constant::run().CLIENT_CURRENT_PLATFORM = Constant::CLIENT_PLATFORM_GOOGLEPLAY_EN;
    root().listen(stage::on::resize, this, &TalvekShell::onResize);
    root().listen(stage::on::frame, this, &TalvekShell::onFrame);
}

void TalvekShell::onFrame() {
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
    StringTable::setLanguage(StringTable::EN);
    GpuMain::instance();
    stage.keepLayout();
    if (!link_.empty()) PreGameModule::instance().onInvokeEvent(link_);
}

}  // namespace talvek

#pragma once

#include "stage/driver.h"
#include "stage/symbols.h"
#include "talvek/core/system/global_timer.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/symbol_classes.h"
#include "talvek/ui/ui_main.h"
#include "tests/test_world.h"

namespace tests {

// The UI root on an open stage, as the client has it once it runs, in English.
struct ShellWorld : TestWorld {
    explicit ShellWorld(int width = 640, int height = 960) : stage(open(width, height)), driver(stage) {
        talvek::GlobalTimer::instance().initialize(stage);
        talvek::StringTable::setLanguage(talvek::StringTable::EN);
        talvek::addSymbolClasses(world.get<stage::Symbols>());
        ui.setSize(width, height);
        stage.ui()->addChild(ui.shared_from_this());
    }

    stage::Stage& stage;
    stage::Driver driver;
    talvek::UIMain& ui = talvek::UIMain::instance();
};

}  // namespace tests

#pragma once

#include "talvek/ui/ui_main.h"
#include "tests/support/ui_world.h"

namespace tests {

// The UI root on an open stage, as the client has it once it runs.
struct ShellWorld : UiWorld {
    explicit ShellWorld(int width = 640, int height = 960) : UiWorld(width, height) {
        ui.setSize(width, height);
        stage.ui()->addChild(ui.shared_from_this());
    }

    talvek::UIMain& ui = talvek::UIMain::instance();
};

}  // namespace tests

#include "tests/support/test_world.h"

#include <SDL.h>
#include <unistd.h>

#ifdef TALVEK_SANITIZED
#include <sanitizer/lsan_interface.h>
#endif

#include "stage/clock.h"

namespace tests {

std::filesystem::path freshFolder() {
    static int count = 0;
    const auto folder = std::filesystem::temp_directory_path() /
                        ("talvek-test-" + std::to_string(getpid()) + "-" + std::to_string(count++));
    std::filesystem::create_directories(folder);
    return folder;
}

// While some window stays open, the next one opens in half the time, and the graphics driver stays loaded.
// What it allocates on its way in is its own affair.
void keepDriver() {
#ifdef TALVEK_SANITIZED
    const __lsan::ScopedDisabler unwatched;
#endif
    static SDL_Window* const window = [] {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        SDL_InitSubSystem(SDL_INIT_VIDEO);
        auto* made = SDL_CreateWindow("", 0, 0, 1, 1, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
        if (made) SDL_GL_CreateContext(made);
        return made;
    }();
    (void)window;
}

std::filesystem::path picturesFolder() {
    const char* folder = std::getenv("TALVEK_PICTURES");
    return folder ? folder : "";
}

Audience usualAudience() {
    return picturesFolder().empty() ? Audience::nobody : Audience::camera;
}

TestWorld::TestWorld(std::filesystem::path installation, Audience audience)
    : folder(freshFolder()),
      world({.installation = std::move(installation), .storage = folder, .audience = audience}) {
    world.get<stage::Clock>().step(0);
}

TestWorld::~TestWorld() {
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
}

stage::Stage& TestWorld::open(int width, int height) {
    auto& stage = world.get<stage::Stage>();
    if (world.settings.audience != Audience::nobody) keepDriver();
    stage.open({"", width, height, stage::Stage::Window::Screen::none});
    return stage;
}

}  // namespace tests

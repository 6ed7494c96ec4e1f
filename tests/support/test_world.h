#pragma once

#include <filesystem>

#include "stage/stage.h"
#include "stage/world.h"

namespace tests {

// Ahead of the first stage: later ones then open fast.
void keepDriver();

// An empty one, which the caller removes.
std::filesystem::path freshFolder();

// Tests draw nothing, unless TALVEK_PICTURES names a folder for the pictures that they save. Those that look
// at pixels or listen to sounds ask for `Audience::player`.
using Audience = stage::WorldSettings::Audience;
Audience usualAudience();
std::filesystem::path picturesFolder();

// A world with a storage folder of its own, the game as it is built, and a clock that only moves when a test
// moves it. It has a stage that draws without a screen when `open` is called.
class TestWorld {
  public:
    explicit TestWorld(std::filesystem::path installation = TALVEK_GAME, Audience audience = usualAudience());
    explicit TestWorld(Audience audience) : TestWorld(TALVEK_GAME, audience) {}
    ~TestWorld();

    stage::Stage& open(int width = 640, int height = 960);

    const std::filesystem::path folder;  // emptied and removed at the end
    stage::World world;
};

}  // namespace tests

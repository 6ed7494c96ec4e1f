#pragma once

#include <filesystem>

#include "stage/stage.h"
#include "stage/world.h"

namespace tests {

// Ahead of the first stage: later ones then open fast.
void keepDriver();

// A world with a storage folder of its own, the game as it is built, and a clock that only moves when a test
// moves it. It has a stage that draws without a screen when `open` is called.
class TestWorld {
  public:
    explicit TestWorld(std::filesystem::path installation = TALVEK_GAME);
    ~TestWorld();

    stage::Stage& open(int width = 640, int height = 960);

    const std::filesystem::path folder;  // emptied and removed at the end
    stage::World world;
};

}  // namespace tests

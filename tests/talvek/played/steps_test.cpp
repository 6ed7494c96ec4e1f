#include "tests/support/game_test.h"

namespace talvek {
namespace {

// Tests are listed before the program moves to the build folder.
std::vector<std::string> stepsFiles() {
    namespace fs = std::filesystem;
    const auto build = fs::canonical("/proc/self/exe").parent_path().parent_path();
    std::vector<std::string> names;
    for (const auto& file : fs::directory_iterator(build / TALVEK_STEPS)) {
        if (file.path().extension() == ".steps") names.push_back(file.path().stem());
    }
    std::ranges::sort(names);
    return names;
}

struct Steps : tests::GameTest, testing::WithParamInterface<std::string> {};

TEST_P(Steps, Play) {
    launch();
    playFile(GetParam() + ".steps");
}

INSTANTIATE_TEST_SUITE_P(, Steps, testing::ValuesIn(stepsFiles()),
                         [](const auto& file) { return file.param; });

struct WayHome : tests::GameTest {};

TEST_F(WayHome, IsAsTheReadmeTellsIt) {
    launch();
    playFile("../way_home.steps");
}

}  // namespace
}  // namespace talvek

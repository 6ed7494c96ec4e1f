/*
 * Turns written lists of steps into tests: one for each .steps file in the steps folder and one
 * for each example found in the documents and in the play script. The lists are gathered while the
 * two suites are instantiated, so a new file or example becomes a test without a change here. File
 * stems and numbered page names serve both as parameters and as test names. One more test plays a
 * list that lies a folder higher and so stays out of the gathering.
 */
#include "tests/support/game_test.h"

namespace talvek {
namespace {

namespace fs = std::filesystem;

// Tests are listed before the program moves to the build folder.
fs::path stepsFolder() {
    return fs::canonical("/proc/self/exe").parent_path().parent_path() / TALVEK_STEPS;
}

std::vector<std::string> stepsFiles() {
    std::vector<std::string> names;
    for (const auto& file : fs::directory_iterator(stepsFolder())) {
        if (file.path().extension() == ".steps") names.push_back(file.path().stem());
    }
    // A directory is read in no particular order; sorting keeps the order of the tests stable.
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

// What the documents and ./play tell people to type, by page and number.
std::map<std::string, std::string> examples() {
    std::map<std::string, std::string> found;
    const auto read = [&](const fs::path& path, const std::string& begin, const std::string& end) {
        std::ifstream file(path);
        int number = 0;
        for (std::string line; std::getline(file, line);) {
            // The opening line may begin with a command, so only its end is compared, whereas the
            // closing line has to match exactly.
            if (!line.ends_with(begin)) continue;
            // Numbers start anew on each page: the second block of a page guide.md becomes
            // "guide_2".
            std::string& steps = found[path.stem().string() + "_" + std::to_string(++number)];
            while (std::getline(file, line) && line != end) steps += line + "\n";
        }
    };
    const auto project = stepsFolder() / "../..";
    read(project / "play", "<<'STEPS'", "STEPS");
    for (const auto& page : fs::directory_iterator(project / "docs")) read(page.path(), "```steps", "```");
    return found;
}

std::vector<std::string> exampleNames() {
    std::vector<std::string> names;
    for (const auto& [name, steps] : examples()) names.push_back(name);
    return names;
}

struct Examples : tests::GameTest, testing::WithParamInterface<std::string> {};

TEST_P(Examples, Play) {
    launch();
    play(examples().at(GetParam()));
}

INSTANTIATE_TEST_SUITE_P(, Examples, testing::ValuesIn(exampleNames()),
                         [](const auto& example) { return example.param; });

struct WayHome : tests::GameTest {};

TEST_F(WayHome, IsAsTheReadmeTellsIt) {
    launch();
    playFile("../way_home.steps");
}

}  // namespace
}  // namespace talvek

// Shows authors what they lay out:
//
//     draw_symbol GAME-FOLDER picture.png ExampleScreen                 one symbol
//     draw_symbol GAME-FOLDER picture.png ExampleNotice --frame 20      at this frame
//     draw_symbol GAME-FOLDER picture.png ExampleScreen --scale 2.25    as a large phone shows it
//     draw_symbol GAME-FOLDER picture.png A B C …                       several on one sheet, with names
//     draw_symbol GAME-FOLDER --check                                   what is wrong or missing in the files
#include <cmath>
#include <cstdlib>
#include <cstring>
#include <iostream>
#include <string>
#include <thread>
#include <vector>

#include "stage/clip.h"
#include "stage/clock.h"
#include "stage/image.h"
#include "stage/stage.h"
#include "stage/symbols.h"
#include "stage/world.h"

using namespace stage;

// The graphics driver keeps memory for good.
extern "C" const char* __lsan_default_options() {
    return "detect_leaks=0";
}

namespace {

struct Options {
    std::string game, picture;
    std::vector<std::string> names;
    double scale = 1;
    int frame = 0;
    bool check = false;
};

Options read(int count, char** words) {
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        if (word == "--check") {
            options.check = true;
        } else if (word == "--scale" && i + 1 < count) {
            options.scale = std::atof(words[++i]);
        } else if (word == "--frame" && i + 1 < count) {
            options.frame = std::atoi(words[++i]);
        } else if (options.game.empty()) {
            options.game = word;
        } else if (options.picture.empty()) {
            options.picture = word;
        } else {
            options.names.push_back(word);
        }
    }
    return options;
}

// Frames until every picture is there in the size that it is shown at.
void settle(Stage& stage) {
    for (int quiet = 0; quiet < 2;) {
        stage.frame();
        quiet = World::current().get<Pictures>().busy() ? 0 : quiet + 1;
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

int draw(const Options& options) {
    constexpr double margin = 16, sheetWidth = 1280;
    auto& symbols = World::current().get<Symbols>();
    auto sheet = make<Node>();
    double x = margin, y = margin, rowHeight = 0, width = 0;
    for (const auto& name : options.names) {
        auto node = symbols.create(name);
        if (auto* clip = dynamic_cast<Clip*>(node.get())) {
            clip->setStart(Clip::Start::whenTold);
            clip->showFrame(options.frame);
        }
        // A screen is shown as the player sees it, anything else whole.
        Rect bounds = node->bounds();
        const auto plan = symbols.plans().find(name);
        if (plan != symbols.plans().end() && plan->second->root.across.length &&
            plan->second->root.down.length) {
            bounds = {0, 0, *plan->second->root.across.length, *plan->second->root.down.length};
            auto mask = make<Box>(bounds.width, bounds.height);
            node->addChild(mask);
            node->setMask(mask);
        }
        if (x > margin && x + bounds.width > sheetWidth) {
            x = margin;
            y += rowHeight + margin;
            rowHeight = 0;
        }
        node->setPosition(node->x() + x - bounds.x, node->y() + y - bounds.y);
        sheet->addChild(node);
        x += bounds.width + margin;
        width = std::max(width, x);
        rowHeight = std::max(rowHeight, bounds.height);
    }
    const double height = y + rowHeight + margin;
    sheet->setScale(options.scale);

    auto& stage = World::current().get<Stage>();
    stage.open({"", int(std::ceil(width * options.scale)), int(std::ceil(height * options.scale)),
                Stage::Window::Screen::none});
    stage.setBackground(0x3a3f44);
    stage.ui()->addChild(sheet);
    settle(stage);
    stage.savePicture(options.picture);
    return 0;
}

int check() {
    auto& symbols = World::current().get<Symbols>();  // logs what is wrong
    const auto missing = symbols.missing();
    for (const auto& line : missing) std::cout << line << '\n';
    std::cout << symbols.plans().size() << " symbols, " << symbols.problems().size() << " mistakes, "
              << missing.size() << " missing\n";
    return symbols.problems().empty() && missing.empty() ? 0 : 1;
}

}  // namespace

int main(int count, char** words) {
    const Options options = read(count, words);
    if (options.game.empty() || (!options.check && options.names.empty())) {
        std::cerr << "draw_symbol GAME-FOLDER PICTURE.png SYMBOL… [--frame N] [--scale S]\n"
                     "draw_symbol GAME-FOLDER --check\n";
        return 2;
    }
    World world({options.game, {}});
    world.get<Clock>().step(0);
    try {
        return options.check ? check() : draw(options);
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}

// Shows authors what they lay out:
//
//     draw_symbol GAME-FOLDER picture.png ExampleScreen               one symbol
//     draw_symbol GAME-FOLDER picture.png ExampleScreen --scale 2.25  as a large phone shows it
//     draw_symbol GAME-FOLDER picture.png ExampleScreen --size 640x1140
//     draw_symbol GAME-FOLDER picture.png ExampleNotice@1 ExampleNotice@20 ExampleNotice@110
//     draw_symbol GAME-FOLDER picture.png ui/example.xml              all symbols of a file on one sheet
//     draw_symbol GAME-FOLDER picture.png clips/logo.clip             a packed clip
//     draw_symbol GAME-FOLDER --check                                 what is wrong or missing in the files
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <iostream>
#include <string>
#include <vector>

#include "sheet.h"

#include "stage/clip.h"
#include "stage/clip_package.h"
#include "stage/clock.h"
#include "stage/driver.h"
#include "stage/files.h"
#include "stage/stage.h"
#include "stage/symbol_file.h"
#include "stage/symbol_layout.h"
#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/symbol_classes.h"

using namespace stage;

namespace {

// What the command line asks for. A width and height of 0 mean that no --size was given, and
// create() resizes only if both are above 0. The picture and names stay empty when only --check is
// wanted.
struct Options {
    std::string game, picture;
    std::vector<std::string> names;
    double scale = 1;
    int width = 0, height = 0;
    bool check = false;
};

// Empty if the words make no sense.
Options read(int count, char** words) {
    // Flags may stand anywhere. Of the remaining words the first is the game, the second the
    // picture and the rest are names, so their order counts. A flag that lacks its value falls
    // through to these plain words.
    Options options;
    for (int i = 1; i < count; ++i) {
        const std::string word = words[i];
        if (word == "--check") {
            options.check = true;
        } else if (word == "--scale" && i + 1 < count) {
            options.scale = std::atof(words[++i]);
        } else if (word == "--size" && i + 1 < count) {
            // "640x1140" yields two numbers; "640" yields one, and the empty Options returned then
            // make main print the usage.
            if (std::sscanf(words[++i], "%dx%d", &options.width, &options.height) != 2) return {};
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

// "Name" or "Name@frame". A screen is cut to what the player sees of it, anything else is shown whole.
NodePointer create(const std::string& wanted, const Options& options) {
    auto& symbols = World::current().get<Symbols>();
    // A packed clip is read straight from the game's files and returned at once, so frame, --size
    // and the cut below don't apply to it.
    if (wanted.ends_with(".clip")) {
        const auto file = World::current().get<Files>().read(wanted);
        if (!file) throw std::runtime_error("There is no " + wanted + " in the game folder");
        return ClipPackage(*file).create();
    }
    // Without an "@" find() gives npos, and substr then returns the whole word.
    const std::string name = wanted.substr(0, wanted.find('@'));
    // For another size an empty clip is filled by hand, because fill() returns the layout on which
    // resize() can be called; create() hands back just the node.
    const bool resized = options.width > 0 && options.height > 0;
    const NodePointer node = resized ? make<Clip>() : symbols.create(name);
    if (resized) symbols.fill(*node, name)->resize(options.width, options.height);
    if (auto* clip = dynamic_cast<Clip*>(node.get())) {
        clip->setStart(Clip::Start::whenTold);
        // For "ExampleNotice@20" the name has 13 letters, so reading starts at character 14, just
        // behind the "@", and gives frame 20.
        if (name != wanted) clip->showFrame(std::atoi(wanted.c_str() + name.size() + 1));
    }
    // Only a symbol with a plan whose root is a holder of known width and height counts as a
    // screen. Failing any of these, the node is returned uncut.
    const auto plan = symbols.plans().find(name);
    if (plan == symbols.plans().end() || plan->second->root.kind != Element::Kind::holder) return node;
    auto width = plan->second->root.across.length, height = plan->second->root.down.length;
    if (!width || !height) return node;
    // The cut follows the requested size instead of the written one, or a screen enlarged with
    // --size would lose its new edges.
    if (resized) width = options.width, height = options.height;
    auto window = make<Node>();
    auto mask = make<Box>(*width, *height);
    window->addChild(node);
    window->addChild(mask);
    window->setMask(mask);
    return window;
}

// Compares with the path as the plans store it, so the file has to be given the same way, as in
// "ui/example.xml".
std::vector<std::string> namesIn(const std::string& file) {
    std::vector<std::string> names;
    for (const auto& [name, plan] : World::current().get<Symbols>().plans()) {
        if (plan->file == file) names.push_back(name);
    }
    return names;
}

// Takes its options by value because a single .xml name is replaced by the symbols in that file.
// Among several names an .xml isn't expanded.
int draw(Options options) {
    if (options.names.size() == 1 && options.names[0].ends_with(".xml"))
        options.names = namesIn(options.names[0]);
    Sheet sheet;
    for (const auto& name : options.names)
        sheet.place(create(name, options), options.names.size() > 1 ? name : "");
    sheet.node->setScale(options.scale);

    auto& stage = World::current().get<Stage>();
    // Opened after placing, when the used size is known. Rounding up keeps the last partial pixel:
    // 101 units at 2.25 are 227.25, which gives 228.
    stage.open({"", int(std::ceil(sheet.usedWidth() * options.scale)),
                int(std::ceil(sheet.height() * options.scale)), Stage::Window::Screen::none});
    stage.setBackground(0x3a3f44);
    stage.ui()->addChild(sheet.node);
    Driver(stage).savePicture(options.picture);
    return 0;
}

// Prints what is missing line by line, then a summary. The result becomes the exit code, 0 only if
// there are neither mistakes nor missing things, so a build script can rely on it.
int check() {
    const auto& symbols = World::current().get<Symbols>();  // logs what is wrong
    const auto missing = symbols.missing();
    for (const auto& line : missing) std::cout << line << '\n';
    std::cout << symbols.plans().size() << " symbols, " << symbols.problems().size() << " mistakes, "
              << missing.size() << " missing\n";
    return symbols.problems().empty() && missing.empty() ? 0 : 1;
}

}  // namespace

int main(int count, char** words) {
    const Options options = read(count, words);
    // --check needs the game folder alone; drawing also needs a name, and by the order of words a
    // name implies a picture.
    if (options.game.empty() || (!options.check && options.names.empty())) {
        std::cerr
            << "draw_symbol GAME-FOLDER PICTURE.png SYMBOL[@FRAME]… | ui/FILE.xml [--scale S] [--size WxH]\n"
               "draw_symbol GAME-FOLDER --check\n";
        return 2;
    }
    World world({options.game, {}});
    world.get<Clock>().step(0);
    try {
        talvek::StringTable::setLanguage(talvek::StringTable::EN);
        // Comes before both modes, as each of them works on these symbols.
        talvek::addSymbolClasses(world.get<Symbols>());
        return options.check ? check() : draw(options);
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}

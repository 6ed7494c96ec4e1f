// Puts clips into single files that the client can load or download: their layout, the art that it names and
// its fonts.
//
//     pack_clip GAME-FOLDER SOURCE TARGET
//
// SOURCE is an XML file, or a folder: then every XML file below it is packed to the same place below TARGET.
// Art lies beside the XML file or is the game's own, cards included. The endings of packed files are ".clip".
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <set>

#include "stage/clip_package.h"
#include "stage/symbol_file.h"
#include "stage/symbols.h"
#include "stage/world.h"

using namespace stage;
namespace fs = std::filesystem;

namespace {

Bytes read(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw std::runtime_error(path.string() + " can't be read");
    return Bytes(std::istreambuf_iterator<char>(file), {});
}

// The ending decides before the place does: an .svg among the game's art wins over a .png beside
// the XML file. In the game's folders only the bare file name is compared, at any depth.
fs::path findArt(const std::string& art, const fs::path& beside) {
    const auto& game = World::current().settings.installation;
    for (const char* ending : {".svg", ".png", ".jpg"}) {
        if (fs::exists(beside / (art + ending))) return beside / (art + ending);
        for (const char* folder : {"art", "art_assets/cards"}) {
            for (const auto& entry : fs::recursive_directory_iterator(game / folder)) {
                if (entry.path().filename() == art + ending) return entry.path();
            }
        }
    }
    throw std::runtime_error("there is no art " + art);
}

void pack(const fs::path& source, const fs::path& target) {
    std::map<std::string, Bytes, std::less<>> files;
    const Bytes xml = read(source);
    files["clip.xml"] = xml;

    const auto& symbols = World::current().get<Symbols>();
    // This is a copy, so nothing that reading this clip does to the styles can reach the shared
    // symbols or the next clip of a folder.
    Styles styles = symbols.styles();
    const auto layout =
        readSymbols({reinterpret_cast<const char*>(xml.data()), xml.size()}, source.string(), styles);
    if (!layout.problems.empty()) throw std::runtime_error(layout.problems.front());

    std::set<std::string> art;
    // Walks down the tree of elements and gathers the names of the art. A lambda can't name
    // itself, so it gets itself as its first argument.
    const auto collect = [&](auto& self, const Element& element) -> void {
        const auto known = [&](const auto& plan) { return plan->name == element.of; };
        if (element.kind == Element::Kind::picture) art.insert(element.of);
        // Only symbols laid out in this same XML file will do; one that just the game knows is
        // refused here, while the line that uses it can still be named.
        if (element.kind == Element::Kind::symbol &&
            std::none_of(layout.symbols.begin(), layout.symbols.end(), known))
            throw std::runtime_error(source.string() + ":" + std::to_string(element.line) +
                                     ": a packed clip holds no symbol " + element.of);
        // A button names its art through its style, up to four looks. A style that isn't found
        // adds nothing and raises no error.
        if (const auto button = styles.buttons.find(element.style);
            element.kind == Element::Kind::button && button != styles.buttons.end()) {
            for (const auto& look :
                 {button->second.up, button->second.over, button->second.down, button->second.disabled})
                if (!look.empty()) art.insert(look);
        }
        for (const auto& child : element.children) self(self, child);
    };
    for (const auto& plan : layout.symbols) collect(collect, plan->root);
    for (const auto& name : art) {
        const auto path = findArt(name, source.parent_path());
        // The layout names art without an ending, the package with the one that was found: "hat"
        // may become "hat.svg".
        files[name + path.extension().string()] = read(path);
    }
    for (const auto& [name, file] : layout.fonts) files[file] = read(source.parent_path() / file);

    const Bytes packed = packClip(files);
    // This comes before the target is opened, as opening empties it: a clip that fails up to here
    // leaves an older package as it was.
    ClipPackage(packed).create();  // what can't be read again should fail here
    // A bare target such as fox.clip has no parent path to create; the absolute path gives it the
    // working folder.
    fs::create_directories(fs::absolute(target).parent_path());
    std::ofstream file(target, std::ios::binary);
    file.write(reinterpret_cast<const char*>(packed.data()), std::streamsize(packed.size()));
    // Flushing brings a full disk to light here; the destructor would swallow that error. A target
    // that couldn't be opened is caught here too.
    if (!file.flush()) throw std::runtime_error(target.string() + " can't be written");
}

}  // namespace

int main(int count, char** words) {
    if (count != 4) {
        std::cerr << "pack_clip GAME-FOLDER SOURCE TARGET\n";
        return 2;
    }
    const fs::path source = words[2], target = words[3];
    // It has to outlive the packing, because pack and findArt ask World::current() for symbols and
    // folders.
    World world({words[1], {}});
    try {
        if (!fs::is_directory(source)) {
            pack(source, target);
            return 0;
        }
        for (const auto& entry : fs::recursive_directory_iterator(source)) {
            if (entry.path().extension() != ".xml") continue;
            // With source clips and target out, clips/a/fox.xml becomes out/a/fox.clip. The first
            // clip that fails ends the run; those already written stay.
            pack(entry.path(), (target / fs::relative(entry.path(), source)).replace_extension(".clip"));
        }
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}

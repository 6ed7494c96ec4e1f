// Lists what the client already asks for and nobody has built yet: operations and panels.
//
//     not_built GAME-FOLDER SOURCE-FOLDER
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <set>
#include <string>

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/ui/symbol_classes.h"

namespace {

// Each PANEL entry drops its constant and keeps the rest; an entry with just an id leaves
// className empty.
constexpr struct {
    std::string_view id, className = {};
} panels[] = {
#define PANEL(constant, ...) {__VA_ARGS__},
#include "talvek/ui/panels.inc"
#undef PANEL
};

// Searches the plain text, so a call counts only if its name is a literal right behind the
// bracket, and one inside a comment counts too. The set sorts the names and keeps a repeated one
// once.
std::set<std::string> operationsIn(const std::filesystem::path& folder) {
    constexpr std::string_view call = "notBuilt(\"";
    std::set<std::string> found;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (entry.path().extension() != ".cpp") continue;
        std::ifstream file(entry.path());
        const std::string text(std::istreambuf_iterator<char>(file), {});
        for (auto at = text.find(call); at != std::string::npos; at = text.find(call, at)) {
            // Stepping past the opening quote first makes at the start of the name and keeps the
            // next search from finding the same call again.
            at += call.size();
            found.insert(text.substr(at, text.find('"', at) - at));
        }
    }
    return found;
}

}  // namespace

int main(int count, char** words) {
    if (count != 3) {
        std::cerr << "not_built GAME-FOLDER SOURCE-FOLDER\n";
        return 1;
    }
    const stage::World world({words[1], std::filesystem::temp_directory_path()});
    auto& symbols = stage::World::current().get<stage::Symbols>();
    talvek::addSymbolClasses(symbols);
    for (const auto& operation : operationsIn(words[2])) std::cout << operation << "\n";
    for (const auto& [id, className] : panels) {
        // A panel without a class name of its own is looked up by its id.
        if (!symbols.hasClass(className.empty() ? id : className)) std::cout << id << "\n";
    }
}

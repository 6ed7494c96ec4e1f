#include "tests/support/ui_folder.h"

#include <fstream>

#include "tests/support/test_world.h"

namespace tests {

UiFolder::UiFolder(std::string_view symbols, std::string_view styles) : path(freshFolder()) {
    add("ui/symbols.xml", symbols);
    if (!styles.empty()) add("ui/styles.xml", styles);
}

UiFolder::~UiFolder() {
    std::error_code ignored;
    std::filesystem::remove_all(path, ignored);
}

void UiFolder::add(std::string_view file, std::string_view content) const {
    std::filesystem::create_directories((path / file).parent_path());
    std::ofstream(path / file, std::ios::binary) << content;
}

}  // namespace tests

#pragma once

#include <filesystem>
#include <string_view>

namespace tests {

// An installation folder that holds one file of symbols and, if given, one of styles. It is gone at the end.
class UiFolder {
  public:
    explicit UiFolder(std::string_view symbols, std::string_view styles = {});
    ~UiFolder();
    void add(std::string_view file, std::string_view content) const;

    const std::filesystem::path path;
};

}  // namespace tests

#pragma once

#include <cstdint>
#include <filesystem>
#include <string_view>

namespace stage {

// Tells whether what was once read from a file of the game is still what the file holds. A download changes
// the version, whether it covers an installed file or replaces an earlier download.
struct FileVersion {
    // Its place is empty when there is no such file.
    static FileVersion of(std::string_view path);
    bool operator==(const FileVersion&) const = default;

    std::filesystem::path place;
    std::filesystem::file_time_type written;
    std::uintmax_t size = 0;
};

}  // namespace stage

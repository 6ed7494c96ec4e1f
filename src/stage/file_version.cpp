/*
 * Stamps a file with its place, time and size.
 */
#include "stage/file_version.h"

#include "stage/files.h"
#include "stage/world.h"

namespace stage {

FileVersion FileVersion::of(std::string_view path) {
    const auto place = World::current().get<Files>().locate(path);
    if (!place) return {};
    // A file that vanishes in between yields the calls' error values, no exception.
    std::error_code ignored;
    return {*place, std::filesystem::last_write_time(*place, ignored),
            std::filesystem::file_size(*place, ignored)};
}

}  // namespace stage

#pragma once

#include <cstddef>
#include <string>

namespace stage {

// For tests: makes the disk of the current world fail, for the files whose paths begin in a certain way. What
// has been opened before stays usable.
struct FaultInjection {
    enum class Disk {
        sound,
        full,        // `room` bytes can still be written
        readOnly,    // nothing can be written, replaced or removed
        unreadable,  // files are there, but can't be read
    };
    Disk disk = Disk::sound;
    std::string path;  // "" is all files
    std::size_t room = 0;
};

}  // namespace stage

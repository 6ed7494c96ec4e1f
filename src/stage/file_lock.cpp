/*
 * Takes an exclusive flock() on a file or folder, and holds it until the descriptor closes.
 */
#include "stage/file_lock.h"

#include <cerrno>
#include <thread>

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

namespace stage {

using std::chrono::steady_clock;

FileLock::FileLock(const std::filesystem::path& place, std::chrono::milliseconds patience)
    : file_(::open(place.c_str(), O_RDONLY | O_CLOEXEC)) {
    // O_CREAT fails on folders, so it comes only where nothing exists.
    if (file_ < 0 && errno == ENOENT) file_ = ::open(place.c_str(), O_RDONLY | O_CREAT | O_CLOEXEC, 0600);
    if (file_ < 0) return;
    const auto end = steady_clock::now() + patience;
    while (::flock(file_, LOCK_EX | LOCK_NB) != 0) {
        isTaken_ = errno == EWOULDBLOCK;
        // Without patience there is one try; other errors end the wait at once.
        if (!isTaken_ || steady_clock::now() >= end) return;
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    isTaken_ = false;
}

FileLock::~FileLock() {
    if (file_ >= 0) ::close(file_);
}

}  // namespace stage

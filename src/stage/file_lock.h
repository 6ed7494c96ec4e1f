#pragma once

#include <chrono>
#include <filesystem>

namespace stage {

// Keeps other programs that ask for the same lock away from what they would spoil. It ends with its process,
// however that ends. The place is a folder, with a slash at its end, or a file that serves for nothing else;
// that one is made if need be, and stays.
class FileLock {
  public:
    // Waits so long for another program to be ready.
    explicit FileLock(const std::filesystem::path& place, std::chrono::milliseconds patience = {});
    FileLock(const FileLock&) = delete;
    FileLock& operator=(const FileLock&) = delete;
    ~FileLock();

    // Another program has it. Where nothing can be locked, nobody has.
    bool isTaken() const { return isTaken_; }

  private:
    int file_ = -1;
    bool isTaken_ = false;
};

}  // namespace stage

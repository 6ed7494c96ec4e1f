#pragma once

#include <filesystem>
#include <optional>
#include <string>

#include "stage/file_lock.h"

namespace sandbox {

// A file that holds what somebody has played or paid for: the players, open purchases. It is replaced as a
// whole or not at all, and one that can't be read is never lost: it stays beside it, under a name of its own.
class KeptFile {
  public:
    explicit KeptFile(const std::filesystem::path& path);  // "" keeps nothing, a folder is refused

    // Keeps other programs away from the file, once they ask for the same. The lock lies beside it, since
    // writing replaces the file; where it can't, the file is open to all.
    stage::FileLock lock() const;

    // Nothing when there is no file yet, and when it can't be read.
    std::optional<std::string> read();
    // What has been read makes no sense.
    void setAside(const std::string& reason);
    // A text that has failed may be written again later.
    bool write(const std::string& text);

    // What has gone wrong, in words for the player. Empty when all is well.
    const std::string& trouble() const { return trouble_; }

  private:
    void fail(const std::string& trouble);

    std::filesystem::path folder_;
    std::string name_;
    bool mayWrite_ = true, hasFailed_ = false;
    std::string trouble_;
};

}  // namespace sandbox

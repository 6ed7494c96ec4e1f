/*
 * Reads and replaces one text file as a whole and reports what goes wrong. With an empty path
 * nothing is kept: read finds nothing and write claims success. A file that can't be read is first
 * moved to a name of its own, and if that fails, mayWrite_ bars every later write so that the file
 * isn't overwritten.
 */
#include "sandbox/kept_file.h"

#include "stage/files.h"
#include "stage/log.h"

namespace sandbox {

namespace fs = std::filesystem;
using stage::FileStatus;

// A server that is ending has yet to save, and a window writes one purchase.
constexpr std::chrono::milliseconds patience(1500);

KeptFile::KeptFile(const fs::path& path) {
    if (path.empty()) return;
    std::error_code error;
    if (!path.has_filename() || fs::is_directory(path, error))
        throw std::runtime_error(path.string() + " is a folder. Name a file in it.");
    // Made absolute at once, so that a later change of the working directory doesn't move the
    // file.
    folder_ = fs::absolute(path).parent_path();
    name_ = path.filename();
}

stage::FileLock KeptFile::lock() const {
    if (name_.empty()) return stage::FileLock(fs::path());
    std::error_code ignored;
    fs::create_directories(folder_, ignored);
    return stage::FileLock(folder_ / (name_ + ".lock"), patience);
}

std::optional<std::string> KeptFile::read() {
    if (name_.empty()) return std::nullopt;
    auto text = stage::Files(folder_, folder_).readText(name_);
    if (text) return std::move(*text);
    std::error_code error;
    // Tells a file that can't be opened from one that doesn't exist yet. The link itself is
    // examined, so a link without a target counts as existing.
    if (fs::exists(fs::symlink_status(folder_ / name_, error))) setAside("it can't be opened");
    return std::nullopt;
}

void KeptFile::setAside(const std::string& reason) {
    fs::path other;
    std::error_code error;
    int count = 0;
    // Looks for a free name: ".unreadable" first, then ".unreadable-2", ".unreadable-3" and so on,
    // so files set aside earlier are kept.
    do {
        other = folder_ / (name_ + ".unreadable" + (count == 0 ? "" : "-" + std::to_string(count + 1)));
        ++count;
    } while (fs::exists(fs::symlink_status(other, error)));
    fs::rename(folder_ / name_, other, error);
    mayWrite_ = !error;
    stage::log(stage::LogLevel::error, "Sandbox: " + (folder_ / name_).string() + ": " + reason);
    fail(mayWrite_ ? "The practice game couldn't read its file " + name_ +
                         " and begins anew. The old one is kept as " + other.string() + "."
                   : "The practice game can't read its file " + (folder_ / name_).string() +
                         ". It stays as it is, and nothing new will be kept.");
}

bool KeptFile::write(const std::string& text) {
    if (name_.empty()) return true;
    if (!mayWrite_) return false;
    const auto status = stage::Files(folder_, folder_).write(name_, text, stage::Files::Readers::ownerOnly);
    if (status == FileStatus::done) {
        // Clears the trouble only if a write had failed before; otherwise a message from setAside
        // would vanish with the next save.
        if (std::exchange(hasFailed_, false)) trouble_.clear();
        return true;
    }
    // Only the first failure in a row is reported, while later ones just return false.
    if (std::exchange(hasFailed_, true)) return false;
    const std::string reason =
        status == FileStatus::full ? "The disk is full" : "The disk can't be written to";
    fail(reason + ", so the practice game can't keep " + (folder_ / name_).string() +
         ". It goes on trying: end the game only when there is room again.");
    return false;
}

void KeptFile::fail(const std::string& trouble) {
    trouble_ = trouble;
    stage::log(stage::LogLevel::error, "Sandbox: " + trouble);
}

}  // namespace sandbox

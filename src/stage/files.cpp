/*
 * Finds, reads, writes and removes the game's files in two folders, and turns system errors into a
 * FileStatus. Reads go from locate() to resolve(), which checks the path and takes the slow way
 * through followLinks() only where it must. Changes go through placeToWrite(), but for
 * clearStorage(), which takes its names from list(). New content passes through a NewFile:
 * create(), add() for the pieces, then finish(), which renames the temporary file into place.
 */
#include "stage/files.h"

#include <algorithm>
#include <fstream>
#include <limits>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

#include "stage/fault_injection.h"
#include "stage/world.h"

namespace stage {

namespace fs = std::filesystem;

namespace {

// The ending is the five letters ".~new" that NewFile adds: 250 + 5 = 255.
constexpr size_t longestName = 250;  // file systems take 255 bytes, and a file that is written has an ending

// Names that the file system would take for more than a name, or that only an attack or a fault makes.
bool isPlainPath(std::string_view path) {
    const auto isOdd = [](unsigned char letter) { return letter < ' ' || letter == 127 || letter == '\\'; };
    if (std::ranges::any_of(path, isOdd)) return false;
    // Goes part by part: "music/bg.mp3" passes as "music" and "bg.mp3", while "/a", "a//b" and
    // "a/" each have an empty part and fail. So does "", which resolve() therefore lets by on its
    // own.
    while (true) {
        const auto end = path.find('/');
        const auto part = path.substr(0, end);
        if (part.empty() || part == "." || part == ".." || part.size() > longestName) return false;
        if (end == path.npos) return true;
        path.remove_prefix(end + 1);
    }
}

FileStatus statusOf(const std::error_code& error) {
    if (!error) return FileStatus::done;
    const bool missing = error == std::errc::no_such_file_or_directory || error == std::errc::not_a_directory;
    return missing ? FileStatus::missing : FileStatus::failed;
}

// Both as the file system knows them, with all links resolved.
bool isWithin(const fs::path& folder, const fs::path& path) {
    // Compares whole parts, not letters: "/data/game2" is not within "/data/game". A path with
    // fewer parts than the folder isn't within it either.
    return std::mismatch(folder.begin(), folder.end(), path.begin(), path.end()).first == folder.end();
}

using Folders = std::initializer_list<const fs::path*>;

// Where a path with links leads, as long as it ends in one of the allowed folders.
FileContent<fs::path> followLinks(const fs::path& path, Folders allowed) {
    std::error_code error;
    auto found = fs::canonical(path, error);
    if (error) return statusOf(error);
    // A folder that can't be resolved, for instance because it doesn't exist yet, is passed over.
    // A link may lead from one allowed folder into the other.
    for (const auto* folder : allowed) {
        const auto real = fs::canonical(*folder, error);
        if (!error && isWithin(real, found)) return found;
    }
    return FileStatus::refused;
}

// The file or folder of that path below this folder. Without a link on the way nothing can lead out of it; to
// look for one costs far less than to resolve whole paths, and the game asks for thousands of files at once.
FileContent<fs::path> resolve(const fs::path& folder, std::string_view path, fs::file_type wanted,
                              Folders allowed) {
    if (!path.empty() && !isPlainPath(path)) return FileStatus::refused;
    if (folder.empty()) return FileStatus::missing;
    std::string place = folder.native();
    // With a mode of zero the loop can start before the first lstat(). An empty path skips the
    // loop and, being neither file nor folder so far, is left to followLinks().
    struct stat found{};
    // Takes one part a round: for "music/bg.mp3" it looks at "music" below the folder, then at
    // "music/bg.mp3". It stops at the first link, as what comes behind that may be anywhere.
    // lstat() tells of the link itself, where stat() would tell of its target.
    for (auto rest = path; !rest.empty() && !S_ISLNK(found.st_mode);) {
        const auto end = std::min(rest.find('/'), rest.size());
        place.append("/").append(rest.substr(0, end));
        rest.remove_prefix(std::min(end + 1, rest.size()));
        if (::lstat(place.c_str(), &found) != 0) return statusOf({errno, std::generic_category()});
    }
    const bool isPlain = S_ISREG(found.st_mode) || S_ISDIR(found.st_mode);
    // A folder in the place of a wanted file counts as missing, and the reverse, so a stored
    // folder doesn't hide an installed file of the same path.
    if (isPlain && S_ISREG(found.st_mode) != (wanted == fs::file_type::regular)) return FileStatus::missing;
    if (isPlain) return fs::path(std::move(place));

    auto end = followLinks(folder / path, allowed);
    std::error_code error;
    if (end && fs::status(*end, error).type() != wanted) return FileStatus::missing;
    return end;
}

// What a test has done to the disk, as far as it concerns this file.
FaultInjection* faultOf(std::string_view path, FaultInjection::Disk disk) {
    if (!World::exists() || !World::current().has<FaultInjection>()) return nullptr;
    auto& faults = World::current().get<FaultInjection>();
    return faults.disk == disk && path.starts_with(faults.path) ? &faults : nullptr;
}

FileStatus statusOfWrite(int error) {
    return error == ENOSPC || error == EDQUOT || error == EFBIG ? FileStatus::full : FileStatus::failed;
}

bool mayChange(std::string_view path) {
    return !faultOf(path, FaultInjection::Disk::readOnly);
}

}  // namespace

// ---------------------------------------------------------------- a file that is being written

NewFile::NewFile(fs::path place, std::string path, Readers readers)
    : place_(std::move(place)), temporary_(place_), path_(std::move(path)), readers_(readers) {
    temporary_ += ".~new";
    if (!mayChange(path_)) {
        status_ = FileStatus::failed;
        return;
    }
    std::error_code ignored;
    // A leftover of an earlier run has to go first: O_EXCL refuses a name that exists, be it a
    // link, and the mode counts only for a file that open() makes.
    fs::remove(temporary_, ignored);
    const mode_t mode = readers == Readers::ownerOnly ? 0600 : 0666;
    file_ = ::open(temporary_.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, mode);
    if (file_ < 0) status_ = statusOfWrite(errno);
}

// The descriptor moves along and leaves -1 behind, so only one of the two objects closes it and
// removes the temporary file.
NewFile::NewFile(NewFile&& other) noexcept
    : place_(std::move(other.place_)),
      temporary_(std::move(other.temporary_)),
      path_(std::move(other.path_)),
      readers_(other.readers_),
      file_(std::exchange(other.file_, -1)),
      status_(other.status_) {}

NewFile::~NewFile() {
    if (file_ < 0) return;
    ::close(file_);
    ::unlink(temporary_.c_str());
}

FileStatus NewFile::add(std::span<const std::uint8_t> bytes) {
    if (auto* const fault = faultOf(path_, FaultInjection::Disk::full); fault && file_ >= 0) {
        // A piece that doesn't fit is refused whole: with a room of 10, a piece of 6 leaves 4, and
        // another 6 gives full.
        if (bytes.size() > fault->room) return status_ = FileStatus::full;
        fault->room -= bytes.size();
    }
    // write() may take less than it was given, or be interrupted by a signal before it took
    // anything; both go round again with what is left. Once there was a failure, further pieces
    // are ignored.
    while (status_ == FileStatus::done && !bytes.empty()) {
        const auto written = ::write(file_, bytes.data(), bytes.size());
        if (written >= 0) {
            bytes = bytes.subspan(static_cast<size_t>(written));
        } else if (errno != EINTR) {
            status_ = statusOfWrite(errno);
        }
    }
    return status_;
}

FileStatus NewFile::finish() {
    if (file_ < 0) return status_;
    // Else a power cut soon after could leave an empty file in the place of the old one.
    if (readers_ == Readers::ownerOnly && status_ == FileStatus::done && ::fdatasync(file_) != 0) {
        status_ = statusOfWrite(errno);
    }
    // The descriptor is given up even if close() fails, so the destructor can't close it again.
    // The first failure is kept, not replaced by a later one.
    if (::close(std::exchange(file_, -1)) != 0 && status_ == FileStatus::done) status_ = statusOfWrite(errno);
    // rename() swaps the files in one step, so whoever opens the path finds the old content or the
    // new. Both names are in the same folder, hence on one file system.
    if (status_ == FileStatus::done && ::rename(temporary_.c_str(), place_.c_str()) != 0) {
        status_ = statusOfWrite(errno);
    }
    if (status_ != FileStatus::done) ::unlink(temporary_.c_str());
    return status_;
}

// ---------------------------------------------------------------- the game's files

Files::Files() : Files(World::current().settings.installation, World::current().settings.storage) {}

Files::Files(fs::path installation, fs::path storage)
    : installation_(std::move(installation)), storage_(std::move(storage)) {}

FileContent<fs::path> Files::locate(std::string_view path, Folder folder) const {
    if (folder == Folder::storageFirst) {
        auto stored = locate(path, Folder::storage);
        // Only what is missing from storage is looked for in the installation. A path that is
        // refused, or a file that can't be reached, doesn't fall back.
        return stored.status == FileStatus::missing ? locate(path, Folder::installation) : stored;
    }
    const auto& root = folder == Folder::storage ? storage_ : installation_;
    return resolve(root, path, fs::file_type::regular, {&storage_, &installation_});
}

bool Files::exists(std::string_view path, Folder folder) const {
    return locate(path, folder).has_value();
}

bool Files::isFolder(std::string_view path, Folder folder) const {
    const auto isIn = [&](const fs::path& root) {
        return resolve(root, path, fs::file_type::directory, {&storage_, &installation_}).has_value();
    };
    return (folder != Folder::installation && isIn(storage_)) ||
           (folder != Folder::storage && isIn(installation_));
}

template <class Content>
FileContent<Content> Files::readWhole(std::string_view path, Folder folder) const {
    const auto place = locate(path, folder);
    if (!place) return place.status;
    // Opened at its end, so that tellg() gives the size. Reading zero bytes succeeds, so an empty
    // file gives empty content and not a failure.
    std::ifstream file(*place, std::ios::binary | std::ios::ate);
    if (!file || faultOf(path, FaultInjection::Disk::unreadable)) return FileStatus::failed;
    Content content(static_cast<size_t>(file.tellg()), {});
    file.seekg(0);
    file.read(reinterpret_cast<char*>(content.data()), static_cast<std::streamsize>(content.size()));
    if (!file) return FileStatus::failed;
    return content;
}

FileContent<Bytes> Files::read(std::string_view path, Folder folder) const {
    return readWhole<Bytes>(path, folder);
}

FileContent<std::string> Files::readText(std::string_view path, Folder folder) const {
    return readWhole<std::string>(path, folder);
}

std::vector<std::string> Files::list(std::string_view path, Folder folder) const {
    std::vector<std::string> names;
    const auto addNamesOf = [&](const fs::path& root) {
        const auto found = resolve(root, path, fs::file_type::directory, {&storage_, &installation_});
        std::error_code error;
        if (!found) return;
        for (fs::directory_iterator entry(*found, error), end; !error && entry != end;
             entry.increment(error)) {
            std::error_code ignored;
            names.push_back(entry->path().filename().string() + (entry->is_directory(ignored) ? "/" : ""));
        }
    };
    if (folder != Folder::installation) addNamesOf(storage_);
    if (folder != Folder::storage) addNamesOf(installation_);
    std::ranges::sort(names);
    names.erase(std::unique(names.begin(), names.end()), names.end());
    return names;
}

// Where a new entry of the storage folder will stand, its folders made. The entry itself may be a link: it is
// replaced or removed, never followed.
FileContent<fs::path> Files::placeToWrite(std::string_view path) const {
    if (!isPlainPath(path)) return FileStatus::refused;
    if (storage_.empty()) return FileStatus::failed;
    std::error_code error;
    fs::create_directories(storage_, error);
    const auto root = fs::canonical(storage_, error);
    if (error) return FileStatus::failed;
    const auto place = root / path;
    // Resolves links in the part that exists and leaves the rest as written, so folders still to
    // be made are no error. None of them is made here: create() and move() do that, while remove()
    // has no need of them.
    const auto folder = fs::weakly_canonical(place.parent_path(), error);
    if (error) return FileStatus::failed;
    if (!isWithin(root, folder)) return FileStatus::refused;
    return folder / place.filename();
}

FileContent<NewFile> Files::create(std::string_view path, Readers readers) {
    const auto place = placeToWrite(path);
    if (!place) return place.status;
    std::error_code error;
    // While a test has the disk read-only, no folders appear either. A file that couldn't be
    // opened is still handed out; its add() and finish() report the failure.
    if (mayChange(path)) fs::create_directories(place->parent_path(), error);
    return NewFile(*place, std::string(path), readers);
}

FileStatus Files::write(std::string_view path, std::span<const std::uint8_t> bytes, Readers readers) {
    auto file = create(path, readers);
    if (!file) return file.status;
    file->add(bytes);
    return file->finish();
}

FileStatus Files::write(std::string_view path, std::string_view text, Readers readers) {
    return write(path, std::span(reinterpret_cast<const std::uint8_t*>(text.data()), text.size()), readers);
}

FileStatus Files::move(std::string_view from, std::string_view to) {
    const auto source = placeToWrite(from), place = placeToWrite(to);
    if (!source || !place) return source ? place.status : source.status;
    if (!mayChange(from) || !mayChange(to)) return FileStatus::failed;
    std::error_code error;
    fs::create_directories(place->parent_path(), error);
    if (::rename(source->c_str(), place->c_str()) == 0) return FileStatus::done;
    return errno == ENOENT ? FileStatus::missing : statusOfWrite(errno);
}

std::uintmax_t Files::room() const {
    if (World::exists() && World::current().has<FaultInjection>()) {
        const auto& faults = World::current().get<FaultInjection>();
        if (faults.disk == FaultInjection::Disk::full) return faults.room;
    }
    std::error_code error;
    const auto space = fs::space(storage_, error);
    return error ? std::numeric_limits<std::uintmax_t>::max() : space.available;
}

FileStatus Files::remove(std::string_view path) {
    const auto place = placeToWrite(path);
    if (!place) return place.status;
    if (!mayChange(path)) return FileStatus::failed;
    std::error_code error;
    // The path can't be "", which placeToWrite() refuses, so this can't take away the storage
    // folder itself. A count of zero means that nothing was there.
    const auto count = fs::remove_all(*place, error);
    if (error) return statusOf(error);
    return count > 0 ? FileStatus::done : FileStatus::missing;
}

FileStatus Files::clearStorage(const std::vector<std::string>& keep) {
    auto status = FileStatus::done;
    for (auto name : list("", Folder::storage)) {
        // list() marks folders with a slash. Without it, "music" in `keep` holds for a folder as
        // well as for a file.
        if (name.ends_with('/')) name.pop_back();
        if (std::ranges::find(keep, name) != keep.end()) continue;
        std::error_code error;
        // One entry that can't be removed doesn't stop the others; the failure is remembered for
        // the end.
        if (mayChange(name)) fs::remove_all(storage_ / name, error);
        if (error || !mayChange(name)) status = FileStatus::failed;
    }
    return status;
}

}  // namespace stage

#include "stage/files.h"

#include <algorithm>
#include <fstream>

#include <fcntl.h>
#include <unistd.h>

#include "stage/world.h"

namespace stage {

namespace fs = std::filesystem;

namespace {

// Names that the file system would take for more than a name, or that only an attack or a fault makes.
bool isPlainPath(std::string_view path) {
    const auto isOdd = [](unsigned char letter) { return letter < ' ' || letter == 127 || letter == '\\'; };
    if (std::ranges::any_of(path, isOdd)) return false;
    while (true) {
        const auto end = path.find('/');
        const auto part = path.substr(0, end);
        if (part.empty() || part == "." || part == "..") return false;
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
    return std::mismatch(folder.begin(), folder.end(), path.begin(), path.end()).first == folder.end();
}

// Where the path leads below this folder, links followed, as long as it ends in one of the allowed folders.
FileContent<fs::path> resolve(const fs::path& folder, std::string_view path,
                              std::initializer_list<fs::path> allowed) {
    if (!path.empty() && !isPlainPath(path)) return FileStatus::refused;
    if (folder.empty()) return FileStatus::missing;
    std::error_code error;
    auto found = fs::canonical(folder / path, error);
    if (error) return statusOf(error);
    for (const auto& place : allowed) {
        const auto real = fs::canonical(place, error);
        if (!error && isWithin(real, found)) return found;
    }
    return FileStatus::refused;
}

template <class Content>
FileContent<Content> readWhole(const FileContent<fs::path>& path) {
    if (!path) return path.status;
    std::ifstream file(*path, std::ios::binary | std::ios::ate);
    if (!file) return FileStatus::failed;
    Content content(static_cast<size_t>(file.tellg()), {});
    file.seekg(0);
    file.read(reinterpret_cast<char*>(content.data()), static_cast<std::streamsize>(content.size()));
    if (!file) return FileStatus::failed;
    return content;
}

bool writeNew(const fs::path& path, std::span<const std::uint8_t> bytes, mode_t mode) {
    const int file = ::open(path.c_str(), O_WRONLY | O_CREAT | O_EXCL | O_CLOEXEC, mode);
    if (file < 0) return false;
    bool good = true;
    while (good && !bytes.empty()) {
        const auto written = ::write(file, bytes.data(), bytes.size());
        if (written >= 0) {
            bytes = bytes.subspan(static_cast<size_t>(written));
        } else {
            good = errno == EINTR;
        }
    }
    return ::close(file) == 0 && good;
}

}  // namespace

Files::Files() : Files(World::current().settings.installation, World::current().settings.storage) {}

Files::Files(fs::path installation, fs::path storage)
    : installation_(std::move(installation)), storage_(std::move(storage)) {}

FileContent<fs::path> Files::locate(std::string_view path, Folder folder) const {
    if (folder == Folder::storageFirst) {
        auto stored = locate(path, Folder::storage);
        return stored.status == FileStatus::missing ? locate(path, Folder::installation) : stored;
    }
    const auto& root = folder == Folder::storage ? storage_ : installation_;
    auto found = resolve(root, path, {storage_, installation_});
    std::error_code error;
    if (found && !fs::is_regular_file(*found, error)) return FileStatus::missing;
    return found;
}

bool Files::exists(std::string_view path, Folder folder) const {
    return locate(path, folder).has_value();
}

FileContent<Bytes> Files::read(std::string_view path, Folder folder) const {
    return readWhole<Bytes>(locate(path, folder));
}

FileContent<std::string> Files::readText(std::string_view path, Folder folder) const {
    return readWhole<std::string>(locate(path, folder));
}

std::vector<std::string> Files::list(std::string_view path, Folder folder) const {
    std::vector<std::string> names;
    const auto addNamesOf = [&](const fs::path& root) {
        const auto found = resolve(root, path, {storage_, installation_});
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
    const auto folder = fs::weakly_canonical(place.parent_path(), error);
    if (error) return FileStatus::failed;
    if (!isWithin(root, folder)) return FileStatus::refused;
    return folder / place.filename();
}

FileStatus Files::write(std::string_view path, std::span<const std::uint8_t> bytes, Readers readers) {
    const auto place = placeToWrite(path);
    if (!place) return place.status;
    std::error_code error;
    fs::create_directories(place->parent_path(), error);
    auto temporary = *place;
    temporary += ".~new";
    fs::remove(temporary, error);
    if (writeNew(temporary, bytes, readers == Readers::ownerOnly ? 0600 : 0666)) {
        fs::rename(temporary, *place, error);
        if (!error) return FileStatus::done;
    }
    fs::remove(temporary, error);
    return FileStatus::failed;
}

FileStatus Files::write(std::string_view path, std::string_view text, Readers readers) {
    return write(path, std::span(reinterpret_cast<const std::uint8_t*>(text.data()), text.size()), readers);
}

FileStatus Files::remove(std::string_view path) {
    const auto place = placeToWrite(path);
    if (!place) return place.status;
    std::error_code error;
    const auto count = fs::remove_all(*place, error);
    if (error) return statusOf(error);
    return count > 0 ? FileStatus::done : FileStatus::missing;
}

FileStatus Files::clearStorage(const std::vector<std::string>& keep) {
    auto status = FileStatus::done;
    for (auto name : list("", Folder::storage)) {
        if (name.ends_with('/')) name.pop_back();
        if (std::ranges::find(keep, name) != keep.end()) continue;
        std::error_code error;
        fs::remove_all(storage_ / name, error);
        if (error) status = FileStatus::failed;
    }
    return status;
}

}  // namespace stage

#pragma once

#include <filesystem>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "stage/bytes.h"

namespace stage {

enum class FileStatus {
    done,
    missing,  // there is no such file
    refused,  // the path is no plain path below the folders; nothing was touched
    full,     // the disk has no room left
    failed,   // the file may not be read, the disk may not be written to …
};

// What a read gave: the content, or the reason why there is none.
//
//     if (auto list = files.readText("data_bin/list.txt")) { … *list … }
template <class Content>
struct FileContent : std::optional<Content> {
    FileContent(Content content) : std::optional<Content>(std::move(content)) {}
    FileContent(FileStatus reason) : status(reason) {}

    FileStatus status = FileStatus::done;
};

// What only its owner may read (his players, purchases and settings) also outlives a power cut.
enum class Readers { everybody, ownerOnly };

// A file that is written piece by piece, under a temporary name. It takes its place once it is finished, and
// disappears if it never is.
class NewFile {
  public:
    NewFile(std::filesystem::path place, std::string path, Readers readers);
    NewFile(NewFile&& other) noexcept;
    NewFile& operator=(NewFile&&) = delete;
    ~NewFile();

    // After a failure, the rest and the end give the same.
    FileStatus add(std::span<const std::uint8_t> bytes);
    FileStatus finish();

  private:
    std::filesystem::path place_, temporary_;
    std::string path_;
    Readers readers_;
    int file_ = -1;
    FileStatus status_ = FileStatus::done;
};

// The game's files: those that it was installed with, which never change, and those that it has stored or
// downloaded since, which stand in for installed ones of the same path. Paths are relative texts such as
// "music/bg.mp3". They may come from a server, so each one passes the same check: no way leads out of the
// two folders. Reading only looks at the disk, so any thread may do it.
class Files {
  public:
    Files();  // the folders of the current world
    Files(std::filesystem::path installation, std::filesystem::path storage);

    enum class Folder { storageFirst, storage, installation };

    // Where the file is, for libraries that open files themselves.
    FileContent<std::filesystem::path> locate(std::string_view path,
                                              Folder folder = Folder::storageFirst) const;
    bool exists(std::string_view path, Folder folder = Folder::storageFirst) const;
    bool isFolder(std::string_view path, Folder folder = Folder::storageFirst) const;

    FileContent<Bytes> read(std::string_view path, Folder folder = Folder::storageFirst) const;
    FileContent<std::string> readText(std::string_view path, Folder folder = Folder::storageFirst) const;

    // The names directly in a folder ("" is the top), in order; a folder's own name ends in "/".
    std::vector<std::string> list(std::string_view path, Folder folder = Folder::storageFirst) const;

    using Readers = stage::Readers;

    // Writes go to the storage folder. A file is replaced as a whole or not at all, and the folders on the
    // way to it are made as needed.
    FileStatus write(std::string_view path, std::span<const std::uint8_t> bytes,
                     Readers readers = Readers::everybody);
    FileStatus write(std::string_view path, std::string_view text, Readers readers = Readers::everybody);
    // For what is too large to be held in memory.
    FileContent<NewFile> create(std::string_view path, Readers readers = Readers::everybody);
    // Moves a file within the storage folder. Whatever file has the new path is replaced.
    FileStatus move(std::string_view from, std::string_view to);

    // How many bytes the storage folder can still take in.
    std::uintmax_t room() const;

    // A folder goes with all that is in it. What a link points to stays.
    FileStatus remove(std::string_view path);

    // Empties the storage folder, but for these names at its top.
    FileStatus clearStorage(const std::vector<std::string>& keep = {});

  private:
    FileContent<std::filesystem::path> placeToWrite(std::string_view path) const;
    template <class Content>
    FileContent<Content> readWhole(std::string_view path, Folder folder) const;

    std::filesystem::path installation_;
    std::filesystem::path storage_;
};

}  // namespace stage

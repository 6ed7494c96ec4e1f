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
    failed,   // the disk is full, the file may not be read …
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

    FileContent<Bytes> read(std::string_view path, Folder folder = Folder::storageFirst) const;
    FileContent<std::string> readText(std::string_view path, Folder folder = Folder::storageFirst) const;

    // The names directly in a folder ("" is the top), in order; a folder's own name ends in "/".
    std::vector<std::string> list(std::string_view path, Folder folder = Folder::storageFirst) const;

    enum class Readers { everybody, ownerOnly };

    // Writes go to the storage folder. A file is replaced as a whole or not at all, and the folders on the
    // way to it are made as needed.
    FileStatus write(std::string_view path, std::span<const std::uint8_t> bytes,
                     Readers readers = Readers::everybody);
    FileStatus write(std::string_view path, std::string_view text, Readers readers = Readers::everybody);

    // A folder goes with all that is in it. What a link points to stays.
    FileStatus remove(std::string_view path);

    // Empties the storage folder, but for these names at its top.
    FileStatus clearStorage(const std::vector<std::string>& keep = {});

  private:
    FileContent<std::filesystem::path> placeToWrite(std::string_view path) const;

    std::filesystem::path installation_;
    std::filesystem::path storage_;
};

}  // namespace stage

/*
 * Reads and writes through Files in a temporary home that holds an installation, a storage folder
 * and an outside folder. Files looks into storage first and then into the installation, while
 * changes go to storage alone. The tests prepare and inspect the disk with put() and text(), which
 * go around Files, so they see what really happened. Links, odd paths and injected disk faults
 * check that nothing outside is touched and that a failure leaves the old content in place.
 */
#include "stage/files.h"

#include <fstream>

#include "stage/fault_injection.h"
#include "stage/world.h"

namespace stage {
namespace {

namespace fs = std::filesystem;

// An installation and a storage folder side by side with a folder that belongs to neither.
struct FilesTest : testing::Test {
    // The process number keeps test programs that run at the same time apart.
    fs::path home = fs::temp_directory_path() / ("files_test_" + std::to_string(getpid()));
    Files files{home / "installed", home / "stored"};

    FilesTest() {
        put("installed/data_bin/list.txt", "installed");
        put("installed/art/card.svg", "card");
        put("outside/secret", "secret");
        fs::create_directories(home / "stored");
    }
    ~FilesTest() override { fs::remove_all(home); }

    void put(const fs::path& path, std::string_view text) const {
        fs::create_directories((home / path).parent_path());
        std::ofstream(home / path) << text;
    }
    std::string text(const fs::path& path) const {
        std::ifstream file(home / path);
        return {std::istreambuf_iterator<char>(file), {}};
    }
};

TEST_F(FilesTest, StoredFilesStandInForInstalledOnesOneByOne) {
    EXPECT_EQ(files.readText("data_bin/list.txt"), "installed");
    EXPECT_EQ(files.write("data_bin/list.txt", "stored"), FileStatus::done);
    EXPECT_EQ(files.readText("data_bin/list.txt"), "stored");
    EXPECT_EQ(files.readText("data_bin/list.txt", Files::Folder::installation), "installed");
    EXPECT_EQ(files.readText("art/card.svg"), "card");
    EXPECT_EQ(files.readText("art/card.svg", Files::Folder::storage).status, FileStatus::missing);
    EXPECT_EQ(files.read("data_bin").status, FileStatus::missing);
    // The folder data_bin now exists on both sides and is still listed once. A slash marks
    // folders.
    EXPECT_EQ(files.list(""), (std::vector<std::string>{"art/", "data_bin/"}));
    EXPECT_EQ(files.remove("data_bin/list.txt"), FileStatus::done);
    // The second call finds no stored copy, and the installed file doesn't count as one that can
    // be removed. It shows through again below.
    EXPECT_EQ(files.remove("data_bin/list.txt"), FileStatus::missing);
    EXPECT_EQ(files.readText("data_bin/list.txt"), "installed");
}

TEST_F(FilesTest, NoPathLeadsOutOfTheFolders) {
    // Four links in storage: to an outside folder, to an outside file, to an outside name that
    // doesn't exist, and into the installation.
    fs::create_symlink(home / "outside", home / "stored/away");
    fs::create_symlink(home / "outside/secret", home / "stored/secret");
    fs::create_symlink(home / "outside/new", home / "stored/dangling");
    fs::create_symlink(home / "installed/art", home / "stored/art");
    struct Case {
        std::string path;
        FileStatus read, write;
    };
    using enum FileStatus;
    // Each path is read first and written afterwards, and the rows share one disk, so their order
    // counts. The row "dangling/file" has to come before "dangling", which turns the link into an
    // ordinary file. The length of 17 keeps the zero byte inside the string, where a C string
    // would end at card.svg. The last two rows only look like a way up and are ordinary names.
    const Case cases[] = {
        {"", missing, refused},
        {"/etc/hostname", refused, refused},
        {"../outside/secret", refused, refused},
        {"art/../../outside/secret", refused, refused},
        {"..", refused, refused},
        {"./art/card.svg", refused, refused},
        {"art//card.svg", refused, refused},
        {"art/", refused, refused},
        {"art\\card.svg", refused, refused},
        {std::string("art/card.svg\0.txt", 17), refused, refused},
        {"away/secret", refused, refused},
        {"away/new/file", missing, refused},
        {"secret", refused, done},  // the link is replaced
        {"dangling/file", missing, failed},
        {"dangling", missing, done},
        {"art/card.svg", done, refused},  // a link to the installed art: to read, not to change
        {"...", missing, done},
        {"..a/b..", missing, done},
    };
    for (const auto& [path, read, write] : cases) {
        EXPECT_EQ(files.read(path).status, read) << path;
        EXPECT_EQ(files.write(path, "new"), write) << path;
    }
    EXPECT_EQ(text("outside/secret"), "secret");
    EXPECT_EQ(text("installed/art/card.svg"), "card");
    EXPECT_EQ(files.remove("away/secret"), FileStatus::refused);
    // Still just the secret. Writing through the dangling link would have added a second file
    // here.
    EXPECT_EQ(std::distance(fs::directory_iterator(home / "outside"), {}), 1);
}

TEST_F(FilesTest, ClearingKeepsTheNamedFilesAndWhatLinksPointTo) {
    put("stored/talvek_properties", "settings");
    put("stored/clips/font", "font");
    fs::create_symlink(home / "outside", home / "stored/away");
    fs::create_symlink(home / "outside", home / "stored/clips/away");
    // Links are removed as links, at the top as well as inside a folder that is cleared, and what
    // they point to stays.
    EXPECT_EQ(files.clearStorage({"talvek_properties"}), FileStatus::done);
    EXPECT_EQ(files.list("", Files::Folder::storage), std::vector<std::string>{"talvek_properties"});
    EXPECT_EQ(text("outside/secret"), "secret");
}

TEST_F(FilesTest, AFailedWriteLeavesTheOldFileAndNoRest) {
    // A folder with something in it can't be replaced by a file, which makes the write fail.
    fs::create_directories(home / "stored/folder/full");
    EXPECT_EQ(files.write("folder", "text"), FileStatus::failed);
    // Nothing half-written may stay beside the folder.
    EXPECT_EQ(files.list("", Files::Folder::storage), std::vector<std::string>{"folder/"});
    EXPECT_EQ(files.write("settings", "secret", Files::Readers::ownerOnly), FileStatus::done);
    // The permissions must match exactly, so nobody but the owner can read the file.
    EXPECT_EQ(fs::status(home / "stored/settings").permissions(),
              fs::perms::owner_read | fs::perms::owner_write);
}

TEST_F(FilesTest, ABadDiskSaysWhatIsWrongAndCostsNoFile) {
    const World world({home / "installed", home / "stored"});
    auto& faults = World::current().get<FaultInjection>();
    using Disk = FaultInjection::Disk;
    using enum FileStatus;
    const struct {
        Disk disk;
        size_t room;
        FileStatus written, moved, removed;
        const char* content;
    } cases[] = {
        {Disk::full, 0, full, done, done, "old"},       {Disk::full, 7, full, done, done, "old"},
        {Disk::full, 8, done, done, done, "new text"},  {Disk::readOnly, 0, failed, failed, failed, "old"},
        {Disk::sound, 0, done, done, done, "new text"},
    };
    for (const auto& [disk, room, written, moved, removed, content] : cases) {
        SCOPED_TRACE(int(disk) * 100 + int(room));
        faults = {};
        put("stored/settings", "old");
        put("stored/a/other", "other");
        // Set after the files are in place and taken back before clearing, as a read-only disk
        // would keep the storage from being emptied for the next round.
        faults = {disk, "", room};
        EXPECT_EQ(files.write("settings", "new text"), written);
        EXPECT_EQ(files.readText("settings"), content);
        // Shows that a failed write leaves no temporary file behind.
        EXPECT_EQ(files.list("", Files::Folder::storage), (std::vector<std::string>{"a/", "settings"}));
        EXPECT_EQ(files.move("a/other", "b/moved"), moved);
        // A move that failed must not have made the target.
        EXPECT_EQ(files.exists("b/moved"), moved == done);
        EXPECT_EQ(files.remove("settings"), removed);
        faults = {};
        files.clearStorage();
    }
    put("stored/settings", "old");
    put("stored/other", "old");
    faults = {Disk::unreadable, "set", 0};
    // An unreadable file counts as failed and not as missing, so a caller can tell a bad disk from
    // a file that was never there. The fault is limited to "set", so the other file still reads.
    EXPECT_EQ(files.readText("settings").status, failed);
    EXPECT_EQ(files.readText("other"), "old");
}

TEST_F(FilesTest, AFileThatIsWrittenPieceByPieceAppearsWhenItIsWhole) {
    const auto bytes = [](std::string_view text) {
        return std::span(reinterpret_cast<const std::uint8_t*>(text.data()), text.size());
    };
    put("stored/large", "old");
    {
        // Goes out of scope without finish(), which must discard the piece and leave the old file
        // alone.
        auto half = files.create("large");
        ASSERT_TRUE(half);
        EXPECT_EQ(half->add(bytes("half")), FileStatus::done);
    }
    EXPECT_EQ(files.list("", Files::Folder::storage), std::vector<std::string>{"large"});
    EXPECT_EQ(files.readText("large"), "old");
    auto whole = files.create("large");
    whole->add(bytes("first, "));
    whole->add(bytes("second"));
    // Even with all pieces added, readers get the old content until finish() puts the new one in
    // place.
    EXPECT_EQ(files.readText("large"), "old");
    EXPECT_EQ(whole->finish(), FileStatus::done);
    EXPECT_EQ(files.readText("large"), "first, second");
}

}  // namespace
}  // namespace stage

/*
 * Loads the settings into `data` at the start and writes changes back under a lock that all
 * windows share. Setting and removing touch only `data` and note the key in `changed_`; a save
 * then reads the file again and puts just those keys into it. `mayWrite_` bars saving for the
 * whole run when the start found a file that it could neither read nor set aside. `isUnsaved_`
 * carries a failed save over to the destructor.
 */
#include "talvek/core/util/properties.h"

#include <algorithm>

#include "stage/file_lock.h"
#include "stage/files.h"
#include "stage/log.h"
#include "stage/world.h"
#include "talvek/core/data/amf_serializer.h"

namespace talvek {

namespace fs = std::filesystem;

using stage::Files;

namespace {

// Null when the file is damaged.
std::optional<Value::Map> settingsIn(const ByteArray& file) {
    try {
        const Value content = AMFSerializer::deserialize(file);
        if (content.holds<Value::Map>()) return content.map();
    } catch (const AmfError&) {
    }
    return std::nullopt;
}

}  // namespace

fs::path Properties::takeFolder(const fs::path& named) {
    fs::create_directories(named);
    const auto folder = fs::canonical(named);
    const auto isOwn = [](const fs::directory_entry& entry) {
        return entry.path().filename().string().starts_with(FILE_NAME);
    };
    // Earlier versions could leave their inbox for links inside.
    const auto isForeign = [](const fs::directory_entry& entry) {
        return entry.path().filename() != ".links";
    };
    // Refuses a folder only if it holds something foreign and nothing whose name begins with
    // `FILE_NAME`. An empty folder passes, and so does one the game has used before, whatever else
    // lies there.
    if (std::any_of(fs::directory_iterator(folder), {}, isForeign) &&
        std::none_of(fs::directory_iterator(folder), {}, isOwn)) {
        throw std::runtime_error("The game would delete what lies in " + folder.string() +
                                 ". Name an empty folder for its files, or a new one.");
    }
    const stage::FileLock mark(folder / LOCK_FILE_NAME);  // by which the next start knows the folder
    return folder;
}

Properties& Properties::instance() {
    return stage::World::current().get<Properties>();
}

Properties::Properties() {
    Files files;
    const auto file = files.read(FILE_NAME, Files::Folder::storage);
    if (!file) {
        // A missing file is just a first run. After any other failure the file may still hold good
        // settings, so this run must not write over it.
        mayWrite_ = file.status == stage::FileStatus::missing;
        if (!mayWrite_) stage::log(stage::LogLevel::error, "The settings can't be read; none will be saved.");
        return;
    }
    if (file->empty()) return;
    if (const auto settings = settingsIn(*file)) {
        data = *settings;
    } else {
        stage::log(stage::LogLevel::error, "The settings are damaged; they are set aside.");
        std::string copy = DAMAGED_FILE_NAME;
        // Looks for a free name, so that an earlier damaged file is kept: first without a number,
        // then with "-2", "-3" and so on.
        for (int number = 2; files.exists(copy, Files::Folder::storage); ++number) {
            copy = DAMAGED_FILE_NAME + std::string("-") + std::to_string(number);
        }
        // Only once the copy is stored may the damaged file be replaced; until then it is the only
        // one.
        mayWrite_ = files.write(copy, *file, Files::Readers::ownerOnly) == stage::FileStatus::done;
    }
}

Properties::~Properties() {
    if (!isUnsaved_) return;
    // Nobody saves after this, so it waits longer for the lock than a flush does: 2 seconds
    // instead of 100 milliseconds.
    save(std::chrono::seconds(2));
    if (isUnsaved_) stage::log(stage::LogLevel::error, "The last changes of the settings are lost.");
}

Value Properties::getProperty(const std::string& key, Value defaultValue) const {
    const auto found = data.find(key);
    // A stored null counts as missing, which `containsProperty` relies on.
    return found == data.end() || found->second.isNull() ? defaultValue : found->second;
}

void Properties::setProperty(const std::string& key, Value value, Flush when) {
    data[key] = std::move(value);
    changed_.insert(key);
    if (when == Flush::now) flush();
}

void Properties::removeProperty(const std::string& key, Flush when) {
    data.erase(key);
    // The key is noted although it is gone from `data`: that is how a save knows to remove it from
    // the file, too.
    changed_.insert(key);
    if (when == Flush::now) flush();
}

void Properties::flush() {
    save(std::chrono::milliseconds(100));
}

void Properties::save(std::chrono::milliseconds patience) {
    if (!mayWrite_) return;
    // Set before the lock is tried, so that giving up below leaves the changes marked for the
    // destructor.
    isUnsaved_ = true;
    const stage::FileLock lock(stage::World::current().settings.storage / LOCK_FILE_NAME, patience);
    if (lock.isTaken()) return;  // the next save takes these changes, too
    Files files;
    // Read again under the lock, because another window may have saved since this one started. If
    // that window stored "b" and this one changed "a", the file ends up with both.
    const auto file = files.read(FILE_NAME, Files::Folder::storage);
    auto settings = file ? settingsIn(*file) : std::nullopt;
    if (settings) {
        for (const auto& key : changed_) {
            // Erased first, since `insert` leaves an existing entry as it is. A removed key isn't
            // found in `data` and stays erased.
            settings->erase(key);
            if (const auto set = data.find(key); set != data.end()) settings->insert(*set);
        }
    }
    // When there is no file yet, all of `data` is written.
    const auto bytes = AMFSerializer::serialize(settings.value_or(data));
    isUnsaved_ = files.write(FILE_NAME, bytes, Files::Readers::ownerOnly) != stage::FileStatus::done;
    if (isUnsaved_) return stage::log(stage::LogLevel::error, "The settings can't be saved.");
    // Reached only after a successful write; otherwise the keys stay noted and the next save takes
    // them again.
    changed_.clear();
}

}  // namespace talvek

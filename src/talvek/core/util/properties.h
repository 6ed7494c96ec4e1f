#pragma once

#include <chrono>
#include <filesystem>
#include <set>
#include <string>

#include "talvek/core/value.h"

namespace talvek {

// What the client remembers from one run to the next: settings, and with what the player logged in last. For
// a guest the device id in it is the only way back to the account, so the file is never left half written,
// and one that can't be read is never overwritten. Several windows may share it: each saves only what it has
// changed itself.
class Properties {
  public:
    static constexpr const char* FILE_NAME = "talvek_properties";
    static constexpr const char* LOCK_FILE_NAME = "talvek_properties.lock";  // for whoever writes
    // Under this name a damaged file is kept, with a number behind it if there is one already. The names of
    // all these files begin with FILE_NAME.
    static constexpr const char* DAMAGED_FILE_NAME = "talvek_properties.damaged";

    // Makes a folder that the player has named the game's own, which the game may empty at any time, and
    // returns its full path. Throws when only other things lie there.
    static std::filesystem::path takeFolder(const std::filesystem::path& named);

    enum class Flush { now, later };  // later: with the next one that is flushed

    static Properties& instance();
    Properties();   // reads the file
    ~Properties();  // tries once more what couldn't be saved

    // A stored 0, false or empty text counts as stored.
    Value getProperty(const std::string& key, Value defaultValue = {}) const;
    void setProperty(const std::string& key, Value value, Flush flush);
    void removeProperty(const std::string& key, Flush flush);
    bool containsProperty(const std::string& key) const { return !getProperty(key).isNull(); }
    void flush();

    Value::Map data;  // as this window knows it

  private:
    // Waits so long for another window that is saving.
    void save(std::chrono::milliseconds patience);

    std::set<std::string> changed_;  // set or removed since the last save
    bool mayWrite_ = true, isUnsaved_ = false;
};

}  // namespace talvek

#include "talvek/core/util/properties.h"

#include "stage/files.h"
#include "stage/log.h"
#include "stage/world.h"
#include "talvek/core/data/amf_serializer.h"

namespace talvek {

using stage::Files;

Properties& Properties::instance() {
    return stage::World::current().get<Properties>();
}

Properties::Properties() {
    Files files;
    const auto file = files.read(FILE_NAME, Files::Folder::storage);
    if (!file) {
        mayWrite_ = file.status == stage::FileStatus::missing;
        if (!mayWrite_) stage::log(stage::LogLevel::error, "The settings can't be read; none will be saved.");
        return;
    }
    if (file->empty()) return;
    try {
        const Value content = AMFSerializer::deserialize(*file);
        if (!content.holds<Value::Map>()) throw AmfError("no settings");
        data = content.map();
    } catch (const AmfError&) {
        stage::log(stage::LogLevel::error, "The settings are damaged; they are set aside.");
        std::string copy = DAMAGED_FILE_NAME;
        for (int number = 2; files.exists(copy, Files::Folder::storage); ++number) {
            copy = DAMAGED_FILE_NAME + std::string("-") + std::to_string(number);
        }
        mayWrite_ = files.write(copy, *file, Files::Readers::ownerOnly) == stage::FileStatus::done;
    }
}

Properties::~Properties() {
    if (isUnsaved_) flush();
}

Value Properties::getProperty(const std::string& key, Value defaultValue) const {
    const auto found = data.find(key);
    return found == data.end() || found->second.isNull() ? defaultValue : found->second;
}

void Properties::setProperty(const std::string& key, Value value, Flush when) {
    data[key] = std::move(value);
    if (when == Flush::now) flush();
}

void Properties::removeProperty(const std::string& key, Flush when) {
    data.erase(key);
    if (when == Flush::now) flush();
}

void Properties::flush() {
    if (!mayWrite_) return;
    const auto bytes = AMFSerializer::serialize(data);
    isUnsaved_ = Files().write(FILE_NAME, bytes, Files::Readers::ownerOnly) != stage::FileStatus::done;
    if (isUnsaved_) stage::log(stage::LogLevel::error, "The settings can't be saved.");
}

}  // namespace talvek

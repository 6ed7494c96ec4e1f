#include "talvek/text/string_table.h"

#include <fstream>
#include <iostream>
#include <memory>

#include <nlohmann/json.hpp>

#include "stage/world.h"

namespace talvek {

namespace {

struct TableOfTheRun {
    int32_t language = StringTable::CHS;
    std::unique_ptr<const StringTable> table;
    const StringTable none;
};

TableOfTheRun& ofTheRun() {
    return stage::World::current().get<TableOfTheRun>();
}

const char* fileOf(int32_t language) {
    switch (language) {
        case StringTable::CHS:
            return "chs.json";
        case StringTable::CHT:
            return "cht.json";
        case StringTable::EN:
            return "en.json";
        case StringTable::JP:
            return "jp.json";
        default:
            return nullptr;
    }
}

void log(std::string_view line) {
    std::clog << "StringTable : " << line << '\n';
}

}  // namespace

StringTable::StringTable(const std::filesystem::path& file) {
    std::ifstream stream(file);
    try {
        nlohmann::json::parse(stream).get_to(texts_);
    } catch (const nlohmann::json::exception& error) {
        log(file.string() + " can't be read: " + error.what());
    }
}

int32_t StringTable::language() {
    return ofTheRun().language;
}

void StringTable::setLanguage(int32_t language) {
    ofTheRun().language = language;
}

const StringTable& StringTable::inst() {
    TableOfTheRun& run = ofTheRun();
    if (run.table) return *run.table;

    const char* file = fileOf(run.language);
    if (!file) {
        log("无法识别的string table编码：" + std::to_string(run.language));
        return run.none;
    }
    run.table = std::make_unique<StringTable>(stage::World::current().settings.installation / "text" / file);
    return *run.table;
}

void StringTable::reset() {
    ofTheRun().table.reset();
}

std::string StringTable::getStr(std::string_view key, const TextMapping& mapping) const {
    const auto found = texts_.find(key);
    if (found == texts_.end()) {
        log("no text for " + std::string(key));
        return {};
    }
    std::string text = found->second;
    for (const auto& [token, value] : mapping) {
        if (!value) continue;
        if (const size_t place = text.find(token); place != std::string::npos) {
            text.replace(place, token.size(), *value);
        }
    }
    return text;
}

}  // namespace talvek

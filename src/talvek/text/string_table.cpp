/*
 * Loads the texts of one language from JSON and fills in their tokens. inst() picks the file by
 * the language set at that moment and keeps the table in the stage's world, where later look-ups
 * share it until reset(). An unreadable file or an unknown key is logged and ends in empty texts.
 */
#include "talvek/text/string_table.h"

#include <memory>

#include <nlohmann/json.hpp>

#include "stage/files.h"
#include "stage/log.h"
#include "stage/text_markup.h"
#include "stage/world.h"

namespace talvek {

namespace {

const std::map<int32_t, std::string_view> files = {
    {StringTable::CHS, "text/chs.json"},
    {StringTable::CHT, "text/cht.json"},
    {StringTable::EN, "text/en.json"},
    {StringTable::JP, "text/jp.json"},
};

struct TableOfTheRun {
    std::unique_ptr<const StringTable> table;
    const StringTable none;
};

TableOfTheRun& ofTheRun() {
    return stage::World::current().get<TableOfTheRun>();
}

void log(stage::LogLevel level, const std::string& line) {
    stage::log(level, "StringTable : " + line);
}

}  // namespace

TextReplacement TextReplacement::escaped(std::string token, std::string_view plain) {
    return {std::move(token), stage::escapeMarkup(plain)};
}

StringTable::StringTable(std::string_view file) {
    const auto content =
        stage::World::current().get<stage::Files>().readText(file, stage::Files::Folder::installation);
    try {
        // A missing file is parsed as an empty string, which throws too, so it ends in the same
        // log line and a table without texts.
        nlohmann::json::parse(content.value_or("")).get_to(texts_);
    } catch (const nlohmann::json::exception& error) {
        log(stage::LogLevel::error, std::string(file) + " can't be read: " + error.what());
    }
}

const StringTable& StringTable::inst() {
    TableOfTheRun& run = ofTheRun();
    if (run.table) return *run.table;

    const auto file = files.find(language());
    if (file == files.end()) {
        log(stage::LogLevel::error, "无法识别的string table编码：" + std::to_string(language()));
        // This isn't kept as the table, so the next call checks the language again.
        return run.none;
    }
    run.table = std::make_unique<StringTable>(file->second);
    return *run.table;
}

// Unused in this edition.
void StringTable::reset() {
    // References that inst() gave out earlier are invalid after this.
    ofTheRun().table.reset();
}

std::string StringTable::getStr(std::string_view key, const TextMapping& mapping) const {
    const auto found = texts_.find(key);
    if (found == texts_.end()) {
        log(stage::LogLevel::warning, "no text for " + std::string(key));
        return {};
    }
    std::string text = found->second;
    // Replacements run in order on the text as changed so far. With "$a $b", a value "$b" for "$a"
    // and "x" for "$b", the result is "x $b".
    for (const auto& [token, value] : mapping) {
        if (!value) continue;
        if (const size_t place = text.find(token); place != std::string::npos) {
            text.replace(place, token.size(), *value);
        }
    }
    return text;
}

}  // namespace talvek

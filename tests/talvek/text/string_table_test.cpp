/*
 * Checks two things: that the shipped text tables agree with the catalogue of keys and tokens, and
 * how StringTable picks a language, looks up a key and fills in tokens. The first part reads each
 * table as raw JSON, without StringTable, and takes tokens and markup apart with small parsers.
 * The second writes tiny tables into a temporary folder, or uses the installed game. A look-up
 * keeps the table it has loaded, so the order of setLanguage, getStr and reset matters in those
 * tests.
 */
#include "talvek/text/string_table.h"

#include <fstream>
#include <set>

#include <nlohmann/json.hpp>
#include <unistd.h>

#include "stage/world.h"

namespace talvek {
namespace {

using Tokens = std::multiset<std::string>;

// Each TEXT entry gives its key's name as a string, followed by its tokens. They are kept in a
// multiset, so a text that needs a token twice fails if it has it once.
const std::map<std::string, Tokens> catalogue = {
#define TEXT(key, ...) {#key, Tokens{__VA_ARGS__}},
#include "talvek/text/text_keys.inc"
#undef TEXT
};
// Callers know these two keys, but no language has a text for them.
const std::set<std::string> withoutText = {"FRAGMENTS_MSG_RESULT_COUNT", "ARTOFWAR_BOOK_EXCHANGE_RESPONSE"};

// An underscore isn't among them, so it ends a name: "$a_b" has the token "$a".
constexpr const char* nameCharacters = "abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789";

// "[$name]" and "$name" are different tokens.
Tokens tokensOf(const std::string& text) {
    Tokens found;
    for (size_t sign = text.find('$'); sign != std::string::npos; sign = text.find('$', sign + 1)) {
        const bool bracketed = sign > 0 && text[sign - 1] == '[';
        // A name that runs to the end of the text gives npos, which is cut to the size so that the
        // lengths below stay right.
        const size_t end = std::min(text.find_first_not_of(nameCharacters, sign + 1), text.size());
        // In "[$name]" the sign is at 1 and the end at 6, so 7 characters are taken from 0, both
        // brackets included. After an opening bracket the character behind the name is taken
        // whatever it is, so a bracket left open doesn't match the catalogue.
        found.insert(bracketed ? text.substr(sign - 1, end - sign + 2) : text.substr(sign, end - sign));
    }
    return found;
}

// Keeps a stack of open elements: each closing tag must name the one opened last, and nothing may
// be left at the end. A "<" without a later ">" counts as not closed.
bool markupCloses(const std::string& text) {
    std::vector<std::string> open;
    for (size_t start = text.find('<'); start != std::string::npos; start = text.find('<', start + 1)) {
        const size_t end = text.find('>', start);
        if (end == std::string::npos) return false;
        // An element such as "<br />" closes itself and never goes on the stack.
        if (text[end - 1] == '/') continue;
        const bool closes = text[start + 1] == '/';
        const size_t name = start + (closes ? 2 : 1);
        // The ">" found above ends the name at the latest, so the search can't fail; "<font
        // color='#ff0000'>" gives "font".
        const std::string element = text.substr(name, text.find_first_not_of(nameCharacters, name) - name);
        if (!closes) {
            open.push_back(element);
        } else {
            if (open.empty() || open.back() != element) return false;
            open.pop_back();
        }
    }
    return open.empty();
}

// Reads a table as a list, so that a key given twice shows.
std::vector<std::pair<std::string, std::string>> readTable(const std::filesystem::path& file) {
    std::vector<std::pair<std::string, std::string>> texts;
    std::ifstream stream(file);
    // The parsed object would hold a key only once, so the list is gathered from the parser's
    // events, which come in the order of the file.
    const auto whole = nlohmann::json::parse(
        stream, [&](int, nlohmann::json::parse_event_t event, const nlohmann::json& value) {
            if (event == nlohmann::json::parse_event_t::key) texts.emplace_back(value, "");
            // A value follows its key, so it belongs to the pair added last. This needs a flat
            // table of strings; a value of another type throws here.
            if (event == nlohmann::json::parse_event_t::value) texts.back().second = value;
            return true;
        });
    EXPECT_TRUE(whole.is_object());
    return texts;
}

TEST(TextTables, EveryLanguageHasEachTextOnceWithItsTokensAndSoundMarkup) {
    size_t tables = 0;
    for (const auto& file : std::filesystem::directory_iterator(TALVEK_CONTENT "/text")) {
        const std::string language = file.path().stem();
        SCOPED_TRACE(language);
        std::set<std::string> missing;
        // Starts with all keys that must have a text; each one met is taken out, and what is left
        // over has no text in this language.
        for (const auto& [key, tokens] : catalogue) {
            if (!withoutText.contains(key)) missing.insert(key);
        }
        for (const auto& [key, text] : readTable(file.path())) {
            SCOPED_TRACE(key);
            // The second time a key comes, it is gone from the set and erase returns 0. This must
            // stop the test, as catalogue.at below would throw for an unknown key.
            ASSERT_EQ(missing.erase(key), 1u) << "unknown, or given twice";
            EXPECT_EQ(tokensOf(text), catalogue.at(key));
            // Looks for a backslash followed by an n, not for a line break.
            EXPECT_EQ(text.find("\\n"), std::string::npos) << "shows as a backslash in some fields";
            // The English line opens an element where it means to close it; fields read it leniently.
            const bool knownSlip = language == "en" && key == "HERO_GUARD_DEVELOP";
            // For the known slip the markup must not close, so mending that line fails here until
            // the exception is removed.
            EXPECT_NE(markupCloses(text), knownSlip);
        }
        EXPECT_THAT(missing, testing::IsEmpty());
        ++tables;
    }
    // An empty folder would otherwise pass without a single check.
    EXPECT_GE(tables, 1u);
}

// Gives each test its own small installation. The world is made before SetUp writes the tables, so
// they can be read only later, by a look-up.
class StringTableTest : public testing::Test {
  protected:
    void SetUp() override {
        std::filesystem::create_directories(folder_ / "text");
        write("en",
              {{"NAME", "Gold"}, {"EMPTY", ""}, {"TWICE", "$a $a"}, {"GUARD", "[$name][$slv], [$name2]"}});
        write("chs", {{"NAME", "黄金"}});
    }
    void TearDown() override { std::filesystem::remove_all(folder_); }

    void write(const std::string& language, const nlohmann::json& texts) const {
        // The stream is a temporary, so the file is complete and closed when this statement ends.
        std::ofstream(folder_ / "text" / (language + ".json")) << texts;
    }

    // Must be declared before the world, which is built from it. The process number keeps test
    // programs that run side by side apart.
    const std::filesystem::path folder_ =
        std::filesystem::temp_directory_path() / ("string_table_" + std::to_string(getpid()));
    stage::World world_{{.installation = folder_, .storage = folder_}};
};

TEST_F(StringTableTest, TheFirstLookUpFixesTheLanguageUntilReset) {
    EXPECT_EQ(StringTable::language(), StringTable::CHS);
    StringTable::setLanguage(StringTable::EN);
    EXPECT_EQ(StringTable::inst().getStr("NAME"), "Gold");
    StringTable::setLanguage(StringTable::CHS);
    // The Chinese table isn't loaded yet: the look-up before has settled on English.
    EXPECT_EQ(StringTable::inst().getStr("NAME"), "Gold");
    StringTable::reset();
    EXPECT_EQ(StringTable::inst().getStr("NAME"), "黄金");
}

TEST_F(StringTableTest, AnUnknownLanguageHasNoTextsAndIsNotKept) {
    StringTable::setLanguage(5);
    EXPECT_EQ(StringTable::inst().getStr("NAME"), "");
    // No reset is needed here, unlike after a look-up in a language that has a table.
    StringTable::setLanguage(StringTable::EN);
    EXPECT_EQ(StringTable::inst().getStr("NAME"), "Gold");
}

TEST_F(StringTableTest, ATokenGivesWayToItsValueWhereItStandsFirst) {
    StringTable::setLanguage(StringTable::EN);
    // The second value of "GUARD" is empty and takes its token away, while a nullopt leaves the
    // token standing. "$slv" without brackets replaces only the inner part, so "[2.5]" keeps them.
    // A token that the text lacks is ignored, and an unknown key gives the same as an empty text.
    const struct {
        const char* key;
        TextMapping mapping;
        const char* shown;
    } cases[] = {
        {"GUARD", {}, "[$name][$slv], [$name2]"},
        {"GUARD", {{"[$name]", "Yu"}, {"[$slv]", ""}, {"[$name2]", 7}}, "Yu, 7"},
        {"GUARD", {{"[$name]", std::nullopt}, {"$slv", 2.5}, {"$result", "x"}}, "[$name][2.5], [$name2]"},
        {"TWICE", {{"$a", 1}}, "1 $a"},
        {"EMPTY", {}, ""},
        {"UNKNOWN", {{"$a", 1}}, ""},
    };
    for (const auto& [key, mapping, shown] : cases) {
        EXPECT_EQ(StringTable::inst().getStr(key, mapping), shown);
    }
}

TEST(TextTables, TheInstalledGameShowsItsEnglishTexts) {
    stage::World world({.installation = TALVEK_GAME, .storage = {}});
    StringTable::setLanguage(StringTable::EN);
    EXPECT_EQ(StringTable::inst().getStr(StringTable::UI_LOGIN_BONUS_TXT, {{"$day", 7}}),
              "- Claim after a total of 7 days");
    // The blanks at both ends belong to the text and must survive the loading.
    EXPECT_EQ(StringTable::inst().getStr(StringTable::FRIEND_PK_RESULT_TIPS_02), " days ago ");
}

}  // namespace
}  // namespace talvek

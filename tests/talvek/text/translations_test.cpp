// What screens rely on in the Chinese and Japanese tables, beyond keys and tokens.
#include <fstream>
#include <regex>
#include <set>

#include <nlohmann/json.hpp>
#include <unicode/ucnv.h>
#include <unicode/uniset.h>

#include "stage/fonts.h"
#include "stage/world.h"

namespace talvek {
namespace {

using Table = std::map<std::string, std::string>;
using Keys = std::set<std::string>;
using Counts = std::map<std::string, int>;

// Reads the file anew on each call. A key given twice would go unnoticed in this map.
Table tableOf(const std::string& language) {
    return nlohmann::json::parse(std::ifstream(TALVEK_CONTENT "/text/" + language + ".json"));
}

// The pattern may match anywhere in the text unless it is anchored. The regex sees single bytes of
// UTF-8, so a character beyond ASCII must stand in a sequence or an alternative, as in "(:|：)"; in
// a bracket class each of its bytes would count by itself.
Keys keysWhere(const Table& table, const std::string& pattern) {
    const std::regex wanted(pattern);
    Keys found;
    for (const auto& [key, text] : table) {
        if (std::regex_search(text, wanted)) found.insert(key);
    }
    return found;
}

// A key without the part gets no entry, rather than a count of 0. So comparing the result with a
// list also proves that no other text has the part.
Counts countsOf(const Table& table, std::string_view part) {
    Counts counts;
    for (const auto& [key, text] : table) {
        for (auto place = text.find(part); place != text.npos; place = text.find(part, place + 1))
            ++counts[key];
    }
    return counts;
}

// The keys whose texts have a Chinese character that a country's own character set lacks.
Keys keysOutside(const Table& table, const char* characterSet) {
    // ICU calls do nothing once this holds a failure, so the one check after the last of them
    // covers them all.
    UErrorCode error = U_ZERO_ERROR;
    icu::UnicodeSet foreign(u"[:Han:]", error), known;
    const icu::LocalUConverterPointer converter(ucnv_open(characterSet, &error));
    // Asks for the characters that can be converted to the character set and back unchanged; one
    // that is merely replaced by something similar doesn't count as known.
    ucnv_getUnicodeSet(converter.getAlias(), known.toUSet(), UCNV_ROUNDTRIP_SET, &error);
    EXPECT_TRUE(U_SUCCESS(error)) << characterSet;
    // What remains are the Han characters that the set lacks. Kana, Latin letters and punctuation
    // were never in it, so they are not reported even if the set lacks them too.
    foreign.removeAll(known);
    Keys found;
    for (const auto& [key, text] : table) {
        if (foreign.containsSome(icu::UnicodeString::fromUTF8(text))) found.insert(key);
    }
    return found;
}

// Runs each TEST_P below once for every language named in the instantiation, with that language's
// table read afresh. The language must be declared before the table, which is initialised from it.
struct Translation : testing::TestWithParam<std::string> {
    const std::string language = GetParam();
    const Table table = tableOf(language);
};

TEST_P(Translation, HasNoEmptyTextAndTheFontsDrawAllOfThem) {
    stage::World world({.installation = TALVEK_GAME, .storage = {}});
    auto& fonts = world.get<stage::Fonts>();
    // The fonts go by other language codes than the tables. A language added to the instantiation
    // needs a pair here, or at() throws.
    fonts.setLanguage(Table{{"chs", "zh-cn"}, {"cht", "zh-tw"}, {"jp", "ja"}}.at(language));
    for (const auto& [key, text] : table) {
        EXPECT_FALSE(text.empty()) << key;
        EXPECT_TRUE(fonts.canDraw(text, {.size = 20.0})) << key;
    }
    // This text is not translated: all tables carry the English one. The checks of character sets
    // further down have to make room for it.
    EXPECT_EQ(table.at("GAME_CP_INFO"), tableOf("en").at("GAME_CP_INFO"));
}

// Only these reach fields that read markup.
TEST_P(Translation, HasMarkupWhereEnglishHasIt) {
    const Table english = tableOf("en");
    // Works both ways: markup that a translation has lost fails, and so does markup that it has
    // added.
    EXPECT_EQ(keysWhere(table, "<"), keysWhere(english, "<"));
    // Finds each "<" that begins neither a font element in one of three colours nor its end. Two
    // texts may have such a thing: one starts with "<br />", and the other takes its colour from a
    // token, "<font color=[$color]>". Both are pinned down below.
    EXPECT_EQ(keysWhere(table, "<(?!font color='#(00ff00|ff0000|ffff00)'>|/font>)"),
              (Keys{"EQUIP_MSG_SELL_CONFIRM", "HERO_GUARD_DEVELOP"}));
    EXPECT_THAT(table.at("EQUIP_MSG_SELL_CONFIRM"), testing::StartsWith("<br />"));
    EXPECT_THAT(
        table.at("HERO_GUARD_DEVELOP"),
        testing::EndsWith("<font color='#ffff00'>(Lv[$lv])</font> <font color=[$color]>[$name]</font> "
                          "<font color='#00ff00'>[$slv]</font>"));
    EXPECT_EQ(table.at("ARTOFWAR_BOOK_TIPS01"), english.at("ARTOFWAR_BOOK_TIPS01"));
    // Red is counted by occurrence, so a text that should have three red parts fails with two.
    // Green, below, is compared only by which texts have it.
    EXPECT_EQ(countsOf(table, "#ff0000"), (Counts{{"ARTOFWAR_BOOK_PRACTICE_ERROR_BAG_FULL", 3},
                                                  {"UI_ARENA_TODAY_ATTACK_TXT", 1},
                                                  {"UI_ARENA_TODAY_DEFENSE_TXT", 1},
                                                  {"UI_HERO_NEEDS_STARS_TXT", 1}}));
    EXPECT_EQ(keysWhere(table, "#00ff00"), keysWhere(english, "#00ff00"));
}

TEST_P(Translation, BreaksItsLinesWhereTheScreensHaveRoom) {
    // Their callers put a list or a further line behind them.
    const Keys leadingOn = {"LAST_BLOOD_TIME_NOT_ENOUGH",     "EQUIP_EXP_UP_WARNING",
                            "HERO_QUALITY_UP_WARNING",        "HERO_LEVEL_UP_WARNNING",
                            "INPOUR_MSG_CONFIRM_DESCRIPTION", "ARTOFWAR_BOOK_SELECT_BOOK_RESPONSE"};
    // The set must match exactly: a final line break lost from one of these texts, or added to
    // another, fails.
    EXPECT_EQ(keysWhere(table, "\n$"), leadingOn);

    // The number of line breaks in each text, not of lines: "GAME_CP_INFO" has 10 and doesn't end
    // with one, so it fills 11 lines. Any text not entered here or below must have none.
    Counts breaks = {{"GAME_CP_INFO", 10},
                     {"ARTOFWAR_BOOK_PRACTICE_ERROR_BAG_FULL", 4},
                     {"BATTLE_ARRAY_OPEN_TXT", 3},
                     {"ARTOFWAR_BOOK_TIPS02", 2},
                     {"UI_SYSTEM_ACCOUNT_BIND_INFO_TXT", 2},
                     {"UI_BODYGUARD_EQUIP_LIST_TITLE_TXT02", 2}};
    // One break in all, which is the final one checked above, so these texts have no break in
    // their middle.
    for (const auto& key : leadingOn) breaks[key] = 1;
    for (const char* key : {"HERO_GUARD_ADD_VALUE", "HERO_GUARD_ADD_VALUE_REPLACE", "HERO_GUARD_EQUIP_VALUES",
                            "SYSTEM_MSG_QUALITY_ANDROID_TIPS", "ARTOFWAR_DECOMPOSTION_TIPS02",
                            "ARTOFWAR_DECOMPOSTION_RESPONSE_TIPS02", "DECOMPOSE_TIPS02", "DECOMPOSE_TIPS04",
                            "BATTLE_ARRAY_OPEN_LEVEL_ENOUGH_TXT", "UI_SUM_EQUIP_UPGRADE_EXP_TXT",
                            "UI_FRIENDS_INVITATION_INTRO_TXT", "UI_BODYGUARD_LIST_TITLE_TXT02",
                            "UI_BATTLE_SWEEP_AWAY_TITLE_TXT02", "UI_BATTLE_SWEEP_AWAY_SUB_TITLE_TXT02"})
        breaks[key] = 1;
    EXPECT_EQ(countsOf(table, "\n"), breaks);
    // These texts break their lines with a carriage return instead. Turning it into a line feed
    // would fail here and in the count above.
    EXPECT_EQ(countsOf(table, "\r"), (Counts{{"FIGHT_RANKING_ERROR_UPLOAD_NOT_READY", 1},
                                             {"FIGHT_RANKING_MSG_UPLOAD_SUCCESS_OUT", 1},
                                             {"ARENA_ERROR_ATTACK_COOLING_DOWN", 1},
                                             {"ARENA_MSG_BUY_ATTACK_SUCCESS", 2}}));
    // A backslash would mean an escape that was written twice and reached the text as characters.
    EXPECT_THAT(countsOf(table, "\\"), testing::IsEmpty());
}

TEST_P(Translation, MarksTheHintLinesThatEnglishMarks) {
    Keys marked = keysWhere(tableOf("en"), "^>");
    // The Japanese text lacks the mark that the English one has. Taking it out of the expected set
    // also means that it must not have one.
    if (language == "jp") marked.erase("UI_FIGHT_INFO_TXT");
    EXPECT_EQ(keysWhere(table, "^>"), marked);
    EXPECT_THAT(table.at("UI_LOGIN_BONUS_TXT"), testing::StartsWith("- "));
}

TEST_P(Translation, NamesTheUnitOfAWaitOnce) {
    // This text brings the unit itself, as it begins with the word for minutes. The three below
    // begin with the word for "after" instead, so they name no unit at that place. Simplified
    // Chinese writes that word 后, the other two languages 後.
    EXPECT_THAT(table.at("RANDOM_SHOP_FREE_AFTER"), testing::StartsWith("分"));
    for (const char* key : {"UI_OFFICIAL_RANK_PARADE_LAST_TIME_TXT", "UI_BOSS_OPEN_TXT", "UI_BOSS_CLOSE_TXT"})
        EXPECT_THAT(table.at(key), testing::StartsWith(language == "chs" ? "后" : "後"));
}

// The wording around a number differs between languages, so each number is looked for anywhere in
// its text. Where 六, the numeral for six, is asked for, Japanese has it too, because it shares
// those two texts with simplified Chinese, as the last test of this file requires.
TEST_P(Translation, StatesTheNumbersOfTheRules) {
    const Table numbers = {{"UI_ACCOUNT_INPUT_TXT02", "六"},
                           {"UI_BIND_ACCOUNT_PW_TXT", "6"},
                           {"UI_ACCOUNT_INPUT_PASSWORD_ERROR_TXT", "6"},
                           {"UI_SYSTEM_ACCOUNT_BIND_BONUS_TXT", "300"},
                           {"UI_BATTLE_SWEEP_AWAY_ITEM_TXT03", "5"},
                           {"ARTOFWAR_BOOK_TIPS02", "20"},
                           {"ARTOFWAR_BOOK_SELL_ALL_CARD_STR", "1"},
                           {"HERO_HIGH_STRENGTHEN_LEVEL_NOT_ENOUGH", "六"}};
    for (const auto& [key, number] : numbers) EXPECT_THAT(table.at(key), testing::HasSubstr(number));
}

// The language becomes the last part of each test's name, so a failure shows which table it is
// about.
INSTANTIATE_TEST_SUITE_P(, Translation, testing::Values("chs", "cht", "jp"),
                         [](const auto& language) { return language.param; });

TEST(Translations, SimplifiedChineseKeepsItsCharactersAndClosingBlanks) {
    const Table table = tableOf("chs");
    // No exception is needed for "GAME_CP_INFO" here, unlike in the traditional table: all its Han
    // characters are in this set.
    EXPECT_THAT(keysOutside(table, "GB2312"), testing::IsEmpty());
    // Neither the wide ideographic space, nor the ellipsis character, nor a tab may occur
    // anywhere.
    EXPECT_THAT(keysWhere(table, "　|…|\t"), testing::IsEmpty());
    // The closing blank is part of these texts. An editor that trims the ends of texts would empty
    // this set, and a stray blank elsewhere would enlarge it.
    EXPECT_EQ(keysWhere(table, " $"),
              (Keys{"CONFIRM_ERROR_MSG_UNDEFINED", "BONUS_ERROR_MSG_PREFIX", "FRIEND_MSG_OPEN_URL",
                    "FRIEND_MSG_DEST_ID", "UI_LASTB_LAST_BATTLE_TXT", "PANEL_CONFIRM_MSG_BUY_ENERGY"}));
}

TEST(Translations, TraditionalChineseKeepsItsCharactersAndClosingMarks) {
    const Table table = tableOf("cht");
    // The exception is the text that all tables share with English, so its characters don't follow
    // the traditional set.
    EXPECT_EQ(keysOutside(table, "Big5"), Keys{"GAME_CP_INFO"});
    // Unlike in the simplified table, the ellipsis character is allowed here.
    EXPECT_THAT(keysWhere(table, "　|\t"), testing::IsEmpty());
    EXPECT_EQ(keysWhere(table, " $"),
              (Keys{"GIFTKEY_ERROR_DATA_NOT_EXIST", "BONUS_ERROR_MSG_PREFIX", "FRIEND_MSG_OPEN_URL",
                    "FRIEND_MSG_DEST_ID", "UI_LASTB_LAST_BATTLE_TXT", "PANEL_CONFIRM_MSG_BUY_ENERGY"}));
    // Both sides search the same table: a text that has "$rankNo" must have two blanks before it.
    // No key is named, so a further text with that token is held to the same rule.
    EXPECT_EQ(keysWhere(table, "  \\$rankNo"), keysWhere(table, "\\$rankNo"));
    // The colon may be narrow or wide, with at most one blank behind it. "FRIEND_MSG_OPEN_URL" is
    // also in the set above, so it ends in a colon and a blank; "CONFIRM_ERROR_MSG_UNDEFINED" is
    // only in this one, so it ends in the colon itself.
    EXPECT_EQ(keysWhere(table, "(:|：) ?$"), (Keys{"CONFIRM_ERROR_MSG_UNDEFINED",
                                                   "BUY_ACTIVITY_TIME_CONTENT",
                                                   "BONUS_ERROR_MSG_PREFIX",
                                                   "CARDS_BAG_CONFIRM_SELL_ALL_CARD_INFO",
                                                   "CARDS_BAG_CONFIRM_SELL_ALL_CARD_INFO_WITH_GUARD",
                                                   "HERO_GUARD_ADD_EXCHANGE_TIPS",
                                                   "HERO_GUARD_ADD_TIPS",
                                                   "HERO_GUARD_EQUIP_TIPS",
                                                   "FRAGMENTS_MSG_CONSUME",
                                                   "FRAGMENTS_MSG_RESULT",
                                                   "FRAGMENTS_ERROR_TITLE",
                                                   "FRIEND_PK_GET_PVPPOINT",
                                                   "FRIEND_MSG_OPEN_URL",
                                                   "FRIEND_MSG_DEST_ID",
                                                   "FRIEND_ERROR_MSG_SIGNITURE_IN_SENSITIVE_WORD",
                                                   "PLATFORM_MSG_ERROR_INIT",
                                                   "PLATFORM_MSG_ERROR_LOGIN",
                                                   "PLATFORM_MSG_ERROR_PAY",
                                                   "STORE_MSG_CURRENT_ENERGY",
                                                   "SYSTEM_MSG_BIND_ACCOUNT_SUCCESS",
                                                   "USER_ERROR_NAME_IN_SENSITIVE_WORD",
                                                   "INTIVE_INVITER_IS",
                                                   "INTIVE_INVITEE_REWARD",
                                                   "DECOMPOSE_CONFIRM_TXT",
                                                   "DECOMPOSE_GET_TXT",
                                                   "TACTIAL_REFRESH_REINFOREMENT_COST_CASH",
                                                   "UI_BONUS_PROGRESS_TXT",
                                                   "UI_SELECTED_EQUIP_SCROLL_TXT"}));
}

TEST(Translations, JapaneseSharesOnlyTheKnownTextsWithSimplifiedChinese) {
    // A copy that can be changed, since the shared texts are taken out of it before the last
    // check.
    Table table = tableOf("jp");
    // Here the wide space is allowed, but in these two texts only.
    EXPECT_EQ(keysWhere(table, "　"), (Keys{"CONFIRM_ERROR_MSG_UNDEFINED", "UI_BOSS_BONUS_NUMBER_TXT"}));
    EXPECT_EQ(keysWhere(table, "[ \t]$"), Keys{"UI_VIP_LEVEL_NAME_TXT"});
    EXPECT_EQ(table.at("GIFTKEY_ERROR_DATA_NOT_EXIST_CORVESSA"), table.at("GIFTKEY_ERROR_DATA_NOT_EXIST"));

    const Table chinese = tableOf("chs");
    // The Japanese table has the simplified Chinese text for these keys, character for character.
    // A translation of one of them fails below until its key is taken off this list.
    for (const char* key : {"GAME_CP_INFO",
                            "HERO_HIGH_STRENGTHEN_TITLE",
                            "HERO_HIGH_STRENGTHEN_ERROR_STRING",
                            "HERO_HIGH_STRENGTHEN_LEVEL_NOT_ENOUGH",
                            "HERO_HIGH_STRENGTHEN_DATA_NOT_EXIST",
                            "HERO_HIGH_HIGH_STRENGTHEN_LEVEL_GET_MAX",
                            "HERO_GUARD_DEVELOP",
                            "UI_BODYGUARD_CLICK_OPEN_TXT",
                            "INPOUR_MSG_CONFIRM_BUY_MONTHCARD",
                            "INPOUR_MSG_CONFIRM_BUY_LEGENDBOX",
                            "LEGEND_BOX_UNDUE",
                            "ARTOFWAR_DECOMPOSITION_TITLE",
                            "ARTOFWAR_DECOMPOSTION_TIPS01",
                            "ARTOFWAR_DECOMPOSTION_TIPS02",
                            "ARTOFWAR_DECOMPOSTION_RESPONSE_TITLE",
                            "ARTOFWAR_DECOMPOSTION_RESPONSE_TIPS02",
                            "UI_ARTOFWAR_LEVEL_UP_TXT",
                            "DECOMPOSE_TIPS02",
                            "GAME_EVENT_TIME_TO_CLOSE",
                            "GAME_EVENT_TIME_TO_OPEN",
                            "TEMPLE_BUY_BATTLE_TIME",
                            "TEMPLE_BUY_TIME_FIAL_LASTTIME_NOT_ENOUGH",
                            "TEMPLE_BUY_TIME_FIAL_CASH_NOT_ENOUGH",
                            "TEMPLE_BUY_TIME_COMMON_TEXT",
                            "UI_ACCOUNT_INPUT_TXT01",
                            "UI_ACCOUNT_INPUT_TXT02",
                            "UI_BIND_ACCOUNT_EMAL_TXT",
                            "UI_BIND_ACCOUNT_PW_TXT",
                            "UI_BIND_ACCOUNT_CONFIRM_PW_TXT"}) {
        EXPECT_EQ(table.at(key), chinese.at(key));
        // Must come before the check of the character set, which would otherwise report those
        // shared texts that have simplified characters unknown to Shift_JIS.
        table.erase(key);
    }
    // With the shared texts gone, this finds Chinese left in any other text, as far as it has a
    // character that Shift_JIS lacks. Chinese written only with characters that Japanese uses too
    // would pass.
    EXPECT_THAT(keysOutside(table, "Shift_JIS"), testing::IsEmpty());
}

}  // namespace
}  // namespace talvek

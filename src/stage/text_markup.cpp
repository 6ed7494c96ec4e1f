/*
 * Turns markup into plain text and a list of formatted byte ranges, and escapes typed text so that
 * it isn't taken for markup. The reader goes through the input once: a tag changes the stack of
 * open elements or asks for a line break, and everything else goes into the text. The merged
 * format of the open elements applies from the start of the current run, so the run has to be
 * ended before the stack changes. The small helpers take a view by reference and move it past what
 * they have read, which is how the attribute reader advances.
 */
#include "stage/text_markup.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace stage {
namespace {

constexpr std::string_view blanks = " \t\r\n";

bool isLetter(char c) {
    return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
}

std::string lowerCase(std::string_view word) {
    std::string lower(word);
    for (char& c : lower) {
        if (c >= 'A' && c <= 'Z') c = static_cast<char>(c - 'A' + 'a');
    }
    return lower;
}

// When nothing but blanks is left, the search gives npos; the minimum turns that into the whole
// length, as a view may not be shortened by more than it holds.
void skipBlanks(std::string_view& rest) {
    rest.remove_prefix(std::min(rest.find_first_not_of(blanks), rest.size()));
}

// The character that ended the search stays at the front of `rest` for the caller to look at.
// Without one, everything left is taken.
std::string_view takeUntil(std::string_view& rest, std::string_view ends) {
    const std::string_view taken = rest.substr(0, rest.find_first_of(ends));
    rest.remove_prefix(taken.size());
    return taken;
}

// The first byte tells the length and carries the highest bits, and each further byte carries six
// more. U+00A0, for one, becomes 0xC0 | 2 and 0x80 | 0x20, that is C2 A0. The ranges aren't
// checked here: readEntity has already refused surrogates and whatever lies above 0x10FFFF.
void appendUtf8(std::string& text, std::uint32_t character) {
    const auto rest = [&](int shift) { text += static_cast<char>(0x80 | ((character >> shift) & 0x3F)); };
    if (character < 0x80) {
        text += static_cast<char>(character);
    } else if (character < 0x800) {
        text += static_cast<char>(0xC0 | (character >> 6));
        rest(0);
    } else if (character < 0x10000) {
        text += static_cast<char>(0xE0 | (character >> 12));
        rest(6), rest(0);
    } else {
        text += static_cast<char>(0xF0 | (character >> 18));
        rest(12), rest(6), rest(0);
    }
}

struct Entity {
    std::string_view name;
    std::string_view text;
};
// Names are compared with their case. One that is added here may have at most ten characters,
// because readEntity looks for the semicolon within twelve bytes, counting the ampersand.
constexpr Entity entities[] = {{"lt", "<"},    {"gt", ">"},   {"amp", "&"},
                               {"quot", "\""}, {"apos", "'"}, {"nbsp", "\u00A0"}};

// The length of the entity at the start of `rest`, whose meaning is added to `text`; 0 when there is no
// entity.
std::size_t readEntity(std::string_view rest, std::string& text) {
    // The short window keeps an ampersand in ordinary prose from being paired with a semicolon far
    // behind it. The longest plain code point, "&#x10FFFF;", takes ten bytes and fits.
    const std::size_t end = rest.substr(0, 12).find(';');
    if (end == std::string_view::npos) return 0;
    // `rest` begins with the ampersand, so `end` is at least 1 and the subtraction can't wrap. For
    // "&lt;" the semicolon is at 3, the name is the two characters from 1, and 4 is returned.
    std::string_view name = rest.substr(1, end - 1);
    for (const Entity& entity : entities) {
        if (entity.name == name) return text += entity.text, end + 1;
    }
    if (!name.starts_with('#')) return 0;
    name.remove_prefix(1);
    const bool hexadecimal = name.starts_with('x') || name.starts_with('X');
    if (hexadecimal) name.remove_prefix(1);
    std::uint32_t character = 0;
    const auto [stop, error] =
        std::from_chars(name.data(), name.data() + name.size(), character, hexadecimal ? 16 : 10);
    // Control characters are refused, so "&#10;" stays in the text as it was written instead of
    // breaking the line. Surrogates are no characters of their own and have no valid UTF-8 form.
    const bool isCharacter =
        character >= 0x20 && character <= 0x10FFFF && (character < 0xD800 || character > 0xDFFF);
    // The number has to fill the whole name: "&#65x;" isn't read as "A" but kept letter by letter.
    if (error != std::errc() || stop != name.data() + name.size() || !isCharacter) return 0;
    appendUtf8(text, character);
    return end + 1;
}

std::optional<Colour> readColour(std::string_view value) {
    if (value.starts_with('#')) {
        value.remove_prefix(1);
    } else if (value.starts_with("0x")) {
        value.remove_prefix(2);
    }
    std::uint32_t colour = 0;
    const auto [stop, error] = std::from_chars(value.data(), value.data() + value.size(), colour, 16);
    // Exactly six digits must follow the prefix, so a short form such as "#fff" gives no colour.
    if (error != std::errc() || stop != value.data() + value.size() || value.size() != 6) return {};
    return Colour(colour);
}

std::optional<double> readSize(std::string_view value) {
    double size = 0;
    const auto [stop, error] = std::from_chars(value.data(), value.data() + value.size(), size);
    // from_chars also accepts "nan", which would pass both comparisons, hence the test for a
    // finite number. Where the number stopped doesn't matter: "14px" gives 14.
    if (error != std::errc() || !std::isfinite(size) || size < 1 || size > 500) return {};
    return size;
}

// Reads pairs of name and value until the tag is used up. A name without "=" is passed over, and
// so is the value of a name that isn't known. Every round must take at least one character off
// `rest`, or the loop wouldn't end.
TextFormat readFontAttributes(std::string_view rest) {
    TextFormat format;
    for (skipBlanks(rest); !rest.empty(); skipBlanks(rest)) {
        const std::string name = lowerCase(takeUntil(rest, " \t\r\n=/"));
        skipBlanks(rest);
        if (!rest.starts_with('=')) {
            // With no name and no "=", the next character is a slash, as in "<font/>". It stops
            // takeUntil at once, so it has to be taken off here.
            if (name.empty()) rest.remove_prefix(1);
            continue;
        }
        rest.remove_prefix(1);
        skipBlanks(rest);
        std::string_view value;
        if (rest.starts_with('"') || rest.starts_with('\'')) {
            const char quote = rest.front();
            rest.remove_prefix(1);
            value = takeUntil(rest, std::string_view(&quote, 1));
            // A quote that is never closed lets the value run to the end of the tag, and then
            // there is nothing left to remove.
            if (!rest.empty()) rest.remove_prefix(1);
        } else {
            value = takeUntil(rest, blanks);
        }
        if (name == "color") format.colour = readColour(value);
        if (name == "size") format.size = readSize(value);
        if (name == "face" && !value.empty()) format.font = value;
    }
    return format;
}

// Where the tag that starts at `begin` closes. A ">" within quotes belongs to the value, unless the quote is
// never closed. npos when it isn't a tag at all: "a < b", "<3", or a "<" without any ">".
std::size_t endOfTag(std::string_view markup, std::size_t begin) {
    // A "<" at the very end counts as followed by a blank and so is no tag.
    const char first = begin + 1 < markup.size() ? markup[begin + 1] : ' ';
    if (!isLetter(first) && first != '/' && first != '!' && first != '?') return std::string_view::npos;
    char quote = 0;
    char previous = 0;
    for (std::size_t i = begin + 1; i < markup.size(); ++i) {
        const char c = markup[i];
        if (quote) {
            if (c == quote) quote = 0;
        } else if ((c == '"' || c == '\'') && previous == '=') {
            quote = c;
        } else if (c == '>') {
            return i;
        }
        // Blanks are passed over, so that a quote also opens a value in `color = "..."`. A quote
        // that doesn't follow "=" is an ordinary character and can't hide the end of the tag.
        if (blanks.find(c) == std::string_view::npos) previous = c;
    }
    // Reached with a quote still open, or without any ">" at all. For `<font face="a>b` the tag
    // ends at the first ">" after all, and "b" is kept as text.
    return markup.find('>', begin);
}

// Serves for a single text: `read` moves the result out at the end and doesn't reset the other
// fields.
class MarkupReader {
  public:
    StyledText read(std::string_view markup) {
        // Beyond the last ">" no tag can close, so a "<" there is plain text at once, without a
        // search to the end for each one.
        const std::size_t lastEnd = markup.rfind('>');
        std::size_t i = 0;
        while (i < markup.size()) {
            const char c = markup[i];
            const std::string_view rest = markup.substr(i);
            if (c == '<' && lastEnd != std::string_view::npos && i < lastEnd) {
                if (const std::size_t end = endOfTag(markup, i); end != std::string_view::npos) {
                    readTag(markup.substr(i + 1, end - i - 1));
                    i = end + 1;
                    continue;
                }
            } else if (c == '\r' || c == '\n' || rest.starts_with("\\n")) {
                addBreak();
                // "\r\n" is one break of two characters, and so is a backslash with its n; a lone
                // carriage return or line feed takes one.
                i += rest.starts_with("\r\n") || c == '\\' ? 2 : 1;
                continue;
            } else if (c == '&') {
                // readEntity appends to the text itself, so a paragraph break that is due must be
                // written before it. If it turns out to be no entity, the ampersand is added below
                // like any other character.
                startText();
                if (const std::size_t length = readEntity(rest, result_.text)) {
                    i += length;
                    continue;
                }
            }
            startText();
            result_.text += c;
            ++i;
        }
        // Elements that were never closed apply up to the end of the text.
        endRun();
        return std::move(result_);
    }

  private:
    struct Element {
        std::string name;
        TextFormat format;
    };

    void readTag(std::string_view tag) {
        const bool closes = tag.starts_with('/');
        if (closes) tag.remove_prefix(1);
        const std::string name = lowerCase(takeUntil(tag, " \t\r\n/"));
        if (name == "br") {
            addBreak();
        } else if (name == "p") {
            // Opening and closing tags both merely ask for a break, and asking twice still gives
            // one. "<p>a</p><p>b</p>" becomes "a\nb": the first tag finds no text before it, and
            // the last break is never written because nothing follows.
            breakIsDue_ = breakIsDue_ || !(result_.text.empty() || result_.text.back() == '\n');
        } else if (closes) {
            close(name);
        } else if (name == "font") {
            open(name, readFontAttributes(tag));
        } else if (name == "b") {
            open(name, {.bold = true});
        } else if (name == "i") {
            open(name, {.italic = true});
        } else if (name == "u") {
            open(name, {.underline = true});
        }
    }

    void open(const std::string& name, TextFormat format) {
        // The text so far must get its run while format_ still holds the old format; `close` keeps
        // the same order.
        endRun();
        open_.push_back({name, std::move(format)});
        format_.merge(open_.back().format);
    }

    // Ends the latest open element of that name, wherever it stands: what is crossed stays open.
    void close(const std::string& name) {
        const auto last = std::find_if(open_.rbegin(), open_.rend(),
                                       [&](const Element& element) { return element.name == name; });
        if (last == open_.rend()) return;
        endRun();
        // The base of a reverse iterator lies one past its element, so the base of the next one is
        // the element itself.
        open_.erase(std::next(last).base());
        // A merge can't be taken back, so the format is built again from what is still open. In
        // "<b><i>x</b>y</i>" the x is bold and italic, and the y stays italic.
        format_ = {};
        for (const Element& element : open_) format_.merge(element.format);
    }

    // A paragraph break that is due comes first, so "a</p><br>b" has an empty line between a and
    // b.
    void addBreak() {
        startText();
        result_.text += '\n';
    }

    // A paragraph breaks the line only where text follows.
    void startText() {
        if (!breakIsDue_) return;
        // A run that has no text yet starts after the line feed. In "a</p><b>c" the bold run
        // covers 2 to 3, just the c, and not the break at 1.
        if (runBegin_ == result_.text.size()) ++runBegin_;
        result_.text += '\n';
        breakIsDue_ = false;
    }

    // Runs are stored in the order of the text and don't overlap; `end` is the byte after the last
    // one. Stretches without any format of their own get no run.
    void endRun() {
        const std::size_t end = result_.text.size();
        if (end > runBegin_ && format_ != TextFormat()) result_.runs.push_back({runBegin_, end, format_});
        runBegin_ = end;
    }

    StyledText result_;
    std::vector<Element> open_;
    TextFormat format_;
    // The text from here on has format_ but isn't in a run yet.
    std::size_t runBegin_ = 0;
    bool breakIsDue_ = false;
};

}  // namespace

StyledText readMarkup(std::string_view markup) {
    return MarkupReader().read(markup);
}

// Line breaks go through as they are and still break the line.
std::string escapeMarkup(std::string_view plain) {
    std::string escaped;
    escaped.reserve(plain.size());
    for (std::size_t i = 0; i < plain.size(); ++i) {
        switch (plain[i]) {
            case '<':
                escaped += "&lt;";
                break;
            case '>':
                escaped += "&gt;";
                break;
            case '&':
                escaped += "&amp;";
                break;
            case '\\':
                // readEntity writes the decoded backslash straight into the text, so `read` never
                // sees it next to an n that follows.
                escaped += "&#92;";
                break;  // else \n would break the line
            default:
                escaped += plain[i];
        }
    }
    return escaped;
}

}  // namespace stage

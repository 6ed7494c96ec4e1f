/*
 * Turns the attributes of one XML element into typed values, writing through references that
 * already hold the caller's defaults, so a missing attribute leaves its default alone. Lookups
 * pass through find, which notes the name; the destructor then reports every attribute whose name
 * was not noted. Whoever reads an element must therefore ask for all it allows before the object
 * dies. Problems go to the caller's vector, which has to outlive the object.
 */
#include "stage/symbol_attributes.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace stage {

std::optional<double> toNumber(std::string_view text) {
    constexpr double furthest = 100000;
    // std::from_chars takes no leading plus, so "+10" is read as "10".
    if (text.starts_with('+')) text.remove_prefix(1);
    double value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // The whole text must be used up: "12px" and "" give nothing. The negated comparison also
    // turns away NaN, which from_chars can parse and which fails every comparison.
    if (error != std::errc() || end != text.data() + text.size() || !(std::abs(value) <= furthest))
        return std::nullopt;
    return value;
}

// The words are views into the given text, which must outlive them. Blank text gives an empty
// list.
std::vector<std::string_view> splitWords(std::string_view text) {
    std::vector<std::string_view> found;
    while (true) {
        const size_t start = text.find_first_not_of(" \t\r\n");
        if (start == text.npos) return found;
        const size_t end = std::min(text.find_first_of(" \t\r\n", start), text.size());
        found.push_back(text.substr(start, end - start));
        text.remove_prefix(end);
    }
}

SymbolAttributes::SymbolAttributes(pugi::xml_node node, std::string place, const Styles& styles,
                                   std::vector<std::string>& problems)
    : node_(node), place_(std::move(place)), styles_(styles), problems_(problems) {}

SymbolAttributes::~SymbolAttributes() {
    for (const auto& attribute : node_.attributes()) {
        if (std::find(asked_.begin(), asked_.end(), attribute.name()) == asked_.end())
            problem("<" + std::string(node_.name()) + "> has no \"" + attribute.name() + "\"");
    }
}

pugi::xml_attribute SymbolAttributes::find(const char* name) {
    // Only a view of the name is kept, so it must live as long as this object, as string literals
    // do.
    asked_.push_back(name);
    return node_.attribute(name);
}

void SymbolAttributes::unfit(const char* name, const std::string& wanted) {
    problem(std::string(name) + "=\"" + node_.attribute(name).value() + "\" should be " + wanted);
}

void SymbolAttributes::read(const char* name, std::string& value) {
    if (const auto given = find(name)) value = given.value();
}

void SymbolAttributes::read(const char* name, double& value) {
    const auto given = find(name);
    if (!given) return;
    if (const auto number = toNumber(given.value())) {
        value = *number;
    } else {
        unfit(name, "a number");
    }
}

void SymbolAttributes::read(const char* name, int& value) {
    // Starts from the present value, so after a missing or unreadable attribute the check below
    // sees the old number and adds no second problem. The limit in toNumber keeps the conversion
    // to int in range.
    double number = value;
    read(name, number);
    if (number == std::floor(number) && number >= 0) {
        value = int(number);
    } else {
        unfit(name, "a whole number");
    }
}

void SymbolAttributes::read(const char* name, Colour& value) {
    const auto given = find(name);
    if (!given) return;
    const std::string_view text = given.value();
    const auto named = styles_.colours.find(text);
    uint32_t rgb = 0;
    if (named != styles_.colours.end()) {
        value = named->second;
    } else if (text.size() == 7 && text[0] == '#' &&
               std::from_chars(text.data() + 1, text.data() + 7, rgb, 16).ptr == text.data() + 7) {
        value = Colour(rgb);
    } else {
        unfit(name, "a colour of the palette or #RRGGBB");
    }
}

void SymbolAttributes::read(const char* name, Corners& value) {
    const auto given = find(name);
    if (!given) return;
    std::vector<double> sides;
    // A word that is no number becomes -1 and so fails the same test as a negative size. "12"
    // becomes 12 on all four sides; two or three sizes are unfit.
    for (const auto word : splitWords(given.value())) sides.push_back(toNumber(word).value_or(-1));
    if (sides.size() == 1) sides.resize(4, sides[0]);
    if (sides.size() == 4 && *std::min_element(sides.begin(), sides.end()) >= 0) {
        value = {sides[0], sides[1], sides[2], sides[3]};
    } else {
        unfit(name, "one size, or four: left, top, right, bottom");
    }
}

void SymbolAttributes::readSpan(const char* start, const char* end, const char* length, Span& span) {
    read(end, span.end);
    read(length, span.length);
    const std::string given = text(start);
    constexpr std::string_view centre = "centre";
    if (given == centre) {
        span.middle = 0;
    } else if (given.starts_with(centre)) {
        // The rest after "centre" is the shift: "centre-20" gives -20.
        span.middle = toNumber(std::string_view(given).substr(centre.size()));
        if (!span.middle) unfit(start, "a number or \"centre\", \"centre+10\"");
    } else {
        read(start, span.start);
    }
    if (span.length && *span.length < 0) unfit(length, "0 or more");
    if (span.start && span.end && span.length)
        problem(std::string("only two of ") + start + ", " + end + " and " + length + " can be kept");
}

}  // namespace stage

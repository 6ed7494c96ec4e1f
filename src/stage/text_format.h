#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <vector>

#include "stage/geometry.h"

namespace stage {

enum class TextAlign { left, centre, right };

// How a stretch of text looks. Every field may be left open, so that formats can be laid over one another: a
// colour from markup over a field's own font, and that over the defaults of TextLayout.
struct TextFormat {
    std::optional<std::string> font;  // a name of the font table, see Fonts
    std::optional<double> size;
    std::optional<bool> bold;
    std::optional<bool> italic;
    std::optional<bool> underline;
    std::optional<Colour> colour;
    std::optional<double> letterSpacing;
    std::optional<double> leading;  // added between two lines; negative moves them together
    std::optional<TextAlign> align;

    // Takes over every field that `over` sets.
    TextFormat& merge(const TextFormat& over);
    // Leaves open every field that `other` has differently: what remains is what both share.
    TextFormat& keepCommon(const TextFormat& other);
    bool operator==(const TextFormat&) const = default;
};

// Text in UTF-8 with stretches that differ from the format around them. Runs are in order, don't overlap and
// may leave gaps; places in the text are counted in bytes.
struct StyledText {
    struct Run {
        std::size_t begin = 0;
        std::size_t end = 0;
        TextFormat format;
        bool operator==(const Run&) const = default;
    };

    std::string text;
    std::vector<Run> runs;
    bool operator==(const StyledText&) const = default;
};

}  // namespace stage

#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "stage/geometry.h"
#include "stage/image.h"
#include "stage/node.h"
#include "stage/text_effects.h"
#include "stage/text_format.h"

// What the files of content/ui/ say, read and checked, before anything is made of it. Symbols makes nodes of
// it; content/ui/README.md shows the format.
namespace stage {

enum class Ease : uint8_t { linear, in, out, inOut, back, jump };

// What a timeline can change on a node.
enum class Property : uint8_t { x, y, scaleX, scaleY, rotation, alpha, visible };
inline constexpr size_t properties = 7;

// One property on its way to a value, from one frame to another.
struct Move {
    Property property = Property::x;
    int from = 1, to = 1;
    double value = 0;
    Ease ease = Ease::linear;
    bool fromPlace = false;  // the value is a distance from where the node is laid out
};

// Where a node stands in one direction: at a distance from the start, the end or the middle of its parent, or
// stretched from start to end.
struct Span {
    std::optional<double> start, end, middle, length;
    double parentLength = 0;  // for the end and the middle
    bool pinned() const { return end || middle; }
    bool stretched() const { return start && end; }
};

struct TextStyle {
    TextFormat format;
    TextEffects effects;
    void merge(const TextStyle& over);
};

struct ButtonStyle {
    std::string className;                 // of its buttons, unless they name another
    std::string up, over, down, disabled;  // art
    std::string text;                      // the style of its label
    std::optional<double> width, height;
    std::optional<double> textY;  // else the label stands in the middle
    double iconY = 0, iconWidth = 0;
};

// One element of a symbol.
struct Element {
    enum class Kind : uint8_t { holder, picture, box, mask, text, input, button, look, symbol };

    Kind kind = Kind::holder;
    int line = 0;
    std::string name;  // by which code finds it
    std::string of;    // the art, the symbol, or which look of a button
    std::string icon;  // the art on a button or in a title bar
    std::string style;
    Span across, down;
    // The shares of a tall screen's spare height by which it moves down, and by which it grows.
    double sink = 0, grow = 0;
    std::string pivot;
    Point pivotPoint;
    double scaleX = 1, scaleY = 1, rotation = 0, alpha = 1;
    bool visible = true, grey = false, cached = false;
    Blend blend = Blend::automatic;
    std::optional<Colour> tint;
    std::optional<bool> takesTaps, childrenTakeTaps;

    Colour colour;       // of a box
    double opacity = 1;  // of a box
    Corners corners;     // of a picture
    bool enabled = true;

    std::string text;  // the words themselves, or else
    std::string key;   // its key in the table of texts
    TextStyle textStyle;
    bool wrap = false, markup = false, multiline = false, password = false;
    int lines = 0;
    std::string hint;

    enum class Play : uint8_t { asMade, no, once, loop } play = Play::asMade;

    std::vector<Element> children;
    std::vector<Move> moves;  // those of one property in order of time
};

// A named screen, widget, clip or button.
struct SymbolPlan {
    std::string name, className, file;
    Element root;  // a holder with its children, the size for their layout and how it plays; or a button
    int frames = 1;
};
using SymbolPlanPointer = std::shared_ptr<const SymbolPlan>;

// What elements refer to by name, so that every screen looks like the same game.
struct Styles {
    std::map<std::string, Colour, std::less<>> colours;
    std::map<std::string, TextStyle, std::less<>> texts;
    std::map<std::string, ButtonStyle, std::less<>> buttons;
    std::map<std::string, Corners, std::less<>> frames;  // art that keeps its corners when stretched

    TextStyle text(std::string_view names) const;            // several names lie over one another
    const ButtonStyle& button(std::string_view name) const;  // without a name, one that draws nothing
};

struct SymbolFile {
    std::vector<std::shared_ptr<SymbolPlan>> symbols;
    std::map<std::string, std::string, std::less<>> fonts;  // name -> file; only clip packages have some
    std::vector<std::string> problems;                      // "ui/home.xml:12: …"
};

// Reads one file. Styles that it defines are added to those given; a faulty element or attribute is named and
// left out, the rest stands.
SymbolFile readSymbols(std::string_view content, const std::string& fileName, Styles& styles);

}  // namespace stage

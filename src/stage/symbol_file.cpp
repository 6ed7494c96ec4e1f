/*
 * Reads an XML file of symbols or styles into plans and style tables. Reader walks the document
 * once: a <styles> file fills the shared Styles, a <ui> file yields a SymbolPlan for each named
 * symbol or button, made by readElement and readChildren calling each other. Names of styles are
 * looked up while reading, so styles must be read before whatever uses them, both within a file
 * and from file to file. Nothing is thrown for a bad value; it is reported with file and line, and
 * reading goes on with what is there.
 */
#include "stage/symbol_file.h"

#include <algorithm>

#include <pugixml.hpp>

#include "stage/palette.h"
#include "stage/symbol_attributes.h"
#include "stage/world.h"

namespace stage {

namespace {

// Bounds the recursion of the reader, and through it that of everything that later walks the
// finished tree, such as lastFrame.
constexpr int deepest = 64;

struct Reader {
    const std::string& fileName;
    Styles& styles;
    std::vector<ptrdiff_t> lines{0};  // where each begins
    SymbolFile result;

    Reader(std::string_view content, const std::string& fileName, Styles& styles)
        : fileName(fileName), styles(styles) {
        // The increment steps past the line break, so what is stored is the first character of the
        // next line, and the search goes on from there.
        for (size_t at = 0; (at = content.find('\n', at)) != content.npos;) lines.push_back(ptrdiff_t(++at));
    }
    // Built in place in the caller, as SymbolAttributes can't be copied. Its destructor writes to
    // result.problems, so it must be gone before result is moved away.
    SymbolAttributes attributesOf(pugi::xml_node node) {
        return {node, fileName + ":" + std::to_string(line(node)) + ": ", styles, result.problems};
    }
    void checkStyles(int where, std::string_view names);
    int line(pugi::xml_node node) const { return line(node.offset_debug()); }
    int line(ptrdiff_t offset) const {
        return int(std::upper_bound(lines.begin(), lines.end(), offset) - lines.begin());
    }
    void problem(int where, const std::string& what) {
        result.problems.push_back(fileName + ":" + std::to_string(where) + ": " + what);
    }

    void readTop(pugi::xml_node node);
    void readStyle(pugi::xml_node node);
    void readSymbol(pugi::xml_node node);
    void readButton(pugi::xml_node node);
    Element readElement(pugi::xml_node node, const Element& parent, int depth, SymbolPlan* defined = nullptr);
    void readChildren(pugi::xml_node node, Element& element, int depth);
    void readMove(pugi::xml_node node, Element& element);
};

using Attributes = SymbolAttributes;

void readTextStyle(Attributes& attributes, TextStyle& style) {
    auto& format = style.format;
    attributes.read("font", format.font);
    attributes.read("size", format.size);
    attributes.read("bold", format.bold);
    attributes.read("italic", format.italic);
    attributes.read("colour", format.colour);
    attributes.read("letterSpacing", format.letterSpacing);
    attributes.read("lineSpacing", format.leading);
    // Asks first, so that without the attribute the alignment stays unset and a named style can
    // still decide it.
    if (attributes.has("align")) {
        TextAlign align = TextAlign::left;
        attributes.choose(
            "align", align,
            {{"left", TextAlign::left}, {"centre", TextAlign::centre}, {"right", TextAlign::right}});
        format.align = align;
    }
    auto& [outline, shadow] = style.effects;
    // Giving an outline starts a new one, so a colour inherited from another style is dropped with
    // the old width. The same goes for the shadow, whose number is its offset downwards.
    if (attributes.has("outline")) attributes.read("outline", outline.emplace().width);
    if (attributes.has("shadow")) attributes.read("shadow", shadow.emplace().offset.y);
    // Asked for only when there is an outline, either new or inherited. Without one, outlineColour
    // is left unasked and gets reported as an attribute the element doesn't have.
    if (outline) attributes.read("outlineColour", outline->colour);
    if (shadow) attributes.read("shadowColour", shadow->colour);
    if (shadow) attributes.read("shadowBlur", shadow->blur);
}

void readPlace(Attributes& attributes, Element& element) {
    attributes.read("name", element.name);
    attributes.readSpan("x", "right", "width", element.across);
    attributes.readSpan("y", "bottom", "height", element.down);
    attributes.read("sink", element.sink);
    attributes.read("grow", element.grow);
    attributes.read("scale", element.scaleX);
    // Has to stand between the reads: scale sets both directions, and scaleX or scaleY then
    // overrides its own. scale="2" scaleY="3" gives 2 and 3.
    element.scaleY = element.scaleX;
    attributes.read("scaleX", element.scaleX);
    attributes.read("scaleY", element.scaleY);
    attributes.read("rotation", element.rotation);
    attributes.read("alpha", element.alpha);
    attributes.read("visible", element.visible);
    attributes.read("grey", element.grey);
    attributes.read("cached", element.cached);
    attributes.read("tint", element.tint);
    attributes.choose("blend", element.blend,
                      {{"normal", Blend::normal},
                       {"add", Blend::add},
                       {"multiply", Blend::multiply},
                       {"screen", Blend::screen},
                       {"erase", Blend::erase},
                       {"none", Blend::none}});
    // The pair says whether the node itself and whether its children take taps. Without the
    // attribute both stay unset, and the node keeps its own behaviour.
    if (attributes.has("taps")) {
        using Switches = std::pair<bool, bool>;
        Switches taps{true, true};
        attributes.choose("taps", taps,
                          {{"yes", Switches{true, true}},
                           {"no", Switches{false, false}},
                           {"itself", Switches{true, false}},
                           {"children", Switches{false, true}}});
        element.takesTaps = taps.first;
        element.childrenTakeTaps = taps.second;
    }
    const std::string pivot = attributes.text("pivot");
    // The words are views into pivot, which therefore needs to be a variable of its own. Two
    // numbers such as "10 20" make a point; anything else that isn't empty must be one of the
    // words below.
    const auto parts = splitWords(pivot);
    const auto x = parts.size() == 2 ? toNumber(parts[0]) : std::nullopt,
               y = parts.size() == 2 ? toNumber(parts[1]) : std::nullopt;
    if (x && y) {
        element.pivot = "point";
        element.pivotPoint = {*x, *y};
    } else if (!pivot.empty()) {
        attributes.choose<std::string>("pivot", element.pivot,
                                       {{"centre", "centre"},
                                        {"top", "top"},
                                        {"bottom", "bottom"},
                                        {"left", "left"},
                                        {"right", "right"}});
    }
}

void readPlay(Attributes& attributes, Element& element) {
    attributes.choose(
        "play", element.play,
        {{"no", Element::Play::no}, {"once", Element::Play::once}, {"loop", Element::Play::loop}});
}

std::string trimmed(std::string text) {
    const size_t start = text.find_first_not_of(" \t\r\n");
    if (start == text.npos) return {};
    return text.substr(start, text.find_last_not_of(" \t\r\n") - start + 1);
}

// ---------------------------------------------------------------- elements

void Reader::checkStyles(int where, std::string_view names) {
    for (const auto name : splitWords(names)) {
        if (!styles.texts.contains(name)) problem(where, "there is no text style " + std::string(name));
    }
}

// A tag that is not listed here counts as the name of a symbol. Each name added is thus taken away
// from symbols, and readSymbol reports those that use it.
const std::map<std::string_view, Element::Kind>& kinds() {
    using Kind = Element::Kind;
    static const std::map<std::string_view, Kind> known{{"holder", Kind::holder}, {"picture", Kind::picture},
                                                        {"box", Kind::box},       {"area", Kind::box},
                                                        {"mask", Kind::mask},     {"text", Kind::text},
                                                        {"input", Kind::input},   {"button", Kind::button}};
    return known;
}

// The names are literals and so end in a null character, which readMove relies on when it passes
// on name.data(). Visibility is missing because it is read as yes or no.
const std::map<std::string_view, Property>& propertyNames() {
    static const std::map<std::string_view, Property> known{
        {"x", Property::x},           {"y", Property::y},         {"scaleX", Property::scaleX},
        {"scaleY", Property::scaleY}, {"alpha", Property::alpha}, {"rotation", Property::rotation}};
    return known;
}

// The parent must have its final width and height by now, since pinned sides are worked out from
// them. defined is given only for a button that stands outside a symbol, to receive its class.
Element Reader::readElement(pugi::xml_node node, const Element& parent, int depth, SymbolPlan* defined) {
    using Kind = Element::Kind;
    const std::string_view tag = node.name();
    Element element;
    element.line = line(node);
    {
        // The block ends the life of attributes before the children are read, so an element's
        // mistyped attributes are reported ahead of its children's problems.
        auto attributes = attributesOf(node);
        const auto kind = kinds().find(tag);
        // These tags are looks only directly inside a button; elsewhere they would name symbols.
        const bool isLook =
            parent.kind == Kind::button && (tag == "up" || tag == "over" || tag == "down" || tag == "hit");
        element.kind = isLook ? Kind::look : kind == kinds().end() ? Kind::symbol : kind->second;
        readPlace(attributes, element);
        if (defined) attributes.read("class", defined->className);
        switch (element.kind) {
            case Kind::picture:
                attributes.read("art", element.of);
                attributes.read("fixed", element.corners);
                if (element.of.empty()) attributes.problem("a picture needs its art=\"…\"");
                // Corners laid down for this art in the styles apply unless the element gives its
                // own.
                if (const auto frame = styles.frames.find(element.of);
                    frame != styles.frames.end() && !attributes.has("fixed"))
                    element.corners = frame->second;
                break;
            case Kind::box:
                // An area is a box that can't be seen. Its colour and opacity are not asked for,
                // so giving them is reported.
                if (tag == "area") {
                    element.opacity = 0;
                } else {
                    attributes.read("colour", element.colour);
                    attributes.read("opacity", element.opacity);
                }
                break;
            case Kind::text:
            case Kind::input:
                attributes.read("style", element.style);
                checkStyles(element.line, element.style);
                attributes.read("key", element.key);
                attributes.read("wrap", element.wrap);
                attributes.read("lines", element.lines);
                readTextStyle(attributes, element.textStyle);
                if (element.kind == Kind::input) {
                    attributes.read("hint", element.hint);
                    attributes.read("password", element.password);
                    attributes.read("multiline", element.multiline);
                } else {
                    attributes.read("markup", element.markup);
                }
                // Takes the first piece of text in the element, without the blanks and line breaks
                // around it.
                element.text = trimmed(node.text().get());
                break;
            case Kind::button:
                attributes.read("style", element.style);
                if (!element.style.empty() && !styles.buttons.contains(element.style))
                    attributes.problem("there is no button style " + element.style);
                // A class on the element itself wins; the style's class only fills the gap.
                if (defined && defined->className.empty())
                    defined->className = styles.button(element.style).className;
                attributes.read("text", element.text);
                attributes.read("key", element.key);
                attributes.read("icon", element.icon);
                attributes.read("enabled", element.enabled);
                break;
            case Kind::look:
                element.of = tag;
                break;
            case Kind::symbol:
                element.of = tag;
                attributes.read("text", element.text);
                attributes.read("key", element.key);
                attributes.read("icon", element.icon);
                readPlay(attributes, element);
                break;
            default:
                break;
        }
        // Copies the parent's length into the span, which the builder needs to place it from the
        // far end or the middle. With both ends given the length follows: in 300, x="10" and
        // right="20" leave 270, and never less than 0. This must happen before readChildren,
        // because the children measure against that length in turn.
        const auto alignIn = [&](Span& span, const Span& outer, const char* what) {
            if (!span.pinned()) return;
            span.parentLength = outer.length.value_or(0);
            if (!outer.length) attributes.problem(std::string("what is around it has no ") + what);
            if (span.stretched()) span.length = std::max(0.0, span.parentLength - *span.start - *span.end);
        };
        alignIn(element.across, parent.across, "width");
        alignIn(element.down, parent.down, "height");
    }
    readChildren(node, element, depth);
    return element;
}

void Reader::readChildren(pugi::xml_node node, Element& element, int depth) {
    // The element itself stays in the plan; only its children are left out.
    if (depth > deepest) return problem(line(node), "the elements stand too deep in one another");
    const bool hasText = element.kind == Element::Kind::text || element.kind == Element::Kind::input;
    element.children.reserve(size_t(std::distance(node.begin(), node.end())));
    for (const auto& child : node.children()) {
        // By default pugixml drops text made of blanks alone, so the indentation between elements
        // is not reported. In a text element the words have been read already.
        if (child.type() == pugi::node_pcdata || child.type() == pugi::node_cdata) {
            if (!hasText) problem(line(child), "a text must stand in <text>");
        } else if (child.type() != pugi::node_element) {
            continue;
        } else if (std::string_view(child.name()) == "move") {
            readMove(child, element);
        } else if (hasText) {
            problem(line(child), std::string("<") + child.name() +
                                     "> can't stand in a text; with markup=\"yes\" write &lt;b>");
        } else {
            auto made = readElement(child, element, depth + 1);
            // Names need to differ only among siblings, and elements without a name are exempt. A
            // duplicate is reported but still added.
            const bool taken = !made.name.empty() &&
                               std::any_of(element.children.begin(), element.children.end(),
                                           [&](const Element& other) { return other.name == made.name; });
            if (taken) problem(made.line, "there is a \"" + made.name + "\" here already");
            element.children.push_back(std::move(made));
        }
    }
}

void Reader::readMove(pugi::xml_node node, Element& element) {
    auto attributes = attributesOf(node);
    // 0 means that no beginning was given; add then finds one for each property.
    int from = 0, to = 0;
    attributes.read("from", from);
    attributes.read("to", to);
    Ease ease = Ease::linear;
    if (attributes.has("at")) {
        attributes.read("at", to);
        // A jump begins and ends on the same frame, so at replaces both from and to.
        from = to;
        ease = Ease::jump;
    }
    attributes.choose("ease", ease,
                      {{"linear", Ease::linear},
                       {"in", Ease::in},
                       {"out", Ease::out},
                       {"in-out", Ease::inOut},
                       {"back", Ease::back}});
    if (to < 1 || from > to) return attributes.problem("a move needs to=\"…\", or at=\"…\" for a jump");
    const auto add = [&](Property property, double value, bool fromPlace = false) {
        int start = from;
        // Each property has a timeline of its own, so only its latest move counts. The first move
        // with to="10" runs from 1 to 10, and a next one with to="20" from 10 to 20. One with
        // from="5" is then refused, as is one with to="8", while a move may begin on the very
        // frame where the last ended.
        const auto last = std::find_if(element.moves.rbegin(), element.moves.rend(),
                                       [&](const Move& move) { return move.property == property; });
        const int free = last == element.moves.rend() ? 1 : last->to;
        if (start == 0) start = free;
        if (start < free || to < start) return attributes.problem("it begins before the move above it ends");
        element.moves.push_back({property, start, to, value, ease, fromPlace});
    };
    for (const auto& [name, property] : propertyNames()) {
        std::optional<double> value;
        attributes.read(name.data(), value);
        if (value) add(property, *value);
    }
    std::optional<double> away;
    attributes.read("dx", away);
    if (away) add(Property::x, *away, true);
    // A read leaves the value alone when the attribute is missing, so without the reset dx would
    // be used again for dy.
    away.reset();
    attributes.read("dy", away);
    if (away) add(Property::y, *away, true);
    std::optional<double> scale;
    attributes.read("scale", scale);
    if (scale) {
        add(Property::scaleX, *scale);
        add(Property::scaleY, *scale);
    }
    std::optional<bool> visible;
    attributes.read("visible", visible);
    // Moves hold numbers, so visible becomes 1 or 0.
    if (visible) add(Property::visible, *visible ? 1 : 0);
}

// The last frame on which anything in the tree still moves, and 1 if nothing does.
int lastFrame(const Element& element) {
    int last = 1;
    for (const auto& move : element.moves) last = std::max(last, move.to);
    for (const auto& child : element.children) last = std::max(last, lastFrame(child));
    return last;
}

void Reader::readSymbol(pugi::xml_node node) {
    auto symbol = std::make_shared<SymbolPlan>();
    symbol->file = fileName;
    int frames = 0;
    {
        auto attributes = attributesOf(node);
        attributes.read("name", symbol->name);
        attributes.read("class", symbol->className);
        // The size goes straight into the root, where the children find it as that of their
        // parent.
        attributes.read("width", symbol->root.across.length);
        attributes.read("height", symbol->root.down.length);
        attributes.read("frames", frames);
        readPlay(attributes, symbol->root);
        if (symbol->name.empty()) return attributes.problem("a symbol needs its name=\"…\"");
        if (kinds().contains(symbol->name)) attributes.problem(symbol->name + " is the name of an element");
    }
    readChildren(node, symbol->root, 1);
    // A larger number of frames adds a still stretch at the end: frames="30" with the last move
    // ending at 20 gives 30. A smaller one is reported and does not cut the moves off.
    symbol->frames = std::max(frames, lastFrame(symbol->root));
    if (frames > 0 && symbol->frames > frames)
        problem(line(node), symbol->name + " moves beyond its last frame");
    result.symbols.push_back(std::move(symbol));
}

// A button of its own, which any screen can use.
void Reader::readButton(pugi::xml_node node) {
    auto symbol = std::make_shared<SymbolPlan>();
    symbol->file = fileName;
    // The empty parent has no size, so a right, bottom or centre on such a button is reported. The
    // root is itself the button here, unlike in readSymbol, and that is how the builder knows to
    // fill it as one.
    symbol->root = readElement(node, {}, 1, symbol.get());
    symbol->name = symbol->root.name;
    if (symbol->name.empty()) return problem(line(node), "a button outside a symbol needs its name=\"…\"");
    result.symbols.push_back(std::move(symbol));
}

void Reader::readStyle(pugi::xml_node node) {
    const std::string_view tag = node.name();
    auto attributes = attributesOf(node);
    // A frame is known by its art, which may list several pictures separated by blanks.
    const std::string name = attributes.text(tag == "frame" ? "art" : "name");
    if (name.empty()) attributes.problem("a style needs a name");
    if (tag == "colour") {
        // The entry exists from here on, even if its value turns out unfit. A colour can also be
        // given by the name of one read earlier.
        Colour& colour = styles.colours[name];
        attributes.read("is", colour);
        if (attributes.has("shown")) {
            Colour shown;
            attributes.read("shown", shown);
            World::current().get<Palette>().show(colour, shown);
        }
    } else if (tag == "text") {
        TextStyle style;
        checkStyles(line(node), attributes.text("like"));
        // Several names in like are merged in order, and the attributes of this style come on top.
        // The style is built apart and stored last, so it may be like the older style of its own
        // name.
        style = styles.text(attributes.text("like"));
        readTextStyle(attributes, style);
        styles.texts[name] = style;
    } else if (tag == "button") {
        ButtonStyle style;
        if (const auto like = styles.buttons.find(attributes.text("like")); like != styles.buttons.end())
            style = like->second;
        attributes.read("class", style.className);
        attributes.read("up", style.up);
        attributes.read("over", style.over);
        attributes.read("down", style.down);
        attributes.read("disabled", style.disabled);
        attributes.read("text", style.text);
        checkStyles(line(node), style.text);
        attributes.read("width", style.width);
        attributes.read("height", style.height);
        attributes.read("textY", style.textY);
        attributes.read("iconY", style.iconY);
        attributes.read("iconWidth", style.iconWidth);
        styles.buttons[name] = style;
    } else if (tag == "frame") {
        Corners corners;
        attributes.read("fixed", corners);
        for (const auto art : splitWords(name)) styles.frames[std::string(art)] = corners;
    } else {
        attributes.problem("<" + std::string(tag) +
                           "> is no style; there are colour, text, button and frame");
    }
}

void Reader::readTop(pugi::xml_node top) {
    const std::string_view tag = top.name();
    if (tag != "ui" && tag != "styles") {
        return problem(line(top), "the file should begin with <ui> or <styles>");
    }
    for (const auto& node : top.children()) {
        if (node.type() != pugi::node_element) continue;
        // In a <styles> file each child is a style; symbols, buttons and fonts belong in a <ui>
        // file.
        if (tag == "styles") {
            readStyle(node);
        } else if (std::string_view(node.name()) == "symbol") {
            readSymbol(node);
        } else if (std::string_view(node.name()) == "button") {
            readButton(node);
        } else if (std::string_view(node.name()) == "font") {
            auto attributes = attributesOf(node);
            result.fonts[attributes.text("name")] = attributes.text("file");
        } else {
            problem(line(node), std::string("<") + node.name() + "> must stand in a <symbol>");
        }
    }
}

}  // namespace

// An outline or shadow is replaced whole, with its width and colour together, and one that is not
// set in over leaves the present one standing.
void TextStyle::merge(const TextStyle& over) {
    format.merge(over.format);
    if (over.effects.outline) effects.outline = over.effects.outline;
    if (over.effects.shadow) effects.shadow = over.effects.shadow;
}

// Later names win over earlier ones where both set an outline or a shadow.
TextStyle Styles::text(std::string_view names) const {
    TextStyle whole;
    for (const auto name : splitWords(names)) {
        if (const auto style = texts.find(name); style != texts.end()) whole.merge(style->second);
    }
    return whole;
}

const ButtonStyle& Styles::button(std::string_view name) const {
    // Unknown names, the empty one included, get this shared plain style, so callers always have
    // something to refer to. It is static because a reference to it is returned.
    static const ButtonStyle plain;
    const auto style = buttons.find(name);
    return style == buttons.end() ? plain : style->second;
}

SymbolFile readSymbols(std::string_view content, const std::string& fileName, Styles& styles) {
    Reader reader(content, fileName, styles);
    pugi::xml_document document;
    // pugixml parses a copy of the buffer, so content is unchanged, and the offsets it reports fit
    // the line beginnings that Reader found in content.
    const auto parsed = document.load_buffer(content.data(), content.size());
    if (!parsed) {
        // After a parse error nothing is read from the document, and the result holds this one
        // problem.
        reader.problem(reader.line(parsed.offset), std::string("no proper XML: ") + parsed.description());
    } else {
        reader.readTop(document.document_element());
    }
    return std::move(reader.result);
}

}  // namespace stage

/*
 * Reads a package, or a plain picture, into a map of files and a list of symbol plans, and builds
 * nodes from these. The constructor checks the sizes and limits of what it reads and tames the
 * plans before it stores them. create() then builds the first plan through a Source, which finds
 * pictures and inner symbols in the package by name and counts nodes and nesting on the way.
 * packClip() writes the same format that the constructor reads.
 */
#include "stage/clip_package.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "stage/button.h"
#include "stage/clip.h"
#include "stage/image.h"
#include "stage/log.h"
#include "stage/picture_source.h"
#include "stage/symbol_builder.h"
#include "stage/symbols.h"
#include "stage/world.h"

// The file: the words below, the number of files inside, and for each the length of its name, the name, the
// length of its content and the content. Numbers have 32 bits, the lowest byte first.
namespace stage {

namespace {

constexpr std::string_view beginning = "talvek clip 1\n";
constexpr std::string_view layout = "clip.xml";
constexpr size_t mostFiles = 1000;
constexpr size_t longestText = 50000;
constexpr double largestText = 200, widestSpacing = 100, widestEffect = 50;
constexpr int mostNodes = 20000, deepestSymbols = 32;

void appendNumber(std::string& file, size_t number) {
    // Lowest byte first: 300 becomes the bytes 44, 1, 0, 0.
    for (int i = 0; i < 4; ++i) file += char(number >> (8 * i));
}

// Walks through the file without copying: what take() returns points into the caller's bytes and
// is valid as long as they are.
struct Reader {
    std::span<const std::uint8_t> rest;

    std::span<const std::uint8_t> take(size_t length) {
        // Compares with what is left instead of adding up positions, so a huge length from the
        // file can't overflow.
        if (length > rest.size()) throw std::runtime_error("the clip file ends too early");
        const auto taken = rest.first(length);
        rest = rest.subspan(length);
        return taken;
    }
    size_t takeNumber() {
        const auto bytes = take(4);
        return size_t(bytes[0]) | size_t(bytes[1]) << 8 | size_t(bytes[2]) << 16 | size_t(bytes[3]) << 24;
    }
};

std::string_view textOf(std::span<const std::uint8_t> bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

// Counts the element and all below it. A symbol that is named inside counts as one here; its own
// content is added when Source::create() builds it.
int nodesIn(const Element& element) {
    int count = 1;
    for (const auto& child : element.children) count += nodesIn(child);
    return count;
}

// The value kept within the limits, also where it is no number.
double within(double least, double value, double most) {
    // fmin and fmax pass over an operand that is no number, so such a value ends up as `most`: a
    // font size of NaN becomes 200.
    return std::fmax(least, std::fmin(value, most));
}

// Takes out what could cost any amount of memory or time.
void tame(Element& element) {
    element.cached = false;
    // Text beyond the limit is dropped entirely, not cut.
    if (element.text.size() > longestText) element.text.clear();
    auto& format = element.textStyle.format;
    if (format.size) format.size = within(1, *format.size, largestText);
    for (auto* spacing : {&format.letterSpacing, &format.leading}) {
        if (*spacing) *spacing = within(-widestSpacing, **spacing, widestSpacing);
    }
    auto& [outline, shadow] = element.textStyle.effects;
    if (outline) outline->width = within(0, outline->width, widestEffect);
    if (shadow) {
        shadow->blur = within(0, shadow->blur, widestEffect);
        shadow->offset.y = within(-widestEffect, shadow->offset.y, widestEffect);
    }
    for (auto& child : element.children) tame(child);
}

bool isBitmap(std::span<const std::uint8_t> file) {
    return file.size() > 2 && file[0] == 0xff && file[1] == 0xd8;  // JPEG; others tell their size at once
}

}  // namespace

// Names lead to what the package itself holds, and to the game's styles.
class ClipPackage::Source : public SymbolSource {
  public:
    explicit Source(const ClipPackage& package) : package_(package) {}

    PicturePointer picture(std::string_view art) override {
        // Pictures are remembered for one Source, so art that is used many times is made once. A
        // name that isn't found stays null here and is looked for again next time.
        auto& known = pictures_[std::string(art)];
        if (known) return known;
        // The order decides when the package has the same name with several endings: .svg comes
        // first.
        for (const char* ending : {".svg", ".png", ".jpg"}) {
            const auto file = package_.files_.find(std::string(art) + ending);
            if (file == package_.files_.end()) continue;
            known = World::current().get<Pictures>().fromBytes("packed " + file->first, file->second);
            return known;
        }
        log(LogLevel::warning, "A clip file has no picture \"" + std::string(art) + "\"");
        return nullptr;
    }

    NodePointer symbol(std::string_view name, SymbolLayout*) override {
        for (const auto& plan : package_.plans_) {
            if (plan->name == name) return create(plan);
        }
        log(LogLevel::warning, "A clip file has no symbol \"" + std::string(name) + "\"");
        // An empty node rather than null, so that one wrong name doesn't stop the rest of the
        // layout.
        return std::make_shared<Node>();
    }

    std::string text(std::string_view key, std::string_view words) override {
        return World::current().get<Symbols>().text(key, words);
    }
    const Styles& styles() override { return World::current().get<Symbols>().styles(); }

    NodePointer create(const SymbolPlanPointer& plan, double room = 0) {
        // A few symbols that hold each other many times could fill the memory.
        nodes_ += nodesIn(plan->root);
        // nodes_ only grows while depth_ falls again, so the first limits the total and the second
        // the nesting. Both are tested before anything is built: a symbol that holds itself gets
        // 32 levels deep at most and fails at the next.
        if (nodes_ > mostNodes || depth_ >= deepestSymbols) {
            throw std::runtime_error("the clip file holds too much, or itself");
        }
        ++depth_;
        const NodePointer node = plan->root.kind == Element::Kind::button ? std::make_shared<Button>()
                                 : plan->frames > 1                       ? std::make_shared<Clip>()
                                                                          : std::make_shared<Node>();
        node->setName(plan->name);
        // The builder gets this Source, so symbols inside the plan come back through symbol() and
        // count towards the same limits.
        SymbolLayout layout = buildSymbol(*node, plan, *this);
        constexpr double mostGrowth = 1.25;
        const auto &width = plan->root.across.length, &height = plan->root.down.length;
        // With a height of 400, a room of 450 gives 450 and a room of 600 gives 500. Inner symbols
        // are created with room 0 and so never grow here.
        if (height && room > *height) layout.resize(width.value_or(0), std::min(room, *height * mostGrowth));
        --depth_;
        return node;
    }

  private:
    const ClipPackage& package_;
    std::map<std::string, PicturePointer> pictures_;
    int nodes_ = 0, depth_ = 0;
};

ClipPackage::ClipPackage(std::span<const std::uint8_t> file) {
    if (!textOf(file).starts_with(beginning)) {
        const auto head = file.first(std::min<size_t>(file.size(), 4096));
        // Anything that doesn't start with the package's words must be recognisable as a picture;
        // for this the first 4096 bytes are enough.
        if (!isBitmap(file) && !sizeFromHeader(Bytes(head.begin(), head.end())))
            throw std::runtime_error("this is no clip file");
        // Which ending doesn't matter: a picture's kind shows in its first bytes.
        files_["picture.svg"].assign(file.begin(), file.end());
        // A plan made by hand with a single picture in it, so that create() needs no special case.
        // Its name leads Source::picture() to the file stored above.
        auto plan = std::make_shared<SymbolPlan>();
        plan->name = "picture";
        plan->root.children.emplace_back().kind = Element::Kind::picture;
        plan->root.children.back().of = "picture";
        plans_.push_back(std::move(plan));
        return;
    }
    Reader reader{file.subspan(beginning.size())};
    const size_t count = reader.takeNumber();
    if (count > mostFiles) throw std::runtime_error("the clip file holds too many files");
    for (size_t i = 0; i < count; ++i) {
        // The inner call runs first: it reads the length, and take() then reads that many bytes.
        const auto name = textOf(reader.take(reader.takeNumber()));
        const auto content = reader.take(reader.takeNumber());
        // Copied, so the caller's bytes aren't needed afterwards. If a name occurs twice, the
        // first file stays.
        files_.try_emplace(std::string(name), content.begin(), content.end());
    }
    const auto xml = files_.find(layout);
    if (xml == files_.end()) throw std::runtime_error("the clip file has no layout");
    // A copy, so that reading a package leaves the game's own styles as they are.
    Styles styles = World::current().get<Symbols>().styles();
    auto read = readSymbols(textOf(xml->second), std::string(layout), styles);
    for (auto& plan : read.symbols) {
        tame(plan->root);
        plans_.push_back(std::move(plan));
    }
    fonts_ = std::move(read.fonts);
    // Fonts alone are enough for a package; create() then gives an empty node.
    if (plans_.empty() && fonts_.empty()) {
        throw std::runtime_error("the clip file holds nothing" +
                                 (read.problems.empty() ? "" : ": " + read.problems.front()));
    }
}

NodePointer ClipPackage::create(double room) const {
    if (plans_.empty()) return std::make_shared<Node>();
    // Each call has a new Source, so its counts start from zero.
    return Source(*this).create(plans_.front(), room);
}

// Goes from the font's name to its file and from there to the bytes; a miss at either step gives
// null. The result points into the package and is valid as long as that lives.
const Bytes* ClipPackage::font(std::string_view name) const {
    const auto font = fonts_.find(name);
    const auto file = font == fonts_.end() ? files_.end() : files_.find(font->second);
    return file == files_.end() ? nullptr : &file->second;
}

// Writes the files in the order of their names, as the map has them, so the same files give the
// same bytes.
Bytes packClip(const std::map<std::string, Bytes, std::less<>>& files) {
    std::string packed(beginning);
    appendNumber(packed, files.size());
    for (const auto& [name, content] : files) {
        appendNumber(packed, name.size());
        packed += name;
        appendNumber(packed, content.size());
        packed += textOf(content);
    }
    return Bytes(packed.begin(), packed.end());
}

}  // namespace stage

/*
 * Turns names into nodes, using the plans read from the ui files, the registered classes and the
 * art. The constructor reads the plans once; create then picks the object's class, and fill has
 * the symbol builder add what the plan holds, with ShippedSource as the way back into create for
 * nested symbols. The stack making_ links the two: through it fill tells create that a constructor
 * has already filled the object. A class has to be added before the symbols that need it are made,
 * or they become plain nodes.
 */
#include "stage/symbols.h"

#include <algorithm>

#include "stage/button.h"
#include "stage/clip.h"
#include "stage/files.h"
#include "stage/image.h"
#include "stage/log.h"
#include "stage/scenery.h"
#include "stage/symbol_builder.h"
#include "stage/symbol_file.h"
#include "stage/symbol_layout.h"
#include "stage/world.h"

namespace stage {

namespace {

// The game's own files: everything may be used.
class ShippedSource : public SymbolSource {
  public:
    explicit ShippedSource(Symbols& symbols) : symbols_(symbols) {}
    // A game that wants something of all its buttons, a sound for instance, adds a class named "Button".
    std::shared_ptr<Button> button(std::string_view className) override {
        const auto made = symbols_.createOfClass(className.empty() ? "Button" : className);
        // An unknown class gives null here, and an object that is no Button fails the cast; both
        // end in the base class's own button.
        const auto button = std::dynamic_pointer_cast<Button>(made);
        return button ? button : SymbolSource::button(className);
    }
    PicturePointer picture(std::string_view art) override {
        auto& world = World::current();
        return world.get<Pictures>().named(world.get<Scenery>().toned(art));
    }
    NodePointer symbol(std::string_view name, SymbolLayout* layout) override {
        return symbols_.create(name, layout);
    }
    std::string text(std::string_view key, std::string_view words) override {
        return symbols_.text(key, words);
    }
    const Styles& styles() override { return symbols_.styles(); }

  private:
    Symbols& symbols_;
};

}  // namespace

Symbols::Symbols() : styles_(std::make_unique<Styles>()) {
    const auto& files = World::current().get<Files>();
    auto names = files.list("ui", Files::Folder::installation);
    std::erase_if(names, [](const std::string& name) { return !name.ends_with(".xml"); });
    // The others refer to the styles.
    std::stable_partition(names.begin(), names.end(), [](auto& name) { return name == "styles.xml"; });
    for (const auto& name : names) {
        const std::string path = "ui/" + name;
        const auto content = files.readText(path, Files::Folder::installation);
        if (!content) continue;
        auto file = readSymbols(*content, path, *styles_);
        for (auto& plan : file.symbols) {
            // The first file to use a name keeps it; a later plan of that name is dropped and
            // reported.
            auto& place = plans_[plan->name];
            if (place) {
                file.problems.push_back(path + ": " + plan->name + " stands in " + place->file + " already");
            } else {
                place = std::move(plan);
            }
        }
        problems_.insert(problems_.end(), file.problems.begin(), file.problems.end());
    }
    for (const auto& problem : problems_) log(LogLevel::warning, problem);
}

Symbols::~Symbols() = default;

NodePointer Symbols::create(std::string_view name, SymbolLayout* layout) {
    const auto plan = plans_.find(name);
    // A class without a plan is enough to go on; only a name that is neither becomes a picture. So
    // further down, where no maker is found, there is sure to be a plan.
    if (plan == plans_.end() && !classes_.contains(name)) return createPicture(name);

    // Without this check, a symbol A that holds B, which holds A, would call create without end.
    const bool inside = std::any_of(making_.begin(), making_.end(),
                                    [&](const Making& making) { return making.name == name; });
    if (inside) throw std::runtime_error("The symbol " + std::string(name) + " holds itself");
    making_.push_back({name, layout});
    // Takes the entry off on return and on an exception alike, so a symbol that failed does not
    // count as being made at the next call.
    struct Done {
        std::vector<Making>& making;
        ~Done() { making.pop_back(); }
    } const done{making_};

    // A plan that names a class is made by that class; otherwise the symbol's own name is looked
    // up. If no such class was added, the plan's kind and its number of frames decide.
    const bool ownClass = plan == plans_.end() || plan->second->className.empty();
    const auto maker = classes_.find(ownClass ? name : plan->second->className);
    NodePointer node;
    if (maker != classes_.end()) {
        node = maker->second(name);
    } else if (plan->second->root.kind == Element::Kind::button) {
        node = ShippedSource(*this).button({});
    } else if (plan->second->frames > 1) {
        node = std::make_shared<Clip>();
    } else {
        node = std::make_shared<Node>();
    }
    // A constructor may have called fill for this symbol already; a second call would add the
    // children twice.
    if (plan != plans_.end() && making_.back().filled != node.get()) fill(*node, name);
    if (node->name().empty()) node->setName(std::string(name));
    return node;
}

NodePointer Symbols::createOfClass(std::string_view className) const {
    const auto maker = classes_.find(className);
    return maker == classes_.end() ? nullptr : maker->second({});
}

std::shared_ptr<SymbolLayout> Symbols::fill(Node& node, std::string_view symbol) {
    SymbolLayout* wanted = nullptr;
    // Only the innermost symbol being made counts. A constructor that fills itself under another
    // name leaves no mark, and create then fills the object as well.
    if (!making_.empty() && making_.back().name == symbol) {
        making_.back().filled = &node;
        wanted = making_.back().layout;
    }
    const auto plan = plans_.find(symbol);
    if (plan == plans_.end()) {
        // Without a plan the name becomes a single picture, and the layout has nothing pinned, so
        // resizing it moves nothing.
        node.addChild(createPicture(symbol));
        return std::make_shared<SymbolLayout>();
    }
    ShippedSource source(*this);
    auto layout = std::make_shared<SymbolLayout>(buildSymbol(node, plan->second, source));
    // The copy keeps its own size but refers to the same nodes, so resizing both would move them
    // twice.
    if (wanted) *wanted = *layout;
    return layout;
}

std::vector<std::string> Symbols::missing() const {
    std::vector<std::string> found;
    auto& pictures = World::current().get<Pictures>();
    for (const auto& [name, plan] : plans_) {
        // A lambda has no name to call itself by, so it is handed to itself for the children.
        const auto check = [&, &plan = plan](auto& self, const Element& element) -> void {
            const auto miss = [&](const std::string& what) {
                found.push_back(plan->file + ":" + std::to_string(element.line) + ": there is no " + what);
            };
            if (element.kind == Element::Kind::picture && !pictures.isKnown(element.of))
                miss("art " + element.of);
            // Art of that name will do too, since create falls back to a picture.
            if (element.kind == Element::Kind::symbol && !isKnown(element.of) &&
                !pictures.isKnown(element.of))
                miss("symbol " + element.of);
            if (!element.icon.empty() && !pictures.isKnown(element.icon)) miss("art " + element.icon);
            // Until setTexts is called, text returns the key itself, and no key counts as missing.
            if (!element.key.empty() && text(element.key).empty()) miss("text " + element.key);
            for (const auto& child : element.children) self(self, child);
        };
        check(check, plan->root);
        if (!plan->className.empty() && !classes_.contains(plan->className))
            found.push_back(plan->file + ": " + name + " needs the class " + plan->className);
    }
    for (const auto& [name, style] : styles_->buttons) {
        if (!style.className.empty() && !classes_.contains(style.className))
            found.push_back("ui/styles.xml: the button " + name + " needs the class " + style.className);
        for (const auto& art : {style.up, style.over, style.down, style.disabled}) {
            if (!art.empty() && !pictures.isKnown(art))
                found.push_back("ui/styles.xml: there is no art " + art + " for the button " + name);
        }
    }
    for (const auto& [art, corners] : styles_->frames) {
        if (!pictures.isKnown(art)) found.push_back("ui/styles.xml: there is no art " + art);
    }
    return found;
}

std::shared_ptr<Image> Symbols::createPicture(std::string_view art) {
    auto image = std::make_shared<Image>(World::current().get<Scenery>().toned(art));
    // Corners and name go by the art as it was asked for, not as toned, so styles and searches by
    // name hold in any tone.
    image->setCorners(cornersOf(art));
    image->setName(std::string(art));
    return image;
}

Corners Symbols::cornersOf(std::string_view art) const {
    const auto frame = styles_->frames.find(art);
    return frame == styles_->frames.end() ? Corners() : frame->second;
}

// The typed create ends here when the node is no Kind and an empty Kind can't stand in: the name
// is known, or Kind has no default constructor.
void Symbols::otherKind(std::string_view name) {
    throw std::runtime_error("The symbol " + std::string(name) +
                             " is of another class than its user expects");
}

}  // namespace stage

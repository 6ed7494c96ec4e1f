#pragma once

#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "stage/node.h"

namespace stage {

class Image;
class SymbolLayout;
struct Corners;
struct Styles;
struct SymbolPlan;

// Everything that can be made by name: the screens, widgets and clips that people lay out in content/ui/, the
// classes that give some of them behaviour, and pictures. Panels fill themselves from here and then find
// their children by name.
//
//     PanelHome::PanelHome() : layout_(World::current().get<Symbols>().fill(*this, "PanelHome")) {}
//     void PanelHome::setSize(double width, double height) { layout_->resize(width, height); }
//
// What is not there yet is a labelled placeholder and one line in the log.
class Symbols {
  public:
    Symbols();  // reads ui/*.xml of the installation folder
    ~Symbols();

    // Whoever passes a layout gets that of the symbol, to resize it with.
    NodePointer create(std::string_view name, SymbolLayout* layout = nullptr);
    template <class Kind>
    std::shared_ptr<Kind> create(std::string_view name);
    // An object of a class that no symbol has filled yet; null for an unknown class.
    NodePointer createOfClass(std::string_view className) const;
    // Adds the symbol's children to a node, and its timeline if the node is a Clip. Whoever changes size with
    // the screen keeps the layout, which is never null.
    std::shared_ptr<SymbolLayout> fill(Node& node, std::string_view symbol);
    // A picture that knows which of its parts keep their size.
    std::shared_ptr<Image> createPicture(std::string_view art);
    Corners cornersOf(std::string_view art) const;

    // A symbol whose class (or, without one, whose name) is this one becomes an object of the class. The
    // class is made without arguments, or with the symbol's name, which serves those that several symbols
    // share.
    template <class Kind>
    void addClass(std::string name) {
        classes_[std::move(name)] = [](std::string_view symbol) -> NodePointer {
            if constexpr (std::is_constructible_v<Kind, std::string_view>) {
                return std::make_shared<Kind>(symbol);
            } else {
                return std::make_shared<Kind>();
            }
        };
    }
    bool hasClass(std::string_view name) const { return classes_.contains(name); }
    // Where texts with a key come from. `words` are those that the layout has beside the key, if any.
    using Texts = std::function<std::string(std::string_view key, std::string_view words)>;
    void setTexts(Texts texts) { texts_ = std::move(texts); }
    std::string text(std::string_view key, std::string_view words = {}) const {
        return texts_ ? texts_(key, words) : std::string(key);
    }

    bool isKnown(std::string_view name) const { return plans_.contains(name) || classes_.contains(name); }
    const std::map<std::string, std::shared_ptr<const SymbolPlan>, std::less<>>& plans() const {
        return plans_;
    }
    const Styles& styles() const { return *styles_; }
    // What is wrong with the files, as "ui/home.xml:12: …".
    const std::vector<std::string>& problems() const { return problems_; }
    // Art, symbols, classes and texts that the files name and nobody has made yet, in the same form.
    std::vector<std::string> missing() const;

  private:
    using Maker = std::function<NodePointer(std::string_view symbol)>;
    // A symbol that is being made, and the object that has filled itself with it already.
    struct Making {
        std::string_view name;
        SymbolLayout* layout = nullptr;
        const Node* filled = nullptr;
    };

    [[noreturn]] static void otherKind(std::string_view name);

    std::map<std::string, std::shared_ptr<const SymbolPlan>, std::less<>> plans_;
    std::map<std::string, Maker, std::less<>> classes_;
    Texts texts_;
    std::unique_ptr<Styles> styles_;
    std::vector<std::string> problems_;
    std::vector<Making> making_;
};

template <class Kind>
std::shared_ptr<Kind> Symbols::create(std::string_view name) {
    auto node = create(name);
    if (auto found = std::dynamic_pointer_cast<Kind>(node)) return found;
    // Code can go on with an empty object as long as nobody has laid it out.
    if constexpr (std::is_default_constructible_v<Kind>) {
        if (!isKnown(name)) {
            auto empty = std::make_shared<Kind>();
            empty->setName(std::string(name));
            empty->addChild(std::move(node));
            return empty;
        }
    }
    otherKind(name);
}

}  // namespace stage

#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "stage/button.h"
#include "stage/image.h"
#include "stage/node.h"
#include "stage/symbol_file.h"
#include "stage/symbol_layout.h"

namespace stage {

// Where the names in a symbol lead: the game's own files, or the inside of a package.
class SymbolSource {
  public:
    virtual ~SymbolSource() = default;
    // An empty one, for a <button> that stands inside a symbol. Its style may name a class.
    virtual std::shared_ptr<Button> button(std::string_view /*className*/) {
        return std::make_shared<Button>();
    }
    virtual PicturePointer picture(std::string_view art) = 0;
    // Whoever passes a layout gets that of the symbol.
    virtual NodePointer symbol(std::string_view name, SymbolLayout* layout) = 0;
    virtual std::string text(std::string_view key, std::string_view words) = 0;
    virtual const Styles& styles() = 0;
};

// A widget that arranges its title and icon itself. A layout that uses it gives both as attributes.
class Titled {
  public:
    virtual ~Titled() = default;
    virtual void setTitleText(std::string_view text) = 0;
    virtual void setPic(NodePointer pic) = 0;
};

// Makes the children that a symbol describes and adds them to a node.
SymbolLayout buildSymbol(Node& node, const SymbolPlanPointer& plan, SymbolSource& source);

}  // namespace stage

#pragma once

#include <memory>
#include <vector>

#include "stage/node.h"
#include "stage/symbol_file.h"

namespace stage {

class Clip;

// What a symbol pins to an edge or to the middle, ready to follow when the screen has another shape than the
// file says. A panel keeps what Symbols::fill gives it, and passes its new size on.
class SymbolLayout {
  public:
    // The width and height that the symbol's file gives are what it begins with.
    void resize(double width, double height);

  private:
    friend class SymbolBuilder;

    struct Pinned {
        std::weak_ptr<Node> node;
        const Element* element;
        int around;  // the pinned one that it stands in; −1: the symbol itself
        double width, height;
        std::shared_ptr<SymbolLayout> inner;  // of a symbol that grows: it spreads instead of being stretched
    };

    SymbolPlanPointer plan_;  // holds the elements
    Clip* clip_ = nullptr;    // the clip whose timeline moves some of the pinned nodes
    std::weak_ptr<const void> clipLives_;
    std::vector<Pinned> pinned_;  // the outer ones first
    double width_ = 0, height_ = 0;
};

}  // namespace stage

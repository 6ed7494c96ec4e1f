#pragma once

#include <cstdint>
#include <map>

#include "stage/geometry.h"

namespace stage {

// How the art of this game shows the plain colours that code and texts ask for, pure green for a gain for
// instance. ui/styles.xml says so with <colour … shown="#8FE07A"/>. What asks for a colour keeps it; only
// letters and digits are drawn in the other.
class Palette {
  public:
    void show(Colour asked, Colour shown) { shown_[asked.rgb()] = shown; }
    Colour shown(Colour asked) const {
        const auto found = shown_.find(asked.rgb());
        return found == shown_.end() ? asked : found->second;
    }

  private:
    std::map<std::uint32_t, Colour> shown_;
};

}  // namespace stage

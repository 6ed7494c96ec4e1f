#pragma once

#include <optional>
#include <string_view>

#include "stage/geometry.h"
#include "stage/node.h"

namespace talvek {

// A name, and behind it how far its bearer has been strengthened: "Guan Yu +3". Both stand in the middle
// together. HeroTitle01 and HeroTitle02 are two widths of it.
class HeroTitle : public stage::Node {
  public:
    explicit HeroTitle(std::string_view symbol);

    void setNameColor(stage::Colour color);
    void setStrengthenLvColor(stage::Colour color);

    void setInfo(std::string_view heroName, int strengthenLv = 0);
    // Shows the high-strengthen level in its colours when there is one, else the stars in green.
    void setCard(std::string_view name, int strengthenLv, std::optional<int> highStrengthenLv);

  private:
    int titleWidth_ = 340;
    double nameY_ = 0;  // as laid out
};

}  // namespace talvek

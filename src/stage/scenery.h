#pragma once

#include <string>
#include <string_view>

namespace stage {

// Some art comes in the tone of the hall that a screen stands in: before the ground "background_armoury" the
// picture "list_row" is "list_row_armoury". A ground leads into its hall when it is made. Who shows an older
// screen again enters its hall first, since rows are made as they are needed.
class Scenery {
  public:
    void leave() { hall_.clear(); }
    // The name or the file of a ground.
    void enter(std::string_view ground);

    // The name of the picture that is this art here.
    std::string toned(std::string_view art);

  private:
    std::string hall_;
};

}  // namespace stage

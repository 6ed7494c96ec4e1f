#pragma once

#include <string>

#include "stage/image.h"

namespace talvek {

// A piece of art in the battle scene. With an id, the art is kept for the rest of the run: later images are
// made by the id alone, and the art's first owner may let go of it.
//
//     ImageWrapper(ResManager::instance().getDispResByClassName("CardBackHero"), s, s, "CardBackHero");
//     …
//     scene->addChild(stage::make<ImageWrapper>("CardBackHero"));
class ImageWrapper : public stage::Image {
  public:
    // Any node serves, such as a drawn number or a text. It is shown as it looks once its own art is there,
    // and must stay as it is until then. Scales apply to its size.
    explicit ImageWrapper(const stage::NodePointer& objDrawable, double scaleX = 1, double scaleY = 1,
                          const std::string& dispObjId = {});
    explicit ImageWrapper(const std::string& dispObjId);

    static bool checkResByName(const std::string& name);
};

}  // namespace talvek

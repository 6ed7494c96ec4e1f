#include "talvek/core/gpu/image_wrapper.h"

#include <cmath>
#include <unordered_map>

#include "stage/stage.h"
#include "stage/world.h"
#include "talvek/core/util/utility.h"

namespace talvek {
namespace {

struct Texture {
    stage::PicturePointer picture;
    double width = 0, height = 0;
};

struct Textures {
    std::unordered_map<std::string, Texture> byId;
};

Textures& mapTextures() {
    return stage::World::current().get<Textures>();
}

// Art is shared as it is and drawn for the size it is shown at; only what is made of several parts is drawn
// into a picture of its own.
Texture textureOf(const stage::NodePointer& drawable, double scaleX, double scaleY, const std::string& id) {
    if (!drawable) return {};
    const stage::Rect bounds = drawable->localBounds();
    const double left = std::min(bounds.x, 0.0), top = std::min(bounds.y, 0.0);
    const stage::Rect region{left, top, bounds.right() - left, bounds.bottom() - top};
    const double width = region.width * scaleX, height = region.height * scaleY;
    const stage::Node& node = *drawable;
    if (typeid(node) == typeid(stage::Image) && drawable->children().empty())
        return {static_cast<const stage::Image&>(*drawable).picture(), width, height};
    // Sharp enough both for a scene in the window's pixels and for one in the units of the design.
    auto& world = stage::World::current();
    const double detail = std::max(scaleX, scaleY) * std::max(1.0, 1 / world.get<stage::Pictures>().scale());
    return {world.get<stage::Stage>().pictureOf(drawable, region, id, detail), std::floor(width),
            std::floor(height)};
}

}  // namespace

ImageWrapper::ImageWrapper(const stage::NodePointer& objDrawable, double scaleX, double scaleY,
                           const std::string& dispObjId) {
    const auto known = mapTextures().byId.find(dispObjId);
    const auto texture =
        known == mapTextures().byId.end() ? textureOf(objDrawable, scaleX, scaleY, dispObjId) : known->second;
    if (!texture.picture) {
        Utility::warn(*this, "There is nothing to make the image " + dispObjId + " of.");
        return;
    }
    if (!dispObjId.empty()) mapTextures().byId.try_emplace(dispObjId, texture);
    setPicture(texture.picture);
    setSize(texture.width, texture.height);
}

ImageWrapper::ImageWrapper(const std::string& dispObjId) : ImageWrapper(nullptr, 1, 1, dispObjId) {}

bool ImageWrapper::checkResByName(const std::string& name) {
    return mapTextures().byId.contains(name);
}

}  // namespace talvek

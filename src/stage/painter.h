#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "stage/geometry.h"
#include "stage/node.h"

struct SDL_Renderer;
struct SDL_Texture;
struct SDL_Vertex;

namespace stage {

// Pixels in memory: premultiplied alpha, one 32-bit number a pixel, 0xAARRGGBB.
struct Pixels {
    int width = 0, height = 0;
    std::vector<uint32_t> data;

    Pixels() = default;
    Pixels(int width, int height) : width(width), height(height), data(size_t(width) * size_t(height)) {}
    Pixels greyed() const;
};

// Pixels on the graphics card. The picture lies one transparent pixel inside the border, so that leaning
// pictures have smooth edges.
class Texture {
  public:
    // The renderer lives until its last texture is gone.
    Texture(std::shared_ptr<SDL_Renderer> renderer, SDL_Texture* texture, int width, int height, double scale,
            int loss)
        : scale(scale),
          width(width),
          height(height),
          renderer_(std::move(renderer)),
          texture_(texture),
          loss_(loss) {}
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    const double scale;  // pixels a unit
    const int width, height;

  private:
    friend class Painter;
    std::shared_ptr<SDL_Renderer> renderer_;
    mutable SDL_Texture* texture_;
    mutable int loss_;  // how often the card had lost everything when it was made; -1 once it is dropped
    mutable int lastFrame_ = 0;  // the last frame that showed it
};
using TexturePointer = std::shared_ptr<const Texture>;

// Collects what a frame shows and hands it to the graphics card in as few pieces as it can: neighbours of the
// same texture, blend mode and clip go as one. Nodes draw through it and never see SDL.
class Painter {
  public:
    explicit Painter(std::shared_ptr<SDL_Renderer> renderer);
    ~Painter();

    // Without a renderer it goes through the same motions, but its textures have no pixels.
    bool hasRenderer() const { return renderer_ != nullptr; }

    // Pixels must carry the border described at Texture.
    TexturePointer upload(const Pixels& pixels, double scale);
    static constexpr int border = 1;

    // What applies to everything drawn now; nodes save and restore it around their children.
    struct Manner {
        double alpha = 1;
        Colour tint;
        Blend blend = Blend::normal;
        bool grey = false;
        Rect clip{-1e9, -1e9, 2e9, 2e9};  // in pixels of the target
    };
    Manner manner;

    // A phone may take the graphics card's memory away while the game sleeps. Whoever keeps a texture asks
    // whether it still holds its pixels, and makes it anew otherwise.
    bool holds(const TexturePointer& texture) const { return texture && texture->loss_ == losses_; }
    void texturesLost();
    // For textures that their owner can make anew: when these exceed the budget, in bytes, those that were
    // shown longest ago lose their pixels. What the last frames have shown always stays.
    TexturePointer droppable(TexturePointer texture);
    void setBudget(double bytes) { budget_ = bytes; }

    // Part of a texture (in its units) to a place (in units that `toPixels` leads to the target's pixels).
    void picture(const TexturePointer& texture, const Rect& part, const Rect& place, const Matrix& toPixels);
    void box(Colour colour, double alpha, const Rect& place, const Matrix& toPixels);

    // The same place moved by less than a pixel, so that a texture drawn for this size meets the screen's
    // pixels and stays sharp. Turned and resized things are left as they are.
    static Matrix sharpened(const Matrix& toPixels, double textureScale);

    // Draws into a picture of its own instead: `region` is in units, the result has `scale` pixels a unit, or
    // fewer where a texture can't be that large.
    template <class Drawing>
    TexturePointer intoTexture(const Rect& region, double scale, Drawing&& drawing) {
        scale = std::min(scale, (largest_ - 2 * border) / std::max(region.width, region.height));
        const auto target = beginTexture(region, scale);
        drawing(Matrix{scale, 0, 0, scale, border - region.x * scale, border - region.y * scale});
        return endTexture(target);
    }
    Pixels readWindow();

    void begin(Colour background);
    void flush();
    int frame() const { return frame_; }    // counts them
    int pieces() const { return pieces_; }  // how many pieces the last frame was handed over in

  private:
    struct Target {
        std::shared_ptr<Texture> texture;
        SDL_Texture* outer;
    };
    Target beginTexture(const Rect& region, double scale);
    TexturePointer endTexture(const Target& target);
    std::shared_ptr<Texture> create(int access, int width, int height, double scale);
    void uploadWhite();
    void keepBudget();
    void quad(const TexturePointer& texture, const Rect& texels, const Rect& place, const Matrix& toPixels,
              Colour colour, double alpha);

    std::shared_ptr<SDL_Renderer> renderer_;
    int largest_;  // side of a texture
    std::vector<SDL_Vertex> vertices_;
    std::vector<int> indices_;
    TexturePointer white_;

    // What the collected pieces share.
    TexturePointer texture_;
    Blend blend_ = Blend::normal;
    Rect clip_;
    Rect clipSet_;  // what the renderer was told last
    int frame_ = 0, pieces_ = 0;
    int losses_ = 0;

    std::vector<std::weak_ptr<const Texture>> droppable_;
    double budget_ = 1e18, addedBytes_ = 0;  // since the budget was last checked
};

}  // namespace stage

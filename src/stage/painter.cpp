/*
 * Turns pictures and plain boxes into textured quads and passes them to SDL in batches. picture
 * and box work out texture area, place and colour; quad transforms the corners and queues them;
 * flush draws the queue in one call. A queue shares one texture, blend and clip, so quad flushes
 * before it takes on others, and the methods that switch the render target flush first too. begin
 * starts a frame and frees old textures beyond the budget. Without a renderer textures have only
 * their measures, and flush throws the queue away.
 */
#include "stage/painter.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include <SDL.h>

namespace stage {

namespace {

constexpr Rect everywhere = Painter::Manner().clip;

double bytesOf(const Texture& texture) {
    return 4.0 * texture.width * texture.height;
}

// Premultiplied colours mostly go in with factor one, as their alpha is already in them. The
// normal way gives source + target * (1 - alpha): half-covering white, stored as 128, over black
// gives 128.
SDL_BlendMode blendMode(Blend blend) {
    // All colours are premultiplied by their alpha.
    const auto mode = [](SDL_BlendFactor source, SDL_BlendFactor target, SDL_BlendFactor sourceAlpha,
                         SDL_BlendFactor targetAlpha) {
        return SDL_ComposeCustomBlendMode(source, target, SDL_BLENDOPERATION_ADD, sourceAlpha, targetAlpha,
                                          SDL_BLENDOPERATION_ADD);
    };
    constexpr auto zero = SDL_BLENDFACTOR_ZERO, one = SDL_BLENDFACTOR_ONE,
                   rest = SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA;
    switch (blend) {
        case Blend::none:
            return mode(one, zero, one, zero);
        case Blend::add:
            return mode(one, one, zero, one);
        case Blend::multiply:
            return mode(SDL_BLENDFACTOR_DST_COLOR, rest, one, rest);
        case Blend::screen:
            return mode(one, SDL_BLENDFACTOR_ONE_MINUS_SRC_COLOR, one, rest);
        case Blend::erase:
            return mode(zero, rest, zero, rest);
        case Blend::automatic:
        case Blend::normal:
            break;
    }
    return mode(one, rest, one, rest);
}

}  // namespace

Pixels Pixels::greyed() const {
    Pixels result = *this;
    for (auto& pixel : result.data) {
        const uint32_t red = pixel >> 16 & 255, green = pixel >> 8 & 255, blue = pixel & 255;
        // The weights add up to 256, so the shift divides them out and 128 rounds: opaque full red
        // gives (19635 + 128) >> 8 = 77. The minimum keeps the level within alpha, as
        // premultiplied colours need.
        const uint32_t level = std::min((77 * red + 151 * green + 28 * blue + 128) >> 8, pixel >> 24);
        pixel = (pixel & 0xff000000) | level << 16 | level << 8 | level;
    }
    return result;
}

Texture::~Texture() {
    if (texture_) SDL_DestroyTexture(texture_);
}

Painter::Painter(std::shared_ptr<SDL_Renderer> renderer) : renderer_(std::move(renderer)) {
    SDL_RendererInfo info{};
    if (renderer_) SDL_GetRendererInfo(renderer_.get(), &info);
    largest_ = info.max_texture_width > 0 ? std::min(info.max_texture_width, info.max_texture_height) : 4096;
    uploadWhite();
}

void Painter::uploadWhite() {
    Pixels white(4, 4);
    std::fill(white.data.begin(), white.data.end(), 0xffffffff);
    white_ = upload(white, 1);
}

void Painter::texturesLost() {
    // New textures are stamped with this count, so those made before the loss carry a lower
    // number.
    ++losses_;
    uploadWhite();
}

Painter::~Painter() = default;

// Registers a texture that keepBudget may destroy. The list doesn't keep it alive, and the current
// frame as its stamp protects a new texture that hasn't been drawn yet.
TexturePointer Painter::droppable(TexturePointer texture) {
    texture->lastFrame_ = frame_;
    addedBytes_ += bytesOf(*texture);
    droppable_.push_back(texture);
    return texture;
}

// Sums up the registered textures only once a million bytes have been added, which a single one of
// 500 x 500 pixels does, then destroys the longest unused until the rest fits. Those used within
// the last 30 frames stay, even if the budget is exceeded.
void Painter::keepBudget() {
    constexpr double bytesBetweenChecks = 1e6;
    constexpr int recentFrames = 30;
    if (addedBytes_ < bytesBetweenChecks) return;
    addedBytes_ = 0;

    std::vector<TexturePointer> held;
    double bytes = 0;
    std::erase_if(droppable_, [&](const auto& entry) {
        auto texture = entry.lock();
        if (!holds(texture)) return true;
        bytes += bytesOf(*texture);
        held.push_back(std::move(texture));
        return false;
    });
    if (bytes <= budget_) return;
    std::ranges::sort(held, {}, &Texture::lastFrame_);
    for (const auto& texture : held) {
        if (bytes <= budget_ || frame_ - texture->lastFrame_ < recentFrames) break;
        bytes -= bytesOf(*texture);
        // Others may still hold the Texture object: the null keeps its destructor from destroying
        // twice, and the -1 makes picture skip it.
        if (texture->texture_) SDL_DestroyTexture(std::exchange(texture->texture_, nullptr));
        texture->loss_ = -1;
    }
}

std::shared_ptr<Texture> Painter::create(int access, int width, int height, double scale) {
    if (!hasRenderer()) return std::make_shared<Texture>(nullptr, nullptr, width, height, scale, losses_);
    SDL_Texture* texture =
        SDL_CreateTexture(renderer_.get(), SDL_PIXELFORMAT_ARGB8888, access, width, height);
    if (!texture) throw std::runtime_error(std::string("No texture: ") + SDL_GetError());
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    return std::make_shared<Texture>(renderer_, texture, width, height, scale, losses_);
}

TexturePointer Painter::upload(const Pixels& pixels, double scale) {
    if (pixels.width <= 0 || pixels.height <= 0 || pixels.width > largest_ || pixels.height > largest_) {
        throw std::runtime_error("A picture of " + std::to_string(pixels.width) + " x " +
                                 std::to_string(pixels.height) + " pixels can't be shown");
    }
    auto texture = create(SDL_TEXTUREACCESS_STATIC, pixels.width, pixels.height, scale);
    if (hasRenderer()) SDL_UpdateTexture(texture->texture_, nullptr, pixels.data.data(), pixels.width * 4);
    return texture;
}

void Painter::picture(const TexturePointer& texture, const Rect& part, const Rect& place,
                      const Matrix& toPixels) {
    if (!texture || texture->loss_ < 0 || part.empty() || place.empty()) return;
    texture->lastFrame_ = frame_;
    const double scale = texture->scale;
    // The part is in units, the texture in texels with a border around the content: at scale 2, a
    // part from 0 to 50 covers 100 texels that start at border.
    Rect texels{border + part.x * scale, border + part.y * scale, part.width * scale, part.height * scale};
    Rect target = place;
    // Outer edges take the transparent border along, which smooths them.
    const double wide = place.width / texels.width, high = place.height / texels.height;
    const auto widen = [](double& start, double& length, double& targetStart, double& targetLength,
                          double unit, double limit) {
        if (start <= border + 0.01) {
            targetStart -= start * unit;
            targetLength += start * unit;
            length += start;
            start = 0;
        }
        const double beyond = limit - (start + length);
        // The extra texel allows for sizes that beginTexture rounds up: at scale 1, a length of
        // 10.3 gets 11 texels, so 0.7 of one is left before the border.
        if (beyond < border + 1.01) {
            targetLength += beyond * unit;
            length += beyond;
        }
    };
    widen(texels.x, texels.width, target.x, target.width, wide, texture->width);
    widen(texels.y, texels.height, target.y, target.height, high, texture->height);
    quad(texture, texels, target, toPixels, manner.tint, manner.alpha);
}

Matrix Painter::sharpened(const Matrix& toPixels, double textureScale) {
    Matrix result = toPixels;
    // At the texture's own scale and without turning, whole-pixel offsets put texels right on
    // pixels, where linear filtering doesn't blur them. For scale 2 that means between 1.99 and
    // 2.01.
    if (toPixels.b == 0 && toPixels.c == 0 && std::abs(toPixels.a - textureScale) < 0.005 * textureScale &&
        std::abs(toPixels.d - textureScale) < 0.005 * textureScale) {
        result.tx = std::round(result.tx);
        result.ty = std::round(result.ty);
    }
    return result;
}

void Painter::box(Colour colour, double alpha, const Rect& place, const Matrix& toPixels) {
    if (place.empty() || alpha <= 0) return;
    if (manner.grey) colour = colour.grey();
    // Samples the middle of the 4 x 4 white texture, so filtering stays away from its edge.
    quad(white_, {1.5, 1.5, 1, 1}, place, toPixels, colour.times(manner.tint), alpha * manner.alpha);
}

void Painter::quad(const TexturePointer& texture, const Rect& texels, const Rect& place,
                   const Matrix& toPixels, Colour colour, double alpha) {
    alpha = alpha > 0 ? std::min(alpha, 1.0) : 0;  // also when it is no number
    const Rect covered = toPixels(place);
    if (covered.cutBy(manner.clip).empty()) return;
    if (texture != texture_ || manner.blend != blend_ || manner.clip != clip_) {
        flush();
        texture_ = texture;
        blend_ = manner.blend;
        clip_ = manner.clip;
    }
    const auto level = [&](uint8_t part) { return uint8_t(part * alpha + 0.5); };
    const SDL_Color premultiplied{level(colour.red), level(colour.green), level(colour.blue), level(255)};
    // A texture coordinate a hair beyond the edge would make SDL drop the whole call.
    const auto share = [](double texel, int all) { return std::clamp(float(texel / all), 0.0f, 1.0f); };
    const float left = share(texels.x, texture->width), right = share(texels.right(), texture->width),
                top = share(texels.y, texture->height), bottom = share(texels.bottom(), texture->height);
    const auto corner = [&](double x, double y, float u, float v) {
        const Point p = toPixels(Point{x, y});
        vertices_.push_back({{float(p.x), float(p.y)}, premultiplied, {u, v}});
    };
    // Indices count from the start of the batch: its second quad has corners 4 to 7 and the
    // triangles 4, 5, 6 and 4, 6, 7.
    const int first = int(vertices_.size());
    corner(place.x, place.y, left, top);
    corner(place.right(), place.y, right, top);
    corner(place.right(), place.bottom(), right, bottom);
    corner(place.x, place.bottom(), left, bottom);
    for (const int index : {0, 1, 2, 0, 2, 3}) indices_.push_back(first + index);
}

void Painter::flush() {
    if (!hasRenderer()) {
        vertices_.clear();
        indices_.clear();
    }
    if (!indices_.empty()) {
        // clipSet_ mirrors the clip that SDL has, which saves setting the same one again. Code
        // that changes SDL's clip or target must update it.
        if (clip_ != clipSet_) {
            const SDL_Rect clip{int(clip_.x), int(clip_.y), int(clip_.width), int(clip_.height)};
            SDL_RenderSetClipRect(renderer_.get(), clip_ == everywhere ? nullptr : &clip);
            clipSet_ = clip_;
        }
        SDL_SetTextureBlendMode(texture_->texture_, blendMode(blend_));
        SDL_RenderGeometry(renderer_.get(), texture_->texture_, vertices_.data(), int(vertices_.size()),
                           indices_.data(), int(indices_.size()));
        ++pieces_;
        vertices_.clear();
        indices_.clear();
    }
    texture_ = nullptr;
}

void Painter::begin(Colour background) {
    flush();
    // Comes after the flush, as queued quads may still need a texture that this destroys.
    keepBudget();
    ++frame_;
    pieces_ = 0;
    manner = {};
    if (!hasRenderer()) return;
    SDL_SetRenderTarget(renderer_.get(), nullptr);
    SDL_RenderSetClipRect(renderer_.get(), nullptr);
    clipSet_ = everywhere;
    SDL_SetRenderDrawColor(renderer_.get(), background.red, background.green, background.blue, 255);
    SDL_RenderClear(renderer_.get());
}

// Only the region's size counts here; the caller's matrix must place the content border texels in
// from the corner, where picture looks for it. Targets may be nested: each remembers what was
// drawn to before, so the inner one must end first.
Painter::Target Painter::beginTexture(const Rect& region, double scale) {
    flush();
    const auto side = [&](double length) {
        // The 0.001 absorbs rounding errors: 100.0005 texels stay 100 instead of becoming 101.
        return std::clamp(int(std::ceil(length * scale - 0.001)) + 2 * border, 1 + 2 * border, largest_);
    };
    auto texture = create(SDL_TEXTUREACCESS_TARGET, side(region.width), side(region.height), scale);
    if (!hasRenderer()) return {texture, nullptr};
    Target target{texture, SDL_GetRenderTarget(renderer_.get())};
    SDL_SetRenderTarget(renderer_.get(), texture->texture_);
    SDL_RenderSetClipRect(renderer_.get(), nullptr);
    clipSet_ = everywhere;
    SDL_SetRenderDrawColor(renderer_.get(), 0, 0, 0, 0);
    SDL_RenderClear(renderer_.get());
    return target;
}

TexturePointer Painter::endTexture(const Target& target) {
    flush();
    if (hasRenderer()) SDL_SetRenderTarget(renderer_.get(), target.outer);
    // An empty rectangle differs from the clip of any queued quad, since quad skips what its clip
    // hides, so the next drawing sets the clip anew.
    clipSet_ = {};  // SDL forgets the outer clip here
    return target.texture;
}

Pixels Painter::readWindow() {
    // Quads still in the queue would be missing from the picture.
    flush();
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(renderer_.get(), &width, &height);
    Pixels pixels(width, height);
    const SDL_Rect all{0, 0, width, height};
    if (SDL_RenderReadPixels(renderer_.get(), &all, SDL_PIXELFORMAT_ARGB8888, pixels.data.data(),
                             width * 4) != 0) {
        throw std::runtime_error(std::string("The picture can't be read back: ") + SDL_GetError());
    }
    return pixels;
}

}  // namespace stage

/*
 * Draws pictures, pieces of pictures and plain rectangles as nodes of the stage. An image enters
 * itself in the list of its picture and leaves it when the picture changes or the image is
 * destroyed. The setters tell the node whether its size or only its look has changed. Drawing asks
 * the picture for a texture that suits the scale on the screen and does nothing as long as there
 * is none.
 */
#include "stage/image.h"

#include "stage/world.h"

namespace stage {

Image::Image(PicturePointer picture) {
    setTakesTaps(false);
    setPicture(std::move(picture));
}

Image::Image(std::string_view artName) : Image(World::current().get<Pictures>().named(artName)) {}

Image::~Image() {
    // The picture holds a plain pointer to this image, which must not outlast it.
    if (picture_) picture_->shownBy_.erase(this);
}

void Image::setPicture(PicturePointer picture) {
    if (picture == picture_) return;
    if (picture_) picture_->shownBy_.erase(this);
    picture_ = std::move(picture);
    if (picture_) picture_->shownBy_.insert(this);
    contentResized();
}

void Image::setSize(double width, double height) {
    sizeX_ = width;
    sizeY_ = height;
    contentResized();
}

void Image::setCorners(const Corners& corners) {
    corners_ = corners;
    // Corners change how the picture is stretched but not the bounds, so nothing needs measuring
    // again.
    contentChanged();
}

void Image::setWidth(double width) {
    if (!corners_.any()) return Node::setWidth(width);
    // The width is meant after scaling: 100 at a scale of 0.5 needs 200 units. A mirrored node has
    // a negative scale, hence `abs`. The height shown now becomes a fixed one.
    setSize(scaleX() != 0 ? width / std::abs(scaleX()) : width, contentBounds().height);
}

void Image::setHeight(double height) {
    if (!corners_.any()) return Node::setHeight(height);
    setSize(contentBounds().width, scaleY() != 0 ? height / std::abs(scaleY()) : height);
}

Rect Image::contentBounds() const {
    // Each direction falls back on the picture by itself, so a set width can go with the picture's
    // own height.
    return {0, 0, sizeX_ > 0 || !picture_ ? sizeX_ : picture_->width(),
            sizeY_ > 0 || !picture_ ? sizeY_ : picture_->height()};
}

void Image::draw(Painter& painter, const Matrix& toPixels) {
    const Rect place = contentBounds();
    // The sizes are divided by below, so none may be 0.
    if (!picture_ || place.empty() || picture_->width() <= 0 || picture_->height() <= 0) return;
    const double wide = place.width / picture_->width(), high = place.height / picture_->height();
    // What keeps its corners is drawn at the size of those, however far the middle is stretched.
    const double grown = corners_.any() ? 1 : std::max(wide, high);
    const auto texture = picture_->texture(toPixels.scale() * grown, painter.manner.grey);
    if (!texture) return;
    const Matrix sharp = Painter::sharpened(toPixels, texture->scale);
    if (!corners_.any()) {
        painter.picture(texture, {0, 0, picture_->width(), picture_->height()}, place, sharp);
        return;
    }
    // Corners shrink together where there is no room for them.
    const auto cuts = [](double own, double shown, double first, double last) {
        // Corners of 30 and 30 on a length of 40 get a fit of 2/3 and are shown 20 long each,
        // leaving nothing for the middle. Each pair holds a cut in the picture and its place in
        // the area shown.
        const double fit = first + last > shown ? shown / (first + last) : 1;
        return std::array<std::pair<double, double>, 4>{
            {{0, 0}, {first, first * fit}, {own - last, shown - last * fit}, {own, shown}}};
    };
    const auto columns = cuts(picture_->width(), place.width, corners_.left, corners_.right);
    const auto rows = cuts(picture_->height(), place.height, corners_.top, corners_.bottom);
    // Neighbouring fields share a cut, so the nine of them meet without gap or overlap.
    for (size_t row = 0; row < 3; ++row) {
        for (size_t column = 0; column < 3; ++column) {
            const auto [fromX, toX] = columns[column];
            const auto [fromY, toY] = rows[row];
            painter.picture(texture,
                            {fromX, fromY, columns[column + 1].first - fromX, rows[row + 1].first - fromY},
                            {toX, toY, columns[column + 1].second - toX, rows[row + 1].second - toY}, sharp);
        }
    }
}

void PicturePieces::setPieces(std::vector<Piece> pieces, double width, double height) {
    pieces_ = std::move(pieces);
    width_ = width;
    height_ = height;
    contentResized();
}

void PicturePieces::draw(Painter& painter, const Matrix& toPixels) {
    if (!picture() || pieces_.empty()) return;
    const auto texture = picture()->texture(toPixels.scale(), painter.manner.grey);
    if (!texture) return;
    const Matrix sharp = Painter::sharpened(toPixels, texture->scale);
    // From whole pixel to whole pixel: one that neighbours share belongs to neither.
    const double scale = texture->scale;
    const auto inward = [&](double start, double end) {
        // At a scale of 2, a part from 3.25 to 7.25 covers the pixels 6.5 to 14.5, of which 7 to
        // 14 are whole, so it becomes 3.5 to 7. The 0.01 keeps a rounding error from costing a
        // pixel.
        const double first = std::ceil(start * scale - 0.01) / scale;
        return std::pair(first, std::max(0.0, std::floor(end * scale + 0.01) / scale - first));
    };
    for (const auto& [part, place] : pieces_) {
        const auto [x, width] = inward(part.x, part.right());
        const auto [y, height] = inward(part.y, part.bottom());
        // The way from part to place is rounded to whole pixels of the texture, so the piece keeps
        // to its grid.
        const Rect target{x - std::round((part.x - place.x) * scale) / scale,
                          y - std::round((part.y - place.y) * scale) / scale, width, height};
        painter.picture(texture, {x, y, width, height}, target, sharp);
    }
}

Box::Box(double width, double height, Colour colour, double opacity)
    : width_(width), height_(height), opacity_(opacity), colour_(colour) {
    setTakesTaps(false);
}

void Box::setSize(double width, double height) {
    width_ = width;
    height_ = height;
    contentResized();
}

void Box::setColour(Colour colour, double opacity) {
    colour_ = colour;
    opacity_ = opacity;
    contentChanged();
}

void Box::draw(Painter& painter, const Matrix& toPixels) {
    painter.box(colour_, opacity_, {0, 0, width_, height_}, toPixels);
}

}  // namespace stage

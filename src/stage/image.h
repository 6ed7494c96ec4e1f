#pragma once

#include "stage/node.h"
#include "stage/picture.h"

namespace stage {

// The parts of a picture that keep their size when it is stretched, in units from its edges.
struct Corners {
    double left = 0, top = 0, right = 0, bottom = 0;
    bool any() const { return left > 0 || top > 0 || right > 0 || bottom > 0; }
};

// Shows a picture. Without a size of its own it is as large as the picture, also when that arrives later.
class Image : public Node {
  public:
    explicit Image(PicturePointer picture = nullptr);
    explicit Image(std::string_view artName);
    ~Image() override;

    const PicturePointer& picture() const { return picture_; }
    void setPicture(PicturePointer picture);

    // The picture fills this area; with corners set, only its middle stretches. 0 means the picture's own
    // size.
    void setSize(double width, double height);
    void setCorners(const Corners& corners);

    // A picture with corners is stretched, any other scaled.
    void setWidth(double width) override;
    void setHeight(double height) override;

  protected:
    void draw(Painter& painter, const Matrix& toPixels) override;
    Rect contentBounds() const override;

  private:
    friend class Pictures;
    void pictureChanged() { contentResized(); }

    PicturePointer picture_;
    double sizeX_ = 0, sizeY_ = 0;
    Corners corners_;
};

// Pieces of one picture, each at a place of its own: a number made of digits that lie side by side in one
// file. They meet the screen's pixels one by one, so they stay sharp wherever they stand.
class PicturePieces : public Image {
  public:
    using Image::Image;

    struct Piece {
        Rect part;  // of the picture
        Point place;
    };
    // The width and height are what the node measures, whatever is in it.
    void setPieces(std::vector<Piece> pieces, double width, double height);

  protected:
    void draw(Painter& painter, const Matrix& toPixels) override;
    Rect contentBounds() const override { return {0, 0, width_, height_}; }

  private:
    std::vector<Piece> pieces_;
    double width_ = 0, height_ = 0;
};

// A plain rectangle. Fully transparent it still has its size, and a tap on it goes to what it stands in: the
// area of a button, the extent of a panel, a mask.
class Box : public Node {
  public:
    Box(double width = 0, double height = 0, Colour colour = {}, double opacity = 1);

    void setSize(double width, double height);
    void setColour(Colour colour, double opacity = 1);
    Colour colour() const { return colour_; }

  protected:
    void draw(Painter& painter, const Matrix& toPixels) override;
    Rect contentBounds() const override { return {0, 0, width_, height_}; }

  private:
    double width_, height_, opacity_;
    Colour colour_;
};

}  // namespace stage

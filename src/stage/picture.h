#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "stage/bytes.h"
#include "stage/callback.h"
#include "stage/event_loop.h"
#include "stage/painter.h"

namespace stage {

class Image;
class Pictures;
struct PictureSource;

// One piece of art, shared by everything that shows it. It may be handed out before its file has been read;
// then it fills itself between two frames and tells those who asked. Vector art is drawn anew for the size it
// is shown at, so it is sharp on every screen.
class Picture : public std::enable_shared_from_this<Picture> {
  public:
    enum class State { loading, ready, failed };

    ~Picture();

    State state() const { return state_; }
    // The size in units. It is known at once for vector art and PNG files, for others when they are ready.
    double width() const { return width_; }
    double height() const { return height_; }
    const std::string& name() const { return name_; }

    // Told once, when the picture is ready or has failed; at once when that is already so.
    void whenSettled(Callback<void(Picture&)> callback);

    // The best there is for so many pixels a unit; null at first. Asking brings a better one soon.
    TexturePointer texture(double scale, bool grey);

  private:
    friend class Pictures;
    friend class Image;
    // The same art for one size that it is shown at.
    struct Drawn {
        double askedFor = 0;
        TexturePointer texture;  // null while it is being drawn
        int lastFrame = 0;       // the last frame that showed it
    };
    using Sizes = std::vector<Drawn>;
    TexturePointer best(Sizes& sizes, double scale);
    void settle(State state);

    Pictures* pictures_ = nullptr;
    std::string name_;
    std::shared_ptr<const PictureSource> source_;  // null for pictures that the program has drawn itself
    State state_ = State::loading;
    double width_ = 0, height_ = 0;
    Sizes plain_, grey_;
    double sharpest_ = 1e9;  // a bitmap has no more pixels a unit than this
    std::vector<Callback<void(Picture&)>> waiting_;
    std::unordered_set<Image*> shownBy_;
};
using PicturePointer = std::shared_ptr<Picture>;

// The game's art by name, and pictures from files, bytes and nodes. Reading and drawing happen on threads of
// its own; what they bring arrives between two frames.
class Pictures : public EventLoop::Member {
  public:
    Pictures();
    ~Pictures() override;

    // Shipped art, by its file's name without folder and ending. An unknown name gives a labelled placeholder
    // and one line in the log.
    PicturePointer named(std::string_view name);
    bool isKnown(std::string_view name);

    // Any picture file: "art_assets/cards/hero/p0046_01.svg". A bitmap with scale 2 has two pixels a unit.
    PicturePointer file(std::string_view path, double scale = 1);
    // The file of that path has come, gone or changed: whatever shows it follows.
    void reread(const std::string& path);
    void rereadAll();
    PicturePointer fromBytes(std::string name, Bytes bytes, double scale = 1);
    PicturePointer fromPixels(std::string name, const Pixels& pixels, double scale = 1);  // without border
    // For what the program draws itself: empty until it is filled.
    PicturePointer awaited(std::string name, double width, double height);
    void fill(Picture& picture, TexturePointer texture);

    // Whether something is still being read or drawn.
    bool busy() const override;

    // The stage says once it is there: how many pixels a unit of a screen at rest has.
    void serve(Painter* painter, double scale);
    double scale() const { return scale_; }
    // 1 draws art for every pixel; less saves memory and time on weak devices.
    void setDetail(double detail) { detail_ = detail; }

  private:
    friend class Picture;
    struct Workers;
    struct Result;

    // Hands over what the threads have finished.
    bool poll() override;
    PicturePointer make(std::string name, std::shared_ptr<PictureSource> source);
    void request(Picture& picture, double scale, bool grey);
    void requestUnseen();
    void findArt();

    Painter* painter_ = nullptr;
    double scale_ = 1;
    double detail_ = 1;
    std::unordered_map<std::string, std::string> art_;  // name -> path
    bool artFound_ = false;
    std::unordered_map<std::string, std::weak_ptr<Picture>> known_;
    std::vector<std::string> missing_;
    struct New {
        std::weak_ptr<Picture> picture;
        bool hadItsFrame = false;
    };
    std::vector<New> new_;  // no size has been asked for yet
    std::unique_ptr<Workers> workers_;
};

}  // namespace stage

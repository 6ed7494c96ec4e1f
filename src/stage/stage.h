#pragma once

#include <memory>
#include <optional>
#include <string>
#include <unordered_map>

#include "stage/node.h"
#include "stage/painter.h"
#include "stage/picture.h"

struct SDL_Window;
union SDL_Event;

namespace stage {

namespace on {
// On the stage's root: another window comes forward. The releases that follow neither tap nor drop anything.
inline constexpr std::string_view letGo = "letGo";
}  // namespace on

// The game's one window and what happens in it: frames, fingers, keys. Three branches are drawn above each
// other: the battle scene, the user interface, the developer's tools. Positions are in stage units, which are
// the window's pixels at the time of the layout.
class Stage : public Listener {
  public:
    Stage();
    ~Stage() override;

    struct Window {
        std::string title;
        int width = 640, height = 960;  // smaller, in the same proportion, where the screen is
        enum class Screen { real, none } screen = Screen::real;  // without a screen it draws all the same
    };
    // Throws an error that a player can read where there is no display.
    void open(const Window& window);
    bool isOpen() const { return painter_ != nullptr; }

    Node& root() { return *root_; }  // the stage's own events are raised here, and all others end here
    const NodePointer& scene() const { return scene_; }
    const NodePointer& ui() const { return ui_; }
    const NodePointer& tools() const { return tools_; }

    double width() const { return width_; }
    double height() const { return height_; }
    double dotsPerInch() const;
    double unitsPerInch() const;  // the window may show the stage larger or smaller
    // From now on another window size shows the same layout larger or smaller, with borders.
    void keepLayout() { layoutKept_ = true; }

    int frameRate() const { return frameRate_; }
    void setFrameRate(int framesPerSecond) { frameRate_ = framesPerSecond; }
    // While the game keeps awake, the screen neither dims nor locks for lack of input.
    bool keepsAwake() const { return keepsAwake_; }
    void setKeepsAwake(bool keepsAwake);
    enum class Quality { low, high };
    Quality quality() const { return quality_; }
    void setQuality(Quality quality);
    void setBackground(Colour colour);

    // Frames until the window is closed, in real time.
    void run();
    // Sleeps until the next frame is due.
    void rest();
    void close() { closing_ = true; }
    bool closing() const { return closing_; }

    // One frame: what has arrived, what is due, what it looks like. A frame without a change draws nothing;
    // changes that are left undrawn show in the next frame that is drawn.
    enum class Look { drawn, undrawn };
    void frame(Look look = Look::drawn);
    struct Cost {
        double start = 0;  // by the clock
        // Milliseconds: what has happened, what it looks like, and the graphics driver's share.
        double work = 0, drawing = 0, driver = 0;
        bool drawn = false;
        int pieces = 0;
    };
    const Cost& lastFrame() const { return cost_; }

    // The node that the keyboard writes to.
    NodePointer focused() const { return focused_.lock(); }
    void focus(const NodePointer& node);
    double keyboardHeight() const { return keyboardHeight_; }
    bool isTouched() const;  // a finger rests on something
    // Where the player writes now, in stage units: input methods for Chinese open beside it.
    void showCaret(const Rect& place);

    // What the devices report; tests report the same. No finger lies quite still: until it has moved by a
    // tenth of an inch, it is where it came down.
    void pointerPressed(Point position, int finger = 0);
    // The second press of a double tap means what the first one has hit. It doesn't count if something else
    // has come up there since.
    bool isStrayPress(Point position);
    // The next press counts, whatever has come up: the tap before it has asked for more of the same.
    void forgetTap() { lastTap_.reset(); }
    // The finger has dragged something. Wherever it is lifted, it taps nothing.
    void refuseTap(int finger) { fingers_[finger].hasDragged = true; }
    void pointerMoved(Point position, int finger = 0);
    void pointerReleased(Point position, int finger = 0);
    void letGo();  // another window comes forward
    void wheelTurned(Point position, double steps);
    void keyPressed(int key, bool shift = false, bool control = false);
    void textTyped(const std::string& text);
    // The soft keyboard covers so much of the screen's lower end; 0 when it goes.
    void keyboardShown(double height);
    void invoked(const std::string& link);
    void graphicsLost();
    NodePointer touchedAt(Point position);

    Painter& painter() { return *painter_; }
    // What a player sees now.
    Pixels picture();
    void savePicture(const std::string& path);
    // Draws any node into a picture of its own: `region` in the node's units. Where pictures inside are still
    // on their way, it is done as soon as they are there; until it is ready, the node must stay as it is.
    PicturePointer pictureOf(const NodePointer& node, const Rect& region, std::string name, double scale = 1);

  private:
    struct Finger {
        std::weak_ptr<Node> pressed, over;
        Point start;  // where it came down
        bool isDown = false, hasMoved = false, hasDragged = false;
    };
    bool trembles(Finger& finger, Point position) const;
    void handle(const SDL_Event& event);
    void resized();
    void moveOver(Finger& finger, const NodePointer& node, Point position, int number);
    void raisePointer(std::string_view kind, const NodePointer& node, Point position, int finger,
                      Node* pressed = nullptr, Node* other = nullptr);
    void draw();
    struct Drawing {
        NodePointer node;
        Rect region;
        double scale;
        PicturePointer picture;
        bool tried;
    };
    void drawPictures();
    TexturePointer draw(const Drawing& drawing);
    Matrix view() const;
    Point fromWindow(double x, double y) const;

    NodePointer root_, scene_, ui_, tools_;
    std::shared_ptr<SDL_Window> window_;
    // Without a display nobody fetches the frames, and the driver would pile up what they consist of.
    void (*finishDrawing_)() = nullptr;
    std::unique_ptr<Painter> painter_;
    double width_ = 640, height_ = 960;
    int pixelsX_ = 640, pixelsY_ = 960;
    int frameRate_ = 60;
    Quality quality_ = Quality::high;
    Colour background_{0x000000};
    bool layoutKept_ = false, closing_ = false, asleep_ = false, keepsAwake_ = false;
    uint64_t drawn_ = 0;
    double due_ = 0;  // the next frame
    Cost cost_;
    std::vector<Drawing> drawings_;
    std::unordered_map<int, Finger> fingers_;
    struct Tap {
        std::weak_ptr<Node> node;
        Point position;
        double time;
    };
    std::optional<Tap> lastTap_;
    std::weak_ptr<Node> focused_;
    double keyboardHeight_ = 0;
};

}  // namespace stage

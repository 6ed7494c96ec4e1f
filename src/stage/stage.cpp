/*
 * Turns what the devices report into events on a tree of nodes and draws that tree into the one
 * window. `open` makes window, renderer and painter; `run` then alternates `frame` and `rest`
 * until `closing_` is set. A frame takes input first, then arrivals, then the root's frame event,
 * and draws last, so that what listeners change shows in the same frame. Presses, moves and
 * releases share one `Finger` record per number, from which taps, drags and strays are told apart.
 * Drawing is skipped unless the tree has changed since `drawn_` or awaited pictures call for
 * another attempt.
 */
#include "stage/stage.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include <SDL.h>
#include <cairo.h>

#include "stage/album.h"
#include "stage/awaited_pictures.h"
#include "stage/clock.h"
#include "stage/errors.h"
#include "stage/event_loop.h"
#include "stage/files.h"
#include "stage/image.h"
#include "stage/memory.h"
#include "stage/picture_source.h"
#include "stage/world.h"

namespace stage {

namespace {

constexpr int titleBar = 40;  // the height that the desktop adds to a window, at most

using Audience = WorldSettings::Audience;

Audience audience() {
    return World::current().settings.audience;
}

// Real time in milliseconds, for the cost of a frame and the pace of `rest`. Taps are timed by the
// world's `Clock` instead, so the two must not be mixed.
double now() {
    return double(SDL_GetPerformanceCounter()) * 1000 / double(SDL_GetPerformanceFrequency());
}

// The window and its renderer go together, when the last texture is gone.
struct Screen {
    // The renderer belongs to the window and so goes first. Either may still be null, as `open`
    // throws halfway when SDL refuses one of them.
    ~Screen() {
        if (renderer) SDL_DestroyRenderer(renderer);
        if (window) SDL_DestroyWindow(window);
    }
    SDL_Window* window = nullptr;
    SDL_Renderer* renderer = nullptr;
};

// Whether a picture is still to come, anywhere inside.
bool isLoading(const Node& node) {
    const auto* image = dynamic_cast<const Image*>(&node);
    if (image && image->picture() && image->picture()->state() == Picture::State::loading) return true;
    return std::ranges::any_of(node.children(), [](const auto& child) { return isLoading(*child); });
}

// With Ctrl, keys that write Greek, Cyrillic or another script mean the Latin letters that they have beside
// theirs.
int keyOf(const SDL_Keysym& pressed) {
    // Ctrl with the Cyrillic letter on the C key arrives as 0x441, above 0x370, and becomes
    // `SDLK_a` + 2, which is "c". Latin letters with accents lie below the limit and stay as they
    // are, as does a layout that merely moves the Latin letters about. Keys without a character
    // carry the scancode bit, which would otherwise make them look foreign.
    constexpr int firstGreek = 0x370;
    const bool isLetter = pressed.scancode >= SDL_SCANCODE_A && pressed.scancode <= SDL_SCANCODE_Z;
    const bool isForeign = pressed.sym >= firstGreek && !(pressed.sym & SDLK_SCANCODE_MASK);
    if (!(pressed.mod & KMOD_CTRL) || !isLetter || !isForeign) return pressed.sym;
    return SDLK_a + int(pressed.scancode) - int(SDL_SCANCODE_A);
}

// The picture "window_icon" of the installation, if it has one.
void setWindowIcon(SDL_Window& window) {
    const auto file = Files().read("art/window_icon.svg", Files::Folder::installation);
    if (!file) return;
    Pixels icon = drawPicture(*file, 1, 2, false).pixels;
    // The surface only borrows the pixels of `icon`, which must outlive it. SDL makes its own copy
    // for the window, so both may go at the end of this function. Freeing a null surface does
    // nothing.
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(icon.data.data(), icon.width, icon.height, 32,
                                                              icon.width * 4, SDL_PIXELFORMAT_ARGB8888);
    if (surface) SDL_SetWindowIcon(&window, surface);
    SDL_FreeSurface(surface);
}

}  // namespace

Stage::Stage() : root_(make("stage")), scene_(make("scene")), ui_(make("ui")), tools_(make("tools")) {
    prepareMemory();
    for (const auto& branch : {scene_, ui_, tools_}) {
        branch->setTakesTaps(false);
        root_->addChild(branch);
    }
    root_->setTakesTaps(false);
    // Only now that the three branches hang on the root, so that the whole tree enters at once.
    // The destructor takes it off the stage again before the members go.
    root_->enterStage(true);
}

Stage::~Stage() {
    root_->enterStage(false);
}

void Stage::open(const Window& window) {
    // With nobody watching, SDL is left alone: the painter gets no renderer and `window_` stays
    // null, which the other methods test for. The size asked for is taken as the size in pixels,
    // and `resized` still settles layout and scale.
    if (audience() == Audience::nobody) {
        painter_ = std::make_unique<Painter>(nullptr);
        pixelsX_ = window.width;
        pixelsY_ = window.height;
        return resized();
    }
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");  // naming the driver would turn it off
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_IME_SHOW_UI, "1");
    SDL_SetHint(SDL_HINT_IME_INTERNAL_EDITING, "1");  // it shows what is being composed beside the caret
    const bool hidden = window.screen == Window::Screen::none;
    // The driver is chosen as the video subsystem starts, so the hint has to come before that. If
    // video is running already, its driver stays, whatever this window asks for.
    if (!SDL_WasInit(SDL_INIT_VIDEO)) {
        if (hidden) SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
            throw std::runtime_error(std::string("No display can be opened: ") + SDL_GetError());
        }
    }
    // Where no display answers, SDL takes this driver by itself, and the game would run unseen.
    if (!hidden && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen") {
        throw std::runtime_error(
            "No display can be opened here, so there is no window to play in. Start the game on your own "
            "desktop, or play by steps: --steps -");
    }
    double fit = 1;
    // The window shrinks to the usable part of the first display but never grows. With 640 x 960
    // wanted and 1280 x 760 free, the height decides: (760 - 40) / 960 = 0.75, which gives 480 x
    // 720. If the bounds can't be read, the wanted size is kept.
    if (SDL_Rect free; !hidden && SDL_GetDisplayUsableBounds(0, &free) == 0) {
        fit = std::min({1.0, double(free.w) / window.width, double(free.h - titleBar) / window.height});
    }
    // From here on a throw cleans up by itself, since `screen` owns whatever has been made so far.
    auto screen = std::make_shared<Screen>();
    screen->window = SDL_CreateWindow(window.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                      int(window.width * fit), int(window.height * fit),
                                      SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!screen->window) throw std::runtime_error(std::string("No window can be opened: ") + SDL_GetError());
    setWindowIcon(*screen->window);
    // Without a display there is no rhythm to wait for, so a hidden window draws without vsync.
    screen->renderer = SDL_CreateRenderer(screen->window, -1, hidden ? 0 : SDL_RENDERER_PRESENTVSYNC);
    if (!screen->renderer)
        throw std::runtime_error(std::string("The window can't be drawn to: ") + SDL_GetError());
    // Looked up after the renderer is made, because GL functions can be found only once there is a
    // GL context. Null is allowed, and `draw` then leaves the call out.
    if (hidden) finishDrawing_ = reinterpret_cast<void (*)()>(SDL_GL_GetProcAddress("glFinish"));
    // Both pointers share ownership of `screen`: `window_` points to the window and the painter's
    // to the renderer. Whichever is released last destroys the two together.
    window_ = {screen, screen->window};
    painter_ = std::make_unique<Painter>(std::shared_ptr<SDL_Renderer>(screen, screen->renderer));
    SDL_StopTextInput();  // on from the start otherwise, with an input method's window above the game
    resized();
}

double Stage::dotsPerInch() const {
    float diagonal = 0, across = 0, down = 0;
    const int display = window_ ? SDL_GetWindowDisplayIndex(window_.get()) : -1;
    // 96 stands in where there is no window, the display doesn't tell, or it reports nothing
    // usable. The result is therefore above zero, and distances in inches can be relied on to have
    // a size in units.
    if (display < 0 || SDL_GetDisplayDPI(display, &diagonal, &across, &down) != 0 || across <= 0) return 96;
    return across;
}

double Stage::unitsPerInch() const {
    // At 96 dots an inch and a stage shown at half its size, an inch of glass covers 192 units.
    // The limits for trembling and double taps thus stay the same for the finger, however large
    // the window is.
    return dotsPerInch() / view().scale();
}

void Stage::setKeepsAwake(bool keepsAwake) {
    keepsAwake_ = keepsAwake;
    keepsAwake ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

void Stage::setQuality(Quality quality) {
    quality_ = quality;
    World::current().get<Pictures>().setDetail(quality == Quality::high ? 1 : 0.7);
    root_->contentChanged();
}

void Stage::setBackground(Colour colour) {
    background_ = colour;
    root_->contentChanged();
}

// Brings everything that hangs on the window's size into line: layout, the scale of pictures, the
// painter's budget. With a kept layout, width and height stay and no resize event is raised; only
// `view` changes.
void Stage::resized() {
    if (window_) SDL_GetRendererOutputSize(SDL_GetRenderer(window_.get()), &pixelsX_, &pixelsY_);
    if (!layoutKept_) {
        width_ = pixelsX_;
        height_ = pixelsY_;
    }
    // Screens are designed 640 units wide, and are scaled as a whole to the window.
    const double fit = std::min(pixelsX_ / 640.0, pixelsY_ / 960.0);
    // The tighter side decides: 1280 x 960 pixels give min(2, 1) = 1. A tiny window still gets
    // pictures at a quarter of the design size.
    World::current().get<Pictures>().serve(painter_.get(), std::max(fit, 0.25));
    constexpr double screensOfTextures = 24, bytesAPixel = 4;
    // The budget grows with the window but doesn't fall below that of 640 x 960, which is 24 * 4 *
    // 614400 = 58982400 bytes.
    if (painter_)
        painter_->setBudget(screensOfTextures * bytesAPixel * std::max(pixelsX_ * pixelsY_, 640 * 960));
    root_->contentChanged();
    if (!layoutKept_) root_->raise(on::resize);
}

Matrix Stage::view() const {
    // Fits the layout into the window without distorting it and centres it. A layout of 640 x 960
    // in 1280 x 960 pixels has scale 1 and a border of 320 on the left and right. While the layout
    // follows the window, this is scale 1 with no offset. Whole offsets keep the picture on the
    // pixel grid.
    const double scale = std::min(pixelsX_ / width_, pixelsY_ / height_);
    return {scale,
            0,
            0,
            scale,
            std::round((pixelsX_ - width_ * scale) / 2),
            std::round((pixelsY_ - height_ * scale) / 2)};
}

Point Stage::fromWindow(double x, double y) const {
    int width = pixelsX_, height = pixelsY_;
    // The window's size may be counted in larger units than the renderer's pixels. In a window 640
    // wide with 1280 pixels, x = 100 is pixel 200, and only then does the inverse of `view` lead
    // to stage units. The lower limit of 1 avoids dividing by zero.
    SDL_GetWindowSize(window_.get(), &width, &height);
    return view().inverse()(Point{x * pixelsX_ / std::max(width, 1), y * pixelsY_ / std::max(height, 1)});
}

// ---------------------------------------------------------------- fingers and keys

NodePointer Stage::touchedAt(Point position) {
    const auto touched = root_->touchedAt(position);
    // Null where nothing is hit. The callers then let the root have the event.
    return touched.target ? touched.target->weak_from_this().lock() : nullptr;
}

void Stage::raisePointer(std::string_view kind, const NodePointer& node, Point position, int finger,
                         Node* pressed, Node* other) {
    PointerEvent event(kind);
    event.position = position;
    event.finger = finger;
    event.hasMoved = fingers_[finger].hasMoved;
    event.pressed = pressed;
    event.other = other;
    (node ? *node : *root_).raise(event, Node::Bubbles::yes);
}

void Stage::moveOver(Finger& finger, const NodePointer& node, Point position, int number) {
    // The node from before may be gone by now, in which case nobody hears of a leave.
    // `finger.over` changes before any event is raised, so a listener that causes another move
    // finds the new state. Each of the two events names the other node in `other`.
    const auto before = finger.over.lock();
    if (before == node) return;
    finger.over = node;
    const auto pressed = finger.pressed.lock();
    if (before) raisePointer(on::leave, before, position, number, pressed.get(), node.get());
    if (node) raisePointer(on::enter, node, position, number, pressed.get(), before.get());
}

bool Stage::isStrayPress(Point position) {
    constexpr double longestDoubleTap = 300;  // milliseconds
    constexpr double fingersWidth = 0.4;      // inches
    // From 300 milliseconds on, or further away than 0.4 inches (38.4 units at 96 dots an inch and
    // scale 1), a press is a new one and counts.
    if (!lastTap_ || World::current().get<Clock>().milliseconds() - lastTap_->time >= longestDoubleTap)
        return false;
    const double distance = std::hypot(position.x - lastTap_->position.x, position.y - lastTap_->position.y);
    if (distance > fingersWidth * unitsPerInch()) return false;
    // While what was tapped is still there, a press beside it means its neighbour.
    const auto tapped = lastTap_->node.lock();
    // Say a tap closes a dialog and the second press, 200 milliseconds later, lands on the button
    // that was behind it. Neither place shows the dialog any more, so the press is stray and the
    // button stays untouched.
    return touchedAt(position) != tapped && touchedAt(lastTap_->position) != tapped;
}

void Stage::pointerPressed(Point position, int number) {
    // A stray press leaves `isDown` false, so its release is ignored as well and no half of a tap
    // gets through.
    if (isStrayPress(position)) return;
    const auto node = touchedAt(position);
    auto& finger = fingers_[number];
    moveOver(finger, node, position, number);
    // Set after `moveOver`, so that the enter event of a new press doesn't yet name a pressed
    // node. It is held weakly: a node that goes away under the finger receives neither tap nor
    // release.
    finger.pressed = node;
    finger.start = position;
    finger.isDown = true;
    finger.hasMoved = finger.hasDragged = false;
    // A press outside the node being written to ends the writing, before the press itself is
    // raised.
    if (const auto writer = focused(); writer && !writer->contains(node.get())) focus(nullptr);
    raisePointer(on::press, node, position, number);
}

bool Stage::trembles(Finger& finger, Point position) const {
    constexpr double tremble = 0.1;  // inches
    const Point way = position - finger.start;
    // Once true it stays true until the next press. A finger that goes far and comes back to its
    // start has moved all the same.
    finger.hasMoved |= std::hypot(way.x, way.y) >= tremble * unitsPerInch();
    return !finger.hasMoved;
}

void Stage::pointerMoved(Point position, int number) {
    auto& finger = fingers_[number];
    // Small moves of a resting finger raise nothing, not even enter or leave. A pointer that isn't
    // down, such as a hovering mouse, is followed exactly.
    if (finger.isDown && trembles(finger, position)) return;
    const auto node = touchedAt(position);
    moveOver(finger, node, position, number);
    raisePointer(on::move, node, position, number);
}

void Stage::pointerReleased(Point position, int number) {
    auto& finger = fingers_[number];
    // A release without a press that counted ends here. That covers stray presses, presses held
    // back while pictures were awaited, and what `letGo` has already put down.
    if (!std::exchange(finger.isDown, false)) return;
    // A finger that hardly moved is lifted where it came down, so a slight roll over the edge of a
    // small button still taps it.
    if (trembles(finger, position)) position = finger.start;
    const auto node = touchedAt(position);
    // Emptied before the events go out: to their listeners this finger no longer holds anything,
    // and `isTouched` says so.
    const auto pressed = std::exchange(finger.pressed, {}).lock();
    moveOver(finger, node, position, number);
    raisePointer(on::release, node, position, number);
    if (!pressed) return;
    if (pressed == node && !finger.hasDragged) {
        // Noted before the tap is raised, so that a listener which calls `forgetTap` has the last
        // word. The other way round, its wish would be overwritten.
        lastTap_ = {node, position, World::current().get<Clock>().milliseconds()};
        raisePointer(on::tap, node, position, number);
    } else {
        // Also raised when the finger is still over the pressed node but has dragged something, so
        // what was pressed learns of its end either way.
        raisePointer(on::releaseOutside, pressed, position, number, pressed.get());
    }
}

bool Stage::isTouched() const {
    return std::ranges::any_of(fingers_, [](const auto& finger) { return !finger.second.pressed.expired(); });
}

// Another window hears of the release, so what is held is put down here and now, and nothing is tapped.
void Stage::letGo() {
    root_->raise(on::letGo);
    // So far off that the finger counts as moved. Otherwise `pointerReleased` would put the
    // position back to where the finger came down, and the release would become a tap.
    constexpr Point outside{-1e6, -1e6};
    for (const auto& [number, finger] : fingers_) pointerReleased(outside, number);
}

void Stage::wheelTurned(Point position, double steps) {
    PointerEvent event(on::wheel);
    event.position = position;
    event.wheel = steps;
    const auto node = touchedAt(position);
    (node ? *node : *root_).raise(event, Node::Bubbles::yes);
}

void Stage::focus(const NodePointer& node) {
    const auto before = focused();
    if (before == node) return;
    // Changed before anybody is told. A listener to focusOut may move the focus again, and then
    // the check below keeps `node` from hearing of a focus that it no longer has.
    focused_ = node;
    if (before) before->raise(on::focusOut, Node::Bubbles::yes);
    if (node && focused() == node) node->raise(on::focusIn, Node::Bubbles::yes);
}

void Stage::showCaret(const Rect& place) {
    if (!window_) return;
    int width = pixelsX_, height = pixelsY_;
    SDL_GetWindowSize(window_.get(), &width, &height);
    // From stage units to pixels by `view`, then to the units of the window, in which SDL wants
    // the place: a window 640 wide with 1280 pixels halves it.
    const Rect seen = Matrix::scaled(double(width) / pixelsX_, double(height) / pixelsY_)(view()(place));
    const SDL_Rect area{int(seen.x), int(seen.y), int(std::ceil(seen.width)), int(std::ceil(seen.height))};
    SDL_SetTextInputRect(&area);
}

void Stage::keyPressed(int key, bool shift, bool control) {
    KeyEvent event(on::key);
    event.key = key;
    event.shift = shift;
    event.control = control;
    const auto node = focused();
    (node ? *node : *root_).raise(event, Node::Bubbles::yes);
    const bool isPhone = World::current().settings.profile == WorldSettings::Profile::android;
    // The phone's back button closes the game unless a listener has prevented it, so the event
    // must have gone its whole way first.
    if (isPhone && key == SDLK_AC_BACK && !event.defaultPrevented) closing_ = true;
}

void Stage::textTyped(const std::string& text) {
    const auto node = focused();
    // Text has no other receiver: without a focused node it is dropped, while keys go to the root.
    if (!node) return;
    TextEvent event(on::typed);
    event.text = text;
    node->raise(event);
}

void Stage::keyboardShown(double height) {
    keyboardHeight_ = height;
    root_->raise(on::keyboard);
}

// The game was running already: it comes to the front.
void Stage::invoked(const std::string& link) {
    if (window_) SDL_RaiseWindow(window_.get());
    TextEvent event(on::invoke);
    event.text = link;
    root_->raise(event);
}

void Stage::graphicsLost() {
    // The painter has to hear of the loss first. Then the tree counts as changed, as a still scene
    // would otherwise not be drawn again.
    if (painter_) painter_->texturesLost();
    root_->contentChanged();
    root_->raise(on::graphicsLost);
}

void Stage::handle(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            root_->raise(on::close);
            closing_ = true;
            break;
        case SDL_WINDOWEVENT:
            // These are separate tests on one event, and several kinds may arrive for the same
            // happening. `asleep_` therefore guards pause and resume: minimized followed by hidden
            // raises a single pause, and resume comes only after a pause.
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) resized();
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) letGo();
            if (event.window.event == SDL_WINDOWEVENT_EXPOSED) root_->contentChanged();
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED ||
                event.window.event == SDL_WINDOWEVENT_HIDDEN) {
                if (!std::exchange(asleep_, true)) root_->raise(on::pause);
            }
            if (event.window.event == SDL_WINDOWEVENT_RESTORED ||
                event.window.event == SDL_WINDOWEVENT_SHOWN) {
                if (std::exchange(asleep_, false)) root_->raise(on::resume);
            }
            break;
        case SDL_MOUSEBUTTONDOWN:
            // While pictures are awaited, the window still shows the older image, and a press
            // would hit what the player can't see yet. Moves and releases pass, so a finger
            // already down can still be lifted.
            if (event.button.button == SDL_BUTTON_LEFT && !World::current().get<AwaitedPictures>().any())
                pointerPressed(fromWindow(event.button.x, event.button.y));
            break;
        case SDL_MOUSEMOTION:
            pointerMoved(fromWindow(event.motion.x, event.motion.y));
            break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT)
                pointerReleased(fromWindow(event.button.x, event.button.y));
            break;
        case SDL_MOUSEWHEEL:
            wheelTurned(fromWindow(event.wheel.mouseX, event.wheel.mouseY), double(event.wheel.preciseY));
            break;
        case SDL_KEYDOWN:
            keyPressed(keyOf(event.key.keysym), event.key.keysym.mod & KMOD_SHIFT,
                       event.key.keysym.mod & KMOD_CTRL);
            break;
        case SDL_TEXTINPUT:
            textTyped(event.text.text);
            break;
        case SDL_DROPFILE:  // also how phones hand over a link
        case SDL_DROPTEXT: {
            // SDL leaves the string to whoever receives the event, and it must be given back with
            // `SDL_free`. A dropped path that begins with a slash goes to the album; anything else
            // counts as a link.
            const std::unique_ptr<char, void (*)(void*)> link(event.drop.file, SDL_free);
            const bool isFile = event.type == SDL_DROPFILE && *link == '/';
            isFile ? World::current().get<Album>().onDrop(link.get()) : invoked(link.get());
            break;
        }
        case SDL_RENDER_DEVICE_RESET:
            graphicsLost();
            break;
        default:
            break;
    }
}

// ---------------------------------------------------------------- frames

void Stage::frame(Look look) {
    const double start = now();
    auto& world = World::current();
    const double begun = world.get<Clock>().milliseconds();
    auto& errors = world.get<Errors>();
    SDL_Event event;
    while (window_ && SDL_PollEvent(&event)) errors.guard("input", [&] { handle(event); });
    errors.guard("arrivals", [&] { world.get<EventLoop>().poll(); });
    root_->raise(on::frame);
    // After the frame event, so that pictures asked for by its listeners or by arrivals are tried
    // in this frame.
    if (!drawings_.empty()) errors.guard("pictures", [&] { drawPictures(); });
    cost_ = {};
    cost_.start = begun;
    cost_.work = now() - start;
    // The work above is done in any case; only the drawing is left out, and the changes wait for a
    // later frame. For the audience `camera` no frame draws, and images come from `picture` on
    // request.
    if (!painter_ || asleep_ || look == Look::undrawn || audience() == Audience::camera) return;
    auto& awaited = world.get<AwaitedPictures>();
    // With pictures awaited, the question is whether it is too soon for another try; otherwise,
    // whether anything has changed since the last drawing. If that was number 7, `drawn_` is 7 and
    // the counter stands at 8, so a change marked 8 leads to a new drawing.
    if (window_ && awaited.any() ? awaited.isTooSoon() : root_->changedIn_ <= drawn_) return;
    if (!errors.guard("drawing", [&] { draw(); })) awaited.giveUp();
    ++Node::drawing_;  // whatever came of it: later changes belong to the next one
    cost_.drawing = now() - start - cost_.work - cost_.driver;
}

void Stage::draw() {
    drawn_ = Node::drawing_;
    // With a kept layout the whole window turns black first, and the background fills only the
    // part that `view` assigns to the stage. The clip keeps nodes that reach beyond the layout out
    // of the borders.
    painter_->begin(layoutKept_ ? Colour(0x000000) : background_);
    const Matrix toPixels = view();
    if (layoutKept_) {
        const Rect shown = toPixels(Rect{0, 0, width_, height_});
        painter_->box(background_, 1, {0, 0, width_, height_}, toPixels);
        painter_->manner.clip = {std::round(shown.x), std::round(shown.y), std::round(shown.width),
                                 std::round(shown.height)};
    }
    auto& awaited = World::current().get<AwaitedPictures>();
    // Must come before painting, as `isWhole` below judges this attempt.
    awaited.beginDrawing();
    root_->paint(*painter_, toPixels);
    painter_->flush();
    // An image with gaps isn't presented, so the player goes on seeing the one before.
    // `cost_.drawn` stays false, though `drawn_` has moved on; the awaited pictures bring about
    // the next try.
    if (window_ && !awaited.isWhole()) return;
    cost_.drawn = true;
    cost_.pieces = painter_->pieces();
    if (!window_) return;
    const double handedOver = now();
    SDL_RenderPresent(SDL_GetRenderer(window_.get()));
    if (finishDrawing_) finishDrawing_();
    cost_.driver = now() - handedOver;
}

void Stage::run() {
    while (!closing_) {
        frame();
        rest();
    }
}

void Stage::rest() {
    // A frame with much to do has filled memory. The next one finds as much again.
    constexpr double muchWork = 0.5;
    if (cost_.work > muchWork) fetchMemory(4 << 20);
    // The display's own rhythm may already have made us wait.
    due_ = std::max(due_ + 1000.0 / frameRate_, now() - 1000.0 / frameRate_);
    if (const double left = due_ - now(); left > 1) SDL_Delay(uint32_t(left));
}

// ---------------------------------------------------------------- pictures of the screen

Pixels Stage::picture() {
    if (!window_) throw std::logic_error("A world that nobody watches has no picture");
    painter_->begin(background_);
    root_->paint(*painter_, view());
    // `drawn_` stays as it was: this image isn't presented, so changes that the window hasn't
    // shown yet still lead to a drawing in the next frame.
    ++Node::drawing_;
    return painter_->readWindow();
}

void Stage::savePicture(const std::string& path) {
    auto pixels = picture();
    // Cairo works directly on `pixels`, which must live until the surface is destroyed. The format
    // RGB24 ignores the top byte, so whatever alpha was read back doesn't make the file
    // transparent.
    auto* surface = cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(pixels.data.data()),
                                                        CAIRO_FORMAT_RGB24, pixels.width, pixels.height,
                                                        pixels.width * 4);
    const auto status = cairo_surface_write_to_png(surface, path.c_str());
    cairo_surface_destroy(surface);
    if (status != CAIRO_STATUS_SUCCESS)
        throw std::runtime_error(path + ": " + cairo_status_to_string(status));
}

PicturePointer Stage::pictureOf(const NodePointer& node, const Rect& region, std::string name, double scale) {
    if (!painter_) throw std::logic_error("Pictures need an open stage");
    auto picture = World::current().get<Pictures>().awaited(std::move(name), region.width, region.height);
    drawings_.push_back({node, region, scale, picture, false});
    // Tried at once: if nothing inside is loading or asked for anew, the picture is filled on
    // return. Otherwise the caller holds one that a later frame fills.
    drawPictures();
    return picture;
}

void Stage::drawPictures() {
    auto& pictures = World::current().get<Pictures>();
    auto& errors = World::current().get<Errors>();
    // The list is emptied first, because drawings that have to wait are put back into it during
    // the loop.
    for (auto& drawing : std::exchange(drawings_, {})) {
        // Up to three stages: wait until nothing inside is loading, then draw once, and if that
        // made `pictures` busy, wait for it and draw again. `tried` marks that the first drawing
        // is done, so the second result is final.
        const bool mustWait = drawing.tried ? pictures.busy() : isLoading(*drawing.node);
        // The first try asks for the pictures inside at the size that it needs. One that fails costs no
        // other.
        TexturePointer texture;
        const bool failed = !mustWait && !errors.guard("picture " + drawing.picture->name(),
                                                       [&] { texture = draw(drawing); });
        if (!failed && (mustWait || (!std::exchange(drawing.tried, true) && pictures.busy()))) {
            drawings_.push_back(std::move(drawing));
        } else {
            // Also reached after a failure, with an empty texture, so a drawing that throws is
            // settled and not tried anew in each frame.
            pictures.fill(*drawing.picture, std::move(texture));
        }
    }
}

TexturePointer Stage::draw(const Drawing& drawing) {
    const auto outer = painter_->manner;
    // The manner in force outside, such as the clip of the stage, has no meaning inside the
    // texture, so the node starts from a plain one.
    painter_->manner = {};
    const double detail = drawing.scale * World::current().get<Pictures>().scale();
    auto texture = painter_->intoTexture(drawing.region, detail, [&](const Matrix& toPixels) {
        // In its own units, wherever it hangs and however it is turned there.
        drawing.node->paintContent(*painter_, toPixels);
    });
    painter_->manner = outer;
    ++Node::drawing_;
    return texture;
}

}  // namespace stage

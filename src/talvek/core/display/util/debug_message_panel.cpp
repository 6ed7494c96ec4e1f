/*
 * Collects log messages and errors as lines and shows the last of them in a text field. Adding or
 * scrolling just changes the state and sets isNew_; onFrame() does the drawing, so many messages
 * within a frame cost one layout of the text. Outside development mode the constructor stops
 * before it builds or listens to anything, and the methods that add text return at once.
 */
#include "talvek/core/display/util/debug_message_panel.h"

#include <algorithm>

#include "stage/class_name.h"
#include "stage/errors.h"
#include "stage/stage.h"
#include "stage/symbols.h"
#include "stage/text_field.h"
#include "stage/world.h"
#include "talvek/core/core_constant.h"
#include "talvek/core/display/util/text_util.h"

namespace talvek {
namespace {

constexpr std::size_t linesInSight = 30;

}  // namespace

DebugMessagePanel& DebugMessagePanel::instance() {
    return stage::World::current().get<DebugMessagePanel>();
}

DebugMessagePanel::DebugMessagePanel() : Node("DebugMessagePanel") {
    if (!isEnabled()) return;
    auto& world = stage::World::current();
    // Comes first, since the children looked up below are those of the symbol.
    world.get<stage::Symbols>().fill(*this, "DebugMessagePanel");
    TextUtil::setTextFormat(child<stage::TextField>("log"));
    world.get<stage::LogListeners>().add({this, &DebugMessagePanel::onLog});
    world.get<stage::Errors>().listen({this, &DebugMessagePanel::onError});
    world.get<stage::Stage>().root().listen(stage::on::frame, this, &DebugMessagePanel::onFrame);
    child("toggle").listen(stage::on::tap, this, &DebugMessagePanel::onToggle);
    listen(stage::on::press, this, &DebugMessagePanel::onPress);
    listen(stage::on::release, this, &DebugMessagePanel::onRelease);
    listen(stage::on::wheel, this, &DebugMessagePanel::onWheel);
}

bool DebugMessagePanel::isEnabled() const {
    return CoreConstant::run().DEVELOPMENT_MODE;
}

void DebugMessagePanel::addText(const std::string& text) {
    if (!isEnabled()) return;
    // The check comes before the new lines go in, so the log can stand somewhat above MAX_LINES.
    // With more than 1000 lines there are surely 100 to erase.
    if (lines_.size() > MAX_LINES) lines_.erase(lines_.begin(), lines_.begin() + 100);
    // "a\nb" gives "a" with end = 1, then "b" from start = 2 with end = npos, which ends the loop.
    // An empty text still adds one empty line.
    for (std::size_t start = 0, end = 0; end != std::string::npos; start = end + 1) {
        end = text.find('\n', start);
        lines_.push_back(text.substr(start, end - start));
    }
    // New text brings the view back to the end. This also keeps scrolledBack_ within the log after
    // old lines have gone.
    scrolledBack_ = 0;
    isNew_ = true;
}

void DebugMessagePanel::addErrorText(const std::string& text) {
    if (!isEnabled()) return;
    setOpen(true);
    addText(text);
}

// Only what is in sight is laid out: a thousand lines would cost several frames.
void DebugMessagePanel::onFrame() {
    // While the panel is closed isNew_ stays set, so the waiting lines appear in the first frame
    // after it opens.
    if (!isNew_ || !isOpen()) return;
    isNew_ = false;
    const std::size_t end = lines_.size() - scrolledBack_;
    std::string text;
    for (std::size_t i = end - std::min(end, linesInSight); i < end; ++i)
        text.append(text.empty() ? "" : "\n").append(lines_[i]);
    auto& field = child<stage::TextField>("log");
    field.setText(text);
    field.setScroll(field.maximumScroll());
}

bool DebugMessagePanel::isOpen() const {
    return child("log").visible();
}

void DebugMessagePanel::setOpen(bool open) {
    child("log").setVisible(open);
    child("background").setVisible(open);
}

void DebugMessagePanel::onLog(stage::LogLevel, std::string_view text) {
    addText(std::string(text));
}

void DebugMessagePanel::onError(const std::string& message, const std::string& trail) {
    addErrorText(std::string(stage::className(typeid(*this))) + ": " + message + "\n" + trail);
}

void DebugMessagePanel::onToggle() {
    setOpen(!isOpen());
    // A swipe closes the panel through setOpen() alone, so it doesn't call onHidden.
    if (!isOpen()) onHidden();
}

void DebugMessagePanel::onPress(stage::PointerEvent& event) {
    pressedAt_ = event.position.x;
}

void DebugMessagePanel::onRelease(stage::PointerEvent& event) {
    // A swipe to the left: pressed at 300, the panel closes on a release at 199 but not at 200.
    if (event.position.x < pressedAt_ - 100) setOpen(false);
}

void DebugMessagePanel::onWheel(stage::PointerEvent& event) {
    const auto most = double(lines_.size() - std::min(lines_.size(), linesInSight));
    // Counted in double, so that scrolling below zero is clamped and doesn't wrap. With 50 lines
    // the furthest is 20 back, which leaves the oldest 30 in sight.
    scrolledBack_ = std::size_t(std::clamp(double(scrolledBack_) + 3 * event.wheel, 0.0, most));
    isNew_ = true;
}

}  // namespace talvek

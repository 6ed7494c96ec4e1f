/*
 * Lets the player edit text with the keyboard, the mouse and the clipboard. `anchor_` and `caret_`
 * are byte places in the field's own text, while the layout may show dots or a hint instead, so
 * places are translated on their way to and from it. Typing, pasting and erasing end in `replace`,
 * which keeps versions for undo, lays the text out again and tells listeners. `select` keeps both
 * places valid and the caret in sight. Listeners for frames and for dragging are there only while
 * they are needed.
 */
#include "stage/input_field.h"

#include <SDL.h>

#include "stage/clipboard.h"
#include "stage/clock.h"
#include "stage/fonts.h"
#include "stage/painter.h"
#include "stage/stage.h"
#include "stage/world.h"

namespace stage {
namespace {

// Three bytes in UTF-8. `toShown` and `toOwn` count in steps of this length.
constexpr std::string_view dot = "\u2022";
// Milliseconds, like the time for a double press. The caret is lit for this long and then dark for
// as long.
constexpr double blinkTime = 530;
constexpr double doublePressTime = 400;
constexpr double caretWidth = 2;
constexpr double hintOpacity = 0.55;
constexpr double selectionOpacity = 0.3;

// In UTF-8 the bytes that continue a character have 10 as their top bits. Of the two bytes C3 A9,
// only the first begins one.
bool beginsCharacter(char byte) {
    return (byte & 0xC0) != 0x80;
}

// The text without what no field can hold; a field of one line takes line breaks as blanks.
std::string typeable(std::string_view text, bool multiline) {
    std::string result;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const char c = text[i];
        if (c == '\n' || c == '\r') {
            // Of "\r\n" only the second is taken, so the pair makes one break. A lone "\r" makes
            // one too.
            if (c == '\r' && i + 1 < text.size() && text[i + 1] == '\n') continue;
            result += multiline ? '\n' : ' ';
        } else if (c == '\t') {
            result += ' ';
        } else if (static_cast<unsigned char>(c) >= 0x20 && c != 0x7F) {
            // The test above compares unsigned values, since the bytes of UTF-8 letters could be
            // negative as plain char and would be lost with the control characters.
            result += c;
        }
    }
    return result;
}

// The text without the signs for which no font has a shape.
std::string drawable(const std::string& text, const TextFormat& format) {
    auto& fonts = World::current().get<Fonts>();
    // Mostly one question for the whole text is enough; it is taken apart only when something in
    // it has no shape.
    if (fonts.canDraw(text, format)) return text;
    std::string result;
    for (std::size_t begin = 0, end; begin < text.size(); begin = end) {
        for (end = begin + 1; end < text.size() && !beginsCharacter(text[end]);) ++end;
        const std::string sign = text.substr(begin, end - begin);
        // A line break is kept without asking, as it needs no shape.
        if (sign == "\n" || fonts.canDraw(sign, format)) result += sign;
    }
    return result;
}

// Whether a finger could: nothing lies above the field.
bool canBeReached(const InputField& field) {
    // Only the middle is tried, so a field counts as covered when something lies over that point.
    const Rect place = field.boundsIn(field.topmost());
    const Point middle{place.x + place.width / 2, place.y + place.height / 2};
    return World::current().get<Stage>().touchedAt(middle).get() == &field;
}

// Those that can be reached, in the order of the screen's layout.
void collectFields(const Node& node, std::vector<std::shared_ptr<InputField>>& fields) {
    for (const auto& child : node.children()) {
        // What stands in a hidden node is passed over with it.
        if (!child->visible()) continue;
        const auto field = std::dynamic_pointer_cast<InputField>(child);
        if (field && canBeReached(*field)) fields.push_back(field);
        collectFields(*child, fields);
    }
}

}  // namespace

InputField::InputField() {
    setTakesTaps(true);
    setGrowth(TextGrowth::none);
    listen(on::focusIn, this, &InputField::onFocusIn);
    listen(on::focusOut, this, &InputField::onFocusOut);
    listen(on::press, this, &InputField::onPress);
    listen(on::key, this, &InputField::onKey);
    listen(on::typed, this, &InputField::onTyped);
}

void InputField::setText(std::string_view text) {
    // Compared before the text is replaced. Setting the same text again leaves caret and selection
    // where they are.
    const bool isNew = this->text() != text;
    TextField::setText(text);
    if (isNew) select(text.size(), text.size());
}

void InputField::setMasked(bool masked) {
    // `exchange` gives back the old value, so the text is laid out again only when the setting
    // really changes.
    if (std::exchange(masked_, masked) != masked) textChanged();
}

void InputField::setMultiline(bool multiline) {
    setWrap(multiline ? TextWrap::atWidth : TextWrap::none);
}

void InputField::setHint(std::string hint) {
    hint_ = std::move(hint);
    textChanged();
}

void InputField::select(std::size_t anchor, std::size_t caret) {
    // Cuts a place to the length of the text and moves it back to the start of a character. In
    // "aé", which has three bytes, 2 becomes 1.
    const auto valid = [this](std::size_t place) {
        place = std::min(place, text().size());
        while (place > 0 && place < text().size() && !beginsCharacter(text()[place])) --place;
        return place;
    };
    anchor_ = valid(anchor);
    caret_ = valid(caret);
    // Moving the caret ends a run of typing, so what is typed next can be taken back by itself.
    lastEdit_ = Edit::other;
    // Starts the blinking anew, so the caret is lit while it moves.
    caretMovedAt_ = World::current().get<Clock>().milliseconds();
    keepCaretInSight();
    contentChanged();
}

// ---------------------------------------------------------------- what is seen

StyledText InputField::shown() const {
    // The hint comes before the mask, so it can be read in a masked field as well.
    if (text().empty()) return {hint_, {}};
    if (!masked_) return styled_;
    StyledText dots;
    // One dot for each character, not for each byte.
    for (const char byte : text()) {
        if (beginsCharacter(byte)) dots.text += dot;
    }
    return dots;
}

std::size_t InputField::toShown(std::size_t place) const {
    if (!masked_) return place;
    // In a masked "aéb" the place before the b is byte 3. Two characters begin before it, so the
    // place shown is 6.
    const auto end = text().begin() + static_cast<std::ptrdiff_t>(place);
    return dot.size() * static_cast<std::size_t>(std::count_if(text().begin(), end, beginsCharacter));
}

std::size_t InputField::toOwn(std::size_t shownPlace) const {
    // What is seen now is the hint, and places in it mean nothing for the text.
    if (text().empty()) return 0;
    if (!masked_) return shownPlace;
    std::size_t place = 0;
    // The way back: 6 makes two dots, which the a and the é use up, so the loop stops at the b,
    // byte 3. Behind the last dot it runs on to the end of the text.
    for (std::size_t dots = shownPlace / dot.size(); place < text().size(); ++place) {
        if (beginsCharacter(text()[place]) && dots-- == 0) break;
    }
    return place;
}

void InputField::textChanged() {
    TextField::textChanged();
    // The text may have become shorter than the old places, so they go through `select` again.
    select(anchor_, caret_);
}

// A single line stands in the middle of its field.
Point InputField::textOrigin() const {
    const Point top = TextField::textOrigin();
    return multiline() ? top : Point{top.x, (contentBounds().height - layout().height()) / 2};
}

// A field lies on a plate that is larger than its line of text, and the player aims at the plate.
bool InputField::covers(Point own) const {
    constexpr double rim = 16;
    const Rect box = contentBounds();
    return Rect{box.x - rim, box.y - rim, box.width + 2 * rim, box.height + 2 * rim}.contains(own);
}

void InputField::keepCaretInSight() {
    // Without the keyboard the field shows the beginning of its text.
    if (!isFocused()) return scrollTo({});
    const Rect box = contentBounds();
    const Rect caret = layout().caretAt(toShown(caret_));
    // Scrolls no further than needed. With room for 100, a caret from 120 to 122 moves the scroll
    // from 0 to 22, and a caret at 30 brings it back from 50 to 30.
    const auto follow = [](double scroll, double from, double to, double room) {
        return std::max(std::min(scroll, from), to - room);
    };
    Point scroll = scrolledBy();
    scroll.x = follow(scroll.x, caret.x, caret.x + caretWidth, box.width);
    // When text has been erased, the rest moves back into view instead of leaving a gap at the
    // right. Behind the last letter there is still room for the caret.
    scroll.x = std::min(scroll.x, std::max(layout().width() + caretWidth - box.width, 0.0));
    scroll.y =
        multiline() ? std::min(follow(scroll.y, caret.y, caret.bottom(), box.height), maximumScroll()) : 0;
    scrollTo(scroll);
    const Matrix placed = matrixToStage() * Matrix::placed(textOrigin().x, textOrigin().y);
    World::current().get<Stage>().showCaret(placed(caret));
}

bool InputField::isFocused() const {
    World& world = World::current();
    return world.has<Stage>() && world.get<Stage>().focused().get() == this;  // the stage may be going
}

bool InputField::caretIsLit() const {
    // One round lasts 1060 ms. 1200 ms after the last move, 140 are left over, so the caret is
    // lit.
    const double time = World::current().get<Clock>().milliseconds() - caretMovedAt_;
    return isFocused() && std::fmod(time, 2 * blinkTime) < blinkTime;
}

void InputField::draw(Painter& painter, const Matrix& toPixels) {
    // The hint's paleness must not reach the caret, nor the field's clip whatever is painted next,
    // so the manner is put back after both.
    const auto outer = painter.manner;
    if (text().empty()) painter.manner.alpha *= hintOpacity;
    TextField::draw(painter, toPixels);
    painter.manner = outer;
    if (!isFocused()) return;

    const Matrix placed = toPixels * Matrix::placed(textOrigin().x, textOrigin().y);
    const Colour colour = format().colour.value_or(Colour(0xFFFFFF));
    const Rect box = toPixels(contentBounds());
    const double left = std::floor(box.x), top = std::floor(box.y);  // whole pixels, or the last one is lost
    painter.manner.clip =
        outer.clip.cutBy({left, top, std::ceil(box.right()) - left, std::ceil(box.bottom()) - top});
    for (const Rect& area : layout().areasOf(toShown(selectionBegin()), toShown(selectionEnd()))) {
        painter.box(colour, selectionOpacity, area, placed);
    }
    if (caretIsLit()) {
        Rect caret = layout().caretAt(toShown(caret_));
        caret.width = caretWidth;
        painter.box(colour, 1, caret, placed);
    }
    painter.manner = outer;
}

// ---------------------------------------------------------------- the keyboard comes and goes

void InputField::onFocusIn() {
    // SDL reports typed text only between this call and `SDL_StopTextInput`.
    SDL_StartTextInput();
    World::current().get<Stage>().root().listen(on::frame, this, &InputField::onFrame);
    // The places stay the same; the call scrolls to the caret and starts its blinking.
    select(anchor_, caret_);
}

void InputField::onFocusOut() {
    SDL_StopTextInput();
    World::current().get<Stage>().root().unlisten(on::frame, this, &InputField::onFrame);
    // Ends a drag that is still going on, or the field would go on selecting without the keyboard.
    // Without a drag there is nothing to remove.
    onRelease();
    // Undo reaches back only as far as the field has had the keyboard.
    undo_.clear();
    redo_.clear();
    scrollTo({});
    contentChanged();
}

void InputField::removedFromStage() {
    if (isFocused()) World::current().get<Stage>().focus(nullptr);
}

void InputField::onFrame() {
    // Draws anew only when the caret turns on or off, not at every frame.
    if (std::exchange(caretWasLit_, caretIsLit()) != caretIsLit()) contentChanged();
}

// ---------------------------------------------------------------- the mouse

std::size_t InputField::placeAt(Point onStage) const {
    return toOwn(layout().placeAt(toLocal(onStage) - textOrigin()));
}

void InputField::onPress(PointerEvent& event) {
    Stage& stage = World::current().get<Stage>();
    // Asked for first, since a field that gets the keyboard scrolls to its caret.
    const std::size_t place = placeAt(event.position);
    // `onFocusIn` selects with this caret, so the field scrolls to the place pressed and not to
    // where the caret was before.
    if (!isFocused()) caret_ = place;
    stage.focus(shared_from_this());
    const double time = World::current().get<Clock>().milliseconds();
    const Point moved = event.position - pressedPoint_;
    const bool isSecond = time - pressedAt_ < doublePressTime && std::hypot(moved.x, moved.y) < 8;
    // After a double press the time is set far back, so a third quick press counts as a first one
    // again.
    pressedAt_ = isSecond ? -1e9 : time;
    pressedPoint_ = event.position;
    if (isSecond) {
        using enum TextLayout::Direction;
        // One character forward and then a word back finds the start of the pressed word even from
        // before its first letter. Going back directly from there would lead to the word before.
        const std::size_t begin =
            next(next(place, forward, TextLayout::Step::character), back, TextLayout::Step::word);
        select(begin, next(begin, forward, TextLayout::Step::word));
        return;
    }
    // With Shift the anchor stays, and the selection reaches from there to the place pressed.
    select(SDL_GetModState() & KMOD_SHIFT ? anchor_ : place, place);
    // Listens at the root, so the drag goes on when the pointer leaves the field.
    stage.root().listen(on::move, this, &InputField::onMove);
    stage.root().listen(on::release, this, &InputField::onRelease);
}

void InputField::onMove(PointerEvent& event) {
    select(anchor_, placeAt(event.position));
}

void InputField::onRelease() {
    Node& root = World::current().get<Stage>().root();
    root.unlisten(on::move, this, &InputField::onMove);
    root.unlisten(on::release, this, &InputField::onRelease);
}

// ---------------------------------------------------------------- keys

std::size_t InputField::next(std::size_t place, Direction direction, TextLayout::Step step) const {
    // The layout holds the hint now, through which the caret must not walk.
    if (text().empty()) return 0;
    return toOwn(layout().next(toShown(place), direction, step));
}

std::size_t InputField::beyondLine(std::size_t place, Direction direction) const {
    const Rect caret = layout().caretAt(toShown(place));
    // One unit beyond the caret's line lies in the next one. With a caret from 20 to 40, up asks
    // at 19 and down at 41. Above the first line the caret goes to the start of the text, below
    // the last to its end.
    const double y = direction == Direction::back ? caret.y - 1 : caret.bottom() + 1;
    if (y < 0) return 0;
    return y > layout().height() ? text().size() : toOwn(layout().placeAt({caret.x, y}));
}

void InputField::onKey(KeyEvent& event) {
    const auto step = event.control ? TextLayout::Step::word : TextLayout::Step::character;
    switch (event.key) {
        case SDLK_BACKSPACE:
            erase(Direction::back, step);
            break;
        case SDLK_DELETE:
            erase(Direction::forward, step);
            break;
        case SDLK_RETURN:
        case SDLK_KP_ENTER:
            if (multiline()) {
                insert("\n", Edit::other);
            } else if (hasListeners(on::submit)) {
                if (canBeReached(*this)) raise(on::submit);
            } else {
                passKeyboard(Direction::forward);
            }
            break;
        case SDLK_TAB:
            passKeyboard(event.shift ? Direction::back : Direction::forward);
            break;
        default:
            // Keys that mean nothing here return without `stop`, so they remain for other
            // listeners.
            if (!moveCaret(event) && !(event.control && useShortcut(event))) return;
    }
    event.stop();
}

bool InputField::moveCaret(const KeyEvent& event) {
    const auto step = event.control ? TextLayout::Step::word : TextLayout::Step::character;
    // Without Shift, left and right first give up a selection and go to its edge instead of a step
    // further.
    const bool hasSelection = anchor_ != caret_ && !event.shift;
    const auto lineEdge = [this](double x) {
        // An x far out on either side asks for the edge of the line, and the added 1 puts y inside
        // the line that holds the caret.
        return toOwn(layout().placeAt({x, layout().caretAt(toShown(caret_)).y + 1}));
    };
    std::size_t place = 0;
    switch (event.key) {
        case SDLK_LEFT:
            place = hasSelection ? selectionBegin() : next(caret_, Direction::back, step);
            break;
        case SDLK_RIGHT:
            place = hasSelection ? selectionEnd() : next(caret_, Direction::forward, step);
            break;
        case SDLK_UP:
            place = beyondLine(caret_, Direction::back);
            break;
        case SDLK_DOWN:
            place = beyondLine(caret_, Direction::forward);
            break;
        case SDLK_HOME:
            place = event.control ? 0 : lineEdge(-1e6);
            break;
        case SDLK_END:
            place = event.control ? text().size() : lineEdge(1e6);
            break;
        default:
            return false;
    }
    select(event.shift ? anchor_ : place, place);
    return true;
}

void InputField::passKeyboard(Direction direction) {
    Stage& stage = World::current().get<Stage>();
    std::vector<std::shared_ptr<InputField>> fields;
    collectFields(stage.root(), fields);
    // Reversed, the same steps below lead backwards.
    if (direction == Direction::back) std::ranges::reverse(fields);
    const auto own = std::ranges::find(fields, this, [](const auto& field) { return field.get(); });
    // The keyboard stays when this field can't be reached itself or is the only one.
    if (own == fields.end() || fields.size() < 2) return;
    // After the last field comes the first again.
    const auto& next = own + 1 == fields.end() ? fields.front() : own[1];
    stage.focus(next);
    // Everything is selected, so typing replaces what was there.
    next->select(0, next->text().size());
}

bool InputField::useShortcut(const KeyEvent& event) {
    switch (event.key) {
        case SDLK_a:
            select(0, text().size());
            return true;
        case SDLK_c:
            copySelection();
            return true;
        case SDLK_x:
            copySelection();
            // Masked text is not copied, so it isn't cut either, or it would be lost.
            if (!masked_) replace(selectionBegin(), selectionEnd(), "", Edit::other);
            return true;
        case SDLK_v:
            // Pasted text takes the same way as typed text: it is filtered and shown to the
            // listeners of `textInput`.
            insert(readClipboard(), Edit::other);
            return true;
        case SDLK_y:
            restore(redo_, undo_);
            return true;
        case SDLK_z:
            event.shift ? restore(redo_, undo_) : restore(undo_, redo_);
            return true;
        default:
            return false;
    }
}

void InputField::copySelection() const {
    if (masked_ || anchor_ == caret_) return;
    writeClipboard(text().substr(selectionBegin(), selectionEnd() - selectionBegin()));
}

// ---------------------------------------------------------------- changes

void InputField::onTyped(TextEvent& event) {
    type(event.text);
}

void InputField::type(std::string_view text) {
    insert(text, Edit::typing);
}

void InputField::insert(std::string_view text, Edit edit) {
    TextEvent event(on::textInput);
    event.text = typeable(text, multiline());
    // A masked field draws only dots, so its characters need no shapes.
    if (!masked_) event.text = drawable(event.text, format());
    if (event.text.empty()) return;
    // Listeners may change the text in the event or refuse it, so both are looked at again
    // afterwards.
    raise(event, Bubbles::yes);
    if (!event.refused && !event.text.empty()) {
        replace(selectionBegin(), selectionEnd(), event.text, edit);
    }
}

void InputField::erase(Direction direction, TextLayout::Step step) {
    // A selection goes as a whole, whatever the direction or step.
    if (anchor_ != caret_) return replace(selectionBegin(), selectionEnd(), "", Edit::other);
    const std::size_t place = next(caret_, direction, step);
    // When there is nothing to erase on that side, both places are the same and `replace` returns
    // at once.
    replace(std::min(place, caret_), std::max(place, caret_), "", Edit::erasing);
}

void InputField::replace(std::size_t begin, std::size_t end, std::string_view text, Edit edit) {
    if (begin == end && text.empty()) return;
    // Typing is taken back word by word.
    const bool goesOn = edit == lastEdit_ && edit != Edit::other && text != " ";
    // Typing "ab cd" keeps a version before the a and one before the blank. Undo therefore takes
    // back " cd" first and then "ab".
    if (!goesOn) undo_.push_back({styled_.text, anchor_, caret_});
    // What was undone before doesn't fit the text any more.
    redo_.clear();

    styled_.text.replace(begin, end - begin, text);
    // The runs belong to the old text, and their places would no longer be right.
    styled_.runs.clear();
    anchor_ = caret_ = begin + text.size();
    textChanged();
    // Set only now, because `textChanged` leads to `select`, which resets it.
    lastEdit_ = edit;
    tellChange();
}

void InputField::restore(std::vector<Version>& from, std::vector<Version>& to) {
    if (from.empty()) return;
    // The present state goes to the other list, so undo and redo are the same step in opposite
    // directions.
    to.push_back({styled_.text, anchor_, caret_});
    const Version version = std::move(from.back());
    from.pop_back();
    styled_ = {version.text, {}};
    textChanged();
    // Only after the layout has the old text, since the caret is measured in it.
    select(version.anchor, version.caret);
    tellChange();
}

void InputField::tellChange() {
    // Raised once text and caret are in place, so a listener finds the field in its new state.
    TextEvent event(on::change);
    event.text = styled_.text;
    raise(event, Bubbles::yes);
}

}  // namespace stage

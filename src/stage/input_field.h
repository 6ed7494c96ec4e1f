#pragma once

#include <string>

#include "stage/text_field.h"

namespace stage {

namespace on {
inline constexpr std::string_view submit = "submit";
}

// A field that a player writes into: with the keyboard, the mouse and the clipboard, as on any desktop. It
// has the keyboard from when it is pressed, or reached with Tab, until something else is pressed. It raises:
// - `on::textInput` before text is typed or pasted, with that text; a listener may shorten or refuse it;
// - `on::change` after each change by the player, with the whole text. Changes by code raise nothing;
// - `on::submit` at Enter, where lines can't be broken, unless something covers the field. If nobody listens,
//   Enter leads on as Tab does.
class InputField : public TextField {
  public:
    InputField();

    // The caret then stands behind it.
    void setText(std::string_view text);

    // Shows a dot for each character, and gives none of them to the clipboard.
    void setMasked(bool masked);
    bool multiline() const { return wrap() == TextWrap::atWidth; }
    void setMultiline(bool multiline);
    // Stands in the field, faded, while it is empty.
    const std::string& hint() const { return hint_; }
    void setHint(std::string hint);

    // Places in the text, in bytes. The caret is at one of the two.
    std::size_t selectionBegin() const { return std::min(anchor_, caret_); }
    std::size_t selectionEnd() const { return std::max(anchor_, caret_); }
    void select(std::size_t anchor, std::size_t caret);

    // As if the player had typed it in place of the selection.
    void type(std::string_view text);

  protected:
    void draw(Painter& painter, const Matrix& toPixels) override;
    bool covers(Point own) const override;
    StyledText shown() const override;
    void textChanged() override;
    Point textOrigin() const override;
    void removedFromStage() override;

  private:
    using Direction = TextLayout::Direction;

    void onFocusIn();
    void onFocusOut();
    void onFrame();
    void onPress(PointerEvent& event);
    void onMove(PointerEvent& event);
    void onRelease();
    void onKey(KeyEvent& event);
    void onTyped(TextEvent& event);

    bool useShortcut(const KeyEvent& event);
    bool moveCaret(const KeyEvent& event);
    void passKeyboard(Direction direction);
    void copySelection() const;
    void keepCaretInSight();

    // What the player writes in one go is taken back in one go.
    enum class Edit { typing, erasing, other };
    void insert(std::string_view text, Edit edit);
    void erase(Direction direction, TextLayout::Step step);
    void replace(std::size_t begin, std::size_t end, std::string_view text, Edit edit);
    struct Version {
        std::string text;
        std::size_t anchor, caret;
    };
    void restore(std::vector<Version>& from, std::vector<Version>& to);
    void tellChange();

    std::size_t placeAt(Point onStage) const;
    std::size_t next(std::size_t place, Direction direction, TextLayout::Step step) const;
    std::size_t beyondLine(std::size_t place, Direction direction) const;
    // Between the text and what is shown of it.
    std::size_t toShown(std::size_t place) const;
    std::size_t toOwn(std::size_t shownPlace) const;
    bool isFocused() const;
    bool caretIsLit() const;

    std::string hint_;
    bool masked_ = false;
    std::size_t anchor_ = 0, caret_ = 0;
    double caretMovedAt_ = 0;  // it blinks from then on
    bool caretWasLit_ = false;
    double pressedAt_ = -1e9;
    Point pressedPoint_;
    // Only while the field has the keyboard: what a password once was is kept no longer than that.
    std::vector<Version> undo_, redo_;
    Edit lastEdit_ = Edit::other;
};

}  // namespace stage

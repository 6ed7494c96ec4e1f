#pragma once

#include <string>

#include "stage/text_field.h"

namespace stage {

// A field that a player writes into: with the keyboard, the mouse and the clipboard, as on any desktop. The
// stage gives it the keyboard when it is pressed. It raises:
// - `on::textInput` before text is typed or pasted, with that text; a listener may shorten or refuse it;
// - `on::change` after each change by the player, with the whole text. Changes by code raise nothing.
class InputField : public TextField {
  public:
    InputField();

    // Shows a dot for each character, and gives none of them to the clipboard.
    bool masked() const { return masked_; }
    void setMasked(bool masked);
    bool multiline() const { return wrap() == TextWrap::atWidth; }
    void setMultiline(bool multiline);
    // Stands in the field, faded, while it is empty.
    const std::string& hint() const { return hint_; }
    void setHint(std::string hint);

    // In bytes of the text. The caret is at one of the two.
    std::size_t selectionBegin() const { return std::min(anchor_, caret_); }
    std::size_t selectionEnd() const { return std::max(anchor_, caret_); }
    void select(std::size_t anchor, std::size_t caret);

    // As if the player had typed it in place of the selection.
    void type(std::string_view text);

  protected:
    void draw(Painter& painter, const Matrix& toPixels) override;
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

    bool useShortcut(int key);
    bool moveCaret(const KeyEvent& event);
    void erase(Direction direction, TextLayout::Step step);
    void replaceSelection(std::string_view text);
    void copySelection() const;
    void keepCaretInSight();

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
};

}  // namespace stage

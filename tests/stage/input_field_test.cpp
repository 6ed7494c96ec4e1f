/*
 * Drives one text field through its stage with simulated keys, typed text and pointer moves, then
 * compares its text, selection, scroll and focus with what a user would expect. The fixture puts
 * the field on the stage and gives it the keyboard, so a test can type at once. Input goes through
 * the stage rather than the field, so where it arrives depends on the focus. SDL's clipboard and
 * modifier state belong to the whole process, so a test sets what it needs itself.
 */
#include "stage/input_field.h"

#include <SDL.h>

#include "stage/clock.h"
#include "stage/image.h"
#include "tests/support/test_world.h"

namespace stage {
namespace {

class InputFieldTest : public testing::Test, public Listener {
  protected:
    InputFieldTest() {
        field->setDefaultFormat({.size = 20.0});
        field->setText("");
        field->setSize(200, 40);
        field->setPosition(100, 100);
        stage.ui()->addChild(field);
        stage.focus(field);
    }

    // Single bits, so that they can be joined: shift | control is 3, and key() takes the two apart
    // again.
    enum With { nothing = 0, shift = 1, control = 2 };
    void key(int code, int with = nothing) { stage.keyPressed(code, with & shift, with & control); }
    std::string selected() const {
        // Selection ends are byte offsets into the UTF-8 text, not counts of characters: "备" alone
        // takes three.
        return field->text().substr(field->selectionBegin(), field->selectionEnd() - field->selectionBegin());
    }
    // Where a character stands on the stage, a hair to its right.
    Point at(std::size_t place) const {
        // Measures with the size the constructor gives the field, or the carets would not match.
        // 100 is the field's left edge and 120 the middle of its height (100 to 140), so this
        // serves single-line text only.
        const TextLayout layout({field->text(), {}}, {.size = 20.0});
        return {100.5 + layout.caretAt(place).x, 120};
    }

    tests::TestWorld world{tests::Audience::player};
    Stage& stage = world.open();
    std::shared_ptr<InputField> field = make<InputField>();
};

TEST_F(InputFieldTest, TakesATapJustBesideItsLine) {
    const auto tapAndType = [&](Point place, const char* text) {
        stage.pointerPressed(place);
        stage.pointerReleased(place);
        stage.textTyped(text);
    };
    // The field ends at y = 140. A tap 30 below it takes the keyboard away, so "far" is lost; one
    // 10 below still counts as a tap on the field. Had the first tap counted too, the text would
    // hold both words.
    tapAndType({200, 170}, "far");
    tapAndType({200, 150}, "near");
    EXPECT_EQ(field->text(), "near");
}

TEST_F(InputFieldTest, IsWrittenAndCorrectedWithTheKeyboard) {
    // Each step goes on from the state the last one left. Right, for example, drops the selection
    // "备 of " and leaves the caret at its end, before "Sh", which is why Shift+Home then selects
    // "Liu 备 of ". Delete first removes that selection and then one character, while Backspace at
    // the very beginning and Enter in a single-line field change nothing.
    const struct {
        int key, with;
        const char *text, *selected;
    } steps[] = {
        {SDLK_BACKSPACE, nothing, "Liu 备 of Sh", ""},
        {SDLK_LEFT, control, "Liu 备 of Sh", ""},
        {SDLK_LEFT, shift | control, "Liu 备 of Sh", "of "},
        {SDLK_LEFT, shift, "Liu 备 of Sh", " of "},
        {SDLK_LEFT, shift, "Liu 备 of Sh", "备 of "},
        {SDLK_RIGHT, nothing, "Liu 备 of Sh", ""},
        {SDLK_HOME, shift, "Liu 备 of Sh", "Liu 备 of "},
        {SDLK_DELETE, nothing, "Sh", ""},
        {SDLK_DELETE, nothing, "h", ""},
        {SDLK_BACKSPACE, nothing, "h", ""},
        {SDLK_END, nothing, "h", ""},
        {SDLK_RETURN, nothing, "h", ""},
    };
    stage.textTyped("Liu 备 of Shu");
    int number = 0;
    for (const auto& [code, with, text, selection] : steps) {
        key(code, with);
        EXPECT_EQ(field->text(), text) << number;
        EXPECT_EQ(selected(), selection) << number++;
    }
    // Shows that End had moved the caret behind the "h": otherwise this would give "uh".
    stage.textTyped("u");
    EXPECT_EQ(field->text(), "hu");
}

TEST_F(InputFieldTest, SharesTheClipboardButNoPasswords) {
    stage.textTyped("red hare");
    key(SDLK_a, control);
    key(SDLK_x, control);
    EXPECT_EQ(field->text(), "");
    key(SDLK_v, control);
    // The first paste leaves the caret behind what it wrote, so the second one adds to it.
    key(SDLK_v, control);
    EXPECT_EQ(field->text(), "red harered hare");

    field->setMasked(true);
    // One dot for each of the 16 characters pasted above.
    EXPECT_EQ(field->shownText(), "••••••••••••••••");
    field->setText("secret 密");
    // Neither copy nor cut may touch a masked text: the field keeps it, and the clipboard still
    // holds what was cut before masking.
    key(SDLK_a, control);
    key(SDLK_c, control);
    key(SDLK_x, control);
    EXPECT_EQ(field->text(), "secret 密");
    // SDL hands over a copy that the caller must release with SDL_free.
    const std::unique_ptr<char, void (*)(void*)> kept(SDL_GetClipboardText(), SDL_free);
    EXPECT_STREQ(kept.get(), "red hare");
    // Drops the selection and goes to the end, so that Backspace takes one character, the three
    // bytes of "密", and not the whole text.
    key(SDLK_RIGHT);
    key(SDLK_BACKSPACE);
    EXPECT_EQ(field->text(), "secret ");
    field->setMasked(false);
    EXPECT_EQ(field->shownText(), "secret ");

    // For a single line the pair \r\n becomes one space, and the control character is dropped.
    SDL_SetClipboardText("two\r\nlines\x01");
    key(SDLK_a, control);
    key(SDLK_v, control);
    EXPECT_EQ(field->text(), "two lines");
}

// The key that writes a Cyrillic "м" or a Greek "ω" is V on a Latin keyboard; that of "ö" writes no V
// anywhere.
TEST_F(InputFieldTest, KnowsItsShortcutsOnOtherKeyboards) {
    SDL_SetClipboardText("hare");
    for (const auto& [sign, pastes] : {std::pair{0x43C, true}, {0x3C9, true}, {0xF6, false}, {'v', true}}) {
        field->setText("");
        // Goes through SDL's event queue instead of key(), because the choice between sign and
        // position is made from the whole keysym. The scancode is V in each round, so only the
        // sign decides whether it pastes.
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym = {.scancode = SDL_SCANCODE_V, .sym = sign, .mod = KMOD_LCTRL};
        SDL_PushEvent(&event);
        stage.frame();
        EXPECT_EQ(field->text(), pastes ? "hare" : "") << sign;
    }
}

TEST_F(InputFieldTest, IsSelectedWithTheMouse) {
    field->setText("The red hare");
    // Without the keyboard at first, so that the press itself has to fetch it.
    stage.focus(nullptr);
    // In "The red hare" the word "red" lies between places 4 and 7. The press sets the fixed end
    // of the selection and each move sets the other.
    stage.pointerPressed(at(4));
    EXPECT_EQ(stage.focused(), field);
    stage.pointerMoved(at(7));
    EXPECT_EQ(selected(), "red");
    stage.pointerMoved({600, 800});
    EXPECT_EQ(selected(), "red hare") << "the mouse may leave the field";
    stage.pointerReleased({600, 800});
    // After the release a move no longer selects.
    stage.pointerMoved(at(0));
    EXPECT_EQ(selected(), "red hare");

    // Lets time pass, so that the earlier press isn't taken for the first half of the double press
    // that follows. The two presses in the loop come at the same clock time and select the word
    // around place 5.
    world.world.get<Clock>().step(1000);
    for (int press = 0; press < 2; ++press) {
        stage.pointerPressed(at(5));
        stage.pointerReleased(at(5));
    }
    EXPECT_EQ(selected(), "red");
    stage.pointerPressed({600, 800});
    EXPECT_EQ(stage.focused(), nullptr);
}

TEST_F(InputFieldTest, ExtendsTheSelectionWithShift) {
    field->setText("The red hare");
    stage.pointerPressed(at(4));
    stage.pointerReleased(at(4));
    // pointerPressed() is given no modifiers, so Shift has to be set in SDL itself. It is cleared
    // right after the press, since the state would outlast this test.
    SDL_SetModState(KMOD_LSHIFT);
    stage.pointerPressed(at(7));
    SDL_SetModState(KMOD_NONE);
    EXPECT_EQ(selected(), "red");
    // Place 4 stays the fixed end: dragging back across it turns the selection from "red" into
    // "The ", and Shift+End then turns it into "red hare".
    stage.pointerMoved(at(0));
    stage.pointerReleased(at(0));
    EXPECT_EQ(selected(), "The ");
    key(SDLK_END, shift);
    EXPECT_EQ(selected(), "red hare");
    key(SDLK_HOME);
    EXPECT_EQ(selected(), "");
}

TEST_F(InputFieldTest, TakesBackWhatWasWrittenWordByWord) {
    const auto write = [&](std::string_view text) {
        // Sends single letters as a keyboard does, so that the field has to group them into words
        // itself. It splits by bytes and is fit for ASCII only.
        for (const char letter : text) stage.textTyped({letter});
    };
    write("red hare");
    key(SDLK_BACKSPACE);
    key(SDLK_BACKSPACE);
    SDL_SetClipboardText("d");
    key(SDLK_v, control);
    // The text is "red had" here. Undo takes back the paste, then both Backspaces together, then
    // the word " hare" with its space. Redo goes the same way forward, by Ctrl+Shift+Z or Ctrl+Y,
    // and does nothing once there is no more to restore.
    const struct {
        int key, with;
        const char* text;
    } steps[] = {
        {SDLK_z, control, "red ha"},           {SDLK_z, control, "red hare"}, {SDLK_z, control, "red"},
        {SDLK_z, control | shift, "red hare"}, {SDLK_y, control, "red ha"},   {SDLK_y, control, "red had"},
        {SDLK_y, control, "red had"},          {SDLK_z, control, "red ha"},
    };
    int number = 0;
    for (const auto& [code, with, text] : steps) {
        key(code, with);
        EXPECT_EQ(field->text(), text) << number++;
    }
    write("t");
    key(SDLK_y, control);
    EXPECT_EQ(field->text(), "red hat") << "what was taken back is gone once something else is written";

    stage.focus(nullptr);
    stage.focus(field);
    key(SDLK_z, control);
    EXPECT_EQ(field->text(), "red hat") << "a field forgets with the keyboard what a password once was";
}

TEST_F(InputFieldTest, PassesTheKeyboardToFieldsInReach) {
    std::vector<std::shared_ptr<InputField>> fields{field};
    for (const double y : {200, 300, 400}) {
        fields.push_back(make<InputField>());
        fields.back()->setText("old");
        fields.back()->setSize(200, 40);
        fields.back()->setPosition(100, y);
        stage.ui()->addChild(fields.back());
    }
    // Lies over y 190 to 250 and so hides fields[1] at 200 to 240. It is added last, to be on top,
    // and takes taps; fields[3] is invisible. That leaves field and fields[2], between which Tab
    // goes round in both directions.
    const auto cover = make<Box>(640, 60, Colour(), 0);
    cover->setTakesTaps(true);
    cover->setY(190);
    stage.ui()->addChild(cover);
    fields[3]->setVisible(false);
    key(SDLK_TAB);
    EXPECT_EQ(stage.focused(), fields[2]);
    // "new" replaces "old" instead of joining it, so a field reached by Tab has its text selected.
    stage.textTyped("new");
    EXPECT_EQ(fields[2]->text(), "new");
    key(SDLK_TAB);
    EXPECT_EQ(stage.focused(), field);
    key(SDLK_TAB, shift);
    EXPECT_EQ(stage.focused(), fields[2]);
    key(SDLK_RETURN);
    EXPECT_EQ(stage.focused(), field) << "Enter leads on as well";

    int sent = 0;
    // Once somebody listens for submit, Enter sends and the focus stays where it is.
    field->listen(on::submit, EventCallback(this, "send", [&](Event&) { ++sent; }));
    key(SDLK_RETURN);
    EXPECT_EQ(sent, 1);
    EXPECT_EQ(stage.focused(), field);
}

TEST_F(InputFieldTest, AsksBeforeItTakesTextAndTellsEachChange) {
    std::vector<std::string> changes;
    field->listen(on::textInput, EventCallback(this, "limit", [&](Event& event) {
                      auto& typed = dynamic_cast<TextEvent&>(event);
                      if (typed.text == "!") typed.refused = true;
                      // Leaves room for five bytes: with "Zhao" written, "Yun" is cut to "Y", and
                      // "x" then to nothing, which counts as no change. The min keeps the unsigned
                      // subtraction from going below zero.
                      typed.text = typed.text.substr(0, 5 - std::min<std::size_t>(5, field->text().size()));
                  }));
    // Listens on the field's parent, so the change has to travel up to it. Text set by code isn't
    // told.
    stage.ui()->listen(on::change, EventCallback(this, "change", [&](Event& event) {
                           changes.push_back(dynamic_cast<TextEvent&>(event).text);
                       }));
    stage.textTyped("Zhao");
    stage.textTyped("!");
    stage.textTyped("Yun");
    stage.textTyped("x");
    key(SDLK_BACKSPACE);
    field->setText("by code");
    EXPECT_EQ(changes, (std::vector<std::string>{"Zhao", "ZhaoY", "Zhao"}));
}

TEST_F(InputFieldTest, TakesOnlySignsThatCanBeDrawn) {
    stage.textTyped("Zhao \U0001F409\U0010FFFDYun");
    EXPECT_EQ(field->text(), "Zhao Yun");
    field->setMasked(true);
    stage.textTyped("\U0001F409");
    EXPECT_EQ(field->text(), "Zhao Yun\U0001F409") << "a password is what was typed";
}

TEST_F(InputFieldTest, WritesSeveralLinesAndKeepsTheCaretInSight) {
    field->setMultiline(true);
    field->setSize(200, 48);
    for (const char* line : {"one", "two", "three"}) {
        stage.textTyped(line);
        key(SDLK_RETURN);
    }
    EXPECT_EQ(field->text(), "one\ntwo\nthree\n");
    // Four lines, the last one empty, at 24 each are 96 high; 48 of them fit, so 48 are scrolled
    // away.
    EXPECT_DOUBLE_EQ(field->scroll(), 48);
    // Two lines up from the empty last line is "two".
    key(SDLK_UP);
    key(SDLK_UP);
    key(SDLK_END);
    stage.textTyped("!");
    EXPECT_EQ(field->text(), "one\ntwo!\nthree\n");
    key(SDLK_HOME, control);
    EXPECT_DOUBLE_EQ(field->scroll(), 0);

    stage.focus(nullptr);
    field->setText("one\ntwo\nthree\nfour");
    EXPECT_DOUBLE_EQ(field->scroll(), 0) << "a text that nobody writes is read from its beginning";
    // One to the right of the field's left edge and 10 below its top: before the first letter of
    // the first line.
    stage.pointerPressed({101, 110});
    stage.pointerReleased({101, 110});
    stage.textTyped("!");
    EXPECT_EQ(field->text(), "!one\ntwo\nthree\nfour") << "the caret goes where the finger is";
}

TEST_F(InputFieldTest, ShowsItsHintWhileEmptyAndLosesTheKeyboardWithItsScreen) {
    field->setHint("Your name");
    EXPECT_EQ(field->shownText(), "Your name");
    EXPECT_EQ(field->text(), "");
    // The hint is shown but isn't text, so the caret has nothing to move over.
    key(SDLK_RIGHT);
    stage.textTyped("Ma");
    EXPECT_EQ(field->shownText(), "Ma");
    // The fixture still owns the field, so it can be asked for its text after it has left the
    // stage.
    field->removeFromParent();
    EXPECT_EQ(stage.focused(), nullptr);
    stage.textTyped("Chao");
    EXPECT_EQ(field->text(), "Ma");
}

}  // namespace
}  // namespace stage

/*
 * Draws outlined text through a text field that is created with the first text. The setters only
 * store values: refreshFormat carries them to the field, while the colour is applied with each
 * plain text. Font, spacing and wrapping also depend on the language and on whether a downloaded
 * font is there.
 */
#include "talvek/ui/share/share_border_text.h"

#include "talvek/core/display/util/text_util.h"
#include "talvek/core/util/utility.h"
#include "talvek/game/constant.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

namespace {

// In texts that people write, a backslash and an n stand for the end of a line.
std::string withLineBreaks(std::string_view text) {
    std::string result(text);
    // The search goes on from the line break just put in, which can't match again, so the loop
    // moves forward.
    for (std::size_t at = 0; (at = result.find("\\n", at)) != std::string::npos;) result.replace(at, 2, "\n");
    return result;
}

}  // namespace

TALVEK_SYMBOL(ShareBorderText)

ShareBorderText::ShareBorderText() {
    format_.font = TextUtil::FONT_NAME_CHINESE;
    format_.size = 22;
    format_.bold = true;
    format_.align = stage::TextAlign::left;
    const auto& downloaded = Constant::run().EMBED_FONTS;
    // A downloaded font is the default on Android only; setTextType prefers it on any platform.
    if (Utility::isAndroid() && !downloaded.empty()) {
        format_.font = downloaded;
    } else if (StringTable::language() == StringTable::JP) {
        format_.font = TextUtil::FONT_NAME_JAPANESE;
    }
}

void ShareBorderText::setTextType(std::string_view fontClass) {
    const auto language = StringTable::language();
    if (const auto& downloaded = Constant::run().EMBED_FONTS; !downloaded.empty()) {
        format_.font = downloaded;
    } else if (fontClass == FONT_CLASS_NUMBER) {
        // In English, running text keeps the font it has, and so does a font class that isn't
        // known here.
        format_.font = TextUtil::FONT_NAME_NUMBER;
    } else if (fontClass == FONT_CLASS_CHINESE && language != StringTable::EN) {
        format_.font =
            language == StringTable::JP ? TextUtil::FONT_NAME_JAPANESE : TextUtil::FONT_NAME_CHINESE;
    }
}

void ShareBorderText::refreshFormat() {
    if (StringTable::language() == StringTable::EN) {
        // The line spacing depends on multiline_, which text may change between two calls, so it
        // is worked out each time.
        format_.leading = multiline_ ? -3 : 0;
        format_.letterSpacing = -1.2;
    }
    field_->setDefaultFormat(format_);
    field_->setEffects({.outline = stage::TextOutline{stage::Colour{0x000000}, 1.5}});
    // Only a single line grows to the left from its position; a wrapped one aligned to the right
    // still begins there.
    const bool endsHere = !multiline_ && format_.align == stage::TextAlign::right;
    field_->setGrowth(endsHere ? stage::TextGrowth::fromRight : stage::TextGrowth::fromLeft);
    field_->setWrap(multiline_ ? stage::TextWrap::atWidth : stage::TextWrap::none);
    field_->setSize(multiline_ ? layoutWidth_ : 0, 0);
}

void ShareBorderText::text(std::string_view str, Markup markup) {
    const std::string shown = withLineBreaks(str);
    if (!field_) {
        field_ = stage::make<stage::TextField>();
        refreshFormat();
    }
    if (multilineWidth_ > 0) {
        multiline_ = true;
        layoutWidth_ = multilineWidth_;
        refreshFormat();
        // The text is first wrapped without a limit to count its lines. A limit of 1 could
        // otherwise make a long text pass for a short one. The real limit follows below.
        field_->setMaximumLines(0);
        field_->setText(shown);
        if (field_->lineCount() <= 1) {
            // It fits into one line, so the field goes back to unwrapped, where alignment to the
            // right counts from the position.
            multiline_ = false;
            refreshFormat();
        }
    }
    field_->setMaximumLines(maximumLines_);
    auto format = field_->defaultFormat();
    format.colour = color_;
    if (markup == Markup::html) {
        format.size = 22;
        format.bold = true;
        format.colour = 0xFFFFFF;
        // The look for markup is lent to the field for this one text and then taken back;
        // otherwise the next plain text would inherit its size and weight.
        const auto settled = field_->defaultFormat();
        field_->setDefaultFormat(format);
        field_->setMarkup(shown);
        field_->setDefaultFormat(settled);
    } else {
        // Starts from the field's own format and replaces just the colour, so a size set after the
        // first text has no effect here.
        field_->setDefaultFormat(format);
        field_->setText(shown);
    }
    // Also brings the field back after hide.
    addChild(field_);
}

void ShareBorderText::hide() {
    // The field itself is kept with its look and text, so txt still returns the last text while
    // nothing is shown.
    removeChildren();
}

}  // namespace talvek

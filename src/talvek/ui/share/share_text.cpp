/*
 * Shows plain or marked-up text in one field, made at first need and then reused. Size and
 * alignment reach the field through refreshFormat, while colour and shadow are taken up with each
 * new text. Both ways of setting a text end in show, which puts the field back and raises the
 * change.
 */
#include "talvek/ui/share/share_text.h"

#include "talvek/core/display/util/text_util.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(ShareText)

ShareText::ShareText() = default;

void ShareText::refreshFormat() {
    // Takes the present text out of view until the next one is set; field_ keeps the field itself.
    removeChildren();
    if (!field_) {
        field_ = stage::make<stage::TextField>();
        field_->setDefaultFormat({.font = TextUtil::FONT_NAME_CHINESE});
    }
    TextUtil::setTextFormat(*field_, TextUtil::FONT_CLASS_CHINESE, size_);
    field_->setDefaultFormat({.align = align_});
    field_->setGrowth(align_ == stage::TextAlign::left     ? stage::TextGrowth::fromLeft
                      : align_ == stage::TextAlign::centre ? stage::TextGrowth::fromCentre
                                                           : stage::TextGrowth::fromRight);
}

void ShareText::setText(std::string_view text) {
    if (!field_) refreshFormat();
    std::string shown(text);
    // The first backslash followed by the letter n becomes a line break; later ones stay as
    // written.
    if (const auto at = shown.find("\\n"); at != std::string::npos) shown.replace(at, 2, "\n");
    field_->setText(shown);
    if (StringTable::language() == StringTable::EN) {
        // Counted after setText, as it depends on the new text. One line puts the leading back to
        // 0 after a longer text.
        const stage::TextFormat leading{.leading = field_->lineCount() > 1 ? -3 : 0};
        field_->setDefaultFormat(leading);
        field_->setFormat(leading);
    }
    field_->setColour(color_);
    show();
}

void ShareText::setHtmlText(std::string_view text) {
    if (!field_) refreshFormat();
    field_->setDefaultFormat({.colour = color_});
    field_->setMarkup(text);
    show();
}

void ShareText::show() {
    // Built anew each time, so that a changed setIsShadow takes effect with the next text.
    stage::TextEffects effects;
    if (isShadow_) effects.shadow = stage::TextShadow{.colour = 0x000000, .offset = {2, 2}};
    field_->setEffects(effects);
    addChild(field_);
    raise(stage::on::change);
}

void ShareText::hide() {
    removeChildren();
    raise(stage::on::change);
}

}  // namespace talvek

/*
 * Chooses font, size and boldness for text fields. formatFor() sets just what size, font class,
 * language and device decide. putText() and setText() lay that over the field's present format,
 * while setTextFormat() passes it on as it is. putText() changes the field in place, whereas
 * setText() builds a new outlined field and swaps it in.
 */
#include "talvek/core/display/util/text_util.h"

#include "talvek/core/core_constant.h"
#include "talvek/core/util/language.h"
#include "talvek/core/util/utility.h"

namespace talvek {
namespace {

stage::TextFormat formatFor(std::string_view fontClass, double size) {
    stage::TextFormat format;
    if (size > 0) format.size = size;
    // A downloaded font on Android wins over the font class, even over an empty one, so class and
    // language play no part there.
    if (const auto& downloaded = CoreConstant::run().EMBED_FONTS;
        Utility::isAndroid() && !downloaded.empty()) {
        format.font = downloaded;
        format.bold = true;
    } else if (fontClass == TextUtil::FONT_CLASS_NUMBER) {
        format.font = TextUtil::FONT_NAME_NUMBER;
        format.bold = true;
    } else if (fontClass == TextUtil::FONT_CLASS_CHINESE) {
        // English gets no font name here and is just made bold.
        const auto language = Language::language();
        if (language == Language::JP) {
            format.font = TextUtil::FONT_NAME_JAPANESE;
        } else if (language != Language::EN) {
            format.font = TextUtil::FONT_NAME_CHINESE;
        }
        format.bold = true;
    }
    return format;
}

}  // namespace

void TextUtil::putText(stage::TextField& _textField, std::string_view _text, std::string_view _fontclass,
                       double _fontSize) {
    const auto format = _textField.format().merge(formatFor(_fontclass, _fontSize));
    _textField.setText(_text);
    _textField.setFormat(format);
}

void TextUtil::setTextFormat(stage::TextField& _textField, std::string_view _fontclass, double _fontSize) {
    auto format = formatFor(_fontclass, _fontSize);
    if (Language::language() == Language::EN) format.letterSpacing = -1.2;
    _textField.setDefaultFormat(format);
    _textField.setFormat(format);
}

std::shared_ptr<stage::TextField> TextUtil::setText(stage::TextField& _textField, std::string_view _text,
                                                    std::string_view _fontclass) {
    auto outlined = stage::make<stage::TextField>();
    // The size of -1 leaves the size unset, so the new field takes over that of the old one.
    outlined->setDefaultFormat(_textField.format().merge(formatFor(_fontclass, -1)));
    outlined->setWrap(_textField.wrap());
    outlined->setGrowth(stage::TextGrowth::none);
    outlined->setSize(_textField.width(), _textField.height());
    outlined->setPosition(_textField.x(), _textField.y());
    outlined->setEffects(
        {stage::TextOutline{0x000000, 1}, stage::TextShadow{.colour = 0x000000, .offset = {2, 2}}});
    outlined->setText(_text);
    outlined->ignoreTaps();
    // Without a parent nothing is swapped: the caller gets the new field and has to place it
    // itself.
    if (auto* parent = _textField.parent()) {
        parent->addChild(outlined);
        parent->removeChild(_textField);
    }
    return outlined;
}

}  // namespace talvek

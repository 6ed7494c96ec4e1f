#pragma once

#include <memory>
#include <string_view>

#include "stage/text_field.h"

namespace talvek {

// Which font a text gets: it depends on what the text is for, on the language, and on whether the device had
// to download a font.
class TextUtil {
  public:
    static constexpr std::string_view FONT_CLASS_CHINESE = "font_chinese";  // running text in any language
    static constexpr std::string_view FONT_CLASS_NUMBER = "font_number";
    static constexpr const char* FONT_NAME_CHINESE = "STHeitiTC-Medium";
    static constexpr const char* FONT_NAME_JAPANESE = "Noto Sans Japanese Bold";
    static constexpr const char* FONT_NAME_NUMBER = "Trebuchet MS";

    // Without a font class the field keeps its font, with a size of 0 or less its size.
    static void putText(stage::TextField& _textField, std::string_view _text,
                        std::string_view _fontclass = {}, double _fontSize = -1);
    // Sets the font of the text that the field shows and of those that follow. English is set tighter.
    static void setTextFormat(stage::TextField& _textField, std::string_view _fontclass = {},
                              double _fontSize = -1);
    // Puts the text with a black outline and shadow on top of the field's parent, in place of the field.
    static std::shared_ptr<stage::TextField> setText(stage::TextField& _textField, std::string_view _text,
                                                     std::string_view _fontclass = {});
};

}  // namespace talvek

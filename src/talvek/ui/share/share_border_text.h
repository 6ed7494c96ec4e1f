#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "stage/text_field.h"

namespace talvek {

// An outlined text, which stands out from any ground: titles, names, amounts on cards. Layouts place it by
// name; the panel chooses its look first and then sets texts.
//
// It begins at its position, or ends there when it is aligned to the right. The look is settled by the first
// text, except for the colour; with `setMultilineW` each text settles it anew.
class ShareBorderText : public stage::Node {
  public:
    static constexpr std::string_view FONT_CLASS_CHINESE = "font_chinese";  // running text in any language
    static constexpr std::string_view FONT_CLASS_NUMBER = "font_number";

    ShareBorderText();

    void setTextType(std::string_view fontClass);
    void setAlign(stage::TextAlign align) { format_.align = align; }
    void setColor(stage::Colour color) { color_ = color; }
    void setSize(double size) { format_.size = size; }
    void setBold(bool bold) { format_.bold = bold; }

    // Wraps at the width; the height follows the text.
    void setMultiline(bool multiline) { multiline_ = multiline; }
    void setTxtWidth(double width) { layoutWidth_ = width; }
    // Wraps at this width only when a text is longer.
    void setMultilineW(double width) { multilineWidth_ = width; }
    // A wrapped text that needs more lines is cut, and ends with an ellipsis. 0 allows any number.
    void setMaximumLines(int lines) { maximumLines_ = lines; }

    enum class Markup { none, html };  // with markup, a text is white and has its own size
    void text(std::string_view str, Markup markup = Markup::none);
    void hide();  // until the next text

    std::string txt() const { return field_ ? field_->text() : std::string(); }
    double txtWidth() const { return field_ ? field_->textWidth() : 0; }

  private:
    void refreshFormat();

    stage::TextFormat format_;
    stage::Colour color_{0xFFFFFF};
    bool multiline_ = false;
    int maximumLines_ = 0;
    double layoutWidth_ = 186, multilineWidth_ = -1;
    std::shared_ptr<stage::TextField> field_;  // null until the first text
};

}  // namespace talvek

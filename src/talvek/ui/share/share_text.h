#pragma once

#include <memory>
#include <string_view>

#include "stage/text_field.h"

namespace talvek {

// A text with a dark shadow to the right and below: info lines, item names. Choose size, alignment and
// shadow, call refreshFormat, then set texts. It raises `on::change` when it shows another text, or is
// hidden.
class ShareText : public stage::Node {
  public:
    ShareText();

    void setAlign(stage::TextAlign align) { align_ = align; }
    void setColor(stage::Colour color) { color_ = color; }
    void setSize(double size) { size_ = size; }
    void setIsShadow(bool isShadow) { isShadow_ = isShadow; }
    void refreshFormat();

    void setText(std::string_view text);
    void setHtmlText(std::string_view text);
    void hide();  // until the next text

    // The field itself, for those who change its width. Unused in this edition.
    const std::shared_ptr<stage::TextField>& txtObj() const { return field_; }

  private:
    void show();

    stage::TextAlign align_ = stage::TextAlign::left;
    stage::Colour color_{0xFFFFFF};
    double size_ = 18;
    bool isShadow_ = true;
    std::shared_ptr<stage::TextField> field_;  // null until the first refreshFormat
};

}  // namespace talvek

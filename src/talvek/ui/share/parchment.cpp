/*
 * Sets the words first and then centres them on the sheet, because the text's height depends on
 * them.
 */
#include "talvek/ui/share/parchment.h"

#include "stage/text_field.h"

namespace talvek {

void writeOnParchment(stage::Node& layout, const std::string& words) {
    const auto& sheet = layout.child("sheet");
    auto& text = layout.child<stage::TextField>("description");
    text.setText(words);
    text.setY(sheet.y() + (sheet.height() - text.height()) / 2);
}

}  // namespace talvek

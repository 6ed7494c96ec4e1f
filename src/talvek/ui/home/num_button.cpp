/*
 * Writes a count into each look of the button that has a place for it, and shows or hides the
 * badge with it, so that the looks agree when the state changes.
 */
#include "talvek/ui/home/num_button.h"

#include <string>

#include "talvek/core/display/util/text_util.h"
#include "talvek/core/util/utility.h"
#include "talvek/ui/share/shown_number.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(NumButton)

void NumButton::setTitleText(std::string_view text) {
    // "0/40" is shown for its slash, though its count is 0; "7" is shown and "0" isn't.
    const bool isShown = text.find('/') != text.npos || wholeNumber(text) != 0;
    for (const auto& state : {look(Look::up), look(Look::over), look(Look::down), hitArea()}) {
        const auto field = state && state->children().size() >= 3
                               ? std::dynamic_pointer_cast<stage::TextField>(state->children()[2])
                               : nullptr;
        if (!field) {
            Utility::warn(*this, "A look of the button has no place for a count.");
            continue;
        }
        TextUtil::putText(*field, text, TextUtil::FONT_CLASS_NUMBER);
        field->setVisible(isShown);
        state->children()[1]->setVisible(isShown);
    }
}

}  // namespace talvek

/*
 * Looks up a status code, logs what belongs to it and, unless the entry is for the log alone,
 * shows its text as a notice or as a dialog with a title.
 */
#include "talvek/confirm/status_table.h"

#include <algorithm>

#include "talvek/confirm/confirm_module.h"
#include "talvek/core/util/utility.h"

namespace talvek {

StatusTable::Entry StatusTable::find(std::int32_t code) const {
    const auto entry = std::ranges::find(entries_, code, &Entry::code);
    if (entry != entries_.end()) return *entry;
    // Without otherText_ the entry made here is a logLine, so tell stops before this sentence
    // could be looked up as a key.
    return otherText_.empty() ? Entry{code, "there is no text for it", logLine} : Entry{code, otherText_};
}

void StatusTable::tell(std::int32_t code, const TextMapping& mapping) const {
    const Entry entry = find(code);
    Utility::debug(*this, "Status " + std::to_string(code) + ": " + std::string(entry.text));
    if (entry.form == logLine) return;

    const auto& texts = StringTable::inst();
    const std::string text = texts.getStr(entry.text, mapping);
    if (entry.form == notice) {
        ConfirmModule::instance().showFastConfirmPanel(text);
    } else {
        const std::string title = texts.getStr(entry.title.empty() ? title_ : entry.title);
        ConfirmModule::instance().showSimpleConfirmPanel(title, text);
    }
}

}  // namespace talvek

#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "talvek/text/string_table.h"

namespace talvek {

// What the player is told for each status code of an answer: a dialog, a short notice, or nothing but a line
// in the development log. Titles and texts are keys of the table of texts.
//
//     using Sent = SFriendsSendOutEnergyResponse;
//     const StatusTable refusals(StringTable::FRIEND_INTERACT, {
//         {Sent::TARGET_USER_OFF_LINE, StringTable::FRIEND_ENERGY_OFFLINE},
//         {Sent::MAX_TIMES_LIMIT, StringTable::FRIEND_ENERGY_MAX_TIMES_LIMIT, StatusTable::notice},
//     });
//
//     refusals.tell(answer.status);
class StatusTable {
  public:
    enum Form { dialog, notice, logLine };  // the text of a log line is written as it stands
    struct Entry {
        std::int32_t code;
        std::string_view text;
        Form form = dialog;
        std::string_view title = {};  // in place of the table's
    };

    // A code without an entry shows a dialog with `otherText`; without that it is only logged.
    StatusTable(std::string_view title, std::vector<Entry> entries, std::string_view otherText = {})
        : title_(title), otherText_(otherText), entries_(std::move(entries)) {}

    void tell(std::int32_t code, const TextMapping& mapping = {}) const;

  private:
    Entry find(std::int32_t code) const;

    std::string_view title_, otherText_;
    std::vector<Entry> entries_;
};

}  // namespace talvek

#pragma once

#include "talvek/ui/share/single_select_list_panel.h"

namespace talvek {

// Cards in full, one a page under a title bar, through which the player swipes: heroes, equipment, books.
struct CardPages {
    std::string_view titleKey;
    std::string icon;
    ListRecords records;
    const RowClass* pages = nullptr;
    DisplayBase* owner = nullptr;  // hears the pages' own events
    int first = 0;
    int height = 960;  // with the title
    int extraTop = 0;  // between the title and the page

    // Takes the place of what the holder had.
    std::shared_ptr<SingleSelectListPanel> showIn(stage::Node& holder) const;
};

}  // namespace talvek

#include "talvek/ui/share/blank.h"

#include "talvek/ui/share/common_button.h"

namespace talvek {

Blank::Blank() : Box(100, 100, {}, 0) {
    setTakesTaps(true);
    clickWhenTapped(*this);
}

}  // namespace talvek

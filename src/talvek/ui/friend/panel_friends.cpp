#include "talvek/ui/friend/panel_friends.h"

#include "stage/symbols.h"
#include "stage/world.h"
#include "talvek/text/string_table.h"
#include "talvek/ui/share/select_list_title.h"
#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelFriends)

SelectListTitle& PanelFriends::setUpTitle(DisplayBase& view, std::string_view key, const char* backEvent) {
    auto& title = view.child<SelectListTitle>("title");
    title.setPic(stage::World::current().get<stage::Symbols>().createPicture(TITLE_ICON));
    title.setTitleText(StringTable::inst().getStr(key));
    title.registerBackCallback(
        {&view, "back", [&view, backEvent] { view.invokeCallback(DisplayEvent(backEvent)); }});
    return title;
}

}  // namespace talvek

/*
 * Applies TALVEK_SYMBOL to PanelFriends, whose own methods are inline in the header.
 */
#include "talvek/ui/friend/panel_friends.h"

#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(PanelFriends)

}  // namespace talvek

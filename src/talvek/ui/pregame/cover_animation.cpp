/*
 * Ties CoverAnimation to its symbol; its looping is inline in the header.
 */
#include "talvek/ui/pregame/cover_animation.h"

#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(CoverAnimation)

}  // namespace talvek

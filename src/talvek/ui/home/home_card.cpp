/*
 * Holds only the TALVEK_SYMBOL line for HomeCard, whose members are defined in its header.
 */
#include "talvek/ui/home/home_card.h"

#include "talvek/ui/symbol_classes.h"

namespace talvek {

TALVEK_SYMBOL(HomeCard)

}  // namespace talvek

/*
 * Compares a key code with the one SDL gives Back.
 */
#include "stage/keys.h"

#include <SDL_keycode.h>

namespace stage {

bool isBackKey(int key) {
    return key == SDLK_AC_BACK;
}

}  // namespace stage

/*
 * Reads and writes the clipboard through SDL: text read is copied before SDL's buffer is freed,
 * and a failed write is logged, not thrown.
 */
#include "stage/clipboard.h"

#include <memory>

#include <SDL.h>

#include "stage/log.h"

namespace stage {

std::string readClipboard() {
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void writeClipboard(const std::string& text) {
    if (SDL_SetClipboardText(text.c_str()) != 0)
        log(LogLevel::info, std::string("The clipboard can't be written: ") + SDL_GetError());
}

}  // namespace stage

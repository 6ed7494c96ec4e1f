#pragma once

#include <string>

// The device's clipboard, as plain text.
namespace stage {

std::string readClipboard();  // empty when it holds no text
void writeClipboard(const std::string& text);

}  // namespace stage

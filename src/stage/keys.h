#pragma once

namespace stage {

// Whether the code of a KeyEvent is that of a phone's Back key.
bool isBackKey(int key);

}  // namespace stage

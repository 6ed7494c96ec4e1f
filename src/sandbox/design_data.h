#pragma once

namespace sandbox {

// Reads all managers of the current world's game; files in its storage folder stand in for installed ones.
void loadDesignData();

// The same, unless they are there already: a client in the same world brings them along.
void ensureDesignData();

}  // namespace sandbox

#pragma once

#include <cstddef>

// How the program uses its heap. The source file also holds the options of the sanitizers, with which tests
// and the daily build run.
namespace stage {

// Lets the heap keep what it has: otherwise it would give memory back and fetch it again in every frame. The
// stage calls it.
void prepareMemory();
// Memory costs most when it is first touched, page by page. This fetches the pages of what will be asked for
// next, so many bytes, in one go: a tenth of the cost, and almost nothing when they are there already.
void fetchMemory(std::size_t size);
// The memory that the whole program uses, in bytes.
double memoryInUse();

}  // namespace stage

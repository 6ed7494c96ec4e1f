#pragma once

// How the program uses its heap. The source file also holds the options of the sanitizers, with which tests
// and the daily build run.
namespace stage {

// Lets the heap keep what it has: otherwise it would give memory back and fetch it again in every frame. The
// stage calls it.
void prepareMemory();
// The memory that the whole program uses, in bytes.
double memoryInUse();

}  // namespace stage

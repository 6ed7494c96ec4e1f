#include "stage/memory.h"

#include <cstdint>
#include <cstdlib>
#include <fstream>

#include <malloc.h>
#include <sys/mman.h>
#include <unistd.h>

// What libraries keep for good is no leak of ours.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libgallium\nleak:_dri.so\nleak:libLLVM\nleak:libEGL\nleak:libGLX\nleak:libfontconfig\nleak:"
           "libdrm\nleak:libglapi\nleak:libGLdispatch\nleak:libdbus\n";
}
extern "C" const char* __lsan_default_options() {
    return "print_suppressions=0";
}
// Looking for leaks in the variables of threads that are just ending crashes the search. Fresh pages are
// dear, so freed memory is used again sooner than usual, and none is given back. Tests search for leaks
// themselves: when a program ends, the graphics driver is gone, and what it keeps can't be told from ours.
extern "C" const char* __asan_default_options() {
    return "leak_check_at_exit=0:intercept_tls_get_addr=0:quarantine_size_mb=24:malloc_context_size=12:"
           "allocator_release_to_os_interval_ms=-1";
}

namespace stage {

namespace {
constexpr std::size_t megabyte = 1 << 20;
}

void prepareMemory() {
    mallopt(M_TRIM_THRESHOLD, 256 * megabyte);
    mallopt(M_TOP_PAD, 64 * megabyte);
    mallopt(M_MMAP_THRESHOLD, 32 * megabyte);  // pixels come from the heap as well, not from fresh pages
    fetchMemory(24 * megabyte);                // what the game fills on its way in
}

void fetchMemory(std::size_t size) {
    void* const block = std::malloc(size);
    if (!block) return;
    const auto page = std::uintptr_t(sysconf(_SC_PAGESIZE));
    const std::uintptr_t start = (std::uintptr_t(block) + page - 1) / page * page,
                         end = (std::uintptr_t(block) + size) / page * page;
    madvise(reinterpret_cast<void*>(start), end - start, MADV_POPULATE_WRITE);
    std::free(block);
}

double memoryInUse() {
    long whole = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> whole >> resident;
    return double(resident) * double(sysconf(_SC_PAGESIZE));
}

}  // namespace stage

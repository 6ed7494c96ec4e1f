#include "stage/memory.h"

#include <cstdlib>
#include <fstream>

#include <malloc.h>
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

void prepareMemory() {
    mallopt(M_TRIM_THRESHOLD, 256 << 20);
    mallopt(M_TOP_PAD, 64 << 20);
    mallopt(M_MMAP_THRESHOLD, 32 << 20);  // pixels come from the heap as well, not from fresh pages
    // Memory costs most when it is first touched. What the game fills on its way in is touched here, where no
    // frame waits for it.
    constexpr std::size_t size = 24 << 20, page = 4096;
    auto* const memory = static_cast<volatile char*>(std::malloc(size));
    for (std::size_t place = 0; memory && place < size; place += page) memory[place] = 0;
    std::free(const_cast<char*>(memory));
}

double memoryInUse() {
    long whole = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> whole >> resident;
    return double(resident) * double(sysconf(_SC_PAGESIZE));
}

}  // namespace stage

#include <cstdlib>
#include <filesystem>

#include <gtest/gtest.h>

#ifdef TALVEK_SANITIZED
#include <sanitizer/lsan_interface.h>
#endif

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    // The tests stand in build/…/tests and look for the game beside them.
    std::filesystem::current_path(std::filesystem::canonical("/proc/self/exe").parent_path().parent_path());
    // The few tests that draw are quicker without the software renderer's threads.
    setenv("LP_NUM_THREADS", "0", 0);
    const int result = RUN_ALL_TESTS();
#ifdef TALVEK_SANITIZED
    // At the end of the program the graphics driver ends its threads, which the search may stumble over.
    __lsan_do_leak_check();
#endif
    return result;
}

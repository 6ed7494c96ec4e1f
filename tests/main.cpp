#include <gtest/gtest.h>

#include <filesystem>

// The graphics driver keeps some memory for good.
extern "C" const char* __lsan_default_suppressions() {
    return "leak:libgallium\nleak:_dri.so\nleak:libLLVM\nleak:libEGL\nleak:libGLX\nleak:libfontconfig\nleak:"
           "libdrm\nleak:libglapi\nleak:libGLdispatch\n";
}

extern "C" const char* __lsan_default_options() {
    return "print_suppressions=0";
}

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    // The tests stand in build/…/tests and look for the game beside them.
    std::filesystem::current_path(std::filesystem::canonical("/proc/self/exe").parent_path().parent_path());
    return RUN_ALL_TESTS();
}

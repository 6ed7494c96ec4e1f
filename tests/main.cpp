#include <gtest/gtest.h>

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
    return RUN_ALL_TESTS();
}

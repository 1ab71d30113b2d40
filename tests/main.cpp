#include <gtest/gtest.h>

#ifdef __SANITIZE_ADDRESS__
// The libraries of typefaces and of drawing without a graphics card keep a little until the end.
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig\nleak:swrast_dri\nleak:libgallium\nleak:libLLVM"; }
// Nothing is unloaded, so that reports can still say whose memory it was.
extern "C" int dlclose(void*) { return 0; }
#endif

int main(int count, char** words) {
    testing::InitGoogleTest(&count, words);
    return RUN_ALL_TESTS();
}

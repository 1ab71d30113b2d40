#include <dlfcn.h>
#include <gtest/gtest.h>

#include "server.h"

#ifdef __SANITIZE_ADDRESS__
// The libraries of typefaces and of drawing without a graphics card keep a little until the end.
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig\nleak:swrast_dri\nleak:libgallium\nleak:libLLVM"; }
// Nothing is unloaded, so that reports can still say whose memory it was.
extern "C" int dlclose(void*) { return 0; }
#endif

// In place of the system's own: whoever asks for a name, the libraries too, is answered here.
extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* wanted, addrinfo** found) {
    NameServer::Answer();
    addrinfo numbers = wanted ? *wanted : addrinfo{};
    numbers.ai_flags |= AI_NUMERICHOST;
    static const auto system = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    return system(name, service, &numbers, found);
}

int main(int count, char** words) {
    testing::InitGoogleTest(&count, words);
    return RUN_ALL_TESTS();
}

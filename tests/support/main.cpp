#include <gmock/gmock.h>

#include <cstdlib>

// Graphics drivers keep some memory until the process ends. They stay loaded, so that the leak check can tell
// their leaks from ours.
extern "C" int dlclose(void*) { return 0; }
extern "C" const char* __lsan_default_suppressions() {
    return "leak:_dri.so\nleak:libEGL\nleak:libGLdispatch\nleak:libLLVM\n";
}
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }

int main(int argc, char** argv) {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);  // no test opens a window on the developer's screen
    testing::InitGoogleMock(&argc, argv);
    return RUN_ALL_TESTS();
}

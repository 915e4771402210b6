// Part of every program that is built with sanitizers. Graphics drivers keep some memory until the process ends:
// they stay loaded, so that the leak check can tell their leaks from ours.
extern "C" int dlclose(void*) { return 0; }
extern "C" const char* __lsan_default_suppressions() {
    return "leak:_dri.so\nleak:libEGL\nleak:libGLdispatch\nleak:libLLVM\n";
}
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }
// The leak check of g++ 12 misreads where the variables of threads lie and ends the program over it. Leaks are
// told without that, too.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }

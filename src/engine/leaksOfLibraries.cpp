// Leaks that sanitizer runs report in libraries and that are none: they keep pointers in forms that
// the check can't follow.
extern "C" const char* __lsan_default_suppressions();
extern "C" const char* __lsan_default_suppressions() { return "leak:libfontconfig\n"; }

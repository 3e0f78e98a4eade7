// Leaks that sanitizer runs report in libraries and that are none: they keep pointers in forms that
// the check can't follow.
extern "C" const char* __lsan_default_suppressions();
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libfontconfig\nleak:libglib\nleak:libSDL2\nleak:ld-linux\nleak:swrast_dri\n"
         "leak:_dlerror_run\n";
}

// Among those forms are the variables of threads: where a library was loaded late, the check can
// take their place for another and crash. And no run ends with a table of what was suppressed.
extern "C" const char* __lsan_default_options();
extern "C" const char* __lsan_default_options() { return "use_tls=0:print_suppressions=0"; }

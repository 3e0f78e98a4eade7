// Leaks that sanitizer runs report in libraries and that are none: they keep pointers in forms that
// the check can't follow.
#if __has_feature(address_sanitizer)  // what players get has no such check
#include <limits.h>
#include <pthread.h>
#include <sanitizer/lsan_interface.h>

extern "C" const char* __lsan_default_suppressions();
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libfontconfig\nleak:libglib\nleak:libSDL2\nleak:ld-linux\nleak:swrast_dri\n"
         "leak:_dlerror_run\n";
}

// Among those forms are the variables of threads: where a library was loaded late, the check can
// take their place for another and crash. And no run ends with a table of what was suppressed.
extern "C" const char* __lsan_default_options();
extern "C" const char* __lsan_default_options() { return "use_tls=0:print_suppressions=0"; }

namespace {

// What libraries have put into such variables by now is told to the check, one by one: to match a
// leak with the list above costs a second, and every process of the tour would pay it.
[[maybe_unused]] const bool areVariablesKnown = [] {
  for (pthread_key_t key = 0; key < PTHREAD_KEYS_MAX; ++key)
    if (const void* held = pthread_getspecific(key)) __lsan_ignore_object(held);
  return true;
}();

}  // namespace

#endif

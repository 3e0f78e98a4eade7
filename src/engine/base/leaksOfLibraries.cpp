// Suppresses false reports of leaks in libraries, which keep pointers in forms that the leak check
// can't follow.
#if __has_feature(address_sanitizer)  // never in release builds
#include <limits.h>
#include <pthread.h>
#include <sanitizer/lsan_interface.h>

extern "C" const char* __lsan_default_suppressions();
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libfontconfig\nleak:libglib\nleak:libSDL2\nleak:ld-linux\nleak:swrast_dri\n"
         "leak:_dlerror_run\n";
}

// Keeps the leak check from searching thread-local variables: where a library was loaded late, the
// check can mistake their location and crash. Also leaves out the table of suppressed leaks that
// the check would print at the end of a run.
extern "C" const char* __lsan_default_options();
extern "C" const char* __lsan_default_options() { return "use_tls=0:print_suppressions=0"; }

namespace {

// Keeps the check from reporting what libraries have stored in thread-specific variables so far.
// The list above could suppress these leaks too, but that takes a second in every process.
[[maybe_unused]] const bool areVariablesKnown = [] {
  for (pthread_key_t key = 0; key < PTHREAD_KEYS_MAX; ++key)
    if (const void* held = pthread_getspecific(key)) __lsan_ignore_object(held);
  return true;
}();

}  // namespace

#endif

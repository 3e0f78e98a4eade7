// Sanitizer runs keep freed memory unused for a while, to notice who still reads it. The usual 256
// MB a process make the tour, which has hundreds, a fifth slower; these are some hundred frames.
#if __has_feature(address_sanitizer)  // what players get has no such check

extern "C" const char* __asan_default_options();
extern "C" const char* __asan_default_options() {
  return "quarantine_size_mb=16:thread_local_quarantine_size_kb=64";
}

#endif

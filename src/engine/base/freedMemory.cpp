// In sanitizer runs freed memory isn't reused for a while, so that later accesses are noticed. The
// default of 256 MB per process slows down the tour, which runs hundreds of processes, by a fifth;
// 16 MB last for a hundred frames or more.
#if __has_feature(address_sanitizer)  // never in release builds

extern "C" const char* __asan_default_options();
extern "C" const char* __asan_default_options() {
  return "quarantine_size_mb=16:thread_local_quarantine_size_kb=64";
}

#endif

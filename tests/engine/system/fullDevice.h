// While an object of this class exists, nothing can be written to any file, as on a device without
// free space.
#pragma once

#include <sys/resource.h>

#include <csignal>

class FullDevice {
 public:
  FullDevice() {
    ::signal(SIGXFSZ, SIG_IGN);  // the signal would end the process at the first write
    ::getrlimit(RLIMIT_FSIZE, &before_);
    const rlimit none{0, before_.rlim_max};
    ::setrlimit(RLIMIT_FSIZE, &none);
  }
  ~FullDevice() { ::setrlimit(RLIMIT_FSIZE, &before_); }
  FullDevice(const FullDevice&) = delete;
  FullDevice& operator=(const FullDevice&) = delete;

 private:
  rlimit before_{};
};

#include "app/start/heap.h"

#include <malloc.h>

void setUpHeap() {
  // Blocks of at least this size are returned to the system as soon as they are freed, so that
  // loading pictures leaves no unused memory behind.
  constexpr int kLarge = 1024 * 1024;
  // How much freed memory of smaller blocks is kept. The next screen uses what a closed screen has
  // freed.
  constexpr int kKept = 8 * 1024 * 1024;
  mallopt(M_MMAP_THRESHOLD, kLarge);
  mallopt(M_TRIM_THRESHOLD, kKept);
}

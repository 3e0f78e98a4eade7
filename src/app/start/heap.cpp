#include "app/start/heap.h"

#include <malloc.h>

void setUpHeap() {
  // Blocks of this size and more go back to the system as soon as they are free: pictures on their
  // way from a file to the screen leave none behind.
  constexpr int kLarge = 1024 * 1024;
  // That much of what smaller ones leave is kept: what a closed screen held serves the next one.
  constexpr int kKept = 8 * 1024 * 1024;
  mallopt(M_MMAP_THRESHOLD, kLarge);
  mallopt(M_TRIM_THRESHOLD, kKept);
}

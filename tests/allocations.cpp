#include "allocations.h"

#include <cstddef>

#if defined(__has_feature)
#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>
#define COUNTS_ALLOCATIONS 1
#endif
#endif

namespace {
long counted = 0;
bool isCounting = false;

#ifdef COUNTS_ALLOCATIONS
void taken(const volatile void*, std::size_t) {
  if (isCounting) ++counted;
}
void given(const volatile void*) {}
#endif
}  // namespace

Allocations::Allocations() {
#ifdef COUNTS_ALLOCATIONS
  static const int hooks = __sanitizer_install_malloc_and_free_hooks(taken, given);
  (void)hooks;
#endif
  counted = 0;
  isCounting = true;
}

Allocations::~Allocations() { isCounting = false; }

bool Allocations::canCount() {
#ifdef COUNTS_ALLOCATIONS
  return true;
#else
  return false;
#endif
}

long Allocations::count() const { return counted; }

long Allocations::held() {
#ifdef COUNTS_ALLOCATIONS
  return long(__sanitizer_get_current_allocated_bytes());
#else
  return 0;
#endif
}

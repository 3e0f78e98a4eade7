/*
 * Replaces the global operator new with one that counts its calls for allocationCount().
 */
#include "allocations.h"

#include <atomic>
#include <cstdlib>
#include <new>

namespace {

std::atomic<long long> count;

}  // namespace

long long allocationCount() { return count; }

void* operator new(std::size_t size) {
  count.fetch_add(1, std::memory_order_relaxed);
  // malloc(0) may return null, which would throw here, so zero becomes one byte.
  if (void* memory = std::malloc(size ? size : 1)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

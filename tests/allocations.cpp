/*
 * Counts heap allocations through the malloc and free hooks of AddressSanitizer, and can record
 * which blocks are still held. Constructing an object resets and starts one global count, and
 * `count` reads it; `trace` and `traced` enclose a separate recording, whose surviving blocks are
 * grouped by the call stack that took them. The count is shared, so two objects must not exist at
 * the same time. In a build without the sanitizer the results are zero, false or empty.
 */
#include "allocations.h"

#include <sys/mman.h>

#include <cstddef>
#include <cstdint>
#include <map>
#include <utility>
#include <vector>

#if defined(__has_feature)
#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>
#include <sanitizer/asan_interface.h>
#include <sanitizer/common_interface_defs.h>
#define COUNTS_ALLOCATIONS 1
#endif
#endif

namespace {
long counted = 0;
bool isCounting = false;

#ifdef COUNTS_ALLOCATIONS
// A hash table of the blocks that were allocated since the tracing began. It can't be on the heap,
// since allocating it would call `taken` again.
using Block = const volatile void*;
constexpr int kPlaceBits = 22;
constexpr std::size_t kMostCalls = 24;
constexpr std::size_t kPlaces = std::size_t(1) << kPlaceBits;
Block* places = nullptr;
// A freed slot can't become null again: `given` stops its search at the first null and would miss
// blocks that were placed further along.
const char kGivenBack = 0;  // its address marks the slot of a freed block
bool isTracing = false;

std::size_t placeOf(Block block) {
  // The shift drops the low four bits, which hardly differ between aligned blocks. The top 22 bits
  // of the product are the slot, so it is always below `kPlaces`.
  return (std::uintptr_t(block) >> 4) * 0x9E3779B97F4A7C15u >> (64 - kPlaceBits);
}

void taken(Block block, std::size_t) {
  if (isCounting) ++counted;
  if (!isTracing) return;
  // Takes the next null or freed slot, wrapping at the end. The search needs one to exist, so
  // fewer than `kPlaces` blocks may be held.
  std::size_t at = placeOf(block);
  while (places[at] && places[at] != &kGivenBack) at = (at + 1) % kPlaces;
  places[at] = block;
}

void given(Block block) {
  if (!isTracing) return;
  // A block from before the tracing isn't in the table; the search then ends at a null slot and
  // changes nothing.
  for (std::size_t at = placeOf(block); places[at]; at = (at + 1) % kPlaces)
    if (places[at] == block) return void(places[at] = &kGivenBack);
}

void listen() {
  // A static, so that the hooks are installed once, however often this is called.
  static const int hooks = __sanitizer_install_malloc_and_free_hooks(taken, given);
  (void)hooks;
}
#endif
}  // namespace

Allocations::Allocations() {
#ifdef COUNTS_ALLOCATIONS
  listen();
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

void Allocations::trace() {
#ifdef COUNTS_ALLOCATIONS
  // `mmap` doesn't pass through the malloc hook, and its anonymous pages start as zeros, which are
  // null slots. If it fails, tracing stays off and `traced` returns an empty text.
  void* room = mmap(nullptr, kPlaces * sizeof(Block), PROT_READ | PROT_WRITE,
                    MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
  if (room == MAP_FAILED) return;
  places = static_cast<Block*>(room);
  isTracing = true;
  listen();
#endif
}

std::string Allocations::traced(int least) {
  std::string told;
#ifdef COUNTS_ALLOCATIONS
  // Recording ends before the map and vectors below allocate, or they would alter the table while
  // it is read.
  if (!std::exchange(isTracing, false)) return told;
  std::map<std::vector<void*>, int> ways;
  for (std::size_t i = 0; i < kPlaces; ++i) {
    if (!places[i] || places[i] == &kGivenBack) continue;
    std::vector<void*> way(kMostCalls);
    int thread = 0;
    // Cut to the real depth, so that equal stacks are equal keys.
    way.resize(
        __asan_get_alloc_stack(const_cast<void*>(places[i]), way.data(), way.size(), &thread));
    ++ways[way];
  }
  for (const auto& [way, count] : ways) {
    if (count < least) continue;
    told += std::to_string(count) + " blocks taken by\n";
    for (void* call : way) {
      char line[200];
      __sanitizer_symbolize_pc(call, "    %f %S", line, sizeof line);
      told += std::string(line) + "\n";
    }
  }
#endif
  return told;
}

long Allocations::held() {
#ifdef COUNTS_ALLOCATIONS
  return long(__sanitizer_get_current_allocated_bytes());
#else
  return 0;
#endif
}

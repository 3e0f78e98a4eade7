#include "app/common/tabMachine/flowBlock.h"

#include <cstdlib>
#include <new>
#include <utility>

namespace {

constexpr std::size_t kBlockStep = 64;
constexpr std::size_t kBlockSizes = 16;

// How many free blocks of each size are kept for reuse. With a sanitizer none are, because it can
// only check blocks that are really freed.
#if defined(__has_feature)
#if __has_feature(address_sanitizer)
#define FLOW_KEPT_BLOCKS 0
#endif
#endif
#ifndef FLOW_KEPT_BLOCKS
#define FLOW_KEPT_BLOCKS 1024
#endif
constexpr std::size_t kKeptBlocks = FLOW_KEPT_BLOCKS;

struct Block {
  Block* next;
};
struct Pool {
  Block* first = nullptr;
  std::size_t count = 0;
};
Pool pools[kBlockSizes];

}  // namespace

void* FlowBlock::operator new(std::size_t size) {
  std::size_t at = (size + kBlockStep - 1) / kBlockStep;
  if (at >= kBlockSizes) return std::malloc(size);
  Pool& pool = pools[at];
  if (!pool.first) return std::malloc(at * kBlockStep);
  --pool.count;
  return std::exchange(pool.first, pool.first->next);
}

void FlowBlock::operator delete(void* block, std::size_t size) {
  std::size_t at = (size + kBlockStep - 1) / kBlockStep;
  if (at >= kBlockSizes || pools[at].count >= kKeptBlocks) return std::free(block);
  ++pools[at].count;
  pools[at].first = new (block) Block{pools[at].first};
}

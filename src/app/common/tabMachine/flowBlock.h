// The memory of what comes and goes with every step of a flow is kept for reuse, by size.
#pragma once

#include <cstddef>

struct FlowBlock {
  static void* operator new(std::size_t size);
  static void operator delete(void* block, std::size_t size);
};

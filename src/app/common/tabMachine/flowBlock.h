// Keeps the memory of objects that are created and destroyed with every step of a flow, for reuse
// by size.
#pragma once

#include <cstddef>

struct FlowBlock {
  static void* operator new(std::size_t size);
  static void operator delete(void* block, std::size_t size);
};

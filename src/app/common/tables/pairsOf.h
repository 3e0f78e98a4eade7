// Reads a flat list such as a price, which is id, count, id, count, …:
//   for (const auto& [id, count] : pairsOf(costs)) pay(id, count.num());
#pragma once

#include <utility>
#include <vector>

#include "engine/base/value.h"

// A last element without a partner is left out.
inline std::vector<std::pair<Value, Value>> pairsOf(const Table& list) {
  std::vector<std::pair<Value, Value>> pairs;
  for (int i = 1; i < list.size(); i += 2) pairs.emplace_back(list[i], list[i + 1]);
  return pairs;
}

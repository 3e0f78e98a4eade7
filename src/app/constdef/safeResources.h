// The protected part of a resource has its own id, whose name ends in `_SAFE`.
#pragma once

#include <utility>

#include "app/constdef/gameIDDef.h"

// Returns the resource whose protected part has this id. Returns any other id unchanged.
constexpr int wholeResource(int id) {
  using namespace gIDDef;
  constexpr std::pair<int, int> kSafe[] = {{FOOD_SAFE, FOOD},
                                           {WOOD_SAFE, WOOD},
                                           {IRON_SAFE, IRON},
                                           {MITHRIL_SAFE, MITHRIL},
                                           {CRYSTAL_SAFE, CRYSTAL}};
  for (auto [safe, whole] : kSafe)
    if (id == safe) return whole;
  return id;
}

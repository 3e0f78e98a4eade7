// The protected part of a resource has an id of its own, a `_SAFE` one.
#pragma once

#include <utility>

#include "app/constdef/gameIDDef.h"

// The resource that a protected one is part of; any other id is returned unchanged.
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

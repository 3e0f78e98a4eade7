// How much the player owns of anything that has an id, and what can be paid with it.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// Items, resources, currencies and points; nothing for an id of another kind.
std::optional<double> VornDGetResCount(ThingId id);

struct ItemsCheck {
  bool isEnough = true;
  Table missing;  // the first record that isn't covered, in a list
  explicit operator bool() const { return isEnough; }
};
// `items` and `cost` are lists of {id, count}.
ItemsCheck gEnoughItems(const Table& items);
// How often the whole cost can be paid.
int gCostTimes(const Table& cost);

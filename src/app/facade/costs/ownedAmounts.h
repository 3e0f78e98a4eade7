// How much the player owns of anything that has an id, and what can be paid with it.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// How much the player has of an item, resource, currency or kind of points; nothing for any other
// id.
std::optional<double> VornDGetResCount(ThingId id);

struct ItemsCheck {
  bool isEnough = true;
  Table missing;  // a list with the first item that the player lacks
  explicit operator bool() const { return isEnough; }
};
// `items` and `cost` are lists of {id, count}.
ItemsCheck gEnoughItems(const Table& items);
// How many times the player can pay the whole cost.
int gCostTimes(const Table& cost);

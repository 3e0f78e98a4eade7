// Sorts soldiers in the order in which they are taken to the hospital: the strongest first, in case
// there aren't enough beds.
#pragma once

#include "app/common/tables/TableStream.h"
#include "app/state/city/armyltCtrl.h"

// `troops` is [{id, num}].
inline Table strongestFirst(const Table& troops) {
  return table::stream(troops)
      .sort([](const Value& first, const Value& second) {
        return armyltCtrl::powerOf(first["id"]) > armyltCtrl::powerOf(second["id"]);
      })
      .value();
}

// Soldiers in the order in which they are carried to the hospital: the last beds are for the best.
#pragma once

#include "app/common/tables/TableStream.h"
#include "app/state/city/armyltCtrl.h"

// Of [{id, num}].
inline Table strongestFirst(const Table& troops) {
  return table::stream(troops)
      .sort([](const Value& first, const Value& second) {
        return armyltCtrl::powerOf(first["id"]) > armyltCtrl::powerOf(second["id"]);
      })
      .value();
}

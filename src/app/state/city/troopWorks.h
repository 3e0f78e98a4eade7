// What it takes to train, promote and heal soldiers.
#pragma once

#include "engine/base/value.h"

namespace troopWorks {

struct Work {
  Table costs;  // id, count, id, count, …
  double elitePoints = 0, seconds = 0;
};
Work training(int targetId, int sourceId, double count);  // `sourceId`: the troop to promote, or 0
Work healing(const Table& countsById);

}  // namespace troopWorks

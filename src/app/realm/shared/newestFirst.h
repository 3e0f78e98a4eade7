// Logs with the newest entry first. Events that happened while the player was away are entered
// late, at the time when they were due.
#pragma once

#include "engine/base/value.h"

inline void noteNewestFirst(Table log, const Table& entry) {
  int place = 1;
  while (place <= log.size() && log[place]["time"].num() > entry["time"].num()) ++place;
  log.insert(place, entry);
}

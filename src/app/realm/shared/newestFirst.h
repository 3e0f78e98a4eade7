// Logs whose newest entry comes first. What happened while nobody looked is noted later than
// others, at the time when it was due.
#pragma once

#include "engine/base/value.h"

inline void noteNewestFirst(Table log, const Table& entry) {
  int place = 1;
  while (place <= log.size() && log[place]["time"].num() > entry["time"].num()) ++place;
  log.insert(place, entry);
}

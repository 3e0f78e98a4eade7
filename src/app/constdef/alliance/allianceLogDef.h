// The alliance log and the data of each kind of entry.
#pragma once

#include "engine/base/record.h"

struct gALog : Record {
  RECORD(gALog)
  FIELD(double, time)
  FIELD(int, tp)      // gALogType
  FIELD(Table, data)  // see gALogData
};

// Returns an empty record with the fields for that kind of entry, or nothing for kinds that only
// the server fills.
Value gALogData(int logType);

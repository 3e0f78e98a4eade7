// The alliance log: what an entry of each kind tells.
#pragma once

#include "engine/base/record.h"

struct gALog : Record {
  RECORD(gALog)
  FIELD(double, time)
  FIELD(int, tp)      // gALogType
  FIELD(Table, data)  // as gALogData gives it
};

// A fresh record with the fields of that kind; nothing for kinds that the server alone fills.
Value gALogData(int logType);

// A countdown to a given moment.
#pragma once

#include "engine/base/record.h"

struct Countdown : Record {
  RECORD(Countdown)
  FIELD(double, finishTime)  // server time
  double getRemainTime() const;
  double getFinishTime() const { return finishTime(); }
};

#include "app/state/base/countdown.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"

double Countdown::getRemainTime() const {
  return std::max(0.0, finishTime() - serviceFunctions::systemTime());
}

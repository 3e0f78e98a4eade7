/*
 * Keeps a record per key and works out the time left whenever it is asked, without a timer. A
 * cooldown that has run out stays in the table until `inCD` erases it.
 */
#include "app/common/rules/CDComponent.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"

void CDComponent::setCD(Key key, double beginTime, double CD, bool isWaitCB) {
  data_.set(key, Table{{"beginTime", beginTime}, {"CD", CD}, {"isWaitCB", isWaitCB}});
}

bool CDComponent::inCD(Key key) {
  Cooldown cooldown = record(key);
  // The flag is checked before the time, so the key stays blocked even after the time has run out.
  if (cooldown.isWaitCB()) return true;
  if (!cooldown.beginTime()) return false;
  if (getCDRemainTime(key) > 0) return true;
  resetCD(key);
  return false;
}

double CDComponent::getCDRemainTime(Key key) const {
  Cooldown cooldown = record(key);
  if (!cooldown.beginTime()) return 0;
  double passed = serviceFunctions::systemTime() - *cooldown.beginTime();
  // Begun at 100 with a CD of 30, it has 10 left at 120, and 0 instead of -10 at 140.
  return std::max(cooldown.CD() - passed, 0.0);
}

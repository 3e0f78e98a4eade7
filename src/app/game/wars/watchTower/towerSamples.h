// Sets the watch tower's level in samples, to show how much it reveals.
#pragma once

#include "app/constdef/city/buildDef.h"
#include "app/state/city/cityBase.h"

inline void setTowerLevel(int level) {
  for (const Value& building : playerCity().getBuildList().values())
    if (Building b = building; b.bid() == BUILDID::WATCH_TOWER) b.lv(level);
}

#pragma once

#include "engine/base/value.h"

// The gold that a work takes, as its OPERATE_MODE says: for what is missing of its costs, or also
// for its time.
double workPrice(const Table& costList, double seconds, int operateMode, bool isArmy = false);

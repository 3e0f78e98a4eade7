// Gone: include what you use of these instead. Stands only until every branch has done so.
#pragma once

#include "app/common/device/delayedCalls.h"
#include "app/common/device/deviceInfo.h"
#include "app/common/device/display.h"
#include "app/common/device/utilFiles.h"

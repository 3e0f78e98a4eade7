// Gone: include what you use of these instead. Stands only until every branch has done so.
#pragma once

#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeScaling.h"
#include "app/common/nodes/scrollFit.h"
#include "app/common/nodes/textFields.h"
#include "app/common/nodes/utilTouch.h"

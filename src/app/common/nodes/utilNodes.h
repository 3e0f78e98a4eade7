// Gone: include what you use of these instead. Stands only until every branch has done so.
#pragma once

#include "app/common/nodes/nodeLife.h"
#include "app/common/nodes/nodePlacing.h"
#include "app/common/nodes/scrollFit.h"

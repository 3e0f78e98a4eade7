// Gone: include what you use of these instead. Stands only until every branch has done so.
#pragma once

#include "app/common/nodes/clicks.h"

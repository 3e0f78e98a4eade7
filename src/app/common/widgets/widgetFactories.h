// Gone: include what you use of these instead. Stands only until every branch has done so.
#pragma once

#include "app/common/nodes/textFields.h"
#include "app/common/widgets/commonLoneClickButton.h"
#include "app/common/widgets/ellipseSwitch.h"

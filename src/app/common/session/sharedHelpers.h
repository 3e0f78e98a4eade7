// Gone: include what you use of these instead. Stands only until every branch has done so.
#pragma once

#include "app/common/device/utilEngine.h"
#include "app/common/dialogs/headReport.h"
#include "app/common/dialogs/tips.h"
#include "app/common/nodes/nodeLayout.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/calendar.h"
#include "app/common/rules/chance.h"
#include "app/common/widgets/allianceFlag.h"

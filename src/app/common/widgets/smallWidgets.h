// Gone: include what you use of these instead. Stands only until every branch has done so.
#pragma once

#include "app/common/effects/lightEffect.h"
#include "app/common/nodes/labels/labels.h"
#include "app/common/nodes/labels/scrollLabel.h"
#include "app/common/widgets/commonScoreLabel.h"
#include "app/common/widgets/commonScrollIndicatorNumber.h"
#include "app/common/widgets/lists/wheelScrollView.h"

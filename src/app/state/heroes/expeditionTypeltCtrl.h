// Which heroes suit a task.
#pragma once

#include "app/state/heroes/heroCtrl.h"

namespace expeditionTypeltCtrl {

// The heroes' ids, the best for a gMapExpeditionType first.
Table sortHeros(int expType, const List<Hero>& heroes);

}  // namespace expeditionTypeltCtrl

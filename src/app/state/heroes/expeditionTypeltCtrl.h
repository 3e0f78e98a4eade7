// Which heroes suit a task.
#pragma once

#include "app/state/heroes/heroCtrl.h"

namespace expeditionTypeltCtrl {

// Returns the ids of the heroes, with those that suit an army best first. The order doesn't depend
// on `expType`, a gMapExpeditionType.
Table sortHeros(int expType, const List<Hero>& heroes);

}  // namespace expeditionTypeltCtrl

// Which heroes suit a task.
#pragma once

#include "app/state/heroes/heroCtrl.h"

namespace expeditionTypeltCtrl {

// Returns the ids of the heroes, with those that suit the gMapExpeditionType best first.
Table sortHeros(int expType, const List<Hero>& heroes);

}  // namespace expeditionTypeltCtrl

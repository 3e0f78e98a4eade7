// What the configuration says of the timed activities. Ids are those of gActivityTimeActivityID and
// of the activity centre.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace activityTimeRead {

// A text key; empty for an activity without a name of its own.
std::string getActivityNameByID(ActivityId id);
// Whether the activity is listed while the player is at war.
bool getActivityEnemyShowByID(ActivityId id);
// Whether the activity stands among the offers instead of the events.
bool getActivityShowInRechargefByID(ActivityId id);
// The activity's places in the activity centre, {beginorde, prepareorder}.
Table getOrder(ActivityId id);
// The seconds that a gActivityState of it lasts.
double getDuration(ActivityId id, int state);
// When it ends if it begins at that time. What is prepared for days opens at the server's midnight.
double getEnd(ActivityId id, int state, double begin);
// The seconds for which it is open before one can take part.
double getLead(ActivityId id);
// And those for which it stays open afterwards, for its result.
double getTail(ActivityId id);

}  // namespace activityTimeRead

// The configuration of the timed activities. Ids are those of gActivityTimeActivityID and of the
// activity centre.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace activityTimeRead {

// A text key; empty for an activity without a name of its own.
std::string getActivityNameByID(ActivityId id);
// Whether the activity is listed while the player is on the map of a war.
bool getActivityEnemyShowByID(ActivityId id);
// Whether the activity is listed among the offers instead of the events.
bool getActivityShowInRechargefByID(ActivityId id);
// What orders the activity centre: `beginorde` for an open activity, `prepareorder` for one in
// preparation. The highest number comes first.
Table getOrder(ActivityId id);
// How many seconds a gActivityState of the activity lasts.
double getDuration(ActivityId id, int state);
// When a state that begins at `begin` ends. A preparation that lasts whole days ends at the
// server's midnight.
double getEnd(ActivityId id, int state, double begin);
// Seconds for which the activity is open before players can take part.
double getLead(ActivityId id);
// Seconds for which the activity stays open to show its result, when players can't take part any
// more.
double getTail(ActivityId id);

}  // namespace activityTimeRead

// The two lists of the activity centre: events to play, and offers for money.
#pragma once

#include <vector>

namespace eventListModule {
// The events in the order of the activity centre. Rebuilds their entries.
std::vector<int> getList();
}  // namespace eventListModule

namespace rechargeActivityListModule {
std::vector<int> getList();
int getDailyLoginID();  // the event id of the daily sign-in
}  // namespace rechargeActivityListModule

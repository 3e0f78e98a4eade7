// The two lists of the activity centre: what is played, and what is offered for money.
#pragma once

#include <vector>

namespace eventListModule {
// The events in the order of the activity centre, whose entries are made anew.
std::vector<int> getList();
}  // namespace eventListModule

namespace rechargeActivityListModule {
std::vector<int> getList();
int getDailyLoginID();  // the sign-in's id in the centre
}  // namespace rechargeActivityListModule

// What the same thing costs for gold in one place and another.
#pragma once

#include <map>
#include <string>
#include <vector>

// The prices of one, by the thing's id, where several places sell it.
std::map<int, std::vector<double>> pricesForGold();

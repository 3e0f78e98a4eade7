// What the same thing costs in one place and another.
#pragma once

#include <map>
#include <string>
#include <vector>

// The prices of one, by the thing's id, where several places sell it.
std::map<int, std::vector<double>> pricesForGold();

// What a piece of gold's worth costs for honour, coins and dollars, by the currency, wherever the
// same thing can be had for both.
std::map<std::string, std::vector<double>> pricesForOthers();

// What the same item costs in different places.
#pragma once

#include <map>
#include <string>
#include <vector>

// The prices in gold of a single item, by its id, for all items with several prices.
std::map<int, std::vector<double>> pricesForGold();

// What goods worth one gold cost in other currencies, such as honour or dollars, by the currency.
// Covers all goods that are also sold for gold.
std::map<std::string, std::vector<double>> pricesForOthers();

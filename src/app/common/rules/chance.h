// Random numbers, weighted choices and unique numbers.
#pragma once

#include <optional>
#include <vector>

#include "engine/base/value.h"

// A weighted random choice: the position of the chosen weight, counted from 1.
std::optional<int> VornDRandomItem(const Table& params);

// Random whole numbers from `minNum` to `maxNum` or, without `maxNum`, fractions from 0 to
// `minNum`. `needFloat` adds the same random fraction below 1 to all.
std::vector<double> VornDGetRandNum(int count, double minNum, std::optional<double> maxNum = {},
                                    bool needFloat = false);

// The next number, counted from 1 since the client's start.
int VornDGetUniqueNumber();

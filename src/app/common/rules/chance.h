// Random numbers, a choice by weights, and numbers that are given out once.
#pragma once

#include <optional>
#include <vector>

#include "engine/base/value.h"

// The place of one of the weights, by chance.
std::optional<int> VornDRandomItem(const Table& params);

// Whole numbers from `minNum` to `maxNum`, or fractions from 0 to `minNum`. With `needFloat` the
// same fraction below 1 is added to all.
std::vector<double> VornDGetRandNum(int count, double minNum, std::optional<double> maxNum = {},
                                    bool needFloat = false);

// Counts from 1 as long as the client runs.
int VornDGetUniqueNumber();

// Random numbers, and a choice by weights.
#pragma once

#include <optional>

#include "engine/base/value.h"

// The place of one of the weights, by chance.
std::optional<int> VornDRandomItem(const Table& params);
